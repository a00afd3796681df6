import { grouped } from '#/core/formats/money';
import type { ReadyNetwork } from '#/member/networkFormat';
import { largestOf } from './points';

function amount(points: string): bigint {
  if (!/^\d+$/.test(points)) throw new Error('INVALID_NETWORK_POINTS');
  return BigInt(points);
}

/** Points in whole, as the app's language groups their digits. */
export function networkPoints(points: string): string {
  return grouped(amount(points));
}

/** The share that a value has of a scale, from 0 to 1 and never rounded up. */
export function networkChartRatio(value: string, scale: string): number {
  const [part, whole] = [amount(value), amount(scale)];
  if (part > whole) throw new Error('INVALID_NETWORK_SCALE');
  return whole === 0n ? 0 : Number((part * 10_000n) / whole) / 10_000;
}

export type MonthEarnings = NonNullable<ReadyNetwork['monthlyEarnings']>[number];

/** The months against the best of them. */
export function networkEarningsChart(months: readonly MonthEarnings[]) {
  const totals = months.map(({ cashback, commission }) => amount(cashback) + amount(commission));
  const maximum = String(largestOf(totals));
  const items = months.map((month, i) => ({
    ...month,
    cashbackRatio: networkChartRatio(month.cashback, maximum),
    totalRatio: networkChartRatio(String(totals[i]), maximum),
  }));
  return { maximum, items };
}
