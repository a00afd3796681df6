import { createCart } from './cart/cart';
import { cartNotice } from './cart/cartNotice';
import { prepareReview } from './checkout/orderReview';
import { submitOrder } from './checkout/submission';
import { isCollected } from './orders/orderFacts';
import { createLoads } from './orders/orderLoads';
import { createOrderOperations } from './orders/orderOperations';
import { allCategories, createPanel, type Host, type OpenStoreRequest, type PanelState } from './panel/panel';

export type Page = 'shops' | 'orders' | 'queue' | 'addresses' | 'table';

/** Where in the shop the person is. */
export type PlaceState = {
  page: Page;
  /** The store whose menu shows; without one, the directory does. */
  store?: string;
  menuCategory: string;
  menuSearch: string;
  directoryCategory: string;
  /** The host's request that the directory answers: another one begins it anew. */
  directoryAsked?: number;
  /** The store, or the order, that is being rated. */
  rated?: { storeId: string; orderId?: string };
};

export type Shop = ReturnType<typeof createShop>;

/** The last shop of each scope. */
const shops = new Map<string, Shop>();

/** Something that was confirmed is under way, or its outcome has not been seen. */
const isUnfinished = ({ working, created }: PanelState) => working || created !== undefined;

const hasPaymentWarning = ({ notes }: PanelState) => Object.values(notes).some(({ mayBePaid }) => mayBePaid);

/**
 * The shop of a panel that opens. The host makes a new panel at each change of tab: one that still has something
 * to finish, to show or to keep, or that the person left for the wallet, goes on in it.
 */
export function shopFor(scope: string, host: Host): Shop {
  const before = shops.get(scope);
  if (!before) return createShop(host);
  const { now } = before.panel;
  const hasUnkept = !now.restored && now.cart.lines.length > 0;
  if (isUnfinished(now) || hasPaymentWarning(now) || hasUnkept || now.inWallet !== undefined) return before;
  const shop = createShop(host);
  const { page, store, directoryAsked, directoryCategory } = now;
  // Whoever has gone on from what the host asked for doesn't find that again, but where they were.
  if (page === 'shops' && directoryAsked && host.openStore?.sequence === directoryAsked) {
    shop.panel.change({ store, directoryAsked, directoryCategory });
  }
  return shop;
}

/** One shop panel at work: its state, and all that can be done with it. */
export function createShop(host: Host) {
  const panel = createPanel(host);
  const loads = createLoads(panel);
  const cart = createCart(panel, loads);
  const orders = createOrderOperations(panel, loads);

  /** The load that is given up may have been the one to bring the context. */
  function leaveOrders() {
    loads.cancel();
    loads.hush();
    if (!panel.now.context) void loads.readContext();
  }

  /** Nothing else tells why a menu takes no dish while an order waits for its answer. Other pages are free of it. */
  function tellOfLock() {
    const { page, store, error, working, cart } = panel.now;
    if (working || !cart.pending) return;
    const notice = cartNotice(panel.now);
    if (page !== 'shops' || !store) panel.change({ error: error === notice ? '' : error });
    else if (!error) panel.change({ error: notice });
  }

  /** An order that was created behind another screen is announced now, if it still waits for its store. */
  async function showCreated() {
    const { created, active, working } = panel.now;
    if (!created || !active || working) return;
    panel.change({ created: undefined });
    await loads.look();
    const order = panel.now.orders.find(({ id }) => id === created.id);
    if (order?.status === 'received') panel.change({ created: order });
  }

  const shop = {
    panel,
    loads,
    cart,
    orders,

    /** Is shown, from what the mode shows first, or from where it was. */
    start(scope: string): void {
      const { mode, managedStore } = panel;
      shops.set(scope, shop);
      panel.setMounted(true);
      if (isUnfinished(panel.now)) return void showCreated();
      if (mode === 'queue') return loads.load(true, managedStore);
      if (panel.now.active) {
        panel.change({ inWallet: undefined });
        // One that goes on shows them as they were.
        void loads.refresh();
      }
      void cart.restore();
      if (mode === 'phone') shop.openStore(managedStore);
      // An order list brings the context along.
      if (!panel.now.loading) void loads.readContext();
    },

    /** Nobody sees it any more. */
    stop(): void {
      panel.setMounted(false);
      cart.stop();
    },

    /** Goes where the shell asks, once: it hands its last request to each new panel again. */
    navigate({ sequence, id, category = 'all', mode }: OpenStoreRequest): void {
      if (sequence === panel.now.directoryAsked) return;
      if (mode === 'order') {
        if (panel.now.page === 'orders') shop.show('shops');
        return panel.change({ directoryAsked: sequence });
      }
      const { page } = panel.now;
      shop.openStore(id);
      panel.change({
        directoryCategory: category,
        directoryAsked: sequence,
        sheetOpen: false,
        editing: undefined,
        created: undefined,
        rated: undefined,
      });
      if (mode !== 'orders') return;
      // Orders on screen stay there until they are read again.
      if (page === 'orders' && !panel.now.working) panel.change({ page });
      loads.load();
    },

    /** A store's menu, or the directory of all. */
    openStore(store?: string): void {
      // What was said of one store's cart says nothing of another store.
      if (store && store !== panel.now.store) panel.change({ error: '' });
      leaveOrders();
      panel.change({ page: 'shops', store, menuCategory: allCategories, menuSearch: '' });
      tellOfLock();
    },

    /** A page that reads no orders; the menu behind it stays as it was. */
    show(page: 'shops' | 'addresses' | 'table'): void {
      leaveOrders();
      panel.change({ page });
      tellOfLock();
    },

    /** From an order list or a menu back to the directory; from a page beside a menu back to that menu. */
    back(): void {
      const { page, store } = panel.now;
      shop.openStore(page === 'addresses' || page === 'table' ? store : undefined);
    },

    /** Opens the rating of a store, or of an order, as soon as it is known who would write it. */
    rate(rated: PanelState['rated']): void {
      const { mode, now } = panel;
      if (mode !== 'phone' && now.context?.actorId) panel.change({ rated });
    },

    prepareReview: () => prepareReview(panel),

    async submit(): Promise<void> {
      const order = await submitOrder(panel, loads, cart);
      if (!order) return;
      if (panel.mode === 'phone') {
        // Whoever left a phone order may be at the next one by now.
        if (order.status !== 'cancelled' && panel.isMounted) panel.host.onPhoneOrderCreated?.();
        return;
      }
      if (order.status === 'received' && order.paymentPreference === 'online' && !isCollected(order)) {
        await orders.payment(order, 'startOnline');
      }
      // So far it stands alone in the list, as if there had never been another.
      await loads.look();
    },
  };
  return shop;
}
