import { addDay, localDay } from '#/core/formats/storeTime';
import type { Circuit } from '../../../machine/call';

/** The last so many days of the stores' calendar, today last. */
export function lastDays(count: number, circuit: Circuit): string[] {
  const today = localDay(new Date(circuit.now()));
  return Array.from({ length: count }, (_, place) => addDay(today, place + 1 - count));
}

export const dayAt = (time: number | string) => localDay(new Date(time));

/** Sums up entries day by day. */
export function perDay<T extends { at: number | string }>(
  entries: readonly T[],
  amount: (entry: T) => number = () => 1,
): (day: string) => number {
  const sums = new Map<string, number>();
  for (const entry of entries) {
    const day = dayAt(entry.at);
    sums.set(day, (sums.get(day) ?? 0) + amount(entry));
  }
  return (day) => sums.get(day) ?? 0;
}
