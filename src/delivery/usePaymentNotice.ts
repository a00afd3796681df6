import { useEffect, useState } from 'react';
import { noteNewPayments, type PaymentNotice } from './paymentNotice';
import type { DeliveryDesk } from './useDeliveryDesk';

/** Tells a driver once what the store has paid since the last look on this phone. */
export function usePaymentNotice({ context, merchantId, queue }: DeliveryDesk) {
  const [notice, setNotice] = useState<PaymentNotice>();
  const driverId = context?.actorId;
  const runs = queue?.isDriver ? queue.deliveries : undefined;

  useEffect(() => {
    if (!driverId || !runs) return;
    noteNewPayments(runs, driverId, merchantId).then(
      (found) => found.count > 0 && setNotice(found),
      () => {},
    );
  }, [driverId, merchantId, runs]);

  return { notice, close: () => setNotice(undefined) };
}
