/*
 * Checks the totals of one person by day, week, month and year, as well as the labels for weeks
 * and hours. Each shift lasts 61 minutes, so a total of minutes also tells how many shifts went
 * into it.
 */
import type { OperationsAttendance } from '../../hub/operationsView';
import { closedShifts, hoursLabel, personStats, weekStartKey } from './personStats';

const shift = (
  clock_in: string,
  earned_minor: string | number | null,
  stars?: number,
): OperationsAttendance => ({
  id: clock_in,
  employee_id: 'Anna',
  clock_in,
  clock_out: '2025-03-31T00:00:00Z',
  duration_minutes: 61,
  earned_minor,
  star_reward: stars ? { stars, reward_points: 1 } : null,
});

test('a shift counts on the day it began, and one whose pay nobody knows leaves its periods without a sum', () => {
  const rows = [
    shift('2024-12-31T23:30:00Z', null),
    shift('2025-03-02T22:30:00Z', '1000', 3),
    shift('2025-03-03T08:00:00Z', 5),
    shift('2025-03-05T08:00:00Z', '0250', 5),
    shift('2025-03-06T08:00:00Z', 1),
    { ...shift('2025-03-05T09:00:00Z', 9), clock_out: null, duration_minutes: null },
    shift('unreadable', 9),
  ];
  // The week holds Monday and Wednesday, 5 + 250 = 255. The month adds Sunday's 1000 and
  // Thursday's 1, which the week leaves out because it ends today. The first row began on New
  // Year's Day by the stores' clocks, so its unknown pay empties the year but not the month.
  const of = (shifts: number, earnedMinor: number | null, stars: number) => ({
    shifts,
    earnedMinor,
    stars,
    minutes: 61 * shifts,
  });
  // A Wednesday.
  expect(personStats(rows, Date.parse('2025-03-05T12:00:00Z'))).toEqual({
    today: of(1, 250, 5),
    week: of(2, 255, 5),
    month: of(4, 1256, 8),
    year: of(5, null, 8),
    all: of(5, null, 8),
  });
  expect(closedShifts(rows)[0]?.clock_in).toBe('2025-03-06T08:00:00Z');
});

test('weeks and hours', () => {
  expect(['2025-03-03', '2025-03-09', '2025-01-01'].map(weekStartKey)).toEqual([
    '2025-03-03',
    '2025-03-03',
    '2024-12-30',
  ]);
  expect([0, 59, 60, 61, 480].map(hoursLabel)).toEqual(['0h', '0h 59m', '1h', '1h 1m', '8h']);
});
