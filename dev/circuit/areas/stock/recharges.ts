/*
 * Keeps each store's purchases of points, from the order to the crediting of its stock.
 * `orderRecharge` adds a pending entry; a manual one waits for a caller of `credit`, while a card
 * one opens a payment whose changes credit or reject it. The list lives in the circuit's state and
 * its entries are changed in place, so everyone who holds a recharge sees its new status.
 * Purchases already in the stock's history become the first entries.
 */
import { leastPoints, mostPoints } from '#/merchant/workspace/stock/quantity';
import { seeded } from '../../../testing/random';
import type { Circuit } from '../../machine/call';
import { type Command, spendKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { portion } from '../../town/commissions';
import { changePayment, type Payment, paymentAddress, paymentById, startPayment } from '../shop/payments';
import type { Shop } from '../shop/shops';
import { creditStock, stockMovements, stockOf } from '../shop/stock';

/** A store buys points: by a request that an administrator credits, or by card. */
export type Recharge = {
  id: string;
  merchantId: string;
  /** Whoever asked for it, unless that was before the circuit began. */
  userId: string | null;
  requestKey: string;
  points: number;
  method: 'manual' | 'card';
  status: 'pending' | 'approved' | 'rejected' | 'paid_card';
  createdAt: number;
  /**
   * Null until the points have reached the stock, and it stays null for a rejected recharge.
   */
  creditedAt: number | null;
  decision: { reason: string; offlinePaymentVerified: boolean; stockAfter: string | null } | null;
  paymentId?: string;
};

const minute = 60_000;

/** Newest first. */
export function rechargesOf(shop: Shop, circuit: Circuit): Recharge[] {
  // The list is built on first use and shared afterwards; `orderRecharge` depends on getting this
  // same array, since it inserts into it.
  return circuit.state(`recharges ${shop.id}`, () => pastRecharges(shop, circuit));
}

/** Those that the stock already tells of. What it began with was carried over. */
function pastRecharges(shop: Shop, circuit: Circuit): Recharge[] {
  // Seeding from the store's id gives a store the same mix of card and manual purchases each time.
  // The 5 steps in when the id yields no number or zero.
  const random = seeded(Number.parseInt(shop.id.replace(/\W/g, '').slice(0, 6), 16) || 5);
  let stock = 0;
  return stockMovements(shop, circuit)
    .map((movement) => {
      // The running balance has to take in every movement before the filter drops those that are
      // no purchase: 1000 at the start, -200 and a purchase of 500 give a `stockAfter` of '1300'.
      stock += movement.points;
      return { ...movement, stockAfter: String(stock) };
    })
    .filter(({ purchased }, place) => purchased > 0 && place > 0)
    .map(({ at, purchased, stockAfter }): Recharge => {
      const isCard = random() < 0.5;
      return {
        id: crypto.randomUUID(),
        merchantId: shop.merchantId,
        userId: null,
        requestKey: crypto.randomUUID(),
        points: purchased,
        method: isCard ? 'card' : 'manual',
        status: isCard ? 'paid_card' : 'approved',
        createdAt: at - (isCard ? 3 : 95) * minute,
        creditedAt: at,
        decision: isCard ? null : { reason: 'Bonifico ricevuto', offlinePaymentVerified: true, stockAfter },
      };
    })
    .reverse();
}

/** A point costs a cent, and the tax on it. */
export function priceOf(points: number) {
  // Amounts are in cents: 1000 points cost 1000 net and 210 tax, 1210 in total.
  const vat = portion(points, 21, 100);
  return { netMinor: String(points), vatMinor: String(vat), totalMinor: String(points + vat) };
}

type Order = { merchantId: string; points: number; requestKey: string };

/** The recharge of this key: sent again it is the same one, whatever became of it. */
export function orderRecharge(
  { person, body, circuit }: Command<Order>,
  shop: Shop,
  method: Recharge['method'],
): Recharge {
  const { points, requestKey, merchantId } = body;
  need(requestKey, 'INVALID_STOCK_REQUEST');
  need(Number.isInteger(points) && points >= leastPoints && points <= mostPoints, 'INVALID_STOCK_POINTS');
  const recharges = rechargesOf(shop, circuit);
  const known = recharges.find((recharge) => recharge.requestKey === requestKey);
  if (known) {
    // A repeated key must ask for the same thing. Otherwise the caller would get back an order of
    // another size or method and take it for the new one.
    need(known.points === points && known.method === method, 'STOCK_REQUEST_CONFLICT');
    return known;
  }
  const recharge: Recharge = {
    id: crypto.randomUUID(),
    merchantId,
    userId: person.userId,
    requestKey,
    points,
    method,
    status: 'pending',
    createdAt: circuit.now(),
    creditedAt: null,
    decision: null,
  };
  // Goes in at the front to keep the list newest first.
  recharges.unshift(recharge);
  spendKey(circuit, requestKey);
  if (method === 'card') recharge.paymentId = openPayment(recharge, shop, circuit).id;
  return recharge;
}

function openPayment(recharge: Recharge, shop: Shop, circuit: Circuit): Payment {
  return startPayment(circuit, {
    payee: 'ZEFO',
    purpose: `${recharge.points} punti per ${shop.name}`,
    amountMinor: Number(priceOf(recharge.points).totalMinor),
    // Runs when the payment changes state. States not named here leave the recharge pending.
    changed: ({ state }) => {
      if (state === 'paid') credit(recharge, shop, 'paid_card', circuit);
      if (['failed', 'expired', 'cancelled'].includes(state)) recharge.status = 'rejected';
    },
  });
}

/**
 * Adds the points on every call, so a caller has to make sure that the recharge is still pending.
 * The returned balance is read after the crediting and includes the new points.
 */
export function credit(recharge: Recharge, shop: Shop, status: 'approved' | 'paid_card', circuit: Circuit) {
  creditStock(shop, recharge.points, circuit);
  Object.assign(recharge, { status, creditedAt: circuit.now() });
  return String(stockOf(shop, circuit));
}

/** Where a card payment stands: a bank that was checking it has done so by the second look. */
export function cardPaymentOf({ paymentId }: Recharge, circuit: Circuit): { state: string; url?: string } {
  const payment = paymentById(paymentId ?? '', circuit);
  // Paying it here sets off the callback from `openPayment`, which credits the points; the lines
  // below then read the new state and answer 'complete'.
  if (payment?.state === 'processing') changePayment(payment, 'paid');
  if (payment?.state === 'open') return { state: 'open', url: paymentAddress(payment) };
  return { state: payment?.state === 'paid' ? 'complete' : (payment?.state ?? 'expired') };
}
