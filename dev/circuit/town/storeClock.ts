import { addDay, localDay, localInstant } from '#/core/formats/storeTime';

/** The instant at which the stores' clocks show this time, so many days from now. */
export function storeTime(now: number, days: number, time: string): string {
  const day = addDay(localDay(new Date(now)), days);
  return (localInstant(day, time) as Date).toISOString();
}

/** So many minutes ago, yet today: shortly after midnight that is less long ago. */
export function earlierToday(now: number, minutes: number): number {
  return Math.max(Date.parse(storeTime(now, 0, '00:00')), now - minutes * 60_000);
}
