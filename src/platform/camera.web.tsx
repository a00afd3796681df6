import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import type { PhotoCameraProps, QrCameraProps } from './camera';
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

/** Shows what the back camera sees in the page's video element, for as long as that is there. */
function useBackCamera(onFailure: () => void) {
  const video = useRef<HTMLVideoElement>(null);
  const fail = useEffectEvent(onFailure);
  useEffect(() => {
    let open = true;
    let stream: MediaStream | undefined;
    backCamera().then(
      (started) => {
        if (!open || !video.current) return stop(started);
        stream = started;
        video.current.srcObject = started;
      },
      () => open && fail(),
    );
    return () => {
      open = false;
      if (stream) stop(stream);
    };
  }, []);
  return video;
}

export function QrCamera({ torch = false, onText, onFailure, style }: QrCameraProps) {
  const video = useBackCamera(onFailure);
  const read = useEffectEvent(onText);

  useEffect(() => {
    function look() {
      const { current: frame } = video;
      const text = frame?.videoWidth ? qrIn(frame, frame.videoWidth, frame.videoHeight) : null;
      if (text !== null) read(text);
    }
    const looking = setInterval(look, lookEveryMs);
    return () => clearInterval(looking);
  }, [video]);

  useEffect(() => {
    const stream = video.current?.srcObject as MediaStream | null;
    const light = { advanced: [{ torch } as MediaTrackConstraintSet] };
    // Most computers have no light to switch on.
    void stream
      ?.getVideoTracks()[0]
      ?.applyConstraints(light)
      .catch(() => {});
  }, [torch, video]);

  return (
    <View style={style}>
      <video autoPlay muted playsInline ref={video} style={filling} />
    </View>
  );
}

export function PhotoCamera({ shutter, onReady, onFailure, style }: PhotoCameraProps) {
  const video = useBackCamera(onFailure);

  async function take() {
    const { current: frame } = video;
    if (!frame?.videoWidth) throw new Error('NO_PICTURE');
    const canvas = document.createElement('canvas');
    canvas.width = frame.videoWidth;
    canvas.height = frame.videoHeight;
    canvas.getContext('2d')?.drawImage(frame, 0, 0);
    const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8));
    if (!picture) throw new Error('NO_PICTURE');
    return URL.createObjectURL(picture);
  }
  useImperativeHandle(shutter, () => take);

  return (
    <View style={style}>
      <video autoPlay muted onLoadedData={onReady} playsInline ref={video} style={filling} />
    </View>
  );
}

const filling = { width: '100%', height: '100%', objectFit: 'cover' } as const;
