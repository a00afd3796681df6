import { madeOnce } from './formatter';
import { appLocale } from './locale';

/** The one clock of all stores, whatever zone the phone is set to. */
export const shopTimeZone = 'Europe/Brussels';

const dayLength = 86_400_000;
const minuteLength = 60_000;

const wallClock = new Intl.DateTimeFormat('en-US', {
  timeZone: shopTimeZone,
  hourCycle: 'h23',
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
});

/** How far the stores' clocks are ahead of UTC, in milliseconds. */
function readOffset(time: number): number {
  const shown = { year: 0, month: 0, day: 0, hour: 0, minute: 0 };
  for (const { type, value } of wallClock.formatToParts(time)) {
    if (type in shown) shown[type as keyof typeof shown] = Number(value);
  }
  // Some engines call midnight 24, whatever cycle they are asked for.
  const asUtc = Date.UTC(shown.year, shown.month - 1, shown.day, shown.hour % 24, shown.minute);
  return asUtc - Math.floor(time / minuteLength) * minuteLength;
}

/** The offset of each day in UTC; null where the clocks change during the day. */
const offsets = new Map<number, number | null>();

/** A phone's formatter is slow, and a list of stores needs hundreds of readings: each day is asked for once. */
function offsetAt(time: number): number {
  const day = Math.floor(time / dayLength);
  let offset = offsets.get(day);
  if (offset === undefined) {
    const first = readOffset(day * dayLength);
    const last = readOffset((day + 1) * dayLength - minuteLength);
    offset = first === last ? first : null;
    offsets.set(day, offset);
  }
  return offset ?? readOffset(time);
}

/** What the stores' clocks show: "YYYY-MM-DD" and "HH:MM", both empty for a date that can't be read. */
export function localParts(instant: Date): { day: string; time: string } {
  const time = instant.getTime();
  if (Number.isNaN(time)) return { day: '', time: '' };
  const shown = new Date(time + offsetAt(time)).toISOString();
  return { day: shown.slice(0, 10), time: shown.slice(11, 16) };
}

const wholeDates = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      timeZone: shopTimeZone,
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    }),
);

/** A moment to the second, as the stores' clocks show it; "—" for what can't be read as one. */
export function storeMoment(instant: unknown, locale = appLocale()): string {
  const at = typeof instant === 'string' ? Date.parse(instant) : Number.NaN;
  return Number.isNaN(at) ? '—' : wholeDates(locale).format(at);
}

/** The business day of a moment, as "YYYY-MM-DD". */
export function localDay(instant: Date = new Date()): string {
  return localParts(instant).day;
}

const noon = (day: string) => new Date(`${day}T12:00:00Z`);

/** The calendar date so many days after a "YYYY-MM-DD". */
export function addDay(day: string, days: number): string {
  return new Date(noon(day).getTime() + days * dayLength).toISOString().slice(0, 10);
}

/** Sunday is 0, Saturday is 6. */
export function weekdayOf(day: string): number {
  return noon(day).getUTCDay();
}

/**
 * The moment at which the stores' clocks show this day and time, the first one where a time comes
 * twice. Null for a time that never comes, as in the hour that summer time skips.
 */
export function localInstant(day: string, time: string): Date | null {
  if (!/^\d{4}-\d\d-\d\d$/.test(day) || !/^([01]\d|2[0-3]):[0-5]\d$/.test(time)) return null;
  const shown = Date.parse(`${day}T${time}:00Z`);
  if (Number.isNaN(shown) || new Date(shown).toISOString().slice(0, 10) !== day) return null;
  const around = [offsetAt(shown - dayLength), offsetAt(shown + dayLength)];
  for (const offset of [Math.max(...around), Math.min(...around)]) {
    if (offsetAt(shown - offset) === offset) return new Date(shown - offset);
  }
  return null;
}
