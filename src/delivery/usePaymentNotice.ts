import { useEffect, useState } from 'react';
import { noteNewPayments, type PaymentNotice } from './paymentNotice';
import type { DeliveryDesk } from './useDeliveryDesk';

const nothing: PaymentNotice = { count: 0, totalMinor: 0 };

/** Tells a driver once what was paid since they last closed the notice: a store marks one run after the other. */
export function usePaymentNotice({ context, merchantId, queue }: DeliveryDesk) {
  const [notice, setNotice] = useState(nothing);
  const driverId = context?.actorId;
  const runs = queue?.isDriver ? queue.deliveries : undefined;

  useEffect(() => {
    if (!driverId || !runs) return;
    noteNewPayments(runs, driverId, merchantId).then(
      ({ count, totalMinor }) =>
        setNotice((open) => ({ count: open.count + count, totalMinor: open.totalMinor + totalMinor })),
      () => {},
    );
  }, [driverId, merchantId, runs]);

  return { notice: notice.count > 0 ? notice : undefined, close: () => setNotice(nothing) };
}
