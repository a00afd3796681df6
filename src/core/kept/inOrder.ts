/**
 * A queue for operations on one stored value: each starts when the one before it has ended,
 * however that one ended.
 */
export function inOrder(): <T>(operation: () => Promise<T>) => Promise<T> {
  let last: Promise<unknown> = Promise.resolve();
  return (operation) => {
    const next = last.then(() => operation());
    last = next.catch(() => undefined);
    return next;
  };
}
