/** A new list without the value, or with it at the end when it was not there. */
export function toggleChoice<T extends string | number>(list: readonly T[], value: T): T[] {
  return list.includes(value) ? list.filter((other) => other !== value) : [...list, value];
}
