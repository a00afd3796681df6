import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type CashPanelProps = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function CashPanel(_props: CashPanelProps) {
  return <InPreparation icon="HandCoins" title="Cassa veloce" />;
}
