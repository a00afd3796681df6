import type { GetToken } from '#/core/requests/exchange';
import { InPreparation } from '#/ui/InPreparation';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

export function EmployeeQrApply({ onClose }: Props) {
  return <InPreparation icon="Clock" onBack={onClose} title="Lavora in un locale" />;
}
