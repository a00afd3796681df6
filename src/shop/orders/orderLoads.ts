import { keepingSameEntries } from '#/core/screen/sameParts';
import type { Panel } from '../panel/panel';
import { shopMessage } from '../service/shopMessage';
import { createShopOrderReader, type OrderReaderEvent, orderReadMessage } from './orderReader';
import { isFinished } from './stages';

type Loading = Extract<OrderReaderEvent, { phase: 'loading' }>;
type Ready = Extract<OrderReaderEvent, { phase: 'ready' }>;

export type Loads = ReturnType<typeof createLoads>;

/** How the panel comes by its orders, and by the context that each load brings along. */
export function createLoads(panel: Panel) {
  let viewChosen = false;
  let isReadingContext = false;

  const asked = createShopOrderReader((event) => hear(event));
  const quiet = createShopOrderReader((event) => hear(event));
  // After a refusal: its text must outlast the new list.
  const afterRefusal = createShopOrderReader((event) => hear(event, true));

  function hear(event: OrderReaderEvent, keepsTexts = false) {
    if (panel.closed) return;
    if (event.phase === 'loading') begin(event, keepsTexts);
    if (event.phase === 'ready') show(event);
    if (event.phase === 'failed') {
      panel.change({
        orders: [],
        areOrdersKnown: false,
        ...(!keepsTexts && { error: orderReadMessage(event.error) }),
      });
    }
    if (event.phase === 'settled' && !event.quiet) panel.change({ loading: false });
  }

  function begin({ queue, target = '', quiet: isQuiet }: Loading, keepsTexts: boolean) {
    panel.followDay();
    const { now } = panel;
    const page = queue ? 'queue' : 'orders';
    const queueStore = queue ? target : now.queueStore;
    const isSameList = page === now.page && queueStore === now.queueStore;
    panel.change({
      page,
      queueStore,
      ...(!isQuiet && { loading: true }),
      // The same list stays under the finger until the new one is there.
      ...(!isSameList && { orders: [], areOrdersKnown: false }),
      ...(!keepsTexts && { error: '', notice: '' }),
    });
  }

  function show({ queue, target = '', context, orders }: Ready) {
    panel.know(context);
    panel.change({
      orders: keepingSameEntries(panel.now.orders, orders),
      areOrdersKnown: true,
      ...(queue ? { queueStore: target } : firstView(orders)),
    });
  }

  function firstView(orders: Ready['orders']) {
    if (viewChosen) return {};
    viewChosen = true;
    return { view: orders.every(isFinished) ? ('history' as const) : ('active' as const) };
  }

  const loads = {
    /** The context alone, for the pages without orders. One that a load brings meanwhile goes before it. */
    async readContext(): Promise<void> {
      if (isReadingContext) return;
      isReadingContext = true;
      const { context: held } = panel.now;
      const isAwaited = () => !panel.closed && panel.now.context === held;
      panel.change({ error: '', contextFailed: false });
      try {
        const context = await panel.readContext();
        if (isAwaited()) panel.know(context);
      } catch (error) {
        if (isAwaited()) panel.change({ contextFailed: true });
        // A load under way has its own word to say.
        if (isAwaited() && !panel.now.loading) panel.change({ error: shopMessage(error) });
      }
      isReadingContext = false;
    },

    /** What the person asks for; while an operation runs it waits for another press. */
    load(queue = false, storeId = panel.now.queueStore): void {
      if (!panel.now.working) void loads.reload(queue, storeId);
    },

    /** For the operations themselves: reads the page on screen again. */
    async reload(queue = panel.now.page === 'queue', storeId = panel.now.queueStore): Promise<void> {
      quiet.invalidate();
      afterRefusal.invalidate();
      await asked.load({ request: panel.ask, queue, storeId });
    },

    async refresh(): Promise<void> {
      await quiet.load({ ...onScreen(), quiet: true });
    },

    async resync(): Promise<void> {
      quiet.invalidate();
      await afterRefusal.load({ ...onScreen(), quiet: true });
    },

    cancelQuiet(): void {
      quiet.invalidate();
    },

    cancel(): void {
      quiet.invalidate();
      afterRefusal.invalidate();
      if (asked.invalidate()) panel.change({ loading: false });
    },
  };

  function onScreen() {
    const { page, queueStore } = panel.now;
    return { request: panel.ask, queue: page === 'queue', storeId: queueStore };
  }

  return loads;
}
