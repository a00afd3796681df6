import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  /** Opens the driver’s area, once a store has accepted the person. */
  onOpenArea?(): void;
};

export function DriverQrApply({ onClose }: Props) {
  return <InPreparation icon="Bike" onBack={onClose} title="Diventa driver" />;
}
