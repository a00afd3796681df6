import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { Reading } from '#/core/screen/useReading';
import { NetworkControlPanel } from '#/network/NetworkControlPanel';
import { DeliveryIssuesAdmin } from '../deliveries/DeliveryIssuesAdmin';
import { BulkAdmin } from '../members/BulkAdmin';
import { CorrectionsAdmin } from '../members/CorrectionsAdmin';
import { PlayerManagementAdmin } from '../members/PlayerManagementAdmin';
import { CoinPurchasesAdmin } from '../money/CoinPurchasesAdmin';
import { PromotionsAdmin } from '../money/PromotionsAdmin';
import { WithdrawalsAdmin } from '../money/WithdrawalsAdmin';
import { ActivityAdmin } from '../network/ActivityAdmin';
import { FirstPurchaseAdmin } from '../network/FirstPurchaseAdmin';
import { GenealogyAdmin } from '../network/GenealogyAdmin';
import { NetworkGraphAdmin } from '../network/NetworkGraphAdmin';
import { NetworkStatsAdmin } from '../network/NetworkStatsAdmin';
import { AuditLogAdmin } from '../reports/AuditLogAdmin';
import { AnalyticsAdmin } from '../reports/analytics/AnalyticsAdmin';
import { HealthAdmin } from '../reports/HealthAdmin';
import { IntegrityAdmin } from '../reports/IntegrityAdmin';
import { OwnerAccessAdmin } from '../reports/OwnerAccessAdmin';
import { SecurityAdmin } from '../reports/SecurityAdmin';
import { TransactionsAdmin } from '../reports/TransactionsAdmin';
import { HomeConfigAdmin } from '../settings/HomeConfigAdmin';
import { MatrixAdmin } from '../settings/MatrixAdmin';
import { PvEditorAdmin } from '../stores/PvEditorAdmin';
import { PvFeaturesAdmin } from '../stores/PvFeaturesAdmin';
import { PvManagementAdmin } from '../stores/PvManagementAdmin';
import { StoriesAdmin } from '../stores/StoriesAdmin';
import { SupportAdmin } from '../support/SupportAdmin';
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
  delivery: ({ account }) => <DeliveryIssuesAdmin {...account} />,
  support: ({ account }) => <SupportAdmin {...account} />,
  withdrawals: () => <WithdrawalsAdmin />,
  pv: ({ account, centre: { place, openEditor } }) => (
    <PvManagementAdmin
      {...account}
      initialSearch={place.storeSearch}
      key={place.searches}
      onOpenEditor={openEditor}
    />
  ),
  editor: ({ account, centre: { place } }) => (
    <PvEditorAdmin {...account} initialSearch={place.storeSearch} key={place.searches} />
  ),
  features: ({ account }) => <PvFeaturesAdmin {...account} />,
  ownerAccess: ({ account }) => <OwnerAccessAdmin {...account} />,
  stories: ({ account }) => <StoriesAdmin {...account} />,
  playerManagement: ({ account }) => <PlayerManagementAdmin {...account} />,
  network: ({ account, centre: { place } }) => (
    <NetworkControlPanel {...account} initialParams={place.query} key={place.searches} />
  ),
  genealogy: ({ account }) => <GenealogyAdmin {...account} />,
  graph: ({ account }) => <NetworkGraphAdmin {...account} />,
  networkStats: ({ account }) => <NetworkStatsAdmin {...account} />,
  corrections: ({ account, centre }) => <CorrectionsAdmin {...account} onNavigate={centre.open} />,
  activity: ({ account }) => <ActivityAdmin {...account} />,
  firstPurchase: ({ account }) => <FirstPurchaseAdmin {...account} />,
  bulk: ({ account, centre }) => <BulkAdmin {...account} onNavigate={centre.open} />,
  transactions: ({ account }) => <TransactionsAdmin {...account} />,
  order: (view) => <ControlLookup {...view} tool="order" />,
  stock: ({ account }) => <CoinPurchasesAdmin {...account} />,
  promotions: ({ account }) => <PromotionsAdmin {...account} />,
  decay: (view) => <ControlLookup {...view} tool="decay" />,
  analytics: ({ account }) => <AnalyticsAdmin {...account} />,
  health: ({ account }) => <HealthAdmin {...account} />,
  integrity: ({ account }) => <IntegrityAdmin {...account} />,
  security: ({ account }) => <SecurityAdmin {...account} />,
  audit: ({ account }) => <AuditLogAdmin {...account} />,
  nuboAi: ({ centre }) => <NuboAiAdmin onNavigate={centre.open} />,
  diagnostics: ({ centre }) => <DiagnosticsAdmin onNavigate={centre.open} />,
  matrix: ({ account }) => <MatrixAdmin {...account} />,
  homeConfig: ({ account }) => <HomeConfigAdmin {...account} />,
  lab: ({ centre }) => <LabAdmin onNavigate={centre.open} />,
};
