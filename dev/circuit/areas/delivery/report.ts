import { addDay, localDay, shopTimeZone } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { iso } from '../../machine/iso';
import { driversOf } from '../../town/drivers';
import { importedRunsOf } from '../../town/importedRuns';
import { deliveredOf, mondayOf, roundTrip, startOf } from './earnings';
import { needManager, runsAt } from './runs';

type Asked = {
  merchantId: string;
  provenance: 'zefo_native' | 'imported';
  period: 'day' | 'week' | 'month' | 'year' | 'all';
  granularity: 'day' | 'week' | 'month';
  limit: number;
  cursor?: string;
};

/** A delivery as the report counts it, whatever records it comes from. */
type Counted = { driver: string | null; at: number; meters: number | null };

const sevenDays = 7 * 24 * 60 * 60_000;

/** Deliveries and kilometres. Further pages belong to the moment of the first one. */
export function driverReport(command: Command<Asked>) {
  needManager(command);
  const { body, circuit } = command;
  const { merchantId, provenance, period, granularity, limit, cursor } = body;
  const [asOf, from] = cursor ? (cursor.split(' ').map(Number) as [number, number]) : [circuit.now(), 0];
  const counted = countedAt(body, circuit).filter(({ at }) => at <= asOf);
  const start = startOfPeriod(period, asOf);
  const ofPeriod = counted.filter(({ at }) => start === null || at >= start);

  const identities = [...new Set(ofPeriod.map(({ driver }) => driver))];
  const rows = identities
    .map((driver) => rowOf(driver, ofPeriod, body, circuit))
    .sort(
      (one, other) => Number(other.deliveries) - Number(one.deliveries) || one.key.localeCompare(other.key),
    );
  const hasMore = from + limit < rows.length;
  return {
    merchantId,
    provenance,
    period,
    granularity,
    timezone: shopTimeZone,
    totalsComplete: true,
    trendIndependentOfPeriod: true,
    totals: metricsOf(ofPeriod),
    window: {
      from: start === null ? null : iso(start),
      to: iso(asOf),
      weekSemantics: period === 'week' ? 'rolling_168_hours' : null,
    },
    asOf: iso(asOf),
    exclusions: { invalidDateCount: '0', futureDateCount: '0' },
    rows: rows.slice(from, from + limit),
    trend: trendOf(counted, granularity, asOf),
    hasMore,
    nextCursor: hasMore ? `${asOf} ${from + limit}` : '',
  };
}

function countedAt({ merchantId, provenance }: Asked, circuit: Circuit): Counted[] {
  if (provenance === 'imported') {
    return importedRunsOf(circuit)
      .filter((run) => run.merchantId === merchantId)
      .map(({ profileId, deliveredAt, kilometres }) => ({
        driver: profileId,
        at: deliveredAt,
        meters: kilometres === null ? null : Math.round(kilometres * 1000),
      }));
  }
  return deliveredOf(runsAt(merchantId, circuit)).map((run) => ({
    driver: run.driverUserId,
    at: run.deliveredAt,
    meters: run.oneWayMeters === null ? null : roundTrip(run),
  }));
}

function rowOf(
  driver: string | null,
  counted: Counted[],
  { merchantId, provenance }: Asked,
  circuit: Circuit,
) {
  const isImported = provenance === 'imported';
  const known = driversOf(circuit).find(
    (one) => one.merchantId === merchantId && driver === (isImported ? one.profileId : one.userId),
  );
  const kind = isImported ? 'imported_profile' : 'native_user';
  const unassigned = isImported ? 'imported_unassigned' : 'native_unassigned';
  return {
    key: driver ?? unassigned,
    identity: driver ? { kind, id: driver } : { kind: unassigned },
    active: known?.status === 'approved',
    displayName: known?.name ?? null,
    ...metricsOf(counted.filter((one) => one.driver === driver)),
  };
}

function metricsOf(counted: Counted[]) {
  return {
    deliveries: String(counted.length),
    unknownDistanceCount: String(counted.filter(({ meters }) => meters === null).length),
    fallbackDateCount: '0',
    roundTripMeters: String(counted.reduce((total, { meters }) => total + (meters ?? 0), 0)),
  };
}

function startOfPeriod(period: Asked['period'], asOf: number): number | null {
  const today = localDay(new Date(asOf));
  switch (period) {
    case 'day':
      return startOf(today);
    case 'week':
      return asOf - sevenDays;
    case 'month':
      return startOf(`${today.slice(0, 7)}-01`);
    case 'year':
      return startOf(`${today.slice(0, 4)}-01-01`);
    case 'all':
      return null;
  }
}

const points = { day: 14, week: 8, month: 6 };

function trendOf(counted: Counted[], granularity: Asked['granularity'], asOf: number) {
  const today = localDay(new Date(asOf));
  const count = points[granularity];
  const starts = Array.from({ length: count + 1 }, (_, place) =>
    unitStart(today, granularity, place + 1 - count),
  );
  return starts.slice(0, count).map((key, place) => {
    const [start, end] = [startOf(key), startOf(starts[place + 1] as string)];
    const deliveries = counted.filter(({ at }) => at >= start && at < end).length;
    return { key, deliveries: String(deliveries), start: iso(start), end: iso(end) };
  });
}

/** The first day of the day, week or month that lies so many after the present one. */
function unitStart(today: string, granularity: Asked['granularity'], units: number): string {
  if (granularity === 'day') return addDay(today, units);
  if (granularity === 'week') return addDay(mondayOf(today), 7 * units);
  const [year, month] = today.split('-').map(Number) as [number, number];
  return new Date(Date.UTC(year, month - 1 + units, 1)).toISOString().slice(0, 10);
}
