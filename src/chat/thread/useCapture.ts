import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { lostPicture, type Picture, pickPicture, takePicture } from '#/platform/pictures';
import { askForMicrophone, prepareRecording, type Recording } from '#/platform/recorder';
import {
  type CapturedMedia,
  cameraAllowed,
  captureNotices,
  type PhotoSource,
  photoOf,
  voiceNote,
} from './capture';

export type CaptureProps = {
  /** The conversation, for a photo that comes late. */
  place?: string;
  disabled: boolean;
  /** Nothing can be sent here, however long it waits: whoever takes a photo then hears so. */
  blocked?: boolean;
  /** The capture is busy until this has ended. */
  onMedia(media: CapturedMedia): Promise<void> | void;
  /** The conversation was left before a photo could go. */
  onDropped?(): void;
  onRecordingChange(recording: boolean): void;
  /** A word for the composer's own line; "" takes it away. */
  onNotice(notice: string): void;
};

/** Takes photos and records voice notes, one at a time. What ends after the conversation was left is dropped. */
export function useCapture(props: CaptureProps) {
  const latest = useLatest(props);
  const { busy, run } = useOneAction();
  const underWay = useRef<{ recording: Recording; since: number } | null>(null);
  const [recording, setRecording] = useState<Recording | null>(null);

  const isRecording = recording !== null;
  const tellRecording = useEffectEvent(() => props.onRecordingChange(isRecording));
  // biome-ignore lint/correctness/useExhaustiveDependencies: told at each change, and only then
  useEffect(() => tellRecording(), [isRecording]);

  /** One step, with what to say if it fails while somebody is there to read it. */
  const step = (failure: string, action: (isOpen: () => boolean) => Promise<void>) =>
    run(async (leaving) => {
      latest.current.onNotice('');
      await action(() => !leaving.aborted).catch(() => {
        if (!leaving.aborted) latest.current.onNotice(failure);
      });
    });

  async function takePhoto(from: PhotoSource) {
    if (latest.current.disabled) return;
    await step(captureNotices.photo, async (isOpen) => {
      const allowed = from === 'gallery' || (await cameraAllowed());
      if (!isOpen()) return;
      if (!allowed) return latest.current.onNotice(captureNotices.camera);
      const { place = '' } = latest.current;
      const camera = () => takePicture({ quality: 0.5, place });
      await hand(await (from === 'camera' ? camera() : pickPicture({ quality: 0.5 })), isOpen);
    });
  }

  async function hand(picture: Picture | null, isOpen: () => boolean) {
    const photo = await photoOf(picture, isOpen);
    if (!photo) return;
    // A text that was sent meanwhile goes first.
    const mustWait = () => latest.current.disabled && !latest.current.blocked;
    while (isOpen() && mustWait()) await new Promise((look) => setTimeout(look, 200));
    if (isOpen()) await latest.current.onMedia(photo);
    else latest.current.onDropped?.();
  }

  // The phone may have ended the app behind the camera: what was taken goes out as soon as its conversation is open.
  const isReady = !props.disabled;
  const handLost = useEffectEvent(async () => {
    const picture = props.place ? await lostPicture(props.place).catch(() => null) : null;
    if (picture) await step(captureNotices.photo, (isOpen) => hand(picture, isOpen));
  });
  useEffect(() => {
    if (isReady) void handLost();
  }, [isReady]);

  async function startRecording() {
    if (latest.current.disabled || underWay.current) return;
    await step(captureNotices.start, async (isOpen) => {
      const { granted } = await askForMicrophone();
      if (!granted || !isOpen()) throw new Error('MICROPHONE_REFUSED');
      const prepared = await prepareRecording();
      await begin(prepared, isOpen);
      underWay.current = { recording: prepared, since: Date.now() };
      setRecording(prepared);
    });
  }

  async function stopRecording(wanted: boolean) {
    if (!underWay.current) return;
    await step(captureNotices.voice, async (isOpen) => {
      const ending = underWay.current;
      // The app may have left the foreground just before.
      if (!ending) return;
      underWay.current = null;
      const seconds = Math.floor((Date.now() - ending.since) / 1000);
      const file = await ending.recording.end().finally(() => setRecording(null));
      const handNote = async () => {
        if (!file || !wanted || !isOpen()) return;
        if (seconds < 1) return latest.current.onNotice(captureNotices.short);
        const note = await voiceNote(file, seconds);
        if (isOpen()) await latest.current.onMedia(note);
      };
      await handNote().finally(() => file?.delete());
    });
  }

  useEffect(() => {
    function abandon() {
      const left = underWay.current?.recording;
      underWay.current = null;
      setRecording(null);
      if (left) discard(left).catch(() => {});
    }
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') abandon();
    });
    return () => {
      subscription.remove();
      abandon();
    };
  }, []);

  return { busy, recording, takePhoto, startRecording, stopRecording };
}

async function begin(recording: Recording, isOpen: () => boolean) {
  try {
    if (!isOpen()) throw new Error('CLOSED');
    recording.begin();
  } catch (failure) {
    await discard(recording);
    throw failure;
  }
}

async function discard(recording: Recording) {
  (await recording.end())?.delete();
}
