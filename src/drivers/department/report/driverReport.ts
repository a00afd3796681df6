import {
  also,
  type Checked,
  distinct,
  flag,
  list,
  matching,
  maybeText,
  nullable,
  object,
  oneOf,
  readableDate,
  text,
} from '#/core/checks/check';
import { shopTimeZone } from '#/core/formats/storeTime';
import { cashRequestMessage } from '#/core/requests/commands';
import { codeOf, errorText } from '#/core/requests/errorText';
import { isBarred } from '../../earnings/driverEarnings';
import { deliveryRequest } from '../../runs/deliveryClient';
import type { DriverConsoleScope } from '../../storeDrivers';

export type ReportChoice = {
  /** What was driven through the circuit, or the records from before. */
  source: 'zefo_native' | 'imported';
  period: 'day' | 'week' | 'month' | 'year' | 'all';
  granularity: 'day' | 'week' | 'month';
};

const count = matching(/^\d+$/);

const metrics = {
  deliveries: count,
  /** Counted as deliveries, and left out of the kilometres. */
  unknownDistanceCount: count,
  /** Dated by when they were created, since nobody noted when they arrived. */
  fallbackDateCount: count,
  roundTripMeters: matching(/^\d+(\.\d+)?$/),
};

const row = object({
  ...metrics,
  key: text(),
  identity: object({ kind: text(), id: maybeText }),
  active: flag,
  displayName: nullable(text()),
});

const reportPage = also(
  object({
    merchantId: text(),
    provenance: text(),
    period: text(),
    granularity: text(),
    timezone: oneOf(shopTimeZone),
    totalsComplete: oneOf(true),
    /** The trend covers its own span, whatever the period. */
    trendIndependentOfPeriod: oneOf(true),
    totals: object(metrics),
    window: object({
      from: nullable(readableDate),
      to: readableDate,
      weekSemantics: nullable(oneOf('rolling_168_hours')),
    }),
    asOf: readableDate,
    exclusions: object({ invalidDateCount: count, futureDateCount: count }),
    rows: list(row),
    trend: list(object({ key: text(), deliveries: count, start: readableDate, end: readableDate })),
    hasMore: flag,
    nextCursor: maybeText,
  }),
  ({ rows, period, window, hasMore, nextCursor }) =>
    distinct(rows.map(({ key }) => key)) &&
    (period === 'week') === (window.weekSemantics !== null) &&
    (!hasMore || Boolean(nextCursor)),
);

export type DriverReport = Checked<typeof reportPage>;
export type ReportRow = DriverReport['rows'][number];

const trendLength = { day: 14, week: 8, month: 6 };

const identityKinds = {
  zefo_native: ['native_user', 'native_unassigned'],
  imported: ['imported_profile', 'imported_unassigned'],
};

/** Gives a reply back if it can be read, and is the report that was asked for. */
export function validateReport(reply: unknown, merchantId: string, choice: ReportChoice): DriverReport {
  const { source, period, granularity } = choice;
  const isAsked =
    reportPage(reply) &&
    reply.merchantId === merchantId &&
    reply.provenance === source &&
    reply.period === period &&
    reply.granularity === granularity &&
    reply.trend.length === trendLength[granularity] &&
    reply.rows.every(({ identity }) => identityKinds[source].includes(identity.kind));
  if (!isAsked) throw new Error('INVALID_RESPONSE');
  return reply;
}

/** The first page, or the one that follows what is known. */
export async function readDriverReport(
  { merchantId, ...scope }: DriverConsoleScope,
  choice: ReportChoice,
  known?: DriverReport,
): Promise<DriverReport> {
  const { source, period, granularity } = choice;
  const cursor = known?.nextCursor;
  const reply = await deliveryRequest(scope, {
    action: 'driverReport',
    merchantId,
    provenance: source,
    period,
    granularity,
    limit: 20,
    ...(cursor && { cursor }),
  });
  const page = validateReport(reply, merchantId, choice);
  return known ? withNextPage(known, page) : page;
}

/** Joins only what was counted at the same moment: the rows would not add up to the totals. */
export function withNextPage(known: DriverReport, page: DriverReport): DriverReport {
  const sumsOf = ({ asOf, totals, trend, exclusions }: DriverReport) =>
    JSON.stringify([asOf, totals, trend, exclusions]);
  if (sumsOf(known) !== sumsOf(page)) throw new Error('DRIVER_REPORT_CHANGED');
  const { hasMore, nextCursor } = page;
  const keys = new Set(known.rows.map(({ key }) => key));
  const rows = [...known.rows, ...page.rows.filter(({ key }) => !keys.has(key))];
  return { ...known, hasMore, nextCursor, rows };
}

const overtaken: Record<string, string> = {
  DRIVER_REPORT_CHANGED: 'Il report è cambiato. Ricarica per aggiornare dati e totali.',
  DRIVER_REPORT_LIMIT:
    'Il report completo supera il limite di elaborazione. Nessun totale parziale mostrato. Riprova più tardi.',
};

/** Only a report that begins anew can follow. */
export const isOvertaken = (failure: unknown) => Object.hasOwn(overtaken, codeOf(failure));

/** What was read before may not stay on screen. */
export const dropsReport = (failure: unknown) => isOvertaken(failure) || isBarred(failure);

export const driverReportMessage = (failure: unknown) =>
  errorText(failure, overtaken, cashRequestMessage(failure));

/** Metres as kilometres with one decimal, rounded once from the exact figure. */
export function driverReportKm(roundTripMeters: string): string {
  const [whole = '', fraction = ''] = roundTripMeters.split('.');
  const scale = 10n ** BigInt(fraction.length);
  const tenths = (BigInt(whole + fraction) + 50n * scale) / (100n * scale);
  return `${tenths / 10n},${tenths % 10n}`;
}

const trackHeight = 120n;

/** How high the bar of each point stands: the busiest one fills its track. */
export function trendHeights(trend: DriverReport['trend']): number[] {
  const counts = trend.map(({ deliveries }) => BigInt(deliveries));
  // biome-ignore lint/complexity/useMathMinMax: it takes no big integers
  const most = counts.reduce((best, one) => (one > best ? one : best), 1n);
  return counts.map((one) => Number((one * trackHeight) / most));
}
