import { creditsLabel, levelCells, moveDirection, readingsBefore, relativeTime, shouldPoll } from './pulse';
import { counterCells, rollMs, startDigits } from './rollingDigits';

test('reads again once nearly 20 seconds have passed, and only while the app shows', () => {
  expect(shouldPoll('active', 0, 19_499)).toBe(false);
  expect(shouldPoll('active', 0, 19_500)).toBe(true);
  expect(shouldPoll('background', 0, 60_000)).toBe(false);
  // The clock was put back meanwhile.
  expect(shouldPoll('active', 3_600_000, 0)).toBe(true);
});

test.each([
  [20, 'it', 'ora'],
  [90, 'en-GB', '1 min ago'],
  [7_300, 'fr-BE', '2 h'],
  [7_300, 'nl', '2 h fa'],
  [2 * 86_400, 'it', '30 dic'],
])('%i seconds ago in %s: %s', (seconds, locale, words) => {
  const now = Date.parse('2027-01-01T12:00:00Z');
  expect(relativeTime(new Date(now - seconds * 1000).toISOString(), now, locale)).toBe(words);
});

test('counts amounts of any size, and one credit apart', () => {
  const fortune = '12345678901234567890123456789012345678';
  expect(moveDirection(fortune, `${BigInt(fortune) + 1n}`)).toBe('up');
  expect(moveDirection(fortune, fortune)).toBeNull();
  expect(moveDirection(null, '1')).toBeNull();
  expect(moveDirection('1', 'much')).toBeNull();
  expect(levelCells([{ level: 3, count: '1', points: fortune }]).map(({ earned }) => earned)).toEqual([
    false,
    false,
    true,
    false,
    false,
  ]);
  expect([creditsLabel('1', 'fr-BE'), creditsLabel('0')]).toEqual(['crédit', 'accrediti']);
});

test('what was earned yesterday is not lost at midnight', () => {
  const on = (day: string) =>
    ({ me: { home: { day, today: { points: '191' } } }, wallet: { balancePoints: '900' } }) as never;
  expect(readingsBefore(on('2027-01-08'), on('2027-01-08')).commission).toBe('191');
  expect(readingsBefore(on('2027-01-08'), on('2027-01-09'))).toMatchObject({ total: '900', commission: '0' });
});

test('digits turn from what stood at their place, counted from the right', () => {
  const starts = (before: string, after: string) => startDigits(counterCells(before), counterCells(after));
  expect(starts('9,99 €', '10,00 €')).toEqual([0, 9, 0, 9, 9, 0, 0]);
  expect(starts('10,00 €', '9,99 €')).toEqual([0, 0, 0, 0, 0, 0]);
  expect([0, 1, 7, 12].map(rollMs)).toEqual([700, 810, 1470, 1470]);
});
