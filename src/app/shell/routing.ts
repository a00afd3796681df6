import type { ShellDestination } from '#/core/destination';
import { setPendingDriverChat } from '#/drivers/pendingChat';
import { type QuickDestination, type QuickToolKey, quickDestination } from '../quickTools/catalogue';
import type { Operations, Tab } from './navigation';
import type { ShellCapabilities } from './useCapabilities';

const tabs = {
  home: 'Home',
  wallet: 'Wallet',
  network: 'Rete',
  account: 'Altro',
  chat: 'Chat',
} satisfies Record<string, Tab>;

/** What routing needs of the shell at the moment of the call. */
type Router = { operations: Operations; capabilities: ShellCapabilities; probeAgain(): void };

export function openDestination(shell: Router, to: ShellDestination): void {
  const { operations, capabilities } = shell;
  switch (to.kind) {
    case 'networkChat':
      return operations.openChat(to.conversationId);
    case 'delivery':
      return operations.openDelivery(capabilities.workspace, to.merchant, to.delivery);
    case 'driverChat':
      if (to.side === 'driver') return operations.openDriverChat(capabilities.workspace, to.merchant);
      setPendingDriverChat(to.merchant, to.driverUserId);
      return operations.openManagement('driver', undefined, to.merchant);
    case 'driverApplications':
      return operations.openManagement('driver', undefined, to.merchant ?? capabilities.operationalMerchant);
    case 'team':
      return operations.openManagement('team', undefined, to.merchant ?? capabilities.operationalMerchant);
    case 'pvOrders':
      return operations.openManagement('pvWorkspace', 'orders', to.merchant ?? capabilities.shopMerchant);
    case 'pvStories':
      return operations.openManagement('pvWorkspace', 'stories', to.merchant ?? capabilities.shopMerchant);
    case 'pvStock':
      return operations.openManagement(
        'pvWorkspace',
        'stock',
        to.merchant ?? capabilities.operationalMerchant,
      );
    case 'pvWorkspace':
      return openNewWorkspace(shell, to.merchant);
  }
  if (to.target === 'orders') return operations.openOrders();
  if (to.target === 'profile') return operations.openProfile();
  operations.pressTab(tabs[to.target]);
}

/** The workspace of a store that was just approved: what the person may open has changed. */
export function openNewWorkspace({ operations, probeAgain }: Router, merchant: string): void {
  probeAgain();
  operations.openManagement('pvWorkspace', undefined, merchant);
}

/** Opens a quick tool that the person is allowed to use. */
export function openQuickTool({ operations, capabilities }: Router, key: QuickToolKey): void {
  const to = quickDestination(key);
  // Without a store to manage, this tool is called "Driver".
  if (key === 'management' && !capabilities.workspace) return operations.openDriverArea();
  switch (to.kind) {
    case 'management':
      return operations.openManagement(to.section, to.tool, storeFor(key, to, capabilities));
    case 'orders':
      return operations.openOrders();
    case 'work':
      return operations.openWork();
  }
  operations.openOverlay(to.panel);
}

type Management = Extract<QuickDestination, { kind: 'management' }>;

function storeFor(key: QuickToolKey, { section, tool }: Management, stores: ShellCapabilities) {
  if (key === 'management') return undefined;
  if (section === 'team') {
    return (
      stores.operationalMerchant ?? stores.staffMerchant ?? stores.payrollMerchant ?? stores.peopleMerchant
    );
  }
  if (section === 'driver' || tool === 'dashboard' || tool === 'stock') return stores.operationalMerchant;
  if (tool === 'menu') return stores.catalogMerchant;
  return tool ? stores.shopMerchant : stores.merchant;
}
