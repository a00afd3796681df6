import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function TransferPanel(_props: Props) {
  return <InPreparation icon="Send" title="Invia punti" />;
}
