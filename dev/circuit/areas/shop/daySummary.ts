import { localDay } from '#/core/formats/storeTime';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isPaid, type Order } from './order';
import { ordersOf } from './orders';
import { coverOf, managedShops } from './shops';
import { stockMovements, stockOf } from './stock';

const day = 24 * 60 * 60_000;
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/** A store's day at a glance, for whoever runs it. Amounts travel as digits. */
export function daySummary({ person, body, circuit }: Command<{ storeId: string }>) {
  const shop = managedShops(person, circuit).find(({ id }) => id === body.storeId);
  need(shop, 'SHOP_FORBIDDEN');
  const now = circuit.now();
  const today = localDay(new Date(now));
  const orders = ordersOf(circuit).filter((order) => order.storeId === shop.id);
  const placedToday = orders.filter(({ createdAt }) => localDay(new Date(createdAt)) === today);
  const sold = placedToday.filter((order) => order.status === 'completed' && isPaid(order));
  const revenue = sum(sold.map(({ money }) => money.amountMinor));
  const receipts = orders
    .filter(({ collection }) => localDay(new Date(collection?.paidAt ?? 0)) === today)
    .flatMap(({ collection }) => collection?.receipt ?? []);
  const unpaid = orders.filter((order) => order.status === 'completed' && !isPaid(order));
  const movements = stockMovements(shop, circuit);
  const issued = movements.filter(({ at, points }) => points < 0 && at > now - 7 * day);
  const last = movements.at(-1);
  const stock = String(stockOf(shop, circuit));
  return {
    actorId: person.userId,
    storeId: shop.id,
    merchantId: shop.merchantId,
    name: shop.name,
    imageUrl: coverOf(shop),
    asOf: new Date(now).toISOString(),
    day: today,
    stockPoints: stock,
    stockLedgerPoints: stock,
    stockReconciled: true,
    forecast: { issuedPoints: String(-sum(issued.map(({ points }) => points))), daysSpanned: 7 },
    lastMovement: last ? { points: String(last.points), at: new Date(last.at).toISOString() } : null,
    today: {
      orders: placedToday.length,
      paidOrders: sold.length,
      revenueMinor: String(revenue),
      averageMinor: String(sold.length && Math.floor((revenue * 2 + sold.length) / (sold.length * 2))),
      nbIssued: String(sum(receipts.map(({ merchantIssued }) => merchantIssued))),
      nbUsed: String(sum(receipts.map(({ merchantRecovered, burned }) => merchantRecovered + burned))),
    },
    alerts: {
      newOrders: orders.filter(({ status }) => status === 'received').length,
      unpaidCompleted: unpaid.length,
      unpaidMinor: String(sum(unpaid.map(({ money }) => money.amountMinor))),
      pointsToVerify: orders.filter(needsPoints).length,
    },
  };
}

function needsPoints({ status, collection }: Order): boolean {
  return status === 'completed' && collection?.state === 'paid';
}
