import { madeOnce } from '#/core/formats/formatter';
import { localDay, shopTimeZone } from '#/core/formats/storeTime';
import type { OperationsAttendance } from '../../hub/operationsView';
import { weekBegin } from '../../scheduling/calendar';
import { earnedMinor } from '../today';

export type PeriodTotals = {
  minutes: number;
  /** Cents; null as soon as nobody says what one of the shifts earned. */
  earnedMinor: number | null;
  stars: number;
  shifts: number;
};

export type PersonStats = Record<'today' | 'week' | 'month' | 'year' | 'all', PeriodTotals>;

/** The Monday of a date's week, both as "YYYY-MM-DD". */
export const weekStartKey = weekBegin;

const timeOf = (instant?: string) => Date.parse(instant ?? '');

/** The shifts that are over, the newest first. One without a beginning belongs to no day, and is left out. */
export function closedShifts(rows: OperationsAttendance[]): OperationsAttendance[] {
  return rows
    .filter(
      ({ clock_in, clock_out, duration_minutes }) =>
        clock_out && (duration_minutes ?? null) !== null && !Number.isNaN(timeOf(clock_in)),
    )
    .sort((one, other) => timeOf(other.clock_in) - timeOf(one.clock_in));
}

/** The shift that was not ended, however old it is. */
export function liveShift(rows: OperationsAttendance[]): OperationsAttendance | undefined {
  return rows.find(({ clock_out }) => !clock_out);
}

/** What somebody worked, by the day on which each shift began. */
export function personStats(rows: OperationsAttendance[], now: number | Date = Date.now()): PersonStats {
  const today = localDay(new Date(now));
  const weekStart = weekStartKey(today);
  const closed = closedShifts(rows).map((row) => ({ row, day: localDay(new Date(timeOf(row.clock_in))) }));
  const totals = (isCounted: (day: string) => boolean) =>
    totalsOf(closed.filter(({ day }) => isCounted(day)).map(({ row }) => row));
  return {
    today: totals((day) => day === today),
    week: totals((day) => weekStart <= day && day <= today),
    month: totals((day) => day.startsWith(today.slice(0, 7))),
    year: totals((day) => day.startsWith(today.slice(0, 4))),
    all: totals(() => true),
  };
}

function totalsOf(rows: OperationsAttendance[]): PeriodTotals {
  const totals: PeriodTotals = { minutes: 0, earnedMinor: 0, stars: 0, shifts: rows.length };
  for (const row of rows) {
    const earned = earnedMinor(row);
    totals.minutes += Number(row.duration_minutes) || 0;
    totals.stars += row.star_reward?.stars ?? 0;
    totals.earnedMinor = totals.earnedMinor === null || earned === null ? null : totals.earnedMinor + earned;
  }
  return totals;
}

/** "7h 30m", or "8h". */
export function hoursLabel(minutes: number): string {
  const rest = Math.round(minutes % 60);
  return `${Math.floor(minutes / 60)}h${rest === 0 ? '' : ` ${rest}m`}`;
}

const longDays = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      weekday: 'long',
      day: '2-digit',
      month: 'long',
      year: 'numeric',
      timeZone: shopTimeZone,
    }),
);

export function longDay(instant: string, locale: string): string {
  return longDays(locale).format(Date.parse(instant));
}

const moments = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      day: '2-digit',
      month: '2-digit',
      year: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      hourCycle: 'h23',
      timeZone: shopTimeZone,
    }),
);

export function lastActivityLabel(instant: string | null, locale: string, fallback: string): string {
  const time = Date.parse(instant ?? '');
  return Number.isNaN(time) ? fallback : moments(locale).format(time);
}
