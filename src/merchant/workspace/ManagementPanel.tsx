import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type ManagementPanelProps = {
  origin: string;
  getToken: GetToken;
  initialSection?: string;
  initialTool?: string;
  initialMerchant?: string;
  onOpenStore(store: string): void;
  onExit(): void;
};

export function ManagementPanel(_props: ManagementPanelProps) {
  return <InPreparation icon="Gestione" title="Gestione" />;
}
