import { SharedObject } from '../expo';

export type Files = ReturnType<typeof createFiles>;

/** The app's own files, by their addresses: after FileSystemModule.kt. */
export function createFiles(now: () => number) {
  const files = new Map<string, { content: Buffer; changedAt: number }>();

  function write(uri: string, content: Buffer) {
    files.set(uri, { content, changedAt: now() });
  }

  function read(uri: string): Buffer {
    const file = files.get(uri);
    if (!file) throw new Error(`There is no ${uri}.`);
    return file.content;
  }

  class FileSystemFile extends SharedObject {
    constructor(public uri: string) {
      super();
    }
    validatePath() {}
    get exists() {
      return files.has(this.uri);
    }
    get size() {
      return files.get(this.uri)?.content.length ?? null;
    }
    get modificationTime() {
      return files.get(this.uri)?.changedAt ?? null;
    }
    write(content: string, { encoding = 'utf8' }: { encoding?: BufferEncoding } = {}) {
      write(this.uri, Buffer.from(content, encoding));
    }
    text = async () => read(this.uri).toString();
    base64 = async () => read(this.uri).toString('base64');
    delete() {
      read(this.uri);
      files.delete(this.uri);
    }
    async move({ uri }: FileSystemFile) {
      write(uri, read(this.uri));
      this.delete();
      this.uri = uri;
    }
  }

  /** A folder is there as long as a file lies in it. */
  class FileSystemDirectory extends SharedObject {
    constructor(public uri: string) {
      super();
    }
    validatePath() {}
    create() {}
    get #files() {
      return [...files.keys()].filter((file) => file.startsWith(this.uri.replace(/\/?$/, '/')));
    }
    get exists() {
      return this.#files.length > 0;
    }
    delete() {
      for (const file of this.#files) files.delete(file);
    }
    listAsRecords() {
      return this.#files.map((uri) => ({ uri, isDirectory: false }));
    }
  }

  const places = { documentDirectory: 'file:///documents/', cacheDirectory: 'file:///cache/' };
  return { write, modules: { FileSystem: { FileSystemFile, FileSystemDirectory, ...places } } };
}
