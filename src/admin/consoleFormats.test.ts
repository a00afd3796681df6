import { coinDate, coinMoney, coinPoints } from './consoleFormats';

test.each([
  [coinMoney, '12345', '€123,45'],
  [coinMoney, '5', '€0,05'],
  [coinMoney, '0', '€0,00'],
  [coinMoney, '100000000', '€1000000,00'],
  [coinMoney, '-150', '€-1,50'],
  [coinMoney, '-5', '€-0,05'],
  [coinPoints, '1234567', '1.234.567'],
  [coinPoints, '999', '999'],
  [coinPoints, '-1234', '-1.234'],
  [coinPoints, '1000 / 200000', '1.000 / 200.000'],
  [coinDate, '2026-03-03T09:05', '03/03/2026 09:05'],
  [coinDate, 'ieri', ''],
])('%p writes %s as %s', (format, value, shown) => {
  expect(format(value)).toBe(shown);
});
