import { list, text } from '#/core/checks/check';
import type { Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import { type Delivery, freshPayments, paidRuns } from '#/drivers/runs/deliveries';

export type PaymentNotice = { count: number; totalMinor: number };

const texts = list(text());

/** The paid runs that a driver has seen on this phone. */
function seenPayments(driverId: string, merchantId: string): Kept<string[]> {
  return keptValue(`zefo.driver.paid.seen.${driverId}.${merchantId}`, {
    parse(stored) {
      const seen: unknown = JSON.parse(stored);
      if (!texts(seen)) throw new Error('INVALID_SAVED_PAYMENTS');
      return seen;
    },
    unreadable: 'goes',
  });
}

/** What the store has paid a driver since the last look, which this one becomes. */
export async function noteNewPayments(
  runs: readonly Delivery[],
  driverId: string,
  merchantId: string,
): Promise<PaymentNotice> {
  const notice = { count: 0, totalMinor: 0 };
  await seenPayments(driverId, merchantId).change((seen) => {
    const { fresh, totalMinor, seenAfter } = freshPayments(runs, driverId, seen);
    Object.assign(notice, { count: fresh.length, totalMinor });
    // The list is cut to the newest, but what the store still lists must not count as new again.
    return [...new Set([...seenAfter, ...paidRuns(runs, driverId).map(({ id }) => id)])];
  });
  return notice;
}
