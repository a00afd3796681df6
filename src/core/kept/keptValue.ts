import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { type Kept, keptAt } from './kept';

export type ValueRules<T> = {
  /** Reads a stored text, and throws for one that is no such value. */
  parse(text: string): T;
  /** In characters; a longer text is neither written nor read. */
  most?: number;
  /** What becomes of a stored text that can't be read: it goes, or it stays and every reading fails. */
  unreadable: 'goes' | 'stays';
};

/** The keystore refuses a key with any other character than these. */
const storable = (key: string) =>
  key.replace(/[^\w.-]/g, (character) => `_${character.charCodeAt(0).toString(16)}`);

/** A value in the phone's keystore, as JSON. Its key names the person, and whatever else it belongs to. */
export function keptValue<T>(key: string, rules: ValueRules<T>): Kept<T> {
  const { most = Number.POSITIVE_INFINITY } = rules;
  const place = storable(key);

  function readable(text: string): T {
    if (text.length > most) throw new Error('INVALID_SAVED_COMMAND');
    return rules.parse(text);
  }

  async function read() {
    const text = await getItem(place);
    if (!text) return null;
    try {
      return readable(text);
    } catch {
      if (rules.unreadable === 'stays') throw new Error('INVALID_SAVED_COMMAND');
    }
    await deleteItem(place);
    return null;
  }

  return keptAt(key, {
    read,
    check: (value) => readable(JSON.stringify(value)),
    write: (value) => setItem(place, JSON.stringify(value)),
    remove: () => deleteItem(place),
  });
}
