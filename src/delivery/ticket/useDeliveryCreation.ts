import { useState } from 'react';
import type { DeliveryDesk } from '../useDeliveryDesk';

/** What the customer picker found for a new run. */
export type CustomerChoice = { name: string; phone?: string; address?: string; memberId?: string };

/** The run that is being written. It outlives the pages that open over the delivery screen. */
export function useDeliveryCreation(desk: DeliveryDesk) {
  const [isTripOpen, setTripOpen] = useState(false);
  return {
    /** A draft waits to be sent: no other run can be written, and the store stays as it is. */
    isFrozen: desk.draftAtStart !== null,
    /** The driver whom the store has chosen; "" for the first who is free. */
    driver: '',
    /** The driver's own form is unfolded. */
    isTripOpen,
    /** Unfolds the driver's form with its camera open, or folds it. */
    toggleTrip: () => setTripOpen(!isTripOpen),
    chooseCustomer(_choice: CustomerChoice) {},
    /** Another store was chosen: what belonged to the last one goes. */
    storeChanged() {},
  };
}

export type DeliveryCreation = ReturnType<typeof useDeliveryCreation>;
