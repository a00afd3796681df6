import type { DeliveryDesk } from '../useDeliveryDesk';
import { RunTicketForm } from './RunTicketForm';
import type { DeliveryCreation } from './useDeliveryCreation';

type Props = { desk: DeliveryDesk; creation: DeliveryCreation };

/** Where a driver writes a trip of their own from its ticket. */
export function DriverTrip(props: Props) {
  return <RunTicketForm {...props} isTrip />;
}
