import { closingTime, durationLabel, euroLabel, hourChoices, todayView } from './today';

const now = Date.parse('2027-03-10T20:00:00+01:00');
const policy = { hourly_rate_euro: 14.35, max_daily_hours: 0 };
const profiles = [{ id: 'anna', kind: 'employee', status: 'active', display_name: 'Anna', policy }];
const row = (id: string, clock_in: string, changes = {}) => ({
  id,
  employee_id: 'anna',
  clock_in,
  ...changes,
});

test('forgotten shifts come first and earn nothing by themselves', () => {
  const attendance = [
    row('running', '2027-03-10T17:00:00+01:00'),
    row('forgotten', '2027-03-09T17:00:00+01:00'),
    { ...row('unreadable', 'yesterday'), employee_id: 'nobody' },
  ];
  expect(todayView(attendance, profiles, now).live).toMatchObject([
    { id: 'forgotten', needsReview: true, earnedEuro: 0, maxHours: 12 },
    { id: 'unreadable', needsReview: true, name: 'Dipendente', since: '--:--', elapsedMinutes: 0 },
    { id: 'running', needsReview: false, since: '17:00', elapsedMinutes: 180, earnedEuro: 43.05 },
  ]);
});

test('the shifts of the day that ended, the latest first, with pay only where it is known', () => {
  const ended = (
    clock_out: string,
    duration_minutes: number | null,
    earned_minor?: string | number | null,
  ) => {
    return { clock_out: `2027-03-10T${clock_out}:00+01:00`, duration_minutes, earned_minor };
  };
  const attendance = [
    row('early', '2027-03-10T08:00:00+01:00', ended('09:30', 90, '2153')),
    row('short', '2027-03-10T10:00:00+01:00', ended('10:00', 0)),
    row('hidden', '2027-03-10T11:00:00+01:00', ended('12:00', 60, null)),
    row('overnight', '2027-03-09T23:00:00+01:00', ended('03:00', 240, 5_740)),
  ];
  expect(todayView(attendance, profiles, now).completed).toMatchObject([
    { id: 'hidden', earnedEuro: null, canRate: true },
    { id: 'short', earnedEuro: 0, duration: '0h 00m', tooShort: true, canRate: false },
    { id: 'early', earnedEuro: 21.53, duration: '1h 30m', from: '08:00', to: '09:30' },
  ]);
});

test('hours, money and the end of a corrected shift', () => {
  expect([185, '90', null, 'x', 1_500].map(durationLabel)).toEqual([
    '3h 05m',
    '1h 30m',
    '0h 00m',
    '0h 00m',
    '25h 00m',
  ]);
  expect([1.005, 43.05, 0].map(euroLabel)).toEqual(['€1.01', '€43.05', '€0.00']);
  expect([12, 5.5, 1].map((most) => hourChoices(most).join())).toEqual(['1,2,3,4,5,6,8', '1,2,3,4,5', '1']);
  // The clocks change during this night.
  expect(closingTime('2027-03-28T00:30:00+01:00', 150)).toBe('2027-03-28T02:00:00.000Z');
});
