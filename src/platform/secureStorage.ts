import * as SecureStore from 'expo-secure-store';
import { insisting } from './insisting';

/**
 * Short texts in the phone's keystore. Keys hold letters, digits, ".", "_" and "-" only;
 * anything else is refused.
 */
export function getItem(key: string): Promise<string | null> {
  return insisting(() => SecureStore.getItemAsync(key));
}

/** Ends when the value is on the phone for good, and fails when it did not get there. */
export function setItem(key: string, value: string): Promise<void> {
  return insisting(() => write(key, value));
}

async function write(key: string, value: string): Promise<void> {
  await SecureStore.setItemAsync(key, value);
  // On a full phone that write fails without a word, and the value dies with the app (expo/expo#48988). Any
  // deletion writes what is still missing, and does say when it can't.
  await SecureStore.deleteItemAsync('zefo.none');
}

/** Has written when it returns: for what must be kept before the process can die. */
export function setItemSync(key: string, value: string): void {
  SecureStore.setItem(key, value);
}

export function deleteItem(key: string): Promise<void> {
  return insisting(() => SecureStore.deleteItemAsync(key));
}
