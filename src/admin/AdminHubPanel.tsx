import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function AdminHubPanel({ onClose }: Props) {
  return <InPreparation icon="Shield" onBack={onClose} title="Centro di controllo" />;
}
