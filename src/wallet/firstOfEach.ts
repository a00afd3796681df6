/** Pages of a list may repeat an entry: each is kept where, and as, it came first. */
export function firstOfEach<T extends { id: string }>(entries: readonly T[]): T[] {
  const known = new Set<string>();
  return entries.filter(({ id }) => !known.has(id) && known.add(id));
}
