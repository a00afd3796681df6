import { codeOf } from '../requests/errorText';
import { inOrder } from './inOrder';

/**
 * One thing that the phone keeps for an area. Whatever screens use it, its operations never overlap.
 *
 * Which way to keep something:
 * - a value that a screen simply replaces (a choice, a cart, a draft): `keptValue`, and `useKeptValue` to show it;
 * - a command that must reach the server once and only once: `keptCommand` over the value, `useKeptCommand` for the
 *   screen that sends it, and `KeptNote` or the fuller `RecoveryCard` for what became of it;
 * - either, when it is too long for the keystore, as with a photo in it: `keptFile` in place of `keptValue`;
 * - a command of a store's staff: `workCommands`, the form that they share;
 * - anything whose form fits none of these: a `Place` of its own, with `keptAt`.
 *
 * Keys, forms, longest lengths and checks stay with the area, as a table of values. A key names the person, and the
 * scope within which there is one of the kind: `personalKey` is for what a member keeps for themselves.
 */
export type Kept<T> = {
  key: string;
  /** Null when nothing is kept. */
  read(): Promise<T | null>;
  /** Puts a value in the place of whatever is there. */
  write(value: T): Promise<void>;
  /**
   * Makes the next value from the one that is kept by then; null lets it go. A new one counts once it could be
   * read back, and one that says the same is not written again.
   */
  change(next: (kept: T | null) => T | null): Promise<T | null>;
  clear(): Promise<void>;
  /** The value as it would be read back; throws for one that could not be. */
  check(value: T): T;
};

/** Where and how a value lies on the phone. The steps are only called one after another. */
export type Place<T> = Pick<Kept<T>, 'check' | 'read'> & {
  /** `before` is what lies there, as far as it was read. */
  write(value: T, before?: T | null): Promise<void>;
  remove(): Promise<void>;
};

/** What is kept was read, and is no such value. After any other failure it may well be read the next time. */
export const isUnsound = (failure: unknown) => unsound.includes(codeOf(failure));

const unsound = [
  'INVALID_SAVED_COMMAND',
  'INVALID_SAVED_TRANSFER',
  'LEGACY_PENDING_TRANSFER',
  'PENDING_UNREADABLE',
];

export function isSame(one: unknown, other: unknown): boolean {
  return JSON.stringify(one) === JSON.stringify(other);
}

/**
 * Lets go of a command that has come to its end, unless another one has taken its place: screens that were left end
 * late. What the phone doesn't delete is found again, no more.
 */
export async function letGo<T extends { requestKey: string }>(
  kept: Kept<T>,
  ended: { requestKey: string },
): Promise<void> {
  await kept.change((held) => (held?.requestKey === ended.requestKey ? null : held)).catch(() => undefined);
}

/** What lies at a place of one's own, under the key that no other place uses. */
export function keptAt<T>(key: string, place: Place<T>): Kept<T> {
  async function change(next: (kept: T | null) => T | null) {
    const before = await place.read();
    const wanted = next(before);
    if (wanted === null) {
      if (before !== null) await place.remove();
      return null;
    }
    const value = place.check(wanted);
    if (isSame(value, before)) return value;
    await place.write(value, before);
    if (!isSame(await place.read(), value)) throw new Error('STORAGE_UNAVAILABLE');
    return value;
  }

  return {
    key,
    read: () => inOrder(key, () => place.read()),
    write: (value) => inOrder(key, async () => place.write(place.check(value))),
    change: (next) => inOrder(key, () => change(next)),
    clear: () => inOrder(key, () => place.remove()),
    check: (value) => place.check(value),
  };
}
