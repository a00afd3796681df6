import type { OperationsProfile } from './operationsView';
import type { WorkShift } from './personalWork';
import { shiftDetailView } from './shiftDetail';
import {
  euro,
  shiftNow,
  starFigures,
  workspaceInitials,
  workspaceRate,
  workspaceStats,
} from './workspaceStats';

const shift = (known: Partial<WorkShift>): WorkShift => ({
  id: String(known.start),
  start: null,
  end: null,
  minutes: 60,
  amount: '1250',
  state: 'completed',
  source: 'native',
  ...known,
});

test('hours and pay count by the days, weeks and months of the phone', () => {
  const sunday = new Date(2026, 2, 8, 12);
  const at = (...when: [month: number, date: number, hour: number]) => new Date(2026, ...when).toISOString();
  const shifts = [
    shift({ start: at(2, 8, 13) }),
    shift({ start: at(2, 8, 8), minutes: 95 }),
    shift({ start: at(2, 2, 0), amount: null, stars: 5 }),
    shift({ start: at(2, 1, 23), minutes: null, stars: 4 }),
    shift({ start: at(1, 28, 23) }),
    shift({ start: null }),
    shift({ start: at(2, 8, 9), state: 'in_progress' }),
  ];
  const stats = workspaceStats(shifts, sunday);
  expect(stats.week).toEqual({ hours: 155 / 60, minor: null });
  expect(stats.month).toEqual({ hours: 155 / 60, minor: null });
  expect(workspaceStats(shifts.slice(0, 2), sunday).week).toEqual({ hours: 95 / 60, minor: 1250 });
  expect(stats.completed).toBe(5);
  expect(stats.days.map(({ hours }) => hours)).toEqual([1, 0, 0, 0, 0, 0, 2.6]);
  expect(starFigures(shifts)).toEqual({ total: 9, average: '4.5' });
  expect(starFigures([])).toEqual({ total: 0, average: '0.0' });
});

test.each([
  [0, 0],
  ['0', 0],
  [' 12.5 ', 12.5],
  ['12,50', null],
  ['', null],
  [null, null],
  [undefined, null],
])('a rate of %j is %j', (hourly_rate_euro, rate) => {
  expect(workspaceRate({ policy: { hourly_rate_euro } } as OperationsProfile)).toBe(rate);
});

test('the shift that runs earns by the minute, and nothing where no rate is known', () => {
  const clock_in = '2026-03-05T09:00:00Z';
  const work = {
    profiles: [],
    shifts: [],
    plans: [],
    current: [{ id: '', employee_id: '', clock_in }],
    review: [],
  };
  const later = (minutes: number) => Date.parse(clock_in) + minutes * 60_000;
  expect(shiftNow(work, 12.5, later(95.9))).toEqual({ since: clock_in, elapsed: 95, earned: 1979 });
  expect(shiftNow(work, null, later(-1))).toEqual({ since: clock_in, elapsed: 0, earned: null });
});

test('an amount is written with its cents, and an unknown one never as none', () => {
  expect([5, 1234, null].map(euro)).toEqual(['€0.05', '€12.34', '—']);
});

test('initials are those of the first name and the last', () => {
  expect(['ab cd ef', ' emma ', ' '].map(workspaceInitials)).toEqual(['AE', 'E', '?']);
});

test.each([
  ['2026-03-05T08:57:00Z', { diff: -3, punctual: true, early: 3, late: 0 }],
  ['2026-03-05T09:03:00Z', { diff: 3, punctual: false, early: 0, late: 3 }],
  ['2026-03-05T08:58:30Z', { diff: -1, punctual: true, early: 1, late: 0 }],
])('a start at %s is held against the plan', (start, expected) => {
  const planned = shift({ start, plannedStart: '2026-03-05T09:00:00Z', stars: 7 });
  expect(shiftDetailView(planned)).toMatchObject({ ...expected, stars: 5, duration: '1h 0m' });
});
