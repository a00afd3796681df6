/*
 * Pins the arithmetic of the stock forecast at its edges: short history, window bounds, level
 * limits, rounding and caps. Most cases build a run of equal days that ends on a fixed today and
 * pass it through analyzeAutonomy, so the averages can be worked out by hand. The rest call the
 * small rules directly.
 */
import {
  type AutonomyDay,
  addDays,
  analyzeAutonomy,
  dayDiff,
  demandFor,
  levelFor,
  rechargeFor,
  urgency,
} from './autonomy';

/**
 * The last day of a year, so that forecasts and later days cross into the next one.
 */
const today = '2026-12-31';

/** So many days in a row, the last of them today. */
function everyDay(count: number, amounts: Partial<AutonomyDay>): AutonomyDay[] {
  // With a count of 10 the offsets run from -9 to 0, that is from 2026-12-22 to today. The amounts
  // come last and replace the zeros.
  return Array.from({ length: count }, (_, i) => ({
    day: addDays(today, i + 1 - count),
    issued: 0,
    recovered: 0,
    burned: 0,
    purchased: 0,
    decay: 0,
    ...amounts,
  }));
}

/**
 * The history starts at the first row given, so the rows must be in order of date. An empty list
 * gives no first day and a history of 0.
 */
function analysis(stock: number, windowDays: number, days: AutonomyDay[]) {
  return analyzeAutonomy(stock, windowDays, days, days[0]?.day, today);
}

test('a young store divides by the days that it has', () => {
  const days = everyDay(10, { issued: 130, recovered: 30, purchased: 500 });
  // The divisor is 10, the smaller of window and history: (1,300 - 300) / 10 is 100 a day. The
  // stock is cut to 1,000 and lasts 10 days, which is orange. The 5,000 bought do not lower the
  // daily use. For 15 days, 1,500 - 1,000 leaves 500 to buy.
  expect(analysis(1_000.7, 30, days)).toMatchObject({
    stock: 1_000,
    historyDays: 10,
    openDays: 10,
    issuedTotal: 1_300,
    purchasedTotal: 5_000,
    netDaily: 100,
    autonomyDays: 10,
    depletionDate: '2027-01-10',
    level: 'orange',
    rising: false,
    recharge: { 15: 500, 30: 2_000, 60: 5_000, 90: 8_000 },
  });
});

test('a window leaves out the day before it, and what is dated after today', () => {
  // The first of eight days is 2026-12-24, while a window of seven starts on the 25th. Counting it
  // or the day after today would add 1,000 to the 70 issued.
  const [before] = everyDay(8, { issued: 1_000 });
  const after = { ...everyDay(1, { issued: 1_000 })[0], day: '2027-01-01' } as AutonomyDay;
  const days = [before as AutonomyDay, ...everyDay(7, { issued: 10 }), after];
  expect(analysis(700, 7, days)).toMatchObject({ issuedTotal: 70, openDays: 7, autonomyDays: 70 });
});

// Without history the divisor is the window, so the average is 0 and not NaN. The last case uses
// 0.0001 a day, so 2,000,000 points last some 20,000,000,000 days: still depleting, but with no
// date.
test.each([
  ['no history', 500, [], { historyDays: 0, preliminary: true, mode: 'stable', level: null }],
  ['six days', 500, everyDay(6, { issued: 10 }), { preliminary: true, mode: 'depleting', level: null }],
  ['seven days', 500, everyDay(7, { issued: 10 }), { preliminary: false, level: 'green' }],
  [
    'less than a point',
    0.7,
    everyDay(9, { issued: 10 }),
    { mode: 'empty', depletionDate: today, level: 'red' },
  ],
  ['more back than out', 9, everyDay(9, { issued: 1, recovered: 2 }), { mode: 'stable', level: 'green' }],
  [
    'an end that no calendar has',
    2_000_000,
    everyDay(90, { issued: 0.0001 }),
    { mode: 'depleting', depletionDate: null, level: 'green' },
  ],
])('%s', (_name, stock, days, expected) => {
  expect(analysis(stock, 90, days)).toMatchObject(expected);
});

test.each([
  [13, 100, false],
  [90, 100, true],
  // Exactly a quarter above the long average is not yet rising.
  [90, 12.5, false],
])('with %i days of history and %d points a day in the last week, rising is %s', (length, week, rising) => {
  // The last seven days are cut off and replaced by the week under test, so the length of the
  // history stays the same.
  const long = everyDay(length, { issued: 10 }).slice(0, -7);
  // The 83 earlier days share 812.5 points and the week adds 87.5, which makes 900 in 90 days, or
  // 10 a day. The limit is then 12.5, just what the week has.
  const rest = week === 12.5 ? long.map((day) => ({ ...day, issued: (900 - 87.5) / 83 })) : long;
  expect(analysis(10_000, 30, [...rest, ...everyDay(7, { issued: week })]).rising).toBe(rising);
});

test.each([
  [30.01, 'green'],
  [30, 'yellow'],
  [16, 'yellow'],
  [15.9, 'orange'],
  [4, 'orange'],
  [3.99, 'red'],
])('%d days are %s', (days, level) => {
  expect(levelFor(days)).toBe(level);
});

test('buys whole hundreds, ten million for a store at most', () => {
  // The stock is 0 and the horizon one day, so the need is the number itself: 1,250 goes up to
  // 1,300, while 1,300 stays.
  expect([1, 1_250, 1_300, 20_000_000].map((need) => rechargeFor(need, 0, 1))).toEqual([
    100, 1_300, 1_300, 10_000_000,
  ]);
  expect([rechargeFor(Number.NaN, 0, 30), rechargeFor(10, 300, 30)]).toEqual([0, 0]);
  // Each store needs 30,000,000 and is capped at 10,000,000 before the sum, so the total may pass
  // the cap of one store.
  expect(demandFor(Array(2).fill({ netDaily: 1_000_000, stock: 0 }), 30)).toBe(20_000_000);
});

test('puts the most urgent store first', () => {
  // A preliminary store goes last even with one day left, behind the one whose stock does not run
  // out.
  const stores = [
    { preliminary: true, autonomyDays: 1 },
    { preliminary: false, autonomyDays: null },
    { preliminary: false, autonomyDays: 0 },
    { preliminary: false, autonomyDays: 200 },
  ];
  expect(
    stores.toSorted((one, other) => urgency(one) - urgency(other)).map((s) => stores.indexOf(s)),
  ).toEqual([2, 3, 1, 0]);
});

test('a day is a day when the clocks change', () => {
  // One of these days has 23 hours on clocks that change for summer, yet the difference must be 1;
  // the other pair crosses a leap day.
  expect([dayDiff('2026-03-28', '2026-03-29'), addDays('2024-02-28', 1)]).toEqual([1, '2024-02-29']);
});
