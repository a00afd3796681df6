type Parts = Record<string, unknown>;

/** Records and lists. What else is an object, a Map or a Date, keeps its parts where they can't be compared. */
function isComposite(value: unknown): value is Parts {
  if (typeof value !== 'object' || value === null) return false;
  return Array.isArray(value) || Object.getPrototypeOf(value) === Object.prototype;
}

/** `next`, in which every part that says the same as before is the very object of before. */
export function keepingSameParts<T>(before: unknown, next: T): T {
  if (!isComposite(before) || !isComposite(next) || Array.isArray(before) !== Array.isArray(next))
    return next;
  const names = Object.keys(next);
  let isSame = names.length === Object.keys(before).length;
  const merged: Parts = Array.isArray(next) ? ([] as unknown as Parts) : {};
  for (const name of names) {
    merged[name] = keepingSameParts(before[name], next[name]);
    isSame &&= Object.hasOwn(before, name) && Object.is(merged[name], before[name]);
  }
  return (isSame ? before : merged) as T;
}

/** The same for a list whose entries move: each is compared with the one that had its id. */
export function keepingSameEntries<T extends { id: string }>(before: T[], next: T[]): T[] {
  const known = new Map(before.map((entry) => [entry.id, entry]));
  const entries = next.map((entry) => keepingSameParts(known.get(entry.id), entry));
  const isSame = entries.length === before.length && entries.every((entry, i) => entry === before[i]);
  return isSame ? before : entries;
}
