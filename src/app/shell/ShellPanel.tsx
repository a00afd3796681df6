import type { ComponentType, ReactNode } from 'react';
import { AccountHubPanel } from '#/account/AccountHubPanel';
import { WorkHubPanel } from '#/account/work/WorkHubPanel';
import type { GetToken } from '#/core/requests/exchange';
import { settings } from '#/core/settings';
import { DeliveryPanel } from '#/delivery/DeliveryPanel';
import { NativeHomePanel } from '#/home/NativeHomePanel';
import { ManagementPanel } from '#/merchant/workspace/ManagementPanel';
import { CashPanel } from '#/merchant/workspace/till/CashPanel';
import { NetworkHubPanel } from '#/network/NetworkHubPanel';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { TransferPanel } from '#/wallet/TransferPanel';
import { WalletHubPanel } from '#/wallet/WalletHubPanel';
import { WalletTransactionsPanel } from '#/wallet/WalletTransactionsPanel';
import { NotificationPanel } from '../inbox/NotificationPanel';
import { QuickToolsSettings } from '../quickTools/QuickToolsSettings';
import type { Overlay, Tab } from './navigation';
import type { ShellState } from './useShell';

export type ShellView = Omit<ShellState, 'origin' | 'getToken'> & {
  origin: string;
  getToken: GetToken;
  onBare(bare: boolean): void;
  onDeliveryHeader(header: ReactNode): void;
};

type Props = { view: ShellView };

/**
 * The one panel that the content area shows: the open overlay's, or else the tab's. Each takes of the view what
 * it shows, and hands that on piece by piece: so a changed badge draws no panel that doesn't count it.
 */
export function ShellPanel({ view }: Props) {
  const { overlay, tab } = view.place;
  const Panel = overlay ? overlays[overlay] : tabs[tab];
  return (
    <SectionBoundary key={overlay ?? tab} label="Errore" onClose={view.operations.back}>
      <Panel view={view} />
    </SectionBoundary>
  );
}

function Cash({ view: { origin, getToken, operations } }: Props) {
  return <CashPanel getToken={getToken} onClose={operations.closeOverlay} origin={origin} />;
}

function Delivery({ view: { origin, getToken, place, operations, onDeliveryHeader } }: Props) {
  return (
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
  );
}

function Transfer({ view: { origin, getToken, operations } }: Props) {
  return <TransferPanel getToken={getToken} onClose={operations.closeOverlay} origin={origin} />;
}

function Transactions({ view: { origin, getToken } }: Props) {
  return <WalletTransactionsPanel getToken={getToken} origin={origin} />;
}

function Work({ view: { origin, getToken, operations } }: Props) {
  return (
    <WorkHubPanel
      getToken={getToken}
      initialPage="shifts"
      onClose={operations.closeOverlay}
      origin={origin}
    />
  );
}

function Notifications({ view: { origin, getToken, operations, openDestination } }: Props) {
  return (
    <NotificationPanel
      getToken={getToken}
      onClose={operations.closeOverlay}
      onOpenDestination={openDestination}
      origin={origin}
    />
  );
}

/** The shop takes the whole content area by itself. */
function Shop() {
  return null;
}

function Home({ view }: Props) {
  const { origin, getToken, identity = '', shopActor, operations, openDestination } = view;
  return (
    <NativeHomePanel
      actorId={identity}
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
  );
}

/** The host of "Rete", "Wallet" and "Chat". */
function Network({ view }: Props) {
  const { origin, getToken, identity, place, referral, operations } = view;
  const { tab, chat } = place;
  const purchase = place.walletFocus?.identity === identity ? place.walletFocus?.purchase : undefined;
  return (
    <NetworkHubPanel
      enrollmentEnabled={settings.enrollmentEnabled}
      getToken={getToken}
      key={`${tab} ${chat?.sequence}`}
      mode={tab === 'Chat' ? 'chat' : 'network'}
      onLeaveConversation={chat && operations.leaveChat}
      onNetwork={operations.toNetwork}
      onReferralConsumed={referral.clear}
      onShop={operations.toShop}
      onWallet={operations.toWallet}
      openConversation={chat?.conversation}
      origin={origin}
      referralCode={referral.entry?.code}
      referralReady={referral.ready}
      startWallet={tab === 'Wallet'}
      subject={identity}
      walletNode={
        <WalletHubPanel
          getToken={getToken}
          key={`${identity} ${purchase}`}
          onBackToOrder={purchase ? operations.backToOrder : undefined}
          onClearOrder={operations.clearWalletFocus}
          orderId={purchase}
          origin={origin}
          transfersEnabled={settings.transfer}
        />
      }
    />
  );
}

function Management({ view: { origin, getToken, place, operations } }: Props) {
  const { merchant, section, tool, sequence } = place.management;
  return (
    <ManagementPanel
      getToken={getToken}
      initialMerchant={merchant}
      initialSection={section}
      initialTool={tool}
      key={sequence}
      onExit={operations.leaveManagement}
      onMerchant={operations.stayWithMerchant}
      onOpenStore={operations.openShop}
      origin={origin}
    />
  );
}

function AccountHub({ view }: Props) {
  const { origin, getToken, place, operations, capabilities, shopActor, quickTools } = view;
  const shop = capabilities.shopManagement ? capabilities.shopMerchant : undefined;
  const staff = shop && shopActor ? { origin, getToken, actorId: shopActor, merchantId: shop } : undefined;
  /** The hub asks for this on its first page: whoever comes there has left the profile. */
  function refreshStanding() {
    view.refreshStanding();
    if (place.wantsProfile) operations.leaveProfile();
  }
  return (
    <AccountHubPanel
      allowedQuickKeys={quickTools.allowed.map(({ key }) => key)}
      getToken={getToken}
      identity={view.identity}
      initialSection={place.wantsProfile ? 'profile' : undefined}
      isDriver={capabilities.driver}
      key={`${place.profileAsked} ${place.hubOpenings}`}
      onBare={view.onBare}
      onDriverArea={operations.openDriverArea}
      onErased={view.onErased}
      onLogout={view.onLogout}
      onManagement={operations.openManagement}
      onNetwork={operations.toNetwork}
      onNotifications={operations.showNotifications}
      onOpenQuick={view.openQuickTool}
      onOrders={operations.openOrders}
      onRefreshStanding={refreshStanding}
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

const overlays: Record<Overlay, ComponentType<Props>> = {
  cash: Cash,
  delivery: Delivery,
  transfer: Transfer,
  transactions: Transactions,
  work: Work,
  notifications: Notifications,
};

const tabs: Record<Tab, ComponentType<Props>> = {
  Ordina: Shop,
  Home,
  Chat: Network,
  Rete: Network,
  Wallet: Network,
  Gestione: Management,
  Altro: AccountHub,
};
