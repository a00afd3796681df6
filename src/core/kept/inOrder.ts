const last = new Map<string, Promise<unknown>>();

/**
 * Runs the operations of one name one after another, in the whole app: each starts when the one before it has
 * ended, however that one ended. Operations of other names don't wait.
 */
export function inOrder<T>(name: string, operation: () => Promise<T>): Promise<T> {
  const next = (last.get(name) ?? Promise.resolve()).then(() => operation());
  const end = next
    .catch(() => undefined)
    .then(() => {
      if (last.get(name) === end) last.delete(name);
    });
  last.set(name, end);
  return next;
}
