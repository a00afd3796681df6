import { Directory, File, Paths } from 'expo-file-system';
import { checkedPath, type FilePath } from './filePath';
import { insisting } from './insisting';

function place(path: FilePath): string {
  const [folder, ...names] = checkedPath(path).split('/');
  return Paths.join(folder === 'documents' ? Paths.document : Paths.cache, ...names);
}

/** Fails when there is no such file, as every reading does. */
export async function readText(path: FilePath): Promise<string> {
  const file = new File(place(path));
  // One that isn't there doesn't come by waiting.
  return file.exists ? insisting(() => file.text()) : file.text();
}

export async function readBase64(path: FilePath): Promise<string> {
  const file = new File(place(path));
  return file.exists ? insisting(() => file.base64()) : file.base64();
}

/** Puts a text in the file's place, and makes the folders that it lacks. */
export function writeText(path: FilePath, text: string): Promise<void> {
  return writeWhole(path, (file) => file.write(text));
}

export function writeBase64(path: FilePath, base64: string): Promise<void> {
  return writeWhole(path, (file) => file.write(base64, { encoding: 'base64' }));
}

/** The app may die in the middle of writing. So it writes beside the file, which thus is whole or not there. */
async function writeWhole(path: FilePath, write: (file: File) => void): Promise<void> {
  const file = new File(place(path));
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  const half = new File(`${file.uri}.tmp`);
  try {
    write(half);
    await half.move(file, { overwrite: true });
  } catch (failure) {
    if (half.exists) half.delete();
    throw failure;
  }
}

/** In bytes; null when there is no such file. */
export async function fileSize(path: FilePath): Promise<number | null> {
  const file = new File(place(path));
  return file.exists ? file.size : null;
}

/** What an image or a player takes as the address of a file. */
export async function fileAddress(path: FilePath): Promise<string> {
  return place(path);
}

export type ListedFile = { name: string; changedAt: number };

/** The files of a folder, without those of the folders in it; none when there is no such folder. */
export async function listFiles(folder: FilePath): Promise<ListedFile[]> {
  const directory = new Directory(place(folder));
  if (!directory.exists) return [];
  return directory
    .list()
    .filter((entry) => entry instanceof File)
    .map((file) => ({ name: file.name, changedAt: file.modificationTime ?? 0 }));
}

/** Deletes a file, or a folder with everything in it. One that is not there is no failure. */
export async function remove(path: FilePath): Promise<void> {
  const uri = place(path);
  for (const entry of [new File(uri), new Directory(uri)]) if (entry.exists) entry.delete();
}
