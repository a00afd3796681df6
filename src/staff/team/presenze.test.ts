/*
 * Checks who counts as present, expected, missing or free at a given moment, and which alarms are
 * raised. One person with one evening shift is moved through the times around each limit, then
 * come a day with two shifts and the order of the list. The moment is always passed in, so the
 * results do not depend on the clock.
 */
import { presenzeView } from './presenze';

const profile = { id: 'anna', kind: 'employee', status: 'active', display_name: 'Anna' };
/**
 * Adds the seconds when only hours and minutes are given.
 */
const at = (time: string) => `2027-03-10T${time.length === 5 ? `${time}:00` : time}+01:00`;
const plan = (id: string, from: string, to: string) => {
  return { id, employee_id: 'anna', starts_at: at(from), ends_at: at(to) };
};
/**
 * Without an end the session is still open, which makes the person present.
 */
const session = (from: string, to?: string) => {
  return { id: from, employee_id: 'anna', clock_in: at(from), clock_out: to ? at(to) : null };
};
const evening = plan('evening', '18:00', '23:00');

// Alarms count whole minutes and need more than the limit. At 18:30:59 that is 30, so the person
// is absent without an alarm; 18:31 gives 31. Arriving at 16:00, exactly 120 minutes early, counts
// for the shift, but 15:59 does not, so that person is present and still raises an absence alarm.
test.each([
  ['17:59', undefined, 'scheduled', '', ''],
  ['18:00', undefined, 'scheduled', '', ''],
  ['18:30:59', undefined, 'absent', '', ''],
  ['18:31', undefined, 'absent', '', '31'],
  ['23:00', undefined, 'absent', '', '300'],
  ['23:00:01', undefined, 'off', '', ''],
  ['20:00', session('16:00'), 'present', '', ''],
  ['18:45', session('15:59'), 'present', '', '45'],
  ['19:00', session('18:15:59'), 'present', '', ''],
  ['19:00', session('18:16'), 'present', '16', ''],
  ['22:30', session('18:20', '22:00'), 'off', '20', ''],
])('at %s a planned evening with %j is %s', (time, clocked, status, late, absent) => {
  const view = presenzeView([profile], clocked ? [clocked] : [], [evening], Date.parse(at(time)));
  expect(view.rows[0]?.status).toBe(status);
  expect([view.late, view.absent].map((alarms) => alarms.map(({ minutes }) => minutes).join())).toEqual([
    late,
    absent,
  ]);
});

test('the next shift of the day shows once the first was worked, and times that nobody can read count for nothing', () => {
  const unreadable = { ...evening, id: 'unreadable', starts_at: '' };
  const plans = [evening, unreadable, plan('noon', '10:00', '14:00')];
  const clocked = [{ ...session('12:00'), clock_in: 'x', clock_out: at('12:30') }, session('10:20', '14:00')];
  // The session from 10:20 matches the shift of 10:00, 20 minutes late. It is far too early for
  // 18:00, so the evening is still to come.
  const view = presenzeView([profile], clocked, plans, Date.parse(at('16:00')));
  expect(view.rows[0]).toMatchObject({ status: 'scheduled', plan: evening, clockIn: at('10:20') });
  expect(view.late).toMatchObject([{ id: 'noon', minutes: 20 }]);
});

test('whoever is there stands first, then who came or left last; drivers and former staff are not listed', () => {
  const person = (id: string, changes = {}) => ({ ...profile, id, display_name: id, ...changes });
  const people = [
    person('Zoe'),
    person('Bea'),
    person('Ida'),
    person('Leo'),
    person('Ugo', { kind: 'driver' }),
    person('Eva', { status: 'inactive' }),
  ];
  const clocked = [
    { ...session('09:00'), employee_id: 'Leo' },
    { ...session('08:00', '11:00'), employee_id: 'Ida' },
  ];
  const { rows, present } = presenzeView(people, clocked, [], Date.parse(at('12:00')));
  // Leo is still there, Ida left at 11:00, and the two who never came follow by name.
  expect(rows.map(({ id }) => id)).toEqual(['Leo', 'Ida', 'Bea', 'Zoe']);
  expect(present).toBe(1);
});
