/*
 * Checks the store clock in shopTime.ts against one invented week, with every moment given as a
 * UTC instant and every expectation in store time, which is two hours ahead in these July cases.
 * The small builders day, schedule and outcome keep the tables short: a case changes one field and
 * names either a result or an error code. Since now is always passed in, nothing here depends on
 * the real date.
 */
import { storeSchedules } from './reference/stores';
import {
  generateSlots,
  type OpeningDay,
  type OpeningWeek,
  type PickupSchedule,
  pickupDays,
  pickupTime,
  scheduleFor,
  storeOpenState,
} from './shopTime';

const day = (...shifts: [string, string][]): OpeningDay => ({
  closed: shifts.length === 0,
  shifts: shifts.map(([open, close]) => ({ open, close })),
});

/** Friday runs into the night, Saturday has two shifts that touch; the rest of the week is off. */
const week: OpeningWeek = {
  monday: day(),
  tuesday: day(),
  wednesday: day(),
  thursday: day(),
  friday: day(['18:00', '02:00']),
  saturday: day(['12:00', '14:00'], ['14:00', '18:00']),
  sunday: day(),
};

const closed = { known: true, open: false, closesAt: null, opensAt: null, opensDay: null };

// 2026-07-03 is a Friday. A window includes its start and excludes its end: 16:00Z is 18:00 in the
// store and open, while 00:00Z is 02:00 on Saturday and closed. 23:00Z is 01:00 on Saturday, still
// covered by Friday's shift. At 13:00 on Saturday closesAt is 14:00, because touching shifts are
// not merged.
test.each([
  ['2026-07-03T15:59:00Z', { ...closed, opensAt: '18:00', opensDay: '2026-07-03' }],
  ['2026-07-03T16:00:00Z', { ...closed, open: true, closesAt: '02:00' }],
  ['2026-07-03T23:00:00Z', { ...closed, open: true, closesAt: '02:00' }],
  ['2026-07-04T00:00:00Z', { ...closed, opensAt: '12:00', opensDay: '2026-07-04' }],
  ['2026-07-04T11:00:00Z', { ...closed, open: true, closesAt: '14:00' }],
  ['2026-07-04T16:00:00Z', { ...closed, opensAt: '18:00', opensDay: '2026-07-10' }],
])('at %s the store stands so', (now, state) => {
  expect(storeOpenState(week, null, new Date(now))).toEqual(state);
});

test('a special day replaces the hours of its date entirely', () => {
  const friday = new Date('2026-07-03T17:00:00Z');
  const off = { date: '2026-07-03', ...day() };
  const morning = { date: '2026-07-03', ...day(['08:00', '10:00']) };
  // At 19:00 the weekly Friday shift would be open, so finding the store closed proves that the
  // special entry took its place.
  expect(storeOpenState(week, [off], friday)).toMatchObject({ open: false, opensDay: '2026-07-04' });
  expect(storeOpenState(week, [morning], friday)).toMatchObject({ open: false, opensDay: '2026-07-04' });
  // 09:00 lies within the special morning, yet without weekly hours the state stays unknown.
  expect(storeOpenState(null, [morning], new Date('2026-07-03T07:00:00Z')).known).toBe(false);
});

test('a store without an opening in the coming week only reads closed', () => {
  const never = { ...week, friday: day(), saturday: day() };
  expect(storeOpenState(never, [], new Date('2026-07-03T17:00:00Z'))).toEqual(closed);
});

const schedule = (given: Partial<PickupSchedule>): PickupSchedule => ({
  punto_vendita_id: 'store',
  slot_enabled: true,
  slot_duration_minutes: 30,
  slot_capacity: 1,
  opening_hours_structured: week,
  special_hours: [],
  preorder_max_hours: 4,
  ...given,
});

/**
 * Gives the message of a thrown error as a plain value, so that one table can hold results and
 * refusals. It catches synchronous throws only.
 */
const outcome = (action: () => unknown) => {
  try {
    return action();
  } catch (error) {
    return (error as Error).message;
  }
};

test.each([
  ['2024-10-27', ['01:00', '01:30', '02:00', '02:30', '03:00', '03:30']],
  ['2024-03-31', ['01:00', '01:30', '03:00', '03:30']],
])('the night of %s has each slot once', (date, labels) => {
  // The second shift lies inside the first, so 03:00 and 03:30 come up twice and must be listed
  // once. In October the hour from 02:00 repeats and its second pass is skipped; in March it does
  // not exist and the labels jump from 01:30 to 03:00.
  const night = schedule({ special_hours: [{ date, ...day(['01:00', '04:00'], ['03:00', '04:00']) }] });
  const slots = generateSlots(night, date, new Date(`${date}T00:00:00+02:00`));
  expect(slots.map(({ label }) => label)).toEqual(labels);
});

test('slots begin after now, on one of seven days', () => {
  const now = new Date('2026-07-04T15:00:00Z');
  expect(generateSlots(schedule({}), '2026-07-04', now)).toEqual([
    { at: '2026-07-04T15:30:00.000Z', label: '17:30' },
  ]);
  expect(pickupDays(now)).toHaveLength(7);
  // 121 is one minute over the limit. The day is checked first: the 11th is the eighth day and
  // gives INVALID_SLOT, the 10th is the seventh and gets as far as the schedule.
  const broken = schedule({ slot_duration_minutes: 121 });
  expect(outcome(() => generateSlots(broken, '2026-07-11', now))).toBe('INVALID_SLOT');
  expect(outcome(() => generateSlots(broken, '2026-07-10', now))).toBe('INVALID_SCHEDULE');
});

const open = '2026-07-04T11:00:00Z';
const shut = '2026-07-05T11:00:00Z';
const noSlots = { slot_enabled: false };

test.each([
  ['a slot on offer', {}, '2026-07-04T17:30:00+02:00', open, '2026-07-04T15:30:00.000Z'],
  ['a time between two slots', {}, '2026-07-04T17:31:00+02:00', open, 'INVALID_SLOT'],
  ['no slot where one is due', {}, null, open, 'SLOT_REQUIRED'],
  ['a text that is no date', {}, 'presto', open, 'SLOT_REQUIRED'],
  ['a slot where none are given', noSlots, '2026-07-04T15:30:00.000Z', open, 'INVALID_SLOT'],
  ['an open store', noSlots, null, open, null],
  ['a store without hours', { ...noSlots, opening_hours_structured: null }, null, shut, null],
  ['a closed store', noSlots, null, shut, '2026-07-10T16:00:00.000Z'],
  [
    'a closed store that takes nothing in advance',
    { ...noSlots, accepts_preorders: false },
    null,
    shut,
    'SHOP_CLOSED',
  ],
])('pickup with %s', (_what, given, requested, now, expected) => {
  expect(outcome(() => pickupTime(schedule(given), requested, new Date(now)))).toBe(expected);
});

test('finds the schedule of a known store', () => {
  const [first] = storeSchedules;
  // toBe asks for the very row of the table, not an equal copy.
  expect(scheduleFor(first?.punto_vendita_id ?? '')).toBe(first);
  expect(outcome(() => scheduleFor('elsewhere'))).toBe('SHOP_NOT_ACTIVE');
});
