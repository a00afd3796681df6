import {
  type DriverEarnings,
  type EarningsRun,
  type EarningsScope,
  readDriverEarnings,
  withNextPage,
} from '../../earnings/driverEarnings';
import { num } from '../../runs/deliveries';
import { deliveryRequest } from '../../runs/deliveryClient';

export type DriverAccountScope = EarningsScope & { driverUserId: string };

const mostPages = 25;

/** All that a driver has brought and was paid for, or nothing: part of an account would be a wrong one. */
export async function readDriverAccount(
  scope: DriverAccountScope,
  signal: AbortSignal,
): Promise<DriverEarnings> {
  let account = await readDriverEarnings(scope, { period: 'all' });
  for (let page = 1; account.hasMore && account.nextCursor; page++) {
    if (page === mostPages) throw new Error('DRIVER_REPORT_LIMIT');
    signal.throwIfAborted();
    const next = await readDriverEarnings(scope, { period: 'all', cursor: account.nextCursor });
    account = withNextPage(account, next);
  }
  return account;
}

/** Notes that the store has paid these runs; to say so twice changes nothing. */
export async function markPaid(scope: DriverAccountScope, runs: readonly EarningsRun[]): Promise<void> {
  const { merchantId } = scope;
  for (const { id: deliveryId } of runs) {
    await deliveryRequest(scope, { action: 'nativeDeliveryPaid', merchantId, deliveryId, paid: true });
  }
}

/** What the store can pay now: an amount that is still to be found out is left for later. */
export const isPayable = ({ paid, payoutMinor }: EarningsRun) => !paid && payoutMinor != null;

/** By how many minutes a run took longer than expected; below 0 it was quicker. */
export function delayOf({ minutes, estimatedMinutes }: EarningsRun): number | null {
  return minutes == null || estimatedMinutes == null ? null : minutes - estimatedMinutes;
}

export function awardedOf({ awardedPoints }: EarningsRun): number {
  return num(awardedPoints) ?? 0;
}

/** The points that a run in time brings its driver once it is paid. */
export function pendingBonus(run: EarningsRun): number {
  const delay = delayOf(run);
  if (run.paid || delay === null || delay > 0 || awardedOf(run) !== 0) return 0;
  return Math.round(run.speedBonusPoints ?? 0);
}

/** What the runs that can be paid come to. */
export function payableOf(history: readonly EarningsRun[]) {
  const payable = history.filter(isPayable);
  return {
    payable,
    paidCount: history.filter(({ paid }) => paid).length,
    meters: payable.reduce((total, { oneWayMeters }) => total + 2 * (oneWayMeters ?? 0), 0),
    bonus: payable.reduce((total, run) => total + Math.min(100, Math.max(0, pendingBonus(run))), 0),
  };
}

/** The newest first. */
export function inOrder(history: readonly EarningsRun[]): EarningsRun[] {
  const at = ({ deliveredAt }: EarningsRun) => Date.parse(deliveredAt) || 0;
  return [...history].sort((one, other) => at(other) - at(one));
}
