import { within } from '#/core/requests/exchange';
import { isRefusal } from '#/core/requests/refusal';
import { keepingSameParts } from '#/core/screen/sameParts';
import type { Panel } from '../panel/panel';
import type { ShopContext } from '../service/shopContext';
import type { ShopOrder } from '../service/shopOrder';
import { notesAfter, notesWhileRead } from './orderNotes';
import { createShopOrderReader, type OrderReaderEvent, orderReadMessage } from './orderReader';
import { isFinished } from './stages';

/** What was read of the shop and its orders. */
export type OrdersState = {
  /** Without the key of the next order: it is new in each reply, and only whoever sends the order reads it. */
  context?: Omit<ShopContext, 'requestKey'>;
  /** The context could not be read, and nobody is asking for it any more. */
  contextFailed: boolean;
  orders: ShopOrder[];
  /** The shop gave this list: an empty one means that there are no orders. */
  areOrdersKnown: boolean;
  /** Since an operation the list could not be read again. It stays in sight, and may have changed. */
  areOrdersOld: boolean;
  /** The store whose queue is read. */
  queueStore: string;
  /** Orders are being read because somebody asked for them. */
  loading: boolean;
};

type Loading = Extract<OrderReaderEvent, { phase: 'loading' }>;
type Ready = Extract<OrderReaderEvent, { phase: 'ready' }>;

/** A toast stays at least so long, whatever is read behind it meanwhile. */
const shortestToast = 10_000;

/** Two readings in a row; whoever waits for a word on what they pressed has waited as long for its answer already. */
const longestLook = { ms: 15_000, failure: () => new Error('RESULT_UNKNOWN') };

const firstView = (orders: ShopOrder[]) => (orders.every(isFinished) ? 'history' : 'active');

export type Loads = ReturnType<typeof createLoads>;

/** How the panel comes by its orders, and by the context that each load brings along. */
export function createLoads(panel: Panel) {
  let isReadingContext = false;
  let isLooking = false;

  const asked = createShopOrderReader(onEvent);
  const quiet = createShopOrderReader(onEvent);

  function onEvent(event: OrderReaderEvent) {
    if (event.phase === 'loading') begin(event);
    if (event.phase === 'ready') show(event);
    if (event.phase === 'failed') fail(event.error);
    if (event.phase === 'settled' && !event.quiet) panel.change({ loading: false });
  }

  function begin({ queue, target = '', quiet: isQuiet }: Loading) {
    const { now } = panel;
    const page = queue ? 'queue' : 'orders';
    const queueStore = queue ? target : now.queueStore;
    const isSameList = page === now.page && queueStore === now.queueStore;
    panel.change({
      page,
      queueStore,
      ...(!isQuiet && { loading: true, notes: notesWhileRead(now.notes) }),
      // The same list stays under the finger until the new one is there.
      ...(!isSameList && { orders: [], areOrdersKnown: false }),
      ...(!(isQuiet && isFresh()) && { error: '', notice: '' }),
    });
  }

  const isFresh = () => Date.now() - panel.now.toastAt < shortestToast;

  function fail(error: unknown) {
    const isStillShown = (isLooking || panel.now.areOrdersOld) && !isRefusal(error);
    panel.change({
      ...(isStillShown ? { areOrdersOld: true } : { orders: [], areOrdersKnown: false }),
      // The next load takes it back, however soon that is.
      ...(!(isLooking && isStillShown) &&
        panel.now.error === '' && { error: orderReadMessage(error, panel.messageOf), toastAt: 0 }),
    });
  }

  function show({ queue, target = '', context, orders }: Ready) {
    panel.setContext(context);
    panel.change({
      orders: keepingSameParts(panel.now.orders, orders),
      areOrdersKnown: true,
      areOrdersOld: false,
      notes: notesAfter(panel.now.notes, orders),
      ...(queue
        ? { queueStore: target }
        : { view: panel.now.view ?? firstView(orders), created: stillWaiting(orders) }),
    });
  }

  /** What a new order is announced with holds until the store answers it. */
  function stillWaiting(orders: Ready['orders']) {
    const { created } = panel.now;
    const order = orders.find(({ id }) => id === created?.id);
    return order && order.status !== 'received' ? undefined : created;
  }

  const loads = {
    /** The context alone, for the pages without orders. One that a load brings meanwhile goes before it. */
    async readContext(): Promise<void> {
      if (isReadingContext) return;
      isReadingContext = true;
      const { context: held } = panel.now;
      const isAwaited = () => panel.now.context === held;
      panel.change({ error: '', contextFailed: false });
      try {
        const context = await panel.readContext();
        if (isAwaited()) panel.setContext(context);
      } catch (error) {
        if (isAwaited()) panel.change({ contextFailed: true });
        // A load under way has its own word to say.
        if (isAwaited() && !panel.now.loading && !panel.now.error) {
          panel.change({ error: panel.messageOf(error) });
        }
      }
      isReadingContext = false;
    },

    /** What the person asks for; while an operation runs it waits for another press. */
    load(queue = false, storeId = panel.now.queueStore): void {
      if (panel.now.working) panel.showToast({ notice: 'Attendi: un’altra operazione è ancora in corso.' });
      else void loads.reload(queue, storeId);
    },

    /** For the operations themselves: reads the page on screen again. */
    async reload(queue = panel.now.page === 'queue', storeId = panel.now.queueStore): Promise<void> {
      quiet.invalidate();
      await asked.load({ request: panel.ask, queue, storeId });
    },

    /** Reads the orders on screen again, and nobody has to wait for it. */
    async refresh(): Promise<void> {
      const { page, queueStore } = panel.now;
      if (page !== 'orders' && page !== 'queue') return;
      await quiet.load({ request: panel.ask, queue: page === 'queue', storeId: queueStore, quiet: true });
    },

    /** The same after an operation: where the list can't be read, it stays as it was. */
    async look(): Promise<void> {
      isLooking = true;
      await within(longestLook, loads.refresh).catch((error) => {
        if (quiet.invalidate()) fail(error);
      });
      isLooking = false;
    },

    /** What was said of orders is said of nothing else. */
    hush(): void {
      const { page } = panel.now;
      if (page === 'orders' || page === 'queue') panel.change({ error: '' });
    },

    cancelQuiet(): void {
      quiet.invalidate();
    },

    cancel(): void {
      quiet.invalidate();
      if (asked.invalidate()) panel.change({ loading: false });
    },
  };
  return loads;
}
