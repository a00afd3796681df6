/** The ten kinds of which there is most, by number or by what each entry counts for. */
export function ranked<T>(
  entries: readonly T[],
  labelOf: (entry: T) => string,
  amount: (entry: T) => number = () => 1,
): { label: string; value: number }[] {
  const sums = new Map<string, number>();
  for (const entry of entries) sums.set(labelOf(entry), (sums.get(labelOf(entry)) ?? 0) + amount(entry));
  return [...sums]
    .map(([label, value]) => ({ label, value }))
    .sort((one, other) => other.value - one.value)
    .slice(0, 10);
}
