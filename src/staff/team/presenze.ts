import { localDay } from '#/core/formats/storeTime';
import type { OperationsAttendance, OperationsPlan, OperationsProfile } from '../hub/operationsView';

/** Whole minutes: an alarm is raised above them. */
export const LATE_AFTER_MINUTES = 15;
export const ABSENT_AFTER_MINUTES = 30;

const minuteLength = 60_000;
/** Whoever clocks in so long before a planned shift comes for that shift. */
const earliestArrival = 120 * minuteLength;

export type PresenceStatus = 'present' | 'scheduled' | 'absent' | 'off';

export type PresenceRow = {
  id: string;
  userId: string | null;
  name: string;
  status: PresenceStatus;
  /** The shift that matters now. */
  plan?: OperationsPlan;
  clockIn?: string;
  /** When the person last came or left; 0 for never. */
  lastActivity: number;
};

/** Somebody who came late, or is missing; by the planned shift. */
export type PresenceAlarm = { id: string; name: string; minutes: number; plan: OperationsPlan };

export type PresenzeView = {
  rows: PresenceRow[];
  late: PresenceAlarm[];
  absent: PresenceAlarm[];
  present: number;
  scheduled: number;
};

type Person = Pick<PresenceRow, 'status' | 'plan' | 'clockIn'> & {
  late: PresenceAlarm[];
  absent: PresenceAlarm[];
};

/** Who of a store's people is there, expected, missing or free at a moment, with the alarms of its day. */
export function presenzeView(
  profiles: OperationsProfile[],
  attendance: OperationsAttendance[],
  plans: OperationsPlan[],
  now: number | Date,
): PresenzeView {
  const moment = Number(now);
  const today = localDay(new Date(moment));
  const sessions = byPerson(attendance);
  const planned = byPerson(
    plans.filter(({ starts_at, ends_at }) => dayOf(starts_at) === today && timeOf(ends_at)),
  );
  const rows: PresenceRow[] = [];
  const late: PresenceAlarm[] = [];
  const absent: PresenceAlarm[] = [];
  for (const { id, kind, status, display_name: name, user_id } of profiles) {
    if (kind !== 'employee' || status !== 'active') continue;
    const own = sessions.get(id) ?? [];
    const person = dayOfPerson(name, own, planned.get(id) ?? [], moment);
    late.push(...person.late);
    absent.push(...person.absent);
    const { plan, clockIn } = person;
    const lastActivity = Math.max(0, ...own.map(({ clock_in, clock_out }) => timeOf(clock_out || clock_in)));
    rows.push({ id, userId: user_id ?? null, name, status: person.status, plan, clockIn, lastActivity });
  }
  const count = (wanted: PresenceStatus) => rows.filter(({ status }) => status === wanted).length;
  rows.sort(
    (one, other) =>
      Number(other.status === 'present') - Number(one.status === 'present') ||
      other.lastActivity - one.lastActivity ||
      one.name.localeCompare(other.name),
  );
  return { rows, late, absent, present: count('present'), scheduled: count('scheduled') };
}

/** 0 for an instant that is missing or can't be read. */
const timeOf = (instant?: string | null) => Date.parse(instant ?? '') || 0;
const dayOf = (instant?: string) => localDay(new Date(timeOf(instant)));

function byPerson<Row extends { employee_id: string }>(rows: Row[]): Map<string, Row[]> {
  const people = new Map<string, Row[]>();
  for (const row of rows) {
    const own = people.get(row.employee_id);
    if (own) own.push(row);
    else people.set(row.employee_id, [row]);
  }
  return people;
}

/** Goes through somebody's planned shifts of the day, the earliest first, up to the one that is not over yet. */
function dayOfPerson(
  name: string,
  sessions: OperationsAttendance[],
  plans: OperationsPlan[],
  now: number,
): Person {
  const open = sessions.find(({ clock_out }) => !clock_out);
  const ordered = [...plans].sort((one, other) => timeOf(one.starts_at) - timeOf(other.starts_at));
  const person: Person = { status: 'off', plan: ordered[0], clockIn: open?.clock_in, late: [], absent: [] };
  for (const plan of ordered) {
    const start = timeOf(plan.starts_at);
    const end = timeOf(plan.ends_at);
    const alarm = (since: number) => {
      const minutes = Math.floor((since - start) / minuteLength);
      return { id: plan.id, name, minutes, plan };
    };
    const match = sessions.find(({ clock_in }) => {
      const begun = timeOf(clock_in);
      return begun >= start - earliestArrival && begun <= end;
    });
    if (match) {
      person.plan = plan;
      person.clockIn ??= match.clock_in;
      const delay = alarm(timeOf(match.clock_in));
      if (now > start && delay.minutes > LATE_AFTER_MINUTES) person.late.push(delay);
    } else if (now <= end) {
      person.plan = plan;
      person.status = now > start ? 'absent' : 'scheduled';
      const absence = alarm(now);
      if (absence.minutes > ABSENT_AFTER_MINUTES) person.absent.push(absence);
      break;
    }
  }
  if (open) person.status = 'present';
  return person;
}
