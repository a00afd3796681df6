import { setStringAsync } from 'expo-clipboard';

/** Fails when the clipboard does not take the text: a browser says so only by its answer. */
export async function copyText(text: string): Promise<void> {
  if (!(await setStringAsync(text))) throw new Error('CLIPBOARD_UNAVAILABLE');
}
