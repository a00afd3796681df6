/*
 * Checks how the activity list is read, grouped, searched and labelled. Three entries around
 * midnight are enough: 22:10 and 22:30 in UTC are still Sunday for the stores, 23:30 is already
 * Monday.
 */
import {
  activityEmployees,
  activityTime,
  filterActivities,
  groupActivities,
  readActivity,
} from './staffActivity';

/**
 * The id is the first four letters of the name, so “Anna B.” and “Anna” are one person.
 */
const entry = (id: string, created_at: string, employee_name = 'Anna') => ({
  id,
  action_type: id === 'order' ? 'cash_order_created' : 'something new',
  employee_id: employee_name.slice(0, 4),
  employee_name,
  action_description: `Ordine ${id}`,
  created_at,
});
const entries = [
  entry('order', '2025-03-02T22:30:00Z', 'Anna B.'),
  entry('late', '2025-03-02T23:30:00Z', 'Bruno'),
  entry('early', '2025-03-02T22:10:00Z'),
];

test('only a whole list is shown, without the entries that belong to no day', async () => {
  const read = (reply: unknown) => readActivity(async () => reply, 'store');
  await expect(read({ activities: entries, complete: false })).rejects.toThrow();
  await expect(read({ activities: {}, complete: true })).rejects.toThrow();
  // One entry without a readable date and one that is no object: both are dropped, and the rest
  // still arrives.
  const activities = [...entries, entry('never', 'never'), null];
  await expect(read({ activities, complete: true })).resolves.toEqual(entries);
});

test('what was done stands by the stores’ days, and is found by words, person and kind at once', () => {
  expect(groupActivities(entries).map(({ label, items }) => [label, items.map(({ id }) => id)])).toEqual([
    ['lunedì 3 marzo 2025', ['late']],
    ['domenica 2 marzo 2025', ['order', 'early']],
  ]);
  expect(activityTime('2025-03-02T23:30:09Z')).toBe('00:30:09');
  expect(activityEmployees(entries)).toEqual([
    { id: 'Anna', name: 'Anna' },
    { id: 'Brun', name: 'Bruno' },
  ]);
  const found = (...choice: [string, string, string]) =>
    filterActivities(entries, ...choice).map(({ id }) => id);
  // “ANNA” is found in the names, “ordine” in the descriptions; in the last case the kind fits but
  // the person does not, so nothing is left.
  expect(found(' ANNA ', 'all', 'all')).toEqual(['order', 'early']);
  expect(found('ordine', 'cash_order_created', 'Anna')).toEqual(['order']);
  expect(found('', 'cash_order_created', 'Brun')).toEqual([]);
});
