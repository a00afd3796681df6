import { localDay, localParts } from '#/core/formats/storeTime';
import { twoDigits } from '#/core/formats/twoDigits';
import type { OperationsAttendance, OperationsProfile } from '../hub/operationsView';
import { operationalPresence } from '../hub/personalWork';

/** Somebody who is at work, or whose shift was never closed. */
export type LiveShift = {
  id: string;
  userId: string | null;
  name: string;
  since: string;
  clockIn: string;
  elapsedMinutes: number;
  /** Euros an hour; 0 when none is known. */
  rate: number;
  earnedEuro: number;
  /** The longest day that the store lets this person work. */
  maxHours: number;
  needsReview: boolean;
};

/** A shift that began and ended today. */
export type ClosedShift = {
  id: string;
  userId: string | null;
  name: string;
  from: string;
  to: string;
  duration: string;
  tooShort: boolean;
  /** Null when nobody says what was earned. */
  earnedEuro: number | null;
  reward: OperationsAttendance['star_reward'];
  canRate: boolean;
};

const minuteLength = 60_000;
const usualLongestDay = 12;

/** Who is at work at a moment, with the forgotten shifts first, and which shifts ended on its day. */
export function todayView(
  attendance: OperationsAttendance[],
  profiles: OperationsProfile[],
  now: number | Date = Date.now(),
): { live: LiveShift[]; completed: ClosedShift[] } {
  const moment = Number(now);
  const today = localDay(new Date(moment));
  const people = new Map(profiles.map((profile) => [profile.id, profile]));
  const { current, review } = operationalPresence(attendance, moment);
  const live = (row: OperationsAttendance, needsReview: boolean) =>
    liveShift(row, people.get(row.employee_id), moment, needsReview);
  return {
    live: [...review.map((row) => live(row, true)), ...current.map((row) => live(row, false))],
    completed: attendance
      .filter(({ clock_in, clock_out }) => clock_out && dayOf(clock_in) === today)
      .sort((one, other) => instantOf(other.clock_out) - instantOf(one.clock_out))
      .map((row) => closedShift(row, people.get(row.employee_id))),
  };
}

const dayOf = (instant?: string | null) => (instant ? localDay(new Date(instant)) : '');
const instantOf = (instant?: string | null) => Date.parse(instant ?? '') || 0;

function personOf(profile?: OperationsProfile) {
  return { userId: profile?.user_id ?? null, name: profile?.display_name || 'Dipendente' };
}

function liveShift(
  { id, clock_in: clockIn }: OperationsAttendance,
  profile: OperationsProfile | undefined,
  now: number,
  needsReview: boolean,
): LiveShift {
  const { hourly_rate_euro, max_daily_hours } = profile?.policy ?? {};
  const rate = aboveZero(hourly_rate_euro);
  const begun = Date.parse(clockIn ?? '');
  const elapsedMinutes = Math.max(0, Math.floor((now - begun) / minuteLength) || 0);
  return {
    id,
    ...personOf(profile),
    since: needsReview ? dayAndClockLabel(clockIn) : clockLabel(clockIn),
    clockIn: clockIn ?? '',
    elapsedMinutes,
    rate,
    earnedEuro: needsReview ? 0 : (elapsedMinutes / 60) * rate,
    maxHours: Math.max(1, Number(max_daily_hours) || usualLongestDay),
    needsReview,
  };
}

function aboveZero(value: unknown): number {
  const read = Number(value);
  return Number.isFinite(read) && read > 0 ? read : 0;
}

function closedShift(row: OperationsAttendance, profile?: OperationsProfile): ClosedShift {
  const { id, clock_in, clock_out, duration_minutes, star_reward } = row;
  const tooShort = aboveZero(duration_minutes) === 0;
  const earned = earnedMinor(row);
  return {
    id,
    ...personOf(profile),
    from: clockLabel(clock_in),
    to: clockLabel(clock_out),
    duration: durationLabel(duration_minutes),
    tooShort,
    earnedEuro: earned === null ? null : earned / 100,
    reward: star_reward,
    canRate: !star_reward && !tooShort,
  };
}

/** Cents, for a shift that is over; null when nobody says what it earned. */
export function earnedMinor({ earned_minor, duration_minutes }: OperationsAttendance): number | null {
  const cents = Number.parseFloat(String(earned_minor));
  if (Number.isFinite(cents)) return cents;
  return aboveZero(duration_minutes) === 0 ? 0 : null;
}

/** "18:05" by the stores' clocks, which all languages of the app write alike. */
export function clockLabel(instant?: string | null): string {
  return localParts(new Date(instant ?? '')).time || '--:--';
}

/** "07/01, 18:05": a forgotten shift may be of any day. */
export function dayAndClockLabel(instant?: string | null): string {
  const { day, time } = localParts(new Date(instant ?? ''));
  return day ? `${day.slice(8)}/${day.slice(5, 7)}, ${time}` : '--:--';
}

/** "3h 05m". */
export function durationLabel(minutes: unknown): string {
  const whole = Math.round(aboveZero(minutes));
  return `${Math.floor(whole / 60)}h ${twoDigits(whole % 60)}m`;
}

/** "€12.50". The amounts of hours by rates are no whole cents: they are rounded as they are written. */
export function euroLabel(amount: number): string {
  return `€${halfUp(amount, 2)}`;
}

/** With so many decimals. Sums and products of fractions are a little off: that must not turn the rounding. */
export function halfUp(value: number, decimals: number): string {
  const scale = 10 ** decimals;
  return (Math.round(Number((value * scale).toFixed(6))) / scale).toFixed(decimals);
}

/** When a shift ended that lasted so many minutes. */
export function closingTime(clockIn: string, minutes: number): string {
  return new Date(Date.parse(clockIn) + Math.round(minutes) * minuteLength).toISOString();
}

/** Whether a shift ended then: its worker or a colleague may have ended it at another time. */
export function hasEndedAt(attendance: OperationsAttendance[], id: string, time: string): boolean {
  return attendance.some(
    (row) => row.id === id && Math.abs(instantOf(row.clock_out) - Date.parse(time)) < minuteLength,
  );
}

/** Whether a shift was rated so, and not otherwise by a colleague. */
export function hasStars(attendance: OperationsAttendance[], id: string, stars: number): boolean {
  return attendance.some((row) => row.id === id && row.star_reward?.stars === stars);
}

export function hourChoices(maxHours: number): number[] {
  return [1, 2, 3, 4, 5, 6, 8].filter((hours) => hours <= maxHours);
}
