import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type WorkHubPanelProps = {
  origin: string;
  getToken: GetToken;
  initialPage: 'shifts';
  onClose(): void;
};

export function WorkHubPanel(_props: WorkHubPanelProps) {
  return <InPreparation icon="Clock" title="Turni" />;
}
