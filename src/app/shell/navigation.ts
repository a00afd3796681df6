import type { ManagementSection, ToolKey } from '#/merchant/workspace/workspaceTools';

export type Tab = 'Home' | 'Ordina' | 'Chat' | 'Rete' | 'Wallet' | 'Gestione' | 'Altro';
export type Overlay = 'cash' | 'delivery' | 'transfer' | 'transactions' | 'work' | 'notifications';

/** What a panel is asked to open. The sequence, the time of asking, tells two equal requests apart. */
type Request<Details> = Details & { sequence: number };

type ManagementRequest = Request<{ section?: ManagementSection; tool?: ToolKey; merchant?: string }>;
type DeliveryRequest = Request<{ merchant?: string; delivery?: string; chat?: boolean }>;
type ChatRequest = Request<{ conversation: string }>;
type ShopRequest = Request<{ id?: string; category?: string; mode?: 'orders' | 'order' }>;

export type Navigation = {
  identity?: string;
  tab: Tab;
  overlay?: Overlay;
  /** The quick-tools sheet is open. */
  sheet: boolean;
  /** Where the management screen goes back to. */
  returnTab: Tab;
  management: ManagementRequest;
  delivery?: DeliveryRequest;
  /** The delivery overlay shows the driver's own area. */
  driverMode: boolean;
  chat?: ChatRequest;
  /** When the profile was last asked for; 0 for never. */
  profileAsked: number;
  /** The account tab begins with the profile, until that was left. */
  wantsProfile: boolean;
  hubOpenings: number;
  /** A purchase that the wallet shows, with the person whose it is. */
  walletFocus?: { purchase: string; identity: string };
  shopOpenedFor?: string;
  shop?: ShopRequest;
};

export const startingPoint: Navigation = {
  tab: 'Home',
  sheet: false,
  returnTab: 'Home',
  management: { sequence: 0 },
  driverMode: false,
  profileAsked: 0,
  wantsProfile: false,
  hubOpenings: 0,
};

/** Another person signed in, or nobody is: back to "Home", with nothing open that somebody else had asked for. */
export function forIdentity({ hubOpenings }: Navigation, identity: string | undefined): Navigation {
  return { ...startingPoint, hubOpenings, identity };
}

const closed = { sheet: false, overlay: undefined };

/** The shop shows again what it showed last: once a push had opened the orders, that would be them. */
const withoutOrders = ({ shop }: Navigation): ShopRequest | undefined =>
  shop?.mode === 'orders' ? { mode: 'order', sequence: Date.now() } : shop;

type Change = (now: Navigation) => Partial<Navigation>;

/**
 * Everything by which panels, pushes and buttons move through the shell. Each operation hands `change` all
 * that it changes at once, so that no panel ever shows for a place half-way.
 */
export function createOperations(change: (change: Change) => void) {
  const toShop = (request: Omit<ShopRequest, 'sequence'>) => {
    const shop = { ...request, sequence: Date.now() };
    change((now) => ({ ...closed, shopOpenedFor: now.identity, shop, tab: 'Ordina' }));
  };
  /** Who manages no store comes back to where they were, and who had left the management finds it begun anew. */
  const toDelivery = (request: Omit<DeliveryRequest, 'sequence'>, manages: boolean) => {
    const delivery = { ...request, sequence: Date.now() };
    const overlay = 'delivery';
    change(({ tab, management }) => ({
      driverMode: false,
      sheet: false,
      delivery,
      management: tab === 'Gestione' ? management : startingPoint.management,
      tab: manages ? 'Gestione' : tab,
      overlay,
    }));
  };
  return {
    /** A press of a button of the tab bar: the tab begins anew, whatever a push or a panel had opened there. */
    pressTab(tab: Tab) {
      change((now) => ({
        ...closed,
        chat: undefined,
        wantsProfile: false,
        shop: tab === 'Ordina' ? withoutOrders(now) : now.shop,
        hubOpenings: now.hubOpenings + (tab === 'Altro' ? 1 : 0),
        shopOpenedFor: tab === 'Ordina' ? now.identity : now.shopOpenedFor,
        walletFocus: undefined,
        tab,
      }));
    },
    toggleSheet: () => change((now) => ({ sheet: !now.sheet })),
    closeSheet: () => change(() => ({ sheet: false })),
    closeOverlay: () => change(() => ({ overlay: undefined })),
    /** Closes the open overlay, or else leaves the tab. */
    back: () =>
      change((now) =>
        now.overlay ? { overlay: undefined } : { tab: now.tab === 'Gestione' ? now.returnTab : 'Home' },
      ),

    openShop: (store: string) => toShop({ id: store }),
    openDirectory: () => toShop({}),
    openShopCategory: (category: string) => toShop({ category }),
    openOrders: () => toShop({ mode: 'orders' }),
    /** The shop as it was, from the network's screens. */
    toShop: () =>
      change((now) => ({
        ...closed,
        walletFocus: undefined,
        shop: withoutOrders(now),
        shopOpenedFor: now.identity,
        tab: 'Ordina',
      })),

    openManagement(section?: ManagementSection, tool?: ToolKey, merchant?: string) {
      const management = { section, tool, merchant, sequence: Date.now() };
      change((now) => ({
        ...closed,
        returnTab: now.tab === 'Gestione' ? 'Home' : now.tab,
        management,
        tab: 'Gestione',
      }));
    },
    /** After an overlay the person is back with the merchant they chose, not with the one that was asked for. */
    stayWithMerchant: (merchant?: string) =>
      change(({ management }) => ({ management: { ...management, merchant } })),
    leaveManagement: () => change((now) => ({ tab: now.returnTab })),

    openDelivery: (manages: boolean, merchant?: string, delivery?: string) =>
      toDelivery({ merchant, delivery }, manages),
    openDriverChat: (manages: boolean, merchant?: string) => toDelivery({ merchant, chat: true }, manages),
    openDriverArea: () =>
      change(() => ({ sheet: false, delivery: undefined, driverMode: true, overlay: 'delivery' })),

    openChat(conversation: string) {
      const chat = { conversation, sequence: Date.now() };
      change(() => ({ ...closed, driverMode: false, delivery: undefined, chat, tab: 'Chat' }));
    },
    /** Back among the conversations: the one that was asked for doesn't open again. */
    leaveChat: () => change(() => ({ chat: undefined })),
    openProfile() {
      const profileAsked = Date.now();
      change(() => ({ ...closed, delivery: undefined, profileAsked, wantsProfile: true, tab: 'Altro' }));
    },
    leaveProfile: () => change(() => ({ wantsProfile: false })),
    openInbox: () =>
      change(({ tab, wantsProfile }) => ({
        sheet: false,
        delivery: undefined,
        wantsProfile: wantsProfile && tab === 'Altro',
        tab: 'Altro',
        overlay: 'notifications',
      })),

    toWallet: () => change(() => ({ ...closed, walletFocus: undefined, tab: 'Wallet' })),
    toNetwork: () => change(() => ({ ...closed, walletFocus: undefined, tab: 'Rete' })),
    openOrderWallet: (purchase: string) =>
      change(({ identity }) =>
        identity ? { ...closed, walletFocus: { purchase, identity }, tab: 'Wallet' } : {},
      ),
    clearWalletFocus: () => change(() => ({ walletFocus: undefined })),
    backToOrder: () => change(() => ({ overlay: undefined, tab: 'Ordina' })),

    /** An overlay over the current tab; deliveries open on the store's side. */
    openOverlay: (overlay: Overlay) =>
      change(() => ({ sheet: false, delivery: undefined, driverMode: false, overlay })),
    openWork: () => change(() => ({ sheet: false, overlay: 'work' })),
    showNotifications: () => change(() => ({ sheet: false, delivery: undefined, overlay: 'notifications' })),
  };
}

export type Operations = ReturnType<typeof createOperations>;
