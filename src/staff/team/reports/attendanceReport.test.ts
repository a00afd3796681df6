/*
 * Follows planned and worked shifts through reportShifts and buildReport, and the same report on
 * into its CSV. One fixed moment, a Wednesday noon, decides which planned shifts are missed,
 * running or still expected. The edges of weeks and months and the outlines of the pie are checked
 * apart from it.
 */
import type { OperationsAttendance, OperationsPlan, OperationsProfile } from '../../hub/operationsView';
import { buildReport, rangeDays, reportRange, reportShifts } from './attendanceReport';
import { pieSlices } from './pieSlices';
import { reportCsv } from './reportCsv';

// The rows take in the day on which Europe's clocks go forward, a leap year's February, and a
// December evening that is already January for the stores.
test.each([
  // Sunday in UTC, Monday by the stores' clocks.
  ['2025-03-09T23:30:00Z', 'week', '2025-03-10', '2025-03-16', 7],
  ['2025-03-09T12:00:00Z', 'week', '2025-03-03', '2025-03-09', 7],
  ['2025-03-30T12:00:00Z', 'week', '2025-03-24', '2025-03-30', 7],
  ['2024-02-10T12:00:00Z', 'month', '2024-02-01', '2024-02-29', 29],
  ['2026-12-31T23:30:00Z', 'month', '2027-01-01', '2027-01-31', 31],
] as const)('at %s the %s lasts from %s to %s', (now, period, start, end, days) => {
  expect(reportRange(period, new Date(now))).toEqual({ start, end });
  expect(rangeDays(start, end)).toHaveLength(days);
});

const now = new Date('2025-03-05T12:00:00Z');
const person = (id: string, display_name = id): OperationsProfile => ({
  id,
  kind: 'employee',
  display_name,
  status: 'active',
});
const plan = (id: string, employee_id: string, day: string): OperationsPlan => ({
  id,
  employee_id,
  starts_at: `${day}T09:00:00Z`,
  ends_at: `${day}T13:00:00Z`,
});
/**
 * `clock_out` merely repeats `clock_in`, because the report asks only whether there is one; the
 * hours come from `duration_minutes`.
 */
const session = (
  employee_id: string,
  clock_in: string,
  duration_minutes: number | null,
  plan_id: string | null = null,
): OperationsAttendance => ({
  id: employee_id + clock_in,
  employee_id,
  clock_in,
  clock_out: duration_minutes === null ? null : clock_in,
  duration_minutes,
  plan_id,
});

/**
 * Only “missed” and “later” become shifts of their own in this week: the first three and “now”
 * have a session, “last week” lies before Monday, and “unreadable” has no day.
 */
const plans = [
  ...['a', 'b', 'c', 'missed'].map((id) => plan(id, 'Anna', '2025-03-03')),
  plan('now', 'Bruno', '2025-03-05'),
  plan('later', 'Bruno', '2025-03-07'),
  plan('last week', 'Bruno', '2025-02-28'),
  { id: 'unreadable', employee_id: 'Bruno', starts_at: 'soon' },
];
/**
 * The last row has no readable beginning, so its 600 minutes are dropped and it does not use up
 * the plan “missed”. Carla's plan is not in the list, so her delay is 0.
 */
const attendance = [
  session('Anna', '2025-03-03T09:20:00Z', 60, 'a'),
  session('Anna', '2025-03-03T09:10:00Z', 60, 'b'),
  session('Anna', '2025-03-03T08:30:00Z', 60, 'c'),
  session('Bruno', '2025-03-05T09:05:00Z', null, 'now'),
  session('Carla', '2025-03-04T09:00:00Z', 182, 'gone'),
  session('a driver', '2025-03-04T09:00:00Z', 15),
  session('Anna', 'unreadable', 600, 'missed'),
];

test('a week counts who came, who was late by how much, who stayed away and who is expected', () => {
  const profiles = [person('Anna'), person('Carla', '=1+1, "Carla"'), person('Bruno')];
  const report = buildReport(reportShifts(attendance, plans, now), profiles, 'week', now);
  // Six worked and two planned shifts make 8. The minutes 180 + 182 + 15 are 377, or 6.28 hours; 5
  // of 8 is 62.5 and is written as 63. The driver has no profile and counts here all the same.
  expect(report.overall).toEqual({
    totalScheduled: 8,
    totalCompleted: 5,
    totalLate: 1,
    totalAbsent: 1,
    totalHours: '6.3',
    attendanceRate: '63',
  });
  expect(report.dailyData[0]).toEqual({
    date: 'lun 03',
    day: '2025-03-03',
    present: 3,
    late: 1,
    absent: 1,
    total: 4,
  });
  // Of Anna's delays, 20 minutes fall in the last part and 10 in the middle one. Bruno's 5 are
  // still on time, and shifts without a delay, planned ones included, stand in the first part.
  expect(report.punctualityData.map(({ value }) => value)).toEqual([6, 1, 1]);
  // Three hours and a little more are written alike: the profiles' order holds. No formula leaves alive.
  expect(reportCsv(report, 'week').split('\n')).toEqual([
    '"Report Presenze","Periodo: Settimana Corrente"',
    '',
    '"Dipendente","Turni Totali","Completati","Ritardi","Assenze","Ore Totali","Presenza %","Puntualità Media (min)"',
    '"Anna","4","3","1","1","3.0","75","10"',
    `"'=1+1, ""Carla""","1","1","0","0","3.0","100","0"`,
    '"Bruno","2","0","0","0","0.0","0","0"',
  ]);
});

test('a period without anything has no pie, and nobody missed a shift in it', () => {
  const report = buildReport([], [person('Anna')], 'month', now);
  expect(report.overall).toMatchObject({ totalScheduled: 0, totalHours: '0.0', attendanceRate: '100' });
  expect(report.employeeStats).toMatchObject([{ attendanceRate: '100', avgPunctuality: '0' }]);
  expect(pieSlices([0, 0, 0])).toEqual([]);
});

test('a pie begins at the top and goes round clockwise', () => {
  // Three of 4 are three quarters of the turn, from the top (80, 10) round to the left edge (10,
  // 80), which needs the large-arc flag.
  expect(pieSlices([3, 1, 0])).toEqual([
    { i: 0, d: 'M80 80L80.00 10.00A70 70 0 1 1 10.00 80.00Z', pct: 75 },
    { i: 1, d: 'M80 80L10.00 80.00A70 70 0 0 1 80.00 10.00Z', pct: 25 },
    { i: 2, d: '', pct: 0 },
  ]);
  expect(pieSlices([0, 5])[1]).toEqual({ i: 1, d: 'M10 80a70 70 0 1 0 140 0a70 70 0 1 0 -140 0Z', pct: 100 });
});
