/*
 * Records from the browser's microphone into one blob held in memory. Preparing opens the
 * microphone, and it stays open until the recording is ended, even if that never began.
 */
import type { PermissionAnswer } from './location';
import { base64Of } from './pageBase64';
import type { RecordedFile, Recording } from './recorder';

const openMicrophone = () => navigator.mediaDevices.getUserMedia({ audio: true });

const letGo = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

export async function askForMicrophone(): Promise<PermissionAnswer> {
  // A page can ask only by opening the microphone.
  const stream = await openMicrophone().catch(() => null);
  if (stream) letGo(stream);
  return { granted: stream !== null, canAskAgain: false };
}

export async function prepareRecording(): Promise<Recording> {
  const stream = await openMicrophone();
  const recorder = new MediaRecorder(stream, { audioBitsPerSecond: 64_000, mimeType: 'audio/mp4' });
  let begunAt = 0;
  return {
    begin() {
      recorder.start();
      begunAt = Date.now();
    },
    length: () => Date.now() - begunAt,
    async end() {
      // A recorder that never began is inactive, and stopping it would give no data to wait for.
      // The tracks are let go only once the sound is in hand.
      const sound = recorder.state === 'inactive' ? null : await recorded(recorder);
      letGo(stream);
      return sound && file(sound);
    },
  };
}

function recorded(recorder: MediaRecorder): Promise<Blob> {
  return new Promise((resolve) => {
    // Started without a time slice, the recorder gives its whole sound in one piece after stop.
    recorder.addEventListener('dataavailable', ({ data }) => resolve(data));
    recorder.stop();
  });
}

const file = (sound: Blob): RecordedFile => ({
  size: sound.size,
  base64: () => base64Of(sound),
  delete() {},
});
