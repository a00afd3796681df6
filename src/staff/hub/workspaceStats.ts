import { dateFormatter } from '#/core/formats/formatter';
import { decimalEuros } from '#/core/formats/money';
import { payrollSum } from '../payroll/payrollFormats';
import type { OperationsProfile } from './operationsView';
import type { PersonalWork, WorkShift } from './personalWork';
import { durationLabel as lastedLabel } from './shiftDetail';

type Worked = {
  hours: number;
  /** Cents; null as soon as nobody says what one of the shifts earned. */
  minor: number | null;
};

export type WorkspaceStats = {
  /** Since Monday, and since the first of the month. */
  week: Worked;
  month: Worked;
  completed: number;
  totalHours: number;
  /** The last seven days, today last. */
  days: { label: string; hours: number }[];
  recent: WorkShift[];
};

const weekday = dateFormatter({ weekday: 'short' });

type Completed = WorkShift & { start: string };

const isCompleted = (shift: WorkShift): shift is Completed =>
  shift.state === 'completed' && shift.start !== null;

/** What somebody worked, by the days, weeks and months of their phone's calendar. */
export function workspaceStats(shifts: WorkShift[], now: number | Date = Date.now()): WorkspaceStats {
  const completed = shifts.filter(isCompleted);
  const moment = new Date(now);
  const [year, month, date] = [moment.getFullYear(), moment.getMonth(), moment.getDate()];
  const between = (from: Date, to: number) =>
    completed.filter(({ start }) => Date.parse(start) >= from.getTime() && Date.parse(start) <= to);

  const monday = new Date(year, month, date - ((moment.getDay() + 6) % 7));
  const days = [6, 5, 4, 3, 2, 1, 0].map((ago) => {
    const day = new Date(year, month, date - ago);
    const next = new Date(year, month, date - ago + 1);
    const minutes = minutesOf(between(day, next.getTime() - 1));
    return { label: weekday(day).replace('.', ''), hours: Math.round(minutes / 6) / 10 };
  });
  return {
    week: worked(between(monday, moment.getTime())),
    month: worked(between(new Date(year, month, 1), moment.getTime())),
    completed: completed.length,
    totalHours: minutesOf(completed) / 60,
    days,
    recent: completed.slice(0, 10),
  };
}

function worked(shifts: WorkShift[]): Worked {
  const sum = payrollSum(shifts.map(({ amount }) => amount));
  return { hours: minutesOf(shifts) / 60, minor: sum === null ? null : Number(sum) };
}

const minutesOf = (shifts: WorkShift[]) => shifts.reduce((sum, { minutes }) => sum + (minutes ?? 0), 0);

/** All the stars that somebody was given, and how many a rated shift brought. */
export function starFigures(shifts: WorkShift[]): { total: number; average: string } {
  const given = shifts.flatMap(({ stars }) => stars ?? []);
  const total = given.reduce((sum, stars) => sum + stars, 0);
  return { total, average: (total / Math.max(1, given.length)).toFixed(1) };
}

/** Euros an hour; null when nobody agreed on any, which is not the same as 0. */
export function workspaceRate(profile?: OperationsProfile): number | null {
  const rate = profile?.policy?.hourly_rate_euro;
  const isWritten = /^\s*(\d+\.?\d*|\.\d+)\s*$/.test(String(rate));
  return isWritten && Number.isFinite(Number(rate)) ? Number(rate) : null;
}

/** The shift that runs, as it stands at this moment. */
export function shiftNow({ current }: PersonalWork, rate: number | null, now: number) {
  const [row] = current;
  if (!row?.clock_in) return null;
  const elapsed = Math.max(0, Math.floor((now - Date.parse(row.clock_in)) / 60_000));
  const earned = rate === null ? null : Math.round((elapsed / 60) * rate * 100);
  return { since: row.clock_in, elapsed, earned };
}

/** What the workspace shows of somebody's work. */
export type ShownWork = { work: PersonalWork; rate: number | null; live: ReturnType<typeof shiftNow> };

export function workspaceInitials(name: string): string {
  const letters = name.split(/\s+/).flatMap((word) => [...word].slice(0, 1));
  return [...letters.slice(0, 1), ...letters.slice(1).slice(-1)].join('').toUpperCase() || '?';
}

/** "€12.34"; "—" for an amount that nobody knows. */
export const euro = (cents: number | null): string => (cents === null ? '—' : `€${decimalEuros(cents)}`);

export const hoursLabel = (hours: number): string => `${hours.toFixed(1)}h`;

export function durationLabel(minutes: number | null): string {
  return lastedLabel(minutes) ?? '—';
}
