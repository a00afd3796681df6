/*
 * Walks one store through its monthly statements from January 2024 to December 2026 and checks
 * that they join up without a gap, ending at the stock that the store really has.
 */
import { shiftMonth } from '#/merchant/workspace/stock/stockFormats';
import { createCircuit } from '../../machine/circuit';
import { type Shop, shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { monthlyStatement } from './forecasts';

test('each month begins with what the last one left, and the last leaves what there is', () => {
  // The clock is fixed in the last month of the loop, because a statement for a later month is
  // refused.
  const circuit = createCircuit({ now: () => Date.parse('2026-12-17T12:00:00Z') });
  const shop = shopsOf(circuit)[0] as Shop;
  let month = '2024-01';
  let left = 0;
  for (; month <= '2026-12'; month = shiftMonth(month, 1)) {
    const { openingBalance, totals, closingBalance } = monthlyStatement(shop, month, circuit);
    expect(openingBalance).toBe(left);
    const { purchased, issued, recovered, other } = totals;
    expect(closingBalance).toBe(left + purchased - issued + recovered + other);
    expect(closingBalance).toBeGreaterThanOrEqual(0);
    left = closingBalance;
  }
  expect(left).toBe(stockOf(shop, circuit));
});
