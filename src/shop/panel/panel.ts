import { localDay } from '#/core/formats/storeTime';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { keepingSameParts } from '#/core/screen/sameParts';
import { createStore } from '#/core/screen/store';
import type { Translate } from '#/i18n/filled';
import { PROFILE_INCOMPLETE } from '#/onboarding/profileGate';
import { Alert } from '#/ui/kit';
import type { CartDockData } from '../cart/CartDock';
import type { CartState } from '../cart/cart';
import { emptyCart } from '../cart/cartDraft';
import type { CheckoutState } from '../checkout/orderReview';
import type { OwnOrdersState } from '../orders/orderGroups';
import type { OrdersState } from '../orders/orderLoads';
import type { DeskState } from '../orders/orderOperations';
import { type OrderGate, readOrderGate } from '../service/orderGate';
import { type ShopContext, shopContext } from '../service/shopContext';
import { deskMessage, shopMessage } from '../service/shopMessage';
import type { PlaceState } from '../shop';
import type { HostState } from '../useShopPanel';

/** For whom a store takes an order on the phone. */
export type PhoneCustomer = { memberId: string; name: string; phone: string; email?: string };

/**
 * What the shell asks the shop to show; the sequence tells two equal requests apart. By "order" it shows stores and
 * menus again, from where they were, if it still shows the orders.
 */
export type OpenStoreRequest = {
  sequence: number;
  id?: string;
  category?: string;
  mode?: 'orders' | 'order';
};

export type ShopPanelProps = {
  origin: string;
  getToken: GetToken;
  /** Whose panel this is. */
  identity: string;
  openStore?: OpenStoreRequest;
  /** The store whose order desk shows, or for which a phone order is taken. */
  managedStore?: string;
  phoneCustomer?: PhoneCustomer;
  onPhoneOrderCreated?(): void;
  onStock?(): void;
  onSwitchPV?(): void;
  pvPosition?: string;
  /** False while the host hides the panel. */
  active?: boolean;
  /** Takes the cart's bar; without it the panel shows its own. */
  onDockChange?(dock: CartDockData | null): void;
  onWalletOrder?(cashOrderId: string): void;
};

export const allCategories = 'Tutti';

/** What the panel says of itself, whatever part of it shows. */
type PanelWords = {
  error: string;
  notice: string;
  /** When the last error or notice was shown. */
  toastAt: number;
  /** How much of a desk's top they leave free. */
  toastTop: number;
  /** The clock that screens go by while they stay open: it moves on each minute. */
  time: number;
  /** The same, for what holds a whole day at the stores: it moves on at their midnight. */
  today: Date;
};

/** Each part stands beside the files that change it. */
export type PanelState = PanelWords &
  PlaceState &
  HostState &
  OrdersState &
  OwnOrdersState &
  DeskState &
  CartState &
  CheckoutState;

const initialState = (): PanelState => ({
  page: 'shops',
  menuCategory: allCategories,
  menuSearch: '',
  directoryCategory: 'all',
  menu: { items: [], ready: false },
  contextFailed: false,
  orders: [],
  areOrdersKnown: false,
  areOrdersOld: false,
  notes: {},
  queueStore: '',
  period: 'all',
  merchantPeriod: 'today',
  loading: false,
  working: false,
  error: '',
  notice: '',
  toastAt: 0,
  toastTop: 0,
  active: true,
  dayTools: {},
  isDockHosted: false,
  hasWallet: false,
  foreground: true,
  time: Date.now(),
  today: new Date(),
  cart: emptyCart,
  restored: false,
  isCartUnreadable: false,
  sheetOpen: false,
  reviewing: false,
  quote: { loading: false, error: '' },
  quotesAsked: 0,
});

/** What the panel asks of its surroundings; always as last given. */
export type Host = ShopPanelProps & {
  /** Leads somebody who can't order yet to where they can mend it. */
  requireProfile(gate: OrderGate): void;
  /** Reads the live menu again; one on screen stays until the new one is there. */
  reloadMenu(): Promise<unknown>;
  t: Translate;
};

export type Panel = ReturnType<typeof createPanel>;

/** The state of one shop panel, which outlives many renders, and the shop as it is asked for that panel. */
export function createPanel(given: Host) {
  const store = createStore(initialState());
  let host = given;
  let isMounted = true;
  const { origin, identity, managedStore, phoneCustomer } = given;

  const getToken: GetToken = () => host.getToken();

  const panel = {
    origin,
    identity,
    managedStore,
    phoneCustomer,
    /** A member orders, a store serves, or a store orders for a customer on the phone. */
    mode: phoneCustomer ? ('phone' as const) : managedStore ? ('queue' as const) : ('customer' as const),
    /** One function for the panel's whole life, so that a new one of the host reloads nothing. */
    getToken,

    get now() {
      return store.now;
    },
    change: store.change,
    subscribe: store.subscribe,

    get host() {
      return host;
    },
    setHost(latest: Host) {
      host = latest;
    },

    /** False once the panel has left the screen for good; what was confirmed goes on all the same. */
    get isMounted() {
      return isMounted;
    },
    setMounted(mounted: boolean) {
      isMounted = mounted;
    },
    /** A store's orders show, to its staff: in their workspace, or in a member's own shop. */
    get isAtDesk() {
      return store.now.page === 'queue';
    },
    /** Why a request to the shop failed. */
    messageOf(failure: unknown, otherwise?: string): string {
      return (panel.isAtDesk ? deskMessage : shopMessage)(failure, otherwise);
    },
    /** The person is looking at the panel. */
    get isOnScreen() {
      return isMounted && store.now.active;
    },

    showToast(texts: { error: string } | { notice: string }) {
      panel.change({ error: '', notice: '', ...texts, toastAt: Date.now() });
    },

    /**
     * Tells what somebody must know of what they asked for, over another screen too if that is where they are by
     * now. Whether it could be told: nobody else must read it.
     */
    reportError(error: string, title = managedStore ? 'Ordini del negozio' : 'Ordina'): boolean {
      panel.showToast({ error });
      if (panel.isOnScreen) return true;
      if (host.getToken.hasLeft?.()) return false;
      Alert.alert(host.t(title), host.t(error));
      return true;
    },

    /** Says why something failed. A profile that isn't enough to order with is asked for instead. */
    reportFailure(failure: unknown, text: string = panel.messageOf(failure), title?: string): boolean {
      if (codeOf(failure) !== PROFILE_INCOMPLETE) return panel.reportError(text, title);
      if (host.getToken.hasLeft?.()) return false;
      panel.change({ error: '' });
      readOrderGate(origin, getToken)
        .catch(() => 'profile' as const)
        .then(host.requireProfile);
      return true;
    },

    /** Moves the clock of the screens on. On another day the menu is another one too. */
    updateClock() {
      const { today } = store.now;
      const time = Date.now();
      const isNewDay = localDay(new Date(time)) !== localDay(today);
      panel.change({ time, today: isNewDay ? new Date(time) : today });
      if (isNewDay) void host.reloadMenu();
    },

    ask(body: ShopRequestBody, actorId?: string, signal?: AbortSignal): Promise<unknown> {
      return shopRequest(origin, getToken, body, actorId, signal);
    },

    setContext({ requestKey: _, ...context }: ShopContext) {
      panel.change({ context: keepingSameParts(store.now.context, context) });
    },

    async readContext(): Promise<ShopContext> {
      return shopContext(await panel.ask({ action: 'context' }));
    },
  };
  return panel;
}

export const isBusy = ({ loading, working }: PanelState) => loading || working;

export function storeOf({ context }: PanelState, storeId: string | undefined) {
  return context?.stores.find(({ id }) => id === storeId);
}
