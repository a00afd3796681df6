import {
  type Checked,
  matching,
  maybe,
  number,
  object,
  oneOf,
  readableDate,
  text,
} from '#/core/checks/check';
import { record } from '#/core/checks/personalChecks';
import { soundRows } from '#/core/checks/soundRows';
import { type StoreAccess, storeRequest } from '../../storeRequest';
import { type AnalyticsPeriod, PERIODS } from './analyticsFormat';

const figure = number();

const kpis = object({
  totalOrders: figure,
  completedOrders: figure,
  cancelledOrders: figure,
  revenueMinor: figure,
  averageOrderMinor: figure,
  newCustomers: figure,
  totalCustomers: figure,
  /** Absent or null when the store has no delivery figure. */
  completedDeliveries: maybe(figure),
  nbDistributed: figure,
  nbRecovered: figure,
  nbNetCost: figure,
  nbCommissions: figure,
  nbPurchased: figure,
});
const bucket = object({
  /** "2026-03-05", or "2026-03-05T14:00" where it is an hour. */
  bucket: matching(/^\d{4}-(0[1-9]|1[0-2])-\d\d(T\d\d|$)/),
  orders: figure,
  revenueMinor: figure,
  nbDistributed: figure,
  nbRecovered: figure,
});
const splitRow = object({ label: text(), orders: figure, revenueMinor: figure });
const topProduct = object({ name: text(), quantity: figure, revenueMinor: figure });
const topCustomer = object({ name: text(), orders: figure, spentMinor: figure });

const figures = object({
  period: oneOf(...PERIODS.map(({ key }) => key)),
  asOf: readableDate,
  kpis,
  cancellationRate: figure,
  bucketUnit: oneOf('hour', 'day', 'month'),
});

export type AnalyticsKpis = Checked<typeof kpis>;
export type AnalyticsBucket = Checked<typeof bucket>;
export type AnalyticsSplitRow = Checked<typeof splitRow>;
export type AnalyticsTopProduct = Checked<typeof topProduct>;
export type AnalyticsTopCustomer = Checked<typeof topCustomer>;

/** What a store sold in a period, and to whom. */
export type PVAnalytics = Checked<typeof figures> & {
  state: 'ready';
  /** The period before; null when there is none to compare with. */
  previous: AnalyticsKpis | null;
  timeSeries: AnalyticsBucket[];
  byWeekday: AnalyticsSplitRow[];
  bySlot: AnalyticsSplitRow[];
  byChannel: AnalyticsSplitRow[];
  topProducts: AnalyticsTopProduct[];
  topCustomers: AnalyticsTopCustomer[];
};

/** The service has no figures to show for the store. */
type NoAnalytics = { state: string; kpis?: undefined };

export function analyticsFrom(reply: unknown): PVAnalytics | NoAnalytics {
  if (!record(reply) || !text()(reply.state)) throw new Error('SERVICE_UNAVAILABLE');
  if (reply.state !== 'ready') return { state: reply.state };
  if (!figures(reply)) throw new Error('SERVICE_UNAVAILABLE');
  const { previous, ...lists } = reply as Record<string, unknown>;
  const report: PVAnalytics = {
    ...reply,
    state: 'ready',
    previous: kpis(previous) ? previous : null,
    timeSeries: soundRows(lists.timeSeries, bucket),
    byWeekday: soundRows(lists.byWeekday, splitRow),
    bySlot: soundRows(lists.bySlot, splitRow),
    byChannel: soundRows(lists.byChannel, splitRow),
    topProducts: soundRows(lists.topProducts, topProduct),
    topCustomers: soundRows(lists.topCustomers, topCustomer),
  };
  return report;
}

export async function readAnalytics(store: StoreAccess, period: AnalyticsPeriod, signal: AbortSignal) {
  return analyticsFrom(await storeRequest(store, 'pvAnalytics', { period }, signal));
}
