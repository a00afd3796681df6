import { Camera, CameraView } from 'expo-camera';
import { type RefObject, useImperativeHandle, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { PermissionAnswer } from './location';

export function cameraPermission(): Promise<PermissionAnswer> {
  return Camera.getCameraPermissionsAsync();
}

export function askForCamera(): Promise<PermissionAnswer> {
  return Camera.requestCameraPermissionsAsync();
}

export type QrCameraProps = {
  torch?: boolean;
  /** Called for every code seen, the same one again and again while it is in view. */
  onText(text: string): void;
  /** The camera can't start. */
  onFailure(): void;
  style?: StyleProp<ViewStyle>;
};

const codes = { barcodeTypes: ['qr' as const] };

/** What the back camera sees, read for QR codes. The permission must be granted. */
export function QrCamera({ torch, onText, onFailure, style }: QrCameraProps) {
  return (
    <CameraView
      barcodeScannerSettings={codes}
      enableTorch={torch}
      facing="back"
      onBarcodeScanned={({ data }) => onText(data)}
      onMountError={onFailure}
      style={style}
    />
  );
}

/** Takes a picture, as a file that `deletePicture` deletes. It may lie on its side: its Exif data tell. */
export type Shutter = () => Promise<string>;

export type PhotoCameraProps = {
  /** Set while the camera is open. */
  shutter: RefObject<Shutter | null>;
  /** From now on pictures can be taken. */
  onReady(): void;
  /** The camera can't start. */
  onFailure(): void;
  style?: StyleProp<ViewStyle>;
};

/** What the back camera sees, to be photographed. The permission must be granted. */
export function PhotoCamera({ shutter, onReady, onFailure, style }: PhotoCameraProps) {
  const camera = useRef<CameraView>(null);

  async function take() {
    // As it comes: turned and written anew here, the picture of a good camera takes hundreds of megabytes.
    const picture = await camera.current?.takePictureAsync({ skipProcessing: true });
    if (!picture?.uri) throw new Error('NO_PICTURE');
    return picture.uri;
  }
  useImperativeHandle(shutter, () => take);

  return (
    <CameraView facing="back" onCameraReady={onReady} onMountError={onFailure} ref={camera} style={style} />
  );
}
