import * as SecureStore from 'expo-secure-store';

/**
 * Short texts in the phone's keystore. Keys hold letters, digits, ".", "_" and "-" only;
 * anything else is refused.
 */
export function getItem(key: string): Promise<string | null> {
  return SecureStore.getItemAsync(key);
}

export function setItem(key: string, value: string): Promise<void> {
  return SecureStore.setItemAsync(key, value);
}

/** Has written when it returns: for what must be kept before the process can die. */
export function setItemSync(key: string, value: string): void {
  SecureStore.setItem(key, value);
}

export function deleteItem(key: string): Promise<void> {
  return SecureStore.deleteItemAsync(key);
}
