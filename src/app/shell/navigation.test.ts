import { createOperations, forIdentity, type Navigation, startingPoint } from './navigation';
import { openDestination, openQuickTool } from './routing';
import type { ShellCapabilities } from './useCapabilities';

function shell(from: Partial<Navigation> = {}) {
  const at: { place: Navigation } = { place: { ...startingPoint, identity: 'anna', ...from } };
  const operations = createOperations((change) => {
    at.place = { ...at.place, ...change(at.place) };
  });
  return { at, operations };
}

test('a delivery opens over the management screen, which leads back to where the person was', () => {
  const { at, operations } = shell({ tab: 'Chat' });
  operations.openManagement('team');
  operations.openDelivery(true, 'store', 'delivery');
  expect(at.place).toMatchObject({ tab: 'Gestione', overlay: 'delivery', returnTab: 'Chat' });
  operations.back();
  expect(at.place).toMatchObject({ tab: 'Gestione', overlay: undefined });
  operations.back();
  expect(at.place.tab).toBe('Chat');
});

test('after an overlay the store shows that the person chose last, not the one that a push had opened', () => {
  const { at, operations } = shell();
  operations.openManagement('pvWorkspace', 'orders', 'café');
  operations.stayWithMerchant('pizzeria');
  operations.openOverlay('cash');
  operations.closeOverlay();
  expect(at.place.management).toMatchObject({ tool: 'orders', merchant: 'pizzeria' });
});

test('management opened from itself goes back to Home', () => {
  const { at, operations } = shell({ tab: 'Gestione', returnTab: 'Rete' });
  operations.openManagement('driver');
  expect(at.place.returnTab).toBe('Home');
});

test('a driver who manages no store is led to their own area, and back to where they were', () => {
  const { at, operations } = shell({ tab: 'Chat' });
  const capabilities = { driver: true, workspace: false } as ShellCapabilities;
  const router = { operations, capabilities, probeAgain() {} };
  openDestination(router, { kind: 'delivery', merchant: 'store', delivery: 'delivery' });
  expect(at.place).toMatchObject({ tab: 'Chat', overlay: 'delivery' });
  operations.back();
  expect(at.place).toMatchObject({ tab: 'Chat', overlay: undefined });
  openQuickTool(router, 'management');
  expect(at.place).toMatchObject({ tab: 'Chat', overlay: 'delivery', driverMode: true });
});

test('the store’s deliveries open after the driver’s own area', () => {
  const { at, operations } = shell();
  operations.openDriverArea();
  expect(at.place).toMatchObject({ driverMode: true, overlay: 'delivery', tab: 'Home' });
  operations.openOverlay('delivery');
  expect(at.place).toMatchObject({ driverMode: false, overlay: 'delivery', delivery: undefined });
});

test('a purchase opens in the wallet of the person signed in, and of nobody else', () => {
  const { at, operations } = shell({ tab: 'Ordina' });
  operations.openOrderWallet('purchase');
  expect(at.place).toMatchObject({
    tab: 'Wallet',
    walletFocus: { purchase: 'purchase', identity: 'anna' },
  });
  const signedOut = shell({ identity: undefined, tab: 'Ordina' });
  signedOut.operations.openOrderWallet('purchase');
  expect(signedOut.at.place.tab).toBe('Ordina');
});

test('another person begins at Home with everything closed', () => {
  const { at, operations } = shell();
  operations.openChat('luca');
  operations.openManagement('team');
  operations.openOrderWallet('purchase');
  operations.openOverlay('cash');
  operations.toggleSheet();
  expect(forIdentity(at.place, 'bruno')).toEqual({ ...startingPoint, identity: 'bruno' });
});

test('the shop stays open for the person who opened it', () => {
  const { at, operations } = shell();
  operations.openShop('store');
  expect(at.place).toMatchObject({ shopOpenedFor: 'anna', shop: { id: 'store' }, tab: 'Ordina' });
  operations.pressTab('Altro');
  expect(at.place).toMatchObject({ shopOpenedFor: 'anna', hubOpenings: 1, tab: 'Altro' });
});

test('the tab bar leads to the conversations, the account and the stores, not to what a push opened there once', () => {
  const { at, operations } = shell();
  operations.openChat('luca');
  operations.pressTab('Chat');
  expect(at.place).toMatchObject({ tab: 'Chat', chat: undefined });
  operations.openProfile();
  operations.pressTab('Altro');
  expect(at.place).toMatchObject({ tab: 'Altro', wantsProfile: false });
  operations.openOrders();
  operations.pressTab('Home');
  expect(at.place).toMatchObject({ tab: 'Home', shop: { mode: 'orders' } });
  operations.pressTab('Ordina');
  expect(at.place).toMatchObject({ tab: 'Ordina', shop: { mode: 'order' } });
  operations.openOrders();
  operations.toNetwork();
  operations.toShop();
  expect(at.place).toMatchObject({ tab: 'Ordina', shop: { mode: 'order' } });
});

test('what was left doesn’t come back from under the inbox or a delivery', () => {
  const { at, operations } = shell();
  operations.openProfile();
  operations.openInbox();
  expect(at.place.wantsProfile).toBe(true);
  operations.openManagement('pvWorkspace', 'orders', 'store');
  operations.openInbox();
  expect(at.place.wantsProfile).toBe(false);
  operations.openDelivery(true, 'store');
  expect(at.place.management.tool).toBeUndefined();
});
