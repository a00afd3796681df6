/*
 * Checks which opening hours may be sent, which are refused with INVALID_HOURS, and how special
 * days are tidied. Most of the week cases put one odd Monday into an otherwise sound week, so the
 * outcome hangs on that day alone.
 */
import { defaultWeek, normalizeSpecialDays, normalizeWeek, soundSpecialDays } from './openingHours';

/**
 * Takes unknown so that malformed days fit in; coming after the spread, the given day replaces the
 * default Monday.
 */
const monday = (day: unknown) => ({ ...defaultWeek(), monday: day });
const open = (...shifts: unknown[]) => monday({ closed: false, shifts });
const shift = (from: string, to: string) => ({ open: from, close: to });
const special = (date: string) => ({ date, closed: true, shifts: [] });

test.each([
  ['no hours at all', null],
  ['almost a whole day', open(shift('00:00', '23:59'))],
  ['past midnight', open(shift('22:00', '02:00'))],
  ['a closed day without a list', monday({ closed: true })],
])('%s is sent', (_name, week) => {
  // 22:00 to 02:00 passes because only equal times are refused, not a close that comes before the
  // open.
  expect(() => normalizeWeek(week)).not.toThrow();
});

test.each([
  ['an eighth day', { ...defaultWeek(), holiday: { closed: true, shifts: [] } }],
  ['a missing day', monday(undefined)],
  ['a day that tells nothing', monday({ shifts: [] })],
  ['a closed day with hours', monday({ closed: true, shifts: [shift('12:00', '14:00')] })],
  ['an open day without hours', open()],
  ['four shifts', open(...Array(4).fill(shift('12:00', '14:00')))],
  ['24:00', open(shift('12:00', '24:00'))],
  ['7:30', open(shift('7:30', '12:00'))],
  ['a shift without length', open(shift('12:00', '12:00'))],
])('%s is refused', (_name, week) => {
  expect(() => normalizeWeek(week)).toThrow('INVALID_HOURS');
});

test('special days are sent by date, with nothing else in them', () => {
  // Out of order and with an extra note, so both the sorting and the dropping of foreign fields
  // show. 2028 is a leap year, so its 29 February exists.
  const entered = ['2026-12-31', '2026-01-06', '2028-02-29'].map((date) => ({ ...special(date), note: 'x' }));
  expect(normalizeSpecialDays(entered)).toEqual(['2026-01-06', '2026-12-31', '2028-02-29'].map(special));
});

/**
 * Date.UTC carries day numbers past the end of a month: 61 days run from 2027-01-01 to 2027-03-02,
 * all real and distinct, which leaves the count as the only reason to refuse them.
 */
const days = (count: number) =>
  Array.from({ length: count }, (_, day) =>
    special(new Date(Date.UTC(2027, 0, 1 + day)).toISOString().slice(0, 10)),
  );

test.each([
  ['a day that does not exist', [special('2026-02-29')]],
  ['an empty date', [special('')]],
  ['the same day twice', [special('2026-12-25'), special('2026-12-25')]],
  ['61 days', days(61)],
])('%s is refused', (_name, list) => {
  expect(normalizeSpecialDays(days(60))).toHaveLength(60);
  expect(() => normalizeSpecialDays(list)).toThrow('INVALID_HOURS');
});

test('of what was typed only days that can be saved stay', () => {
  const typed = ['', '2026-12-25', '2026-12-25'].map(special);
  expect(soundSpecialDays(typed)).toEqual([special('2026-12-25')]);
});
