import { matching, object, oneOf, whole } from '#/core/checks/check';
import { parsed } from '#/core/requests/parsed';
import type { FilePath } from '#/platform/filePath';
import { fileSize, listFiles, readText, remove, writeText } from '#/platform/files';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { type Kept, keptAt } from './kept';

/** What lies in the file, and what the pointer says of it beside its name and size. */
export type Packed<Note> = { id: string; text: string; note: Note };

export type FileRules<T, Note> = {
  /** Of the pointer, in the keystore. */
  key: string;
  /** A folder of this value alone: what an operation that was cut short left there is deleted. */
  folder: FilePath;
  /** The longest file, in bytes. */
  most: number;
  /** The file is named by a UUID: the request key of its command. */
  pack(value: T): Packed<Note>;
  /** Reads a file back, and throws for one that is no such value. */
  unpack(text: string, note: Note): T;
};

const uuid = matching(/^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/);
const ownName = /^[0-9a-f-]{36}\.json(\.tmp)?$/;
const longestPointer = 512;

const bytesOf = (text: string) => new TextEncoder().encode(text).length;
const invalid = () => new Error('INVALID_SAVED_COMMAND');

/**
 * A value too long for the keystore: a file, and a pointer to it in the keystore. The file is written before
 * its pointer and deleted after it, so wherever the app dies there is either the whole value or none. A pointer
 * whose file doesn't fit it blocks its key: the command that was there may have been sent.
 */
export function keptFile<T, Note extends object = object>(rules: FileRules<T, Note>): Kept<T> {
  const { key, folder, most, pack, unpack } = rules;
  const pointer = object({ version: oneOf(1), id: uuid, bytes: whole(1, most) });
  const fileOf = (id: string): FilePath => `${folder}/${id}.json`;

  async function pointedAt(stored: string): Promise<T> {
    const found = stored.length <= longestPointer && parsed(stored);
    if (!pointer(found)) throw invalid();
    const { version: _, id, bytes, ...note } = found;
    const file = fileOf(id);
    if ((await fileSize(file)) === null) throw invalid();
    // What the phone doesn't give now may well be there the next time.
    return soundOf(await readText(file), id, bytes, note as Note);
  }

  function soundOf(text: string, id: string, bytes: number, note: Note): T {
    try {
      const value = unpack(text, note);
      const packed = pack(value);
      const isPointedAt =
        bytesOf(text) === bytes &&
        packed.id === id &&
        Object.keys(packed.note).length === Object.keys(note).length;
      if (isPointedAt) return value;
    } catch {
      // Neither is it a value.
    }
    throw invalid();
  }

  async function read(): Promise<T | null> {
    const stored = await getItem(key);
    if (stored === null) {
      await sweep();
      return null;
    }
    const value = await pointedAt(stored);
    await sweep(pack(value).id);
    return value;
  }

  async function sweep(kept?: string): Promise<void> {
    try {
      // A full phone forgets a pointer that it could not delete, and has it again at the next start: it needs
      // its file then. This fails until the pointer is really gone.
      if (!kept) await deleteItem(key);
      for (const { name } of await listFiles(folder)) {
        if (ownName.test(name) && name !== `${kept}.json`) await remove(`${folder}/${name}`);
      }
    } catch {
      // A file without a pointer counts for nothing, and goes another time.
    }
  }

  return keptAt(key, {
    read,

    check(value) {
      const { id, text, note } = pack(value);
      const readBack = unpack(text, note);
      if (!uuid(id) || bytesOf(text) > most) throw invalid();
      return readBack;
    },

    async write(value, before) {
      const { id, text, note } = pack(value);
      if (!before || pack(before).text !== text) {
        await writeText(fileOf(id), text);
        if ((await readText(fileOf(id))) !== text) throw new Error('STORAGE_UNAVAILABLE');
      }
      await setItem(key, JSON.stringify({ version: 1, id, bytes: bytesOf(text), ...note }));
    },

    async remove() {
      await deleteItem(key);
      if ((await getItem(key)) !== null) throw new Error('STORAGE_UNAVAILABLE');
      await sweep();
    },
  });
}
