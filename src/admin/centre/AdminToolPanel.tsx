import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { Reading } from '#/core/screen/useReading';
import { NetworkControlPanel } from '#/network/NetworkControlPanel';
import { InPreparation } from '#/ui/InPreparation';
import { ControlLookup } from './ControlLookup';
import type { AdminToolKey } from './catalogue';
import { OperationsCenterAdmin } from './OperationsCenterAdmin';
import { type AdminOverview, overviewMessage } from './overview';
import { DiagnosticsAdmin, LabAdmin, NuboAiAdmin } from './ToolPages';
import type { Centre } from './useCentre';

export type ToolView = {
  account: { origin: string; getToken: GetToken };
  centre: Centre;
  overview: Reading<AdminOverview>;
};

/** The panel of the tool that is open. */
export function AdminToolPanel(view: ToolView) {
  return panels[view.centre.place.tool.tool](view);
}

const inPreparation = ({ centre }: ToolView) => (
  <InPreparation icon="Settings" title={centre.place.tool.title} />
);

const panels: Record<AdminToolKey, (view: ToolView) => ReactNode> = {
  ops: ({ centre, overview }) => (
    <OperationsCenterAdmin
      busy={overview.loading}
      error={overview.failure ? overviewMessage(overview.failure) : ''}
      onNavigate={centre.open}
      onRefresh={overview.read}
      overview={overview.value}
    />
  ),
  delivery: inPreparation,
  support: inPreparation,
  withdrawals: inPreparation,
  // key={centre.place.searches} initialSearch={centre.place.storeSearch} onOpenEditor={centre.openEditor}
  pv: inPreparation,
  // key={centre.place.searches} initialSearch={centre.place.storeSearch}
  editor: inPreparation,
  features: inPreparation,
  ownerAccess: inPreparation,
  stories: inPreparation,
  playerManagement: inPreparation,
  network: ({ account, centre: { place } }) => (
    <NetworkControlPanel {...account} initialParams={place.query} key={place.searches} />
  ),
  genealogy: inPreparation,
  graph: inPreparation,
  networkStats: inPreparation,
  // onNavigate={centre.open}
  corrections: inPreparation,
  activity: inPreparation,
  firstPurchase: inPreparation,
  // onNavigate={centre.open}
  bulk: inPreparation,
  transactions: inPreparation,
  order: (view) => <ControlLookup {...view} tool="order" />,
  stock: inPreparation,
  promotions: inPreparation,
  decay: (view) => <ControlLookup {...view} tool="decay" />,
  analytics: inPreparation,
  health: inPreparation,
  integrity: inPreparation,
  security: inPreparation,
  audit: inPreparation,
  nuboAi: ({ centre }) => <NuboAiAdmin onNavigate={centre.open} />,
  diagnostics: ({ centre }) => <DiagnosticsAdmin onNavigate={centre.open} />,
  matrix: inPreparation,
  homeConfig: inPreparation,
  lab: ({ centre }) => <LabAdmin onNavigate={centre.open} />,
};
