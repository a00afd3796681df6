import { localParts } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import { type Purchase, purchasesOf } from '../../town/ledger';
import { isPaid, type Order } from '../shop/order';
import { ordersOf } from '../shop/orders';
import { pastOrder } from '../shop/pastOrders';
import type { Shop } from '../shop/shops';
import { stockMovements } from '../shop/stock';

/** When something happened, by the stores' clocks. */
type Dated<T> = T & { day: string; time: string };
/** An order counts when it was paid; until then, when it was placed. */
export type Sale = Dated<{ order: Order; atTill: boolean }>;
type Points = Dated<{ issued: number; recovered: number; burned: number; purchased: number }>;
/** What a store did in some time. */
export type Trade = { sales: Sale[]; points: Points[] };

/** What a store sold since a moment, at its desk and its till, and the points that came and went by it. */
export function tradeOf(shop: Shop, circuit: Circuit, since = 0): Trade {
  const orders = ordersOf(circuit).filter(({ storeId }) => storeId === shop.id);
  const known = new Set(orders.map(({ collection }) => collection?.id));
  const purchases = purchasesOf(circuit).filter(
    ({ merchantId, id, at }) => merchantId === shop.merchantId && at >= since && !known.has(id),
  );
  return {
    sales: [
      ...orders.filter((order) => countsAt(order) >= since).map((order) => dated({ order, atTill: false })),
      ...purchases.map((purchase) => saleOf(purchase, circuit)),
    ],
    points: stockMovements(shop, circuit)
      .filter(({ at }) => at >= since)
      .map((movement) => ({ ...movement, ...localParts(new Date(movement.at)) })),
  };
}

const countsAt = ({ collection, createdAt }: Order) => collection?.paidAt ?? createdAt;

/** Older orders are thought up from what was paid, which takes a while for two years of them. */
function saleOf(purchase: Purchase, circuit: Circuit): Sale {
  const thoughtUp = circuit.state('past sales', () => new Map<string, Sale>());
  const known = thoughtUp.get(purchase.id);
  if (known) return known;
  const sale = dated({ order: pastOrder(purchase, circuit), atTill: purchase.atTill === true });
  thoughtUp.set(purchase.id, sale);
  return sale;
}

function dated<T extends { order: Order }>(sale: T): Dated<T> {
  return { ...sale, ...localParts(new Date(countsAt(sale.order))) };
}

export const isSold = ({ order }: Sale) => order.status === 'completed' && isPaid(order);

/** What the customers paid, in cents. */
export function takings(sales: Sale[]): number {
  return sales.filter(isSold).reduce((total, { order }) => total + order.money.amountMinor, 0);
}
