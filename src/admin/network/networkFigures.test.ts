/*
 * Holds the bar lengths and the wording of days to fixed values, without a screen or a circuit.
 */
import { fullDay } from './activity';
import { shortDay } from './firstPurchase';
import { barLengths, periodLabel } from './networkFigures';

// 1 of 200 is 0.5 percent, rounded to 1 and raised to 3; 150 of 400 is 37.5, rounded to 38.
test.each([
  [
    [0, 1, 200],
    [0, 3, 100],
  ],
  [
    [0, 0],
    [0, 0],
  ],
  [
    [150, 400],
    [38, 100],
  ],
])('the bars of %j are %j percent long', (values, lengths) => {
  expect(barLengths(values)).toEqual(lengths);
});

test('days stay what they are, wherever the phone is', () => {
  expect(
    [fullDay, shortDay, periodLabel.week, periodLabel.month].map((write) => write('2026-03-01')),
  ).toEqual(['01 mar 2026', '01 mar', '01/03', 'mar']);
});
