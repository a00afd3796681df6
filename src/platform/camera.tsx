import { Camera, CameraView } from 'expo-camera';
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
