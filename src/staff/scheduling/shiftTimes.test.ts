import { brusselsShift, schedulingDate, schedulingInterval } from './shiftTimes';

test.each([
  ['an evening in summer', '2025-07-10', '18:00', '23:00', '2025-07-10T16:00', '2025-07-10T21:00'],
  ['a night in winter', '2025-01-15', '22:00', '02:00', '2025-01-15T21:00', '2025-01-16T01:00'],
  ['an end at midnight', '2025-07-10', '18:00', '00:00', '2025-07-10T16:00', '2025-07-10T22:00'],
  ['a night that loses an hour', '2025-03-29', '22:00', '06:00', '2025-03-29T21:00', '2025-03-30T04:00'],
  ['a night that gains one', '2025-10-25', '22:00', '06:00', '2025-10-25T20:00', '2025-10-26T05:00'],
  ['right before the skipped hour', '2025-03-30', '01:59', '03:00', '2025-03-30T00:59', '2025-03-30T01:00'],
  [
    'right around the hour that comes twice',
    '2025-10-26',
    '01:59',
    '03:00',
    '2025-10-25T23:59',
    '2025-10-26T02:00',
  ],
  ['the last night of a year', '2026-12-31', '20:00', '04:00', '2026-12-31T19:00', '2027-01-01T03:00'],
])('%s', (_case, date, start, end, startsAt, endsAt) => {
  const shift = { startsAt: `${startsAt}:00.000Z`, endsAt: `${endsAt}:00.000Z` };
  expect(schedulingInterval(date, start, end)).toEqual(shift);
});

test.each([
  ['a start that never comes', '2025-03-30', '02:30', '08:00'],
  ['a start that comes twice', '2025-10-26', '02:30', '08:00'],
  ['an end that never comes', '2025-03-29', '23:00', '02:30'],
  ['an end that comes twice', '2025-10-25', '23:00', '02:00'],
  ['a day that no month has', '2025-02-30', '18:00', '02:00'],
  ['a month that no year has', '2025-13-01', '18:00', '02:00'],
  ['no time', '2025-02-03', '24:00', '02:00'],
])('%s is refused', (_case, date, start, end) => {
  expect(() => brusselsShift(date, start, end)).toThrow('INVALID_SHIFT_TIME');
  expect(() => schedulingInterval(date, start, end)).toThrow('INVALID_SCHEDULING_COMMAND');
});

test('a shift of a whole day is none', () => {
  expect(() => schedulingInterval('2025-02-03', '09:00', '09:00')).toThrow('INVALID_SCHEDULING_COMMAND');
  expect(['2024-02-29', '2023-02-29', '2024-1-01'].map(schedulingDate)).toEqual([true, false, false]);
});
