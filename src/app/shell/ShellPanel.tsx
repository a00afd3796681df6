import type { ReactNode } from 'react';
import { AccountHubPanel } from '#/account/AccountHubPanel';
import type { GetToken } from '#/core/requests/exchange';
import { settings } from '#/core/settings';
import { DeliveryPanel } from '#/delivery/DeliveryPanel';
import { NativeHomePanel } from '#/home/NativeHomePanel';
import { CashPanel } from '#/merchant/workspace/CashPanel';
import { ManagementPanel } from '#/merchant/workspace/ManagementPanel';
import { NetworkHubPanel } from '#/network/NetworkHubPanel';
import { WorkHubPanel } from '#/staff/hub/WorkHubPanel';
import { TransferPanel } from '#/wallet/TransferPanel';
import { WalletHubPanel } from '#/wallet/WalletHubPanel';
import { WalletTransactionsPanel } from '#/wallet/WalletTransactionsPanel';
import { NotificationPanel } from '../inbox/NotificationPanel';
import { QuickToolsSettings } from '../quickTools/QuickToolsSettings';
import type { Overlay, Tab } from './navigation';
import type { ShellState } from './useShell';

type ShellView = Omit<ShellState, 'origin' | 'getToken'> & {
  origin: string;
  getToken: GetToken;
  onBare(bare: boolean): void;
  onDeliveryHeader(header: ReactNode): void;
};

/** The one panel that the content area shows: the open overlay's, or else the tab's. */
export function ShellPanel({ view }: { view: ShellView }) {
  const { overlay, tab } = view.place;
  return overlay ? overlays[overlay](view) : tabs[tab](view);
}

const overlays: Record<Overlay, (view: ShellView) => ReactNode> = {
  cash: ({ origin, getToken, operations }) => (
    <CashPanel getToken={getToken} onClose={operations.closeOverlay} origin={origin} />
  ),
  delivery: ({ origin, getToken, place, operations, onDeliveryHeader }) => (
    <DeliveryPanel
      asDriver={place.driverMode}
      getToken={getToken}
      initialChat={place.delivery?.chat}
      initialDelivery={place.delivery?.delivery}
      initialMerchant={place.delivery?.merchant}
      key={place.delivery?.sequence}
      onClose={operations.closeOverlay}
      onHeader={onDeliveryHeader}
      onNotifications={operations.openInbox}
      origin={origin}
    />
  ),
  transfer: ({ origin, getToken, operations }) => (
    <TransferPanel getToken={getToken} onClose={operations.closeOverlay} origin={origin} />
  ),
  transactions: ({ origin, getToken }) => <WalletTransactionsPanel getToken={getToken} origin={origin} />,
  work: ({ origin, getToken, operations }) => (
    <WorkHubPanel
      getToken={getToken}
      initialPage="shifts"
      onClose={operations.closeOverlay}
      origin={origin}
    />
  ),
  notifications: ({ origin, getToken, operations, openDestination }) => (
    <NotificationPanel
      getToken={getToken}
      onClose={operations.closeOverlay}
      onOpenDestination={openDestination}
      origin={origin}
    />
  ),
};

const tabs: Record<Tab, (view: ShellView) => ReactNode> = {
  // The shop takes the whole content area by itself.
  Ordina: () => null,
  Home: ({ origin, getToken, identity, shopActor, operations, openDestination }) => (
    <NativeHomePanel
      actorId={identity ?? ''}
      getToken={getToken}
      onAllStores={operations.openDirectory}
      onCategory={operations.openShopCategory}
      onNetwork={operations.toNetwork}
      onNotifications={operations.openInbox}
      onOpenDestination={openDestination}
      onOpenStore={operations.openShop}
      onOrders={operations.openOrders}
      onWallet={operations.toWallet}
      origin={origin}
      shopActorId={shopActor}
    />
  ),
  Chat: (view) => (
    <NetworkHubPanel
      {...networkProperties(view)}
      key={view.place.chat?.sequence}
      mode="chat"
      openConversation={view.place.chat?.conversation}
    />
  ),
  Rete: (view) => <NetworkHubPanel {...networkProperties(view)} walletNode={wallet(view)} />,
  Wallet: (view) => <NetworkHubPanel {...networkProperties(view)} startWallet walletNode={wallet(view)} />,
  Gestione: ({ origin, getToken, place: { management }, operations }) => (
    <ManagementPanel
      getToken={getToken}
      initialMerchant={management.merchant}
      initialSection={management.section}
      initialTool={management.tool}
      key={management.sequence}
      onExit={operations.leaveManagement}
      onOpenStore={operations.openShop}
      origin={origin}
    />
  ),
  Altro: (view) => <AccountHub {...view} key={`${view.place.profileAsked} ${view.place.hubOpenings}`} />,
};

function networkProperties({ origin, getToken, identity, referral, operations }: ShellView) {
  return {
    enrollmentEnabled: settings.enrollmentEnabled,
    getToken,
    onReferralConsumed: referral.clear,
    onShop: operations.toShop,
    onWallet: operations.toWallet,
    origin,
    referralCode: referral.entry?.code,
    referralReady: referral.ready,
    subject: identity,
  };
}

function wallet({ origin, getToken, identity, place, operations }: ShellView) {
  const purchase = place.walletFocus?.identity === identity ? place.walletFocus?.purchase : undefined;
  return (
    <WalletHubPanel
      getToken={getToken}
      key={`${identity} ${purchase}`}
      onBackToOrder={purchase ? operations.backToOrder : undefined}
      onClearOrder={operations.clearWalletFocus}
      orderId={purchase}
      origin={origin}
      transfersEnabled={settings.transfer}
    />
  );
}

function AccountHub(view: ShellView) {
  const { origin, getToken, operations, capabilities, shopActor, quickTools } = view;
  const shop = capabilities.shopManagement ? capabilities.shopMerchant : undefined;
  const staff = shop && shopActor ? { origin, getToken, actorId: shopActor, merchantId: shop } : undefined;
  return (
    <AccountHubPanel
      allowedQuickKeys={quickTools.allowed.map(({ key }) => key)}
      getToken={getToken}
      identity={view.identity}
      initialSection={view.place.profileAsked ? 'profile' : undefined}
      isDriver={capabilities.driver}
      onBare={view.onBare}
      onDriverArea={operations.openDriverArea}
      onLogout={view.onLogout}
      onManagement={operations.openManagement}
      onNetwork={operations.toNetwork}
      onNotifications={operations.showNotifications}
      onOpenQuick={view.openQuickTool}
      onOrders={operations.openOrders}
      onRefreshStanding={view.refreshStanding}
      onWallet={operations.toWallet}
      origin={origin}
      pvAccess={capabilities.workspace}
      quickCount={quickTools.ready ? view.selectedTools.length : undefined}
      quickSettings={
        <QuickToolsSettings assigned={view.assigned} embedded preferences={quickTools} staff={staff} />
      }
      sessionError={view.error}
      standing={view.standing}
      unread={view.badges.Altro}
    />
  );
}
