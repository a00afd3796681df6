import { localParts } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import { type Purchase, purchasesOf } from '../../town/ledger';
import { isPaid, newCollection, type Order } from '../shop/order';
import { ordersOf } from '../shop/orders';
import { pastOrder } from '../shop/pastOrders';
import type { Shop } from '../shop/shops';
import { type StockMovement, stockMovements } from '../shop/stock';
import { salesWithoutPoints } from '../till/sales';

/** When something happened, also by the stores' clocks. */
type Dated<T> = T & { at: number; day: string; time: string };
/** An order counts when it was paid; until then, when it was placed. */
export type Sale = Dated<{ order: Order; atTill: boolean }>;
/** What a store did in some time. */
export type Trade = { sales: Sale[]; points: Dated<StockMovement>[] };

/** What a store sold since a moment, and the points that came and went by it. */
export function tradeOf(shop: Shop, circuit: Circuit, since = 0): Trade {
  const points = stockMovements(shop, circuit).filter(({ at }) => at >= since);
  return { sales: salesSince(since, circuit, shop), points: points.map(dated) };
}

/**
 * What a store sold at its desk and its till, or all of them did. Whoever shows money that customers paid reads it
 * here: the desk, the store's figures and the administrators'.
 */
export function salesSince(moment: number, circuit: Circuit, shop?: Shop): Sale[] {
  const orders = ordersOf(circuit).filter(({ storeId }) => !shop || storeId === shop.id);
  const known = new Set(orders.map(({ collection }) => collection?.id));
  const isAsked = ({ merchantId, id, at }: Purchase) =>
    at >= moment && (!shop || merchantId === shop.merchantId) && !known.has(id);
  const sales = [
    ...orders.map((order) => ({ order, atTill: false })),
    ...purchasesOf(circuit)
      .filter(isAsked)
      .map((purchase) => ({ order: olderOrder(purchase, circuit), atTill: purchase.atTill === true })),
    ...salesWithoutPoints(circuit)
      .filter(isAsked)
      .map((purchase) => ({ order: withoutPoints(pastOrder(purchase, circuit)), atTill: true })),
  ];
  return sales.map((sale) => dated({ ...sale, at: countsAt(sale.order) })).filter(({ at }) => at >= moment);
}

const countsAt = ({ collection, createdAt }: Order) => collection?.paidAt ?? createdAt;

/** Older orders are thought up from what was paid, which takes a while for two years of them. */
function olderOrder(purchase: Purchase, circuit: Circuit): Order {
  const thoughtUp = circuit.state('older orders', () => new Map<string, Order>());
  const order = thoughtUp.get(purchase.id) ?? pastOrder(purchase, circuit);
  thoughtUp.set(purchase.id, order);
  return order;
}

function withoutPoints(order: Order): Order {
  const { id, paidAt } = order.collection ?? {};
  return { ...order, collection: newCollection(order.id, { id, state: 'paid', paidAt }) };
}

function dated<T extends { at: number }>(thing: T): Dated<T> {
  return { ...thing, ...localParts(new Date(thing.at)) };
}

export const isSold = ({ order }: Sale) => isPaid(order);

/** What the customers paid, in cents. */
export function takings(sales: Sale[]): number {
  return sales.filter(isSold).reduce((total, { order }) => total + order.money.amountMinor, 0);
}
