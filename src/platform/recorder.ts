import {
  AudioModule,
  type AudioRecorder,
  RecordingPresets,
  requestRecordingPermissionsAsync,
} from 'expo-audio';
import { File } from 'expo-file-system';
import type { PermissionAnswer } from './location';

export function askForMicrophone(): Promise<PermissionAnswer> {
  return requestRecordingPermissionsAsync();
}

/** A recording that is ready to begin. */
export type Recording = {
  begin(): void;
  /** In milliseconds. */
  length(): number;
  /** Stops it, also before it began; null when there is no file. */
  end(): Promise<RecordedFile | null>;
};

/** Whoever ends a recording deletes its file. */
export type RecordedFile = {
  /** In bytes. */
  size: number;
  base64(): Promise<string>;
  delete(): void;
};

const { android, ...preset } = RecordingPresets.HIGH_QUALITY;

/** The phone's module holds on to every recorder that it ever made: this is the only one. */
let recorder: AudioRecorder | undefined;

/** Gets the microphone ready; its permission must be granted. The phone needs no other audio mode for it. */
export async function prepareRecording(): Promise<Recording> {
  recorder ??= new AudioModule.AudioRecorder({ ...preset, ...android, bitRate: 64_000 });
  const microphone = recorder;
  await microphone.prepareToRecordAsync();
  return {
    begin: () => microphone.record(),
    length: () => microphone.getStatus().durationMillis,
    async end() {
      await microphone.stop();
      return microphone.uri ? recordedFile(new File(microphone.uri)) : null;
    },
  };
}

function recordedFile(file: File): RecordedFile {
  return {
    // One that was stopped at once may have written nothing.
    size: file.exists ? file.size : 0,
    base64: () => file.base64(),
    delete() {
      if (file.exists) file.delete();
    },
  };
}
