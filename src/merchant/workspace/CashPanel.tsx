import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function CashPanel(_props: Props) {
  return <InPreparation icon="HandCoins" title="Cassa veloce" />;
}
