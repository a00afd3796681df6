type Parts = Record<string, unknown>;

/** Records and lists. What else is an object, a Map or a Date, keeps its parts where they can't be compared. */
function isComposite(value: unknown): value is Parts {
  if (typeof value !== 'object' || value === null) return false;
  return Array.isArray(value) || Object.getPrototypeOf(value) === Object.prototype;
}

const idOf = (entry: unknown) => (isComposite(entry) ? entry.id : undefined);

/** Finds what a part said before. The entries of a list move: each is known by its id, if it has one. */
function formerParts(before: Parts) {
  if (!Array.isArray(before)) return (name: string) => before[name];
  const known = new Map(before.map((entry) => [idOf(entry), entry]));
  return (name: string, entry: unknown) => {
    const id = idOf(entry);
    return id === undefined ? before[Number(name)] : known.get(id);
  };
}

/** `next`, in which every part that says the same as before is the very object of before. */
export function keepingSameParts<T>(before: unknown, next: T): T {
  if (!isComposite(before) || !isComposite(next) || Array.isArray(before) !== Array.isArray(next))
    return next;
  const former = formerParts(before);
  const names = Object.keys(next);
  let isSame = names.length === Object.keys(before).length;
  const merged: Parts = Array.isArray(next) ? ([] as unknown as Parts) : {};
  for (const name of names) {
    merged[name] = keepingSameParts(former(name, next[name]), next[name]);
    isSame &&= Object.hasOwn(before, name) && Object.is(merged[name], before[name]);
  }
  return (isSame ? before : merged) as T;
}
