import { type Delivery, daySummary, delayOf, OPEN } from '#/drivers/runs/deliveries';

/** Where a store's deliveries stand, and what it owes its drivers for them. */
export function liveCounts(deliveries: readonly Delivery[], now: number) {
  const open = deliveries.filter(({ state }) => OPEN.includes(state));
  const owed = deliveries.filter(
    (run) => run.state === 'delivered' && run.driver_user_id && run.driver_paid !== true,
  );
  const unpaid = owed.filter((run) => run.payout_minor != null);
  return {
    open,
    waiting: open.filter(({ state }) => state === 'pending').length,
    travelling: open.filter(({ state }) => state === 'in_transit').length,
    late: open.filter((run) => delayOf(run, now) === 'late').length,
    delivered: daySummary(deliveries, now).delivered,
    unpaid: unpaid.length,
    /** In cents. */
    due: unpaid.reduce((total, run) => total + (run.payout_minor ?? 0), 0),
    /** Nobody knows yet what these runs are worth. */
    unpriced: owed.length - unpaid.length,
  };
}
