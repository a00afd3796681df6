/**
 * A phone whose app is killed at one of its waits, for tests of what must happen once all the same. What it keeps
 * outlives the app. A test hands its services to `jest.mock`, and lets everything else that the app waits for pass
 * through `wait`.
 */
export function mortalPhone() {
  const values = new Map<string, string>();
  const documents = new Map<string, string>();
  let life = { waitsLeft: Number.POSITIVE_INFINITY, end: () => {} };

  /** Waits for the phone or the circuit. Half of the kills come before that has done its part, half after. */
  async function wait<T>(effect: () => T | Promise<T>): Promise<T> {
    const never = new Promise<T>(() => {});
    life.waitsLeft--;
    if (life.waitsLeft >= 0) return effect();
    if (life.waitsLeft > -1) await effect();
    life.end();
    return never;
  }

  return {
    values,
    documents,
    wait,
    /** Lives until the work is done, or the app is killed at this wait: then the answer is true. */
    live: (waitsLeft: number, work: () => Promise<void>) =>
      new Promise<boolean>((resolve) => {
        life = { waitsLeft, end: () => resolve(true) };
        void work().then(() => resolve(false));
      }),
    secureStorage: {
      getItem: (key: string) => wait(() => values.get(key) ?? null),
      setItem: (key: string, value: string) => wait(() => void values.set(key, value)),
      deleteItem: (key: string) => wait(() => void values.delete(key)),
    },
    files: {
      fileSize: (path: string) => wait(() => documents.get(path)?.length ?? null),
      readText: (path: string) =>
        wait(() => documents.get(path) ?? Promise.reject(new Error(`No such file: ${path}`))),
      writeText: (path: string, text: string) => wait(() => void documents.set(path, text)),
      remove: (path: string) => wait(() => void documents.delete(path)),
      listFiles: (folder: string) =>
        wait(() =>
          [...documents.keys()]
            .filter((path) => path.slice(0, path.lastIndexOf('/')) === folder)
            .map((path) => ({ name: path.slice(folder.length + 1), changedAt: 0 })),
        ),
    },
  };
}
