import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type WalletTransactionsPanelProps = {
  origin: string;
  getToken: GetToken;
};

export function WalletTransactionsPanel(_props: WalletTransactionsPanelProps) {
  return <InPreparation icon="History" title="Transazioni" />;
}
