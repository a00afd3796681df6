import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  initialMerchant?: string;
  initialDelivery?: string;
  initialChat?: boolean;
  asDriver?: boolean;
  /** A header for the shell to show while the driver's own view is open. */
  onHeader(header: ReactNode): void;
  onNotifications(): void;
  onClose(): void;
};

export function DeliveryPanel(_props: Props) {
  return <InPreparation icon="Consegne" title="Consegne" />;
}
