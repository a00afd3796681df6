import { InPreparation } from '#/ui/InPreparation';
import type { DeliveryDesk } from '../useDeliveryDesk';
import type { DeliveryCreation } from './useDeliveryCreation';

type Props = {
  desk: DeliveryDesk;
  creation: DeliveryCreation;
  /** Opens the store's drivers and what they are paid. */
  onDrivers(): void;
  /** Opens the customer picker. */
  onCustomer(): void;
};

/** Where a store turns a ticket into a run. */
export function StoreCreation(_props: Props) {
  return <InPreparation icon="Camera" title="Foto ticket" />;
}
