import { addDay, localDay, weekdayOf } from '#/core/formats/storeTime';

export type CalendarMode = 'month' | 'week';

export const calendarModes = [
  { key: 'month', label: 'Mese' },
  { key: 'week', label: 'Settimana' },
] as const;

/** Days are the stores' own, as "YYYY-MM-DD": they have no time and no zone. */
export const schedulingToday = (now: number | Date = Date.now()): string => localDay(new Date(now));

export const calendarDay = addDay;

/** The first day of the month so many months later. */
export function calendarMonth(day: string, months: number): string {
  const date = new Date(`${day.slice(0, 7)}-01T12:00:00Z`);
  date.setUTCMonth(date.getUTCMonth() + months);
  return date.toISOString().slice(0, 10);
}

/** Monday is 0, Sunday is 6. */
export const weekdayIndex = (day: string): number => (weekdayOf(day) + 6) % 7;

export const weekBegin = (day: string): string => addDay(day, -weekdayIndex(day));

export function daysFrom(first: string, count: number): string[] {
  return Array.from({ length: count }, (_, days) => addDay(first, days));
}

/** The first and the last day of what the calendar shows. */
export function calendarRange(day: string, mode: CalendarMode): { fromDate: string; toDate: string } {
  if (mode === 'week') return { fromDate: weekBegin(day), toDate: addDay(weekBegin(day), 6) };
  return { fromDate: calendarMonth(day, 0), toDate: addDay(calendarMonth(day, 1), -1) };
}

/** The day to show so many months or weeks later. */
export function calendarTurned(day: string, mode: CalendarMode, periods: number): string {
  return mode === 'month' ? calendarMonth(day, periods) : addDay(day, 7 * periods);
}

/** The days of the calendar's grid, in whole weeks: a month has six of them, with the days around it. */
export function calendarCells(day: string, mode: CalendarMode): string[] {
  return mode === 'week' ? daysFrom(weekBegin(day), 7) : daysFrom(weekBegin(calendarMonth(day, 0)), 42);
}

/**
 * The days of one month or week in rows of a week, with null for the places before the first and after the last. A
 * month has six rows, whether it needs them or not: else the page would slide under the finger that leafs.
 */
export function monthRows(offset: number, dates: string[]): (string | null)[][] {
  const places: (string | null)[] = [...Array(offset).fill(null), ...dates];
  return Array.from({ length: dates.length > 7 ? 6 : 1 }, (_, row) =>
    Array.from({ length: 7 }, (_, column) => places[row * 7 + column] ?? null),
  );
}

/** Finds the records of each day without going through all of them for every cell. */
export function byDay<T extends { date: string | null }>(records: T[]): (day: string) => T[] {
  const days = new Map<string, T[]>();
  for (const record of records) {
    if (record.date === null) continue;
    const same = days.get(record.date);
    if (same) same.push(record);
    else days.set(record.date, [record]);
  }
  return (day) => days.get(day) ?? none;
}

const none: never[] = [];
