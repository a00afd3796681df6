// biome-ignore lint/correctness/useReactNativePlatformComponents: Android is the only phone that the app is for
import { ToastAndroid } from 'react-native';

/** A word from the system that goes by itself, after two seconds or, if it is long, after three and a half. */
export function showToast(text: string, length: 'short' | 'long' = 'short'): void {
  ToastAndroid.show(text, length === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT);
}
