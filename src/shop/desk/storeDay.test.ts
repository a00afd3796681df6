import { setAppLanguage } from '#/core/formats/locale';
import { changed, mutations } from '#dev/testing/mutations';
import { pvEuro, pvPoints, pvStockCoverage, validPVOrderSummary } from './storeDay';

const summary = {
  actorId: 'a',
  storeId: 's',
  merchantId: 'm',
  name: 'Pizzeria Vesuvio',
  imageUrl: null,
  asOf: '2026-07-03T17:00:00Z',
  day: '2026-07-03',
  stockPoints: '100',
  stockLedgerPoints: '100',
  stockReconciled: true,
  forecast: { issuedPoints: '70', daysSpanned: 7 },
  lastMovement: { points: '-5', at: '2026-07-03T16:00:00Z' },
  today: {
    orders: 3,
    paidOrders: 2,
    revenueMinor: '1001',
    averageMinor: '501',
    nbIssued: '10',
    nbUsed: '0',
  },
  alerts: { newOrders: 0, unpaidCompleted: 0, unpaidMinor: '0', pointsToVerify: 0 },
};

test.each<[object, boolean]>([
  [{}, true],
  [{ lastMovement: null }, true],
  [{ lastMovement: undefined }, false],
  [{ 'today.averageMinor': '500' }, false],
  [{ 'today.paidOrders': 3, 'today.revenueMinor': '1000', 'today.averageMinor': '333' }, true],
  [{ 'today.paidOrders': 0, 'today.averageMinor': '0' }, true],
  [{ 'today.orders': 1 }, false],
  [{ stockLedgerPoints: '-100' }, false],
  [{ stockLedgerPoints: '-100', stockReconciled: false }, true],
  [{ stockReconciled: false }, false],
  [{ 'forecast.daysSpanned': 8 }, false],
  [{ imageUrl: 'http://zefo.test/logo.png' }, false],
])('a summary with %j is taken: %s', (fields, isValid) => {
  expect(validPVOrderSummary(changed(summary, fields as Record<string, unknown>))).toBe(isValid);
});

test('never throws on a broken summary, and what it takes can be shown', () => {
  for (const reply of mutations(summary)) {
    if (!validPVOrderSummary(reply)) continue;
    pvEuro(reply.stockPoints);
    pvStockCoverage(reply.stockPoints, reply.forecast.issuedPoints, reply.forecast.daysSpanned);
  }
});

test.each([
  ['en', '12.345,67 €'],
  ['fr', '12\u202f345,67 €'],
])('an amount has one comma in "%s" too', (language, euros) => {
  setAppLanguage(language);
  expect(pvEuro('1234567')).toBe(euros);
  setAppLanguage('it');
});

test.each([
  ['0', '0,00 €', '0'],
  ['-0', '0,00 €', '0'],
  ['-5', '−0,05 €', '-5'],
  ['1234567', '12.345,67 €', '1.234.567'],
  ['12345678901234567890', '123.456.789.012.345.678,90 €', '12.345.678.901.234.567.890'],
])('%s reads %s and %s', (amount, euros, points) => {
  expect([pvEuro(amount), pvPoints(amount)]).toEqual([euros, points]);
});

test.each(['007', '+1', '', '1.5', '1'.repeat(42)])('%j is no amount', (amount) => {
  expect(() => pvEuro(amount)).toThrow('INVALID_AMOUNT');
});

test.each([
  ['10', '5', 1, 'critical', '~2 giorni di scorta'],
  ['1', '7', 7, 'critical', '~1 giorno di scorta'],
  ['0', '7', 7, 'critical', '~0 giorni di scorta'],
  ['25', '5', 1, 'low', '~5 giorni di scorta'],
  ['50', '5', 1, 'medium', '~10 giorni di scorta'],
  ['51', '5', 1, 'good', '~10 giorni di scorta'],
  ['365', '1', 1, 'good', '~365 giorni di scorta'],
  ['366', '1', 1, 'good', 'Copertura oltre un anno'],
  ['366', '0', 1, 'neutral', 'Copertura non disponibile'],
])('a stock of %s, with %s issued in %i days, is %s', (stock, issued, days, tone, label) => {
  expect(pvStockCoverage(stock, issued, days)).toEqual({ tone, label });
});
