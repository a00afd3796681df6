import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type TransferPanelProps = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function TransferPanel(_props: TransferPanelProps) {
  return <InPreparation icon="Send" title="Invia punti" />;
}
