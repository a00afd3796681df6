import { also, anyUuid, distinct, list, object, text } from '#/core/checks/check';
import { codeOf } from '#/core/requests/errorText';
import type { ShopRequestBody } from '#/core/requests/shopRequest';
import { type ShopContext, shopContext } from '../service/shopContext';
import { shopMessage, supportReference } from '../service/shopMessage';
import { type ShopOrder, validOrder } from '../service/shopOrder';

type Ask = (body: ShopRequestBody, actorId?: string) => Promise<unknown>;

export type OrderLoad = {
  /** Sends an action to the shop service. */
  request: Ask;
  /** A store's queue instead of the member's own orders. */
  queue?: boolean;
  /** The store of the queue; without it the first that the actor manages. */
  storeId?: string;
  /** A refresh in the background, which shows no busy state. */
  quiet?: boolean;
};

export type OrderReaderEvent =
  | { phase: 'loading'; queue: boolean; target?: string; quiet?: true }
  | { phase: 'ready'; queue: boolean; target?: string; context: ShopContext; orders: ShopOrder[] }
  | { phase: 'failed'; error: unknown }
  | { phase: 'settled'; quiet?: true };

const identified = object({ actorId: anyUuid, managedStores: also(list(text(Infinity, 1)), distinct) });
const ordered = object({ orders: list(validOrder) });

async function readContext(request: Ask): Promise<ShopContext> {
  const reply = await request({ action: 'context' });
  if (!identified(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return shopContext(reply);
}

function queueStore({ managedStores }: ShopContext, wanted?: string): string {
  const store = wanted || managedStores[0];
  if (!store || !managedStores.includes(store)) throw new Error('SHOP_FORBIDDEN');
  return store;
}

/** The orders of a reply, all of the store when one is given; null when a single one doesn't hold. */
export function ordersOf(reply: unknown, storeId?: string): ShopOrder[] | null {
  if (!ordered(reply)) return null;
  const { orders } = reply;
  const isWhole =
    distinct(orders.map(({ id }) => id)) && (!storeId || orders.every((order) => order.storeId === storeId));
  return isWhole ? orders : null;
}

/** The member's own orders, or the queue of a store. */
export async function readOrders(request: Ask, actorId: string, storeId?: string): Promise<ShopOrder[]> {
  const orders = ordersOf(await request({ action: 'orders', ...(storeId && { storeId }) }, actorId), storeId);
  if (!orders) throw new Error('SERVICE_UNAVAILABLE');
  return orders;
}

/** Reads orders and tells its listener how it goes. Only the newest load is heard. */
export function createShopOrderReader(onEvent: (event: OrderReaderEvent) => void) {
  let newest = 0;
  let running = false;

  return {
    async load({ request, queue = false, storeId, quiet = false }: OrderLoad): Promise<void> {
      const number = ++newest;
      const isCurrent = () => number === newest;
      const manner = quiet ? { quiet } : {};
      running = true;
      onEvent({ phase: 'loading', queue, ...(queue && storeId && { target: storeId }), ...manner });
      try {
        const context = await readContext(request);
        if (!isCurrent()) return;
        const target = queue ? queueStore(context, storeId) : undefined;
        const orders = await readOrders(request, context.actorId, target);
        if (isCurrent()) onEvent({ phase: 'ready', queue, target, context, orders });
      } catch (error) {
        if (isCurrent()) onEvent({ phase: 'failed', error });
      }
      if (!isCurrent()) return;
      running = false;
      onEvent({ phase: 'settled', ...manner });
    },

    /** Silences the load under way, and tells whether there was one. */
    invalidate(): boolean {
      const wasRunning = running;
      newest += 1;
      running = false;
      return wasRunning;
    },
  };
}

export const ordersUnread = 'Aggiornamento degli ordini non confermato. Riprova a caricare la lista.';

export function orderReadMessage(error: unknown, messageOf = shopMessage): string {
  if (codeOf(error) !== 'RESULT_UNKNOWN') return messageOf(error);
  return ordersUnread + supportReference(error);
}
