/*
 * Keeps short texts in localStorage, under the place that ownPlace gives for a checked key.
 */
import { insisting } from './insisting';
import { ownPlace } from './pageStorage';

/** The browser's stand-in for the phone's keystore, with the same rules for keys. */
function place(key: string): string {
  // An empty key is refused too: "zefo.order" passes, "a b" throws.
  if (!/^[\w.-]+$/.test(key)) throw new Error(`Not a storage key: ${key}`);
  return ownPlace(`keystore:${key}`);
}

export function getItem(key: string): Promise<string | null> {
  return insisting(async () => localStorage.getItem(place(key)));
}

export function setItem(key: string, value: string): Promise<void> {
  // The async callback turns a refused key or a full storage into a rejection.
  return insisting(async () => setItemSync(key, value));
}

export function setItemSync(key: string, value: string): void {
  localStorage.setItem(place(key), value);
}

export function deleteItem(key: string): Promise<void> {
  return insisting(async () => localStorage.removeItem(place(key)));
}
