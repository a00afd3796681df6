/*
 * Turns clock-ins and plans into one list of shifts, and that list into the figures of a calendar
 * week or month. reportShifts comes first: it drops what has no readable beginning and gives each
 * remaining shift a day by the stores' clocks. buildReport then keeps the shifts of the period and
 * groups them by day and by person, with figuresOf counting each group in the same way. Days are
 * compared as "YYYY-MM-DD" texts throughout, whose alphabetical order is their order in time. Both
 * steps take `now`, and should be given the same one, so that absences and the period agree.
 */
import { dateFormatter } from '#/core/formats/formatter';
import { addDay, localDay, shopTimeZone } from '#/core/formats/storeTime';
import type { OperationsAttendance, OperationsPlan, OperationsProfile } from '../../hub/operationsView';
import { calendarRange, schedulingToday } from '../../scheduling/calendar';
import { halfUp } from '../today';

export type ReportPeriod = 'week' | 'month';

/** Two dates as "YYYY-MM-DD", both of the period. */
export type ReportRange = { start: string; end: string };

/** A shift that somebody worked, or one that was planned and that nobody came for. */
export type ReportShift = {
  id: string;
  employeeId: string;
  day: string;
  /**
   * The first two come from a clock-in, the last two from a plan without one: "absent" once its
   * end has passed, "scheduled" until then.
   */
  status: 'completed' | 'in_progress' | 'absent' | 'scheduled';
  /**
   * Whole minutes after the planned start, never below 0; 0 as well where no planned start is
   * known.
   */
  lateMinutes: number;
  hours: number;
};

export type DayFigures = {
  /** The day as the app's language writes it in short. */
  date: string;
  day: string;
  /**
   * Shifts completed or still running, not people: somebody with three sessions on a day counts
   * three times.
   */
  present: number;
  late: number;
  absent: number;
  /**
   * Every shift of the day, those still expected included, so it can exceed present and absent
   * together.
   */
  total: number;
};

/** Hours, minutes and percentages are texts, rounded as they are shown. */
export type EmployeeFigures = {
  id: string;
  name: string;
  totalShifts: number;
  completed: number;
  late: number;
  absent: number;
  totalHours: string;
  /**
   * The mean delay in minutes over the completed shifts, where coming early counts as 0.
   */
  avgPunctuality: string;
  attendanceRate: string;
};

export type AttendanceReport = ReportRange & {
  dailyData: DayFigures[];
  /** Those with the most hours first. */
  employeeStats: EmployeeFigures[];
  punctualityData: { name: string; value: number }[];
  overall: {
    totalScheduled: number;
    totalCompleted: number;
    totalLate: number;
    totalAbsent: number;
    totalHours: string;
    attendanceRate: string;
  };
};

const minuteLength = 60_000;
/**
 * Bounds the loop in rangeDays; a calendar month needs at most 31 days, so no report reaches it.
 */
const mostDays = 62;
/** Whole minutes: up to the first somebody is on time, and beyond the second really late. */
const onTimeMinutes = 5;
const lateMinutes = 15;

/** The calendar week or month in which a moment lies. */
export function reportRange(period: ReportPeriod, now: number | Date = Date.now()): ReportRange {
  const { fromDate, toDate } = calendarRange(schedulingToday(now), period === 'week' ? 'week' : 'month');
  return { start: fromDate, end: toDate };
}

export function rangeDays(start: string, end: string): string[] {
  const days: string[] = [];
  // Both ends are included, and an end before the start gives an empty list.
  for (let day = start; day <= end && days.length < mostDays; day = addDay(day, 1)) days.push(day);
  return days;
}

/**
 * A missing instant becomes NaN, just like an unreadable one, so isReadable covers both. Filter
 * with it before calling dayOf, which needs a real date.
 */
const timeOf = (instant?: string | null) => Date.parse(instant ?? '');
const isReadable = (instant?: string | null) => !Number.isNaN(timeOf(instant));
const dayOf = (instant?: string | null) => localDay(new Date(timeOf(instant)));

/** What was worked, and what was planned without anybody clocking in for it. */
export function reportShifts(
  attendance: OperationsAttendance[],
  plans: OperationsPlan[],
  now: number | Date = Date.now(),
): ReportShift[] {
  const worked = attendance.filter(({ clock_in }) => isReadable(clock_in));
  // Built from the readable sessions only: a session that was dropped must not hide its plan, or
  // the shift would be neither worked nor missed.
  const used = new Set(worked.map(({ plan_id }) => plan_id));
  // Every plan is entered, even with an unreadable start; the NaN it leaves here ends as a delay
  // of 0 in workedShift.
  const starts = new Map(plans.map(({ id, starts_at }) => [id, timeOf(starts_at)]));
  return [
    ...worked.map((session) => workedShift(session, starts.get(session.plan_id ?? ''))),
    ...plans
      .filter(({ id, starts_at }) => !used.has(id) && isReadable(starts_at))
      .map((plan) => plannedShift(plan, Number(now))),
  ];
}

function workedShift(session: OperationsAttendance, plannedStart = Number.NaN): ReportShift {
  const { id, employee_id: employeeId, clock_in, clock_out, duration_minutes } = session;
  // Without a known start the difference is NaN, which `|| 0` turns into no delay. A clock-in at
  // 09:20 for a start at 09:00 gives 20; one at 08:30 gives -30, which is raised to 0 below.
  const delay = Math.round((timeOf(clock_in) - plannedStart) / minuteLength) || 0;
  return {
    id,
    employeeId,
    day: dayOf(clock_in),
    status: (clock_out ?? null) === null ? 'in_progress' : 'completed',
    lateMinutes: Math.max(0, delay),
    hours: Math.max(0, Number(duration_minutes) || 0) / 60,
  };
}

/**
 * The prefix keeps a plan's id apart from the ids of sessions in the same list. Without a readable
 * end the comparison with `now` is false, so the shift stays "scheduled".
 */
function plannedShift({ id, employee_id, starts_at, ends_at }: OperationsPlan, now: number): ReportShift {
  return {
    id: `plan-${id}`,
    employeeId: employee_id,
    day: dayOf(starts_at),
    status: timeOf(ends_at) < now ? 'absent' : 'scheduled',
    lateMinutes: 0,
    hours: 0,
  };
}

/** The figures of a period. Whoever is not among the employees counts in the sums only. */
export function buildReport(
  shifts: ReportShift[],
  profiles: OperationsProfile[],
  period: ReportPeriod,
  now: number | Date = Date.now(),
): AttendanceReport {
  const { start, end } = reportRange(period, now);
  const inPeriod = shifts.filter(({ day }) => start <= day && day <= end);
  const byDay = grouped(inPeriod, ({ day }) => day);
  const byPerson = grouped(inPeriod, ({ employeeId }) => employeeId);
  const all = figuresOf(inPeriod);
  // The lower bound is left out and the upper one included. Delays are whole and never negative,
  // so -1 lets 0 in, and the three parts below (0 to 5, 6 to 15, above 15) hold each shift exactly
  // once.
  const between = (least: number, most: number) =>
    inPeriod.filter(({ lateMinutes: late }) => late > least && late <= most).length;
  // Every day of the range and every employee gets an entry, with an empty group where nothing
  // happened. The sort compares the rounded hours, so 3.00 and 3.03 are equal and keep the
  // profiles' order; it works on a new array and leaves `profiles` as it was.
  return {
    start,
    end,
    dailyData: rangeDays(start, end).map((day) => dayFigures(day, byDay.get(day) ?? [])),
    employeeStats: profiles
      // Older stores' profiles say no kind.
      .filter(({ kind }) => (kind ?? 'employee') === 'employee')
      .map((profile) => employeeFigures(profile, byPerson.get(profile.id) ?? []))
      .sort((one, other) => Number(other.totalHours) - Number(one.totalHours)),
    punctualityData: [
      { name: 'Puntuali', value: between(-1, onTimeMinutes) },
      { name: 'Ritardo Leggero', value: between(onTimeMinutes, lateMinutes) },
      { name: 'Ritardo', value: all.late },
    ],
    overall: {
      totalScheduled: inPeriod.length,
      totalCompleted: all.completed,
      totalLate: all.late,
      totalAbsent: all.absent,
      totalHours: hoursOf(inPeriod),
      attendanceRate: all.rate,
    },
  };
}

function grouped(shifts: ReportShift[], keyOf: (shift: ReportShift) => string): Map<string, ReportShift[]> {
  const groups = new Map<string, ReportShift[]>();
  for (const shift of shifts) {
    const group = groups.get(keyOf(shift));
    if (group) group.push(shift);
    else groups.set(keyOf(shift), [shift]);
  }
  return groups;
}

/**
 * The rate sets completed shifts against all of them, running and expected ones included: 5 of 8
 * gives "63". An empty list gives "100" instead of dividing by zero.
 */
function figuresOf(shifts: ReportShift[]) {
  const count = (wanted: ReportShift['status']) => shifts.filter(({ status }) => status === wanted).length;
  const completed = count('completed');
  return {
    completed,
    running: count('in_progress'),
    absent: count('absent'),
    late: shifts.filter((shift) => shift.lateMinutes > lateMinutes).length,
    rate: shifts.length === 0 ? '100' : halfUp((completed / shifts.length) * 100, 0),
  };
}

const hoursOf = (shifts: ReportShift[]) =>
  halfUp(
    shifts.reduce((sum, { hours }) => sum + hours, 0),
    1,
  );

const shortDay = dateFormatter({ weekday: 'short', day: '2-digit', timeZone: shopTimeZone });

function dayFigures(day: string, shifts: ReportShift[]): DayFigures {
  const { completed, running, late, absent } = figuresOf(shifts);
  // Noon in UTC still falls on the same date by the stores' clocks, where midnight could slip into
  // a neighbouring day. A dot after the short weekday is taken out: "lun 03".
  const date = shortDay(new Date(`${day}T12:00:00Z`)).replace('.', '');
  return { date, day, present: completed + running, late, absent, total: shifts.length };
}

function employeeFigures(
  { id, display_name: name }: OperationsProfile,
  shifts: ReportShift[],
): EmployeeFigures {
  const { completed, late, absent, rate } = figuresOf(shifts);
  const ended = shifts.filter(({ status }) => status === 'completed');
  // Anna's delays of 20, 10 and 0 give 30 / 3 = 10. The divisor of at least 1 makes the mean 0 for
  // somebody who completed nothing.
  const delay = ended.reduce((sum, shift) => sum + shift.lateMinutes, 0) / Math.max(1, ended.length);
  return {
    id,
    name,
    totalShifts: shifts.length,
    completed,
    late,
    absent,
    totalHours: hoursOf(ended),
    avgPunctuality: halfUp(delay, 0),
    attendanceRate: rate,
  };
}
