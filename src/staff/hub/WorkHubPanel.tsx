import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  initialPage: 'shifts';
  onClose(): void;
};

export function WorkHubPanel({ onClose }: Props) {
  return <InPreparation icon="Clock" onBack={onClose} title="Turni" />;
}
