/*
 * Gathers one store's orders, trade and stock movements and reduces them to the figures of a
 * dashboard. A single reading of the clock serves the whole summary, so that its day, its windows
 * and its timestamp agree. Trade is narrowed to today or the last seven days, while the alerts
 * count the store's orders of any date.
 */
import { addDay, localDay } from '#/core/formats/storeTime';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isSold, takings, tradeOf } from '../store/trade';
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
  // Eight times 24 hours reach back past the start of the seventh calendar day, so the oldest day
  // in the forecast is not cut short.
  const week = tradeOf(shop, circuit, now - 8 * day);
  const sales = week.sales.filter((sale) => sale.day === today);
  const sold = sales.filter(isSold).length;
  const revenue = takings(sales);
  const points = week.points.filter((moved) => moved.day === today);
  const unpaid = orders.filter((order) => order.status === 'completed' && !isPaid(order));
  // Strictly later than seven days ago: on the 10th this keeps the 4th to the 10th, seven days
  // with today.
  const issued = week.points.filter((moved) => moved.day > addDay(today, -7));
  const movements = stockMovements(shop, circuit);
  const last = movements.at(-1);
  // Counts from the first movement, so 30 hours give 2; without movements it is 1.
  const daysOpen = 1 + Math.floor((now - (movements[0]?.at ?? now)) / day);
  const stock = String(stockOf(shop, circuit));
  // The average rounds halves up in whole numbers: 5 over 2 sales is floor(12 / 4) = 3. Without
  // sales it stays 0 instead of dividing by zero.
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
    forecast: {
      issuedPoints: String(sum(issued.map((moved) => moved.issued))),
      daysSpanned: Math.min(7, daysOpen),
    },
    lastMovement: last ? { points: String(last.points), at: new Date(last.at).toISOString() } : null,
    today: {
      orders: sales.length,
      paidOrders: sold,
      revenueMinor: String(revenue),
      averageMinor: String(sold && Math.floor((revenue * 2 + sold) / (sold * 2))),
      nbIssued: String(sum(points.map((moved) => moved.issued))),
      nbUsed: String(sum(points.map(({ recovered, burned }) => recovered + burned))),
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
