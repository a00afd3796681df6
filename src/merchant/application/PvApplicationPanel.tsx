import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function PvApplicationPanel({ onClose }: Props) {
  return <InPreparation icon="Building2" onBack={onClose} title="Aggiungi negozio" />;
}
