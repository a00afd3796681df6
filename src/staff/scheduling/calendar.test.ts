/*
 * Checks the day arithmetic and the day names where they break most easily: at midnight, at clock
 * changes, at the ends of months and years, and in each language.
 */
import { setAppLanguage } from '#/core/formats/locale';
import {
  calendarCells,
  calendarDay,
  calendarMonth,
  calendarRange,
  monthRows,
  schedulingToday,
} from './calendar';
import { dayLabel, dayOfYear, longDay, monthLayout, shortDay, weekdayDay, weekLayout } from './labels';

// The language is shared by the whole module, and the last tests change it; without this, later
// ones would inherit it.
afterEach(() => setAppLanguage('it'));

// The stores are one hour ahead of UTC in winter and two in summer. So 22:30 on 24 October is
// already the 25th there, while 22:59 on 28 March is 23:59 of the same day.
test.each([
  ['2026-03-31T23:30:00Z', '2026-04-01'],
  ['2026-12-31T23:30:00Z', '2027-01-01'],
  ['2026-10-24T22:30:00Z', '2026-10-25'],
  ['2026-03-28T22:59:00Z', '2026-03-28'],
])('at %s the stores’ day is %s', (now, day) => {
  expect(schedulingToday(Date.parse(now))).toBe(day);
});

test.each([
  ['2026-11-08', 'week', '2026-11-02', '2026-11-08'],
  ['2026-12-30', 'week', '2026-12-28', '2027-01-03'],
  ['2026-03-29', 'week', '2026-03-23', '2026-03-29'],
  ['2028-02-10', 'month', '2028-02-01', '2028-02-29'],
  ['2026-12-31', 'month', '2026-12-01', '2026-12-31'],
] as const)('%s by the %s: from %s to %s', (day, mode, fromDate, toDate) => {
  expect(calendarRange(day, mode)).toEqual({ fromDate, toDate });
});

test('months and days follow each other over every border', () => {
  expect([calendarMonth('2026-01-31', 1), calendarMonth('2026-01-15', -1)]).toEqual([
    '2026-02-01',
    '2025-12-01',
  ]);
  expect([calendarDay('2026-03-28', 1), calendarDay('2026-10-25', 1)]).toEqual(['2026-03-29', '2026-10-26']);
  // 1 February 2026 is a Sunday, so six days of January come before it, and 42 cells reach 8
  // March.
  const february = calendarCells('2026-02-15', 'month');
  expect([february.length, february[0], february[41]]).toEqual([42, '2026-01-26', '2026-03-08']);
  expect(calendarCells('2026-06-10', 'month')[0]).toBe('2026-06-01');
  expect(monthLayout('2026-02-28')).toMatchObject({ offset: 6, title: 'febbraio 2026' });
});

test('a month of four weeks takes as much room as one of six, and a week its own', () => {
  // A week's layout has no offset, hence the default of 0. February 2027 fills exactly four rows
  // and August needs 6 + 31 = 37 places, yet both get six rows.
  const rowsOf = ({ offset = 0, dates }: { offset?: number; dates: string[] }) =>
    monthRows(offset, dates).length;
  const months = ['2027-02-01', '2027-08-01'].map(monthLayout);
  expect([...months, weekLayout('2027-02-01')].map(rowsOf)).toEqual([6, 6, 1]);
});

test.each([
  ['it', '05 marzo', '05 marzo 2026', '05 mar', 'giovedì 05 marzo', 'gio 5', '28 dic — 03 gen'],
  ['fr', '05 mars', '05 mars 2026', '05 mars', 'jeudi 05 mars', 'jeu 5', '28 déc — 03 janv'],
  ['en', '05 March', '05 March 2026', '05 Mar', 'Thursday 05 March', 'Thu 5', '28 Dec — 03 Jan'],
  ['es', '05 de marzo', '05 de marzo de 2026', '05 mar', 'jueves, 05 de marzo', 'jue 5', '28 dic — 03 ene'],
])('days in "%s"', (language, ofYear, label, short, long, weekday, week) => {
  setAppLanguage(language);
  const day = '2026-03-05';
  expect([dayOfYear(day), dayLabel(day), shortDay(day), longDay(day), weekdayDay(day)]).toEqual([
    ofYear,
    label,
    short,
    long,
    weekday,
  ]);
  expect(weekLayout('2027-01-01').title).toBe(week);
  // A day without its leading zeros isn't recognised and comes back unchanged.
  expect(dayLabel('2026-3-5')).toBe('2026-3-5');
});
