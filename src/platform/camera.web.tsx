import { useEffect, useEffectEvent, useRef } from 'react';
import { View } from 'react-native';
import type { QrCameraProps } from './camera';
import type { PermissionAnswer } from './location';
import { qrIn } from './pageQr';

const lookEveryMs = 150;

export async function cameraPermission(): Promise<PermissionAnswer> {
  const { state } = await navigator.permissions.query({ name: 'camera' as PermissionName });
  return { granted: state === 'granted', canAskAgain: state === 'prompt' };
}

export async function askForCamera(): Promise<PermissionAnswer> {
  // A page can ask only by opening the camera.
  const stream = await backCamera().catch(() => null);
  if (stream) stop(stream);
  return cameraPermission();
}

function backCamera(): Promise<MediaStream> {
  return navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
}

function stop(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}

export function QrCamera({ torch = false, onText, onFailure, style }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const read = useEffectEvent(onText);
  const fail = useEffectEvent(onFailure);

  useEffect(() => {
    let open = true;
    let stream: MediaStream | undefined;
    let looking: ReturnType<typeof setInterval> | undefined;

    function look() {
      const { current: frame } = video;
      const text = frame?.videoWidth ? qrIn(frame, frame.videoWidth, frame.videoHeight) : null;
      if (text !== null) read(text);
    }
    backCamera().then(
      (started) => {
        if (!open || !video.current) return stop(started);
        stream = started;
        video.current.srcObject = started;
        looking = setInterval(look, lookEveryMs);
      },
      () => open && fail(),
    );
    return () => {
      open = false;
      clearInterval(looking);
      if (stream) stop(stream);
    };
  }, []);

  useEffect(() => {
    const stream = video.current?.srcObject as MediaStream | null;
    const light = { advanced: [{ torch } as MediaTrackConstraintSet] };
    // Most computers have no light to switch on.
    void stream
      ?.getVideoTracks()[0]
      ?.applyConstraints(light)
      .catch(() => {});
  }, [torch]);

  return (
    <View style={style}>
      <video
        autoPlay
        muted
        playsInline
        ref={video}
        style={{ width: '100%', height: '100%', objectFit: 'cover' }}
      />
    </View>
  );
}
