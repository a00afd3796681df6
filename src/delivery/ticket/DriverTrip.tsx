import { InPreparation } from '#/ui/InPreparation';
import type { DeliveryDesk } from '../useDeliveryDesk';
import type { DeliveryCreation } from './useDeliveryCreation';

type Props = { desk: DeliveryDesk; creation: DeliveryCreation };

/** Where a driver writes a trip of their own from its ticket. */
export function DriverTrip(_props: Props) {
  return <InPreparation icon="Camera" title="Foto ticket" />;
}
