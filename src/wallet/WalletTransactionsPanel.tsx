import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
};

export function WalletTransactionsPanel(_props: Props) {
  return <InPreparation icon="History" title="Transazioni" />;
}
