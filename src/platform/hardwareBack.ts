import { BackHandler } from 'react-native';

/** Calls `pressed` on every press of the back button; its answer tells whether the press was taken. */
export function onHardwareBack(pressed: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', pressed);
  return () => subscription.remove();
}
