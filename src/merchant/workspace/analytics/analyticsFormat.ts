import { numberFormatter } from '#/core/formats/formatter';
import { grouped, money } from '#/core/formats/money';
import type { AnalyticsKpis, PVAnalytics } from './analytics';

export type AnalyticsPeriod = 'day' | 'week' | 'month' | 'year' | 'all';

export const PERIODS: { key: AnalyticsPeriod; label: string }[] = [
  { key: 'day', label: 'Oggi' },
  { key: 'week', label: 'Settimana' },
  { key: 'month', label: 'Mese' },
  { key: 'year', label: 'Anno' },
  { key: 'all', label: 'Sempre' },
];

export function periodTitle(period: string): string {
  return PERIODS.find(({ key }) => key === period)?.label ?? period;
}

/** Euro cents as an amount of the app's language. */
export const euro = money;

const oneDecimal = numberFormatter({ maximumFractionDigits: 1 });

export function pts(points: number): string {
  return grouped(Math.round(points));
}

export function pct(value: number): string {
  return `${oneDecimal(value)}%`;
}

/** The change in percent; null when there is nothing to compare with. */
export function delta(current: number, previous?: number): number | null {
  return previous ? ((current - previous) / previous) * 100 : null;
}

export function deltaText(change: number | null): string {
  if (change === null) return '';
  const mark = change > 0 ? '▲ +' : change < 0 ? '▼ ' : '= ';
  return mark + pct(change);
}

/** The share of the orders that were handed over, in percent. */
export function conversion({ completedOrders, totalOrders }: AnalyticsKpis): number {
  return totalOrders === 0 ? 0 : (completedOrders / totalOrders) * 100;
}

/** Each value as its share of the largest. */
export function bars(values: readonly number[]): number[] {
  const largest = Math.max(0, ...values);
  return values.map((value) => (largest === 0 ? 0 : value / largest));
}

const months = ['gen', 'feb', 'mar', 'apr', 'mag', 'giu', 'lug', 'ago', 'set', 'ott', 'nov', 'dic'];
const monthOf = (bucket: string) => months[Number(bucket.slice(5, 7)) - 1] ?? '';
const hourOf = (bucket: string) => bucket.split('T')[1]?.slice(0, 2) ?? '00';
const dayOf = (bucket: string) => String(Number(bucket.slice(8, 10)));

type Unit = PVAnalytics['bucketUnit'];

/** "14:00", "5 mar" or "mar 26". */
export function bucketLabel(bucket: string, unit: Unit): string {
  if (unit === 'hour') return `${hourOf(bucket)}:00`;
  if (unit === 'day') return `${dayOf(bucket)} ${monthOf(bucket)}`;
  return `${monthOf(bucket)} ${bucket.slice(2, 4)}`;
}

/** The same where there is little room: "14", "5" or "mar". */
export function axisLabel(bucket: string, unit: Unit): string {
  if (unit === 'hour') return hourOf(bucket);
  return unit === 'day' ? dayOf(bucket) : monthOf(bucket);
}
