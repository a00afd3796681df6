import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  transfersEnabled: boolean;
  /** A purchase whose movements the history shows. */
  orderId?: string;
  onClearOrder(): void;
  onBackToOrder?(): void;
};

export function WalletHubPanel(_props: Props) {
  return <InPreparation icon="Wallet" title="Wallet" />;
}
