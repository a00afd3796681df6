// biome-ignore lint/correctness/useReactNativePlatformComponents: Android is the only phone that the app is for
import { AccessibilityInfo, PixelRatio, ToastAndroid } from 'react-native';

/** What two lines hold with letters of the usual size: since Android 12 the system shows no more of a toast. */
const mostCharacters = 75;

/**
 * A word from the system that goes by itself, after two seconds or, if it is long, after three and a half. One that
 * is too long for it comes in parts, which the system shows one after the other.
 */
export function showToast(text: string, length: 'short' | 'long' = 'short'): void {
  const parts = partsOf(text, mostCharacters / PixelRatio.getFontScale());
  const isLong = length === 'long' || parts.length > 1;
  for (const part of parts) ToastAndroid.show(part, isLong ? ToastAndroid.LONG : ToastAndroid.SHORT);
}

/** Shows what stands on the page too, where a screen reader has spoken it already. */
export async function showToEyes(text: string): Promise<void> {
  if (!(await AccessibilityInfo.isScreenReaderEnabled())) showToast(text, 'long');
}

function partsOf(text: string, most: number): string[] {
  const parts = [''];
  for (const word of text.split(' ')) {
    const longer = `${parts.at(-1)} ${word}`.trimStart();
    if (longer.length <= most || !parts.at(-1)) parts[parts.length - 1] = longer;
    else parts.push(word);
  }
  return parts;
}
