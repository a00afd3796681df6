import { checkedPath, type FilePath } from './filePath';
import type { ListedFile } from './files';
import { insisting } from './insisting';
import { base64Of } from './pageBase64';
import { ownPlace } from './pageStorage';

/** A browser's page has no files of its own: they lie in a database, each as one entry under its path. */
type Entry = { content: Blob; changedAt: number };

const files = 'files';
let opened: Promise<IDBDatabase> | undefined;

function database(): Promise<IDBDatabase> {
  opened ??= new Promise((resolve, reject) => {
    const request = indexedDB.open(ownPlace(files));
    request.onupgradeneeded = () => request.result.createObjectStore(files);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
  return opened;
}

async function ask<T>(mode: IDBTransactionMode, what: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const transaction = (await database()).transaction(files, mode);
  const request = what(transaction.objectStore(files));
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve(request.result);
    transaction.onabort = () => reject(transaction.error);
  });
}

async function contentOf(path: FilePath): Promise<Blob | undefined> {
  const entry = await insisting(() =>
    ask<Entry | undefined>('readonly', (store) => store.get(checkedPath(path))),
  );
  return entry?.content;
}

async function existing(path: FilePath): Promise<Blob> {
  const content = await contentOf(path);
  if (!content) throw new Error(`No such file: ${path}`);
  return content;
}

async function write(path: FilePath, content: Blob): Promise<void> {
  const entry: Entry = { content, changedAt: Date.now() };
  await ask('readwrite', (store) => store.put(entry, checkedPath(path)));
}

export async function readText(path: FilePath): Promise<string> {
  return (await existing(path)).text();
}

export async function readBase64(path: FilePath): Promise<string> {
  return base64Of(await existing(path));
}

export function writeText(path: FilePath, text: string): Promise<void> {
  return write(path, new Blob([text]));
}

export async function writeBase64(path: FilePath, base64: string): Promise<void> {
  return write(path, await (await fetch(`data:;base64,${base64}`)).blob());
}

export async function fileSize(path: FilePath): Promise<number | null> {
  return (await contentOf(path))?.size ?? null;
}

export async function fileAddress(path: FilePath): Promise<string> {
  return URL.createObjectURL(await existing(path));
}

/** The paths that begin with the folder's, in it and below. */
const below = (folder: FilePath) => IDBKeyRange.bound(`${checkedPath(folder)}/`, `${folder}0`, false, true);

export async function listFiles(folder: FilePath): Promise<ListedFile[]> {
  const [paths, entries] = await Promise.all([
    ask('readonly', (store) => store.getAllKeys(below(folder))),
    ask<Entry[]>('readonly', (store) => store.getAll(below(folder))),
  ]);
  return entries
    .map(({ changedAt }, i) => ({ name: String(paths[i]).slice(folder.length + 1), changedAt }))
    .filter(({ name }) => !name.includes('/'));
}

export async function remove(path: FilePath): Promise<void> {
  await ask('readwrite', (store) => store.delete(checkedPath(path)));
  await ask('readwrite', (store) => store.delete(below(path)));
}
