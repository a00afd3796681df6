import { addDay, localDay, localInstant, weekdayOf } from '#/core/formats/storeTime';
import type { Command } from '../../machine/commandArea';
import { iso } from '../../machine/iso';
import { need } from '../../machine/refusal';
import { estimateOf, isOpen, minutesOnTheWay, payoutOf, type Run, scoreOf } from '../../town/deliveries';
import { activeDriver } from '../../town/drivers';
import { manages, runsAt } from './runs';

type Asked = {
  merchantId: string;
  driverUserId?: string;
  period: 'week' | 'all';
  limit: number;
  cursor?: string;
};

/** The start of a store's day. */
export function startOf(day: string): number {
  return localInstant(day, '00:00')?.getTime() as number;
}

/** The Monday of a day's week. */
export function mondayOf(day: string): string {
  return addDay(day, -((weekdayOf(day) + 6) % 7));
}

export function sumOf(runs: Run[], amount: (run: Run) => number | null): number {
  return runs.reduce((total, run) => total + (amount(run) ?? 0), 0);
}

/** What drivers earned by their runs: drivers read their own, a store's manager anybody's. */
export function driverEarnings({ person, body, circuit }: Command<Asked>) {
  const { merchantId, period, limit, cursor } = body;
  const canManage = manages(person, merchantId, circuit);
  const driverUserId = body.driverUserId ?? (canManage ? null : person.userId);
  const isOwn = driverUserId === person.userId && activeDriver(person.userId, merchantId, circuit);
  need(canManage || isOwn, 'FORBIDDEN');

  const runs = runsAt(merchantId, circuit).filter(
    (run) => driverUserId === null || run.driverUserId === driverUserId,
  );
  const delivered = deliveredOf(runs);
  const today = localDay(new Date(circuit.now()));
  const since = (day: string) => delivered.filter(({ deliveredAt }) => deliveredAt >= startOf(day));
  const ofToday = since(today);
  const ofWeek = since(mondayOf(today));

  const listed = period === 'week' ? ofWeek : delivered;
  const from = listed.findIndex(({ id }) => id === cursor) + 1;
  const history = listed.slice(from, from + limit);
  const hasMore = from + limit < listed.length;
  const pay = activeDriver(driverUserId, merchantId, circuit)?.pay;
  return {
    provenance: 'zefo_native',
    totalsComplete: true,
    period,
    driverUserId,
    canManage,
    activeDeliveries: runs.filter(isOpen).length,
    payMode: pay?.mode ?? 'per_delivery',
    rateMinor: pay?.rateMinor ?? null,
    today: {
      earningsMinor: earned(ofToday),
      deliveries: ofToday.length,
      roundTripMeters: sumOf(ofToday, roundTrip),
    },
    week: { earningsMinor: earned(ofWeek) },
    all: {
      unpaidMinor: earned(delivered.filter(({ paidAt }) => paidAt === null)),
      paidMinor: earned(delivered.filter(({ paidAt }) => paidAt !== null)),
      unknownPayoutCount: String(delivered.filter((run) => payoutOf(run) === null).length),
      deliveries: delivered.length,
    },
    series: lastDays(today, 7).map((day) => ({
      key: day,
      earningsMinor: earned(delivered.filter((run) => localDay(new Date(run.deliveredAt)) === day)),
    })),
    history: history.map((run) => earningsRun(run)),
    hasMore,
    nextCursor: hasMore ? (history.at(-1)?.id ?? null) : null,
  };
}

export type Delivered = Run & { deliveredAt: number };

/** The last one first. */
export function deliveredOf(runs: Run[]): Delivered[] {
  return runs
    .filter((run): run is Delivered => run.state === 'delivered' && run.deliveredAt !== null)
    .sort((one, other) => other.deliveredAt - one.deliveredAt);
}

export function roundTrip({ oneWayMeters }: Run): number {
  return 2 * (oneWayMeters ?? 0);
}

function earned(runs: Run[]): string {
  return String(sumOf(runs, payoutOf));
}

function lastDays(today: string, count: number): string[] {
  return Array.from({ length: count }, (_, place) => addDay(today, place + 1 - count));
}

function earningsRun(run: Delivered) {
  const payout = payoutOf(run);
  return {
    id: run.id,
    address: run.address,
    receiptReference: run.receiptReference,
    deliveredAt: iso(run.deliveredAt),
    startedAt: iso(run.startedAt),
    payoutMinor: payout === null ? null : String(payout),
    paid: run.paidAt !== null,
    oneWayMeters: run.oneWayMeters,
    minutes: minutesOnTheWay(run),
    estimatedMinutes: estimateOf(run),
    speedBonusPoints: scoreOf(run),
    awardedPoints: run.reward?.points ?? null,
    driverUserId: run.driverUserId,
  };
}
