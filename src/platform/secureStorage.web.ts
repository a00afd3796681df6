import { ownPlace } from './pageStorage';

/** The browser's stand-in for the phone's keystore, with the same rules for keys. */
function place(key: string): string {
  if (!/^[\w.-]+$/.test(key)) throw new Error(`Not a storage key: ${key}`);
  return ownPlace(`keystore:${key}`);
}

export async function getItem(key: string): Promise<string | null> {
  return localStorage.getItem(place(key));
}

export async function setItem(key: string, value: string): Promise<void> {
  setItemSync(key, value);
}

export function setItemSync(key: string, value: string): void {
  localStorage.setItem(place(key), value);
}

export async function deleteItem(key: string): Promise<void> {
  localStorage.removeItem(place(key));
}
