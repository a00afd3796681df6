import { matching, whole, zonedInstant } from '#/core/checks/check';
import { localDay } from '#/core/formats/storeTime';
import { attendanceMoney } from '../attendance/attendanceFormats';
import type {
  OperationsAttendance,
  OperationsHistory,
  OperationsPlan,
  OperationsProfile,
  OperationsView,
} from './operationsView';

/** One shift of a person's own, wherever it was recorded. */
export type WorkShift = {
  id: string;
  start: string | null;
  end: string | null;
  minutes: number | null;
  /** Recorded pay: cents as digits. */
  amount: string | null;
  /** "completed", "in_progress", "scheduled", or what the earlier system called it. */
  state: string;
  source: 'native' | 'plan' | 'imported';
  /** When the shift was planned to begin. */
  plannedStart?: string | null;
  stars?: number;
};

type Clocking = Pick<OperationsAttendance, 'id' | 'employee_id' | 'clock_in' | 'clock_out'>;

export type PersonalWork = {
  /** The person's places in the store's staff, and the one that the rest is about. */
  profiles: OperationsProfile[];
  profile?: OperationsProfile;
  /** Newest first. */
  shifts: WorkShift[];
  /** The next one first. */
  plans: WorkShift[];
  current: Clocking[];
  review: Clocking[];
};

const longestShift = 64_800_000;
const clockSlack = 300_000;
const count = whole(0);
const digits = matching(/^\d+$/);

const instantOf = (value: unknown) => (zonedInstant(value) ? value : null);
const minutesOf = (value: unknown) => (count(value) ? value : null);

/** What the signed-in person works at a store: what they clocked, what is planned, and what was imported. */
export function personalWork(
  view: OperationsView,
  actorId: string,
  profileId?: string,
  now: number | Date = Date.now(),
): PersonalWork {
  if (!actorId) throw new Error('INVALID_ACTOR');
  const profiles = view.profiles.filter(({ kind, user_id }) => kind === 'employee' && user_id === actorId);
  const profile = profiles.find(({ id }) => id === profileId) ?? profiles[0];
  if (!profile) return { profiles, shifts: [], plans: [], current: [], review: [] };

  const sessions = view.attendance.filter(({ employee_id }) => employee_id === profile.id);
  const replaced = new Set(sessions.map(({ source_shift_id }) => source_shift_id).filter(Boolean));
  const used = new Set(sessions.map(({ plan_id }) => plan_id).filter(Boolean));
  const starts = new Map(view.plans.map(({ id, starts_at }) => [id, instantOf(starts_at)]));
  const imported = view.history
    .filter(({ id, kind, profile_id }) => kind === 'shift' && profile_id === profile.id && !replaced.has(id))
    .map(importedShift);
  const past = imported.filter(({ state }) => state !== 'scheduled');
  const planned = [
    ...view.plans.filter(({ employee_id }) => employee_id === profile.id).map(plannedShift),
    ...imported.filter(({ state }) => state === 'scheduled'),
  ];
  const running = past
    .filter(({ state }) => state === 'in_progress')
    .map(({ id, start }) => ({ id, employee_id: profile.id, clock_in: start ?? '', clock_out: null }));
  const worked = sessions.map((session) => workedShift(session, starts.get(session.plan_id ?? '')));

  return {
    profiles,
    profile,
    shifts: [...worked, ...past].sort((one, other) => startOf(other) - startOf(one)),
    plans: planned.filter(({ id }) => !used.has(id)).sort((one, other) => startOf(one) - startOf(other)),
    ...operationalPresence<Clocking>([...sessions, ...running], now),
  };
}

const startOf = ({ start }: WorkShift) => (start === null ? 0 : Date.parse(start));

function workedShift(session: OperationsAttendance, plannedStart: string | null = null): WorkShift {
  const { id, clock_in, clock_out, duration_minutes, earned_minor, star_reward } = session;
  const stars = star_reward?.stars;
  return {
    id,
    start: instantOf(clock_in),
    end: instantOf(clock_out),
    minutes: minutesOf(duration_minutes),
    amount: digits(earned_minor) || count(earned_minor) ? String(earned_minor) : null,
    state: clock_out ? 'completed' : 'in_progress',
    source: 'native',
    plannedStart,
    ...(count(stars) && stars > 0 && { stars }),
  };
}

function plannedShift({ id, starts_at, ends_at }: OperationsPlan): WorkShift {
  return {
    id,
    start: instantOf(starts_at),
    end: instantOf(ends_at),
    minutes: null,
    amount: null,
    state: 'scheduled',
    source: 'plan',
  };
}

function importedShift({ id, source_snapshot: recorded }: OperationsHistory): WorkShift {
  return {
    id,
    start: instantOf(recorded.actual_clock_in_time || recorded.clock_in_time),
    end: instantOf(recorded.clock_out_time),
    minutes: minutesOf(recorded.duration_minutes),
    amount: null,
    state: typeof recorded.status === 'string' ? recorded.status : 'unknown',
    source: 'imported',
  };
}

/**
 * The time by which a store's shifts are judged. A screen's clock moves on only now and then, and the phone's may be
 * behind the service's: nobody has clocked in later than now.
 */
export function shiftClock(rows: { clock_in?: string | null }[], now: number): number {
  const begun = rows.map(({ clock_in }) => Date.parse(clock_in ?? ''));
  return Math.max(now, ...begun.filter((at) => at <= now + clockSlack));
}

/**
 * Tells the shifts that run now from those that somebody forgot to end: a shift runs on the store's day on which it
 * began, for 18 hours at most.
 */
export function operationalPresence<T extends { clock_in?: string | null; clock_out?: string | null }>(
  rows: T[],
  now: number | Date = Date.now(),
): { current: T[]; review: T[] } {
  const moment = Number(now);
  if (!Number.isFinite(moment)) throw new Error('INVALID_OPERATIONAL_CLOCK');
  const today = localDay(new Date(moment));
  const isCurrent = ({ clock_in }: T) => {
    if (!zonedInstant(clock_in)) return false;
    const begun = new Date(clock_in);
    const age = moment - begun.getTime();
    return age >= 0 && age <= longestShift && localDay(begun) === today;
  };
  const open = rows.filter(({ clock_out }) => clock_out === null || clock_out === undefined);
  return { current: open.filter(isCurrent), review: open.filter((row) => !isCurrent(row)) };
}

/** Cents of any length as "12,34 €"; "—" for an amount that nobody recorded. */
export function workMoney(amount: string | null): string {
  return attendanceMoney(amount, 'it');
}
