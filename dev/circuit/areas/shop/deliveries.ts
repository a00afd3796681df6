/*
 * Covers delivery from price to door. A quote is stored as an offer in the circuit's state, and
 * deliveryOffer later finds it there by its id and checks that it still holds. Once an order is
 * ready, dispatch creates its run and announces it. Apart from that, serveUnmanned moves the open
 * orders of stores without a keeper along a timetable, judged by the circuit's clock.
 */
import type { DeliveryAddress } from '#/shop/service/shopOrder';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { kilometresBetween, placeOf } from '../../town/addresses';
import type { Person } from '../../town/people';
import { announce } from '../delivery/telling';
import { isPaid, type Order } from './order';
import { runFor } from './orderRun';
import { move, openOrders, orderFor } from './orders';
import { isPaused, type Shop, shopOf } from './shops';
import { collect } from './till';

export type DeliveryQuote = {
  id: string;
  feeMinor: number;
  minimumMinor: number;
  distanceKm: number;
  expiresAt: string;
};
type Destination = { storeId: string; address: DeliveryAddress };
type Offer = DeliveryQuote & { storeId: string; askedBy: string; askedAt: number; address: DeliveryAddress };

const minute = 60_000;

const offersOf = (circuit: Circuit) => circuit.state('delivery offers', () => [] as Offer[]);

/** What it costs to bring an order to an address, good for a quarter of an hour. */
export function quoteDelivery({ person, body, circuit }: Command<Destination>): DeliveryQuote {
  const { userId } = person;
  const { storeId, address } = body;
  const now = circuit.now();
  const shop = shopOf(circuit, storeId);
  const { delivery } = shop;
  need(delivery && shop.enabled, 'DELIVERY_NOT_AVAILABLE');
  need(!isPaused(shop.deliveryPausedUntil, now), 'DELIVERY_PAUSED');
  need(isWhole(address), 'INVALID_ADDRESS');
  // Counts the person's quotes at all stores together. Only quotes that were granted are in the
  // list, so refused requests do not count; the seventh within a minute is turned down.
  const recent = offersOf(circuit).filter(
    ({ askedBy, askedAt }) => askedBy === userId && askedAt > now - minute,
  );
  need(recent.length < 6, 'QUOTE_RATE_LIMIT');

  const distanceKm = distanceTo(address, shop);
  // A null distance means that the address has no known place, and it is refused like one that is
  // too far.
  need(distanceKm !== null && distanceKm <= delivery.radiusKm, 'OUTSIDE_DELIVERY_AREA');
  // The first two kilometres are in the base fee and each one begun after that adds 50: 3.4 km
  // gives ceil(1.4) = 2, so 100 more. The fee uses the exact distance, and only the figure shown
  // is rounded to a tenth.
  const quote: DeliveryQuote = {
    id: crypto.randomUUID(),
    feeMinor: delivery.feeMinor + 50 * Math.max(0, Math.ceil(distanceKm - 2)),
    minimumMinor: delivery.minimumMinor,
    distanceKm: Math.round(distanceKm * 10) / 10,
    expiresAt: new Date(now + 15 * minute).toISOString(),
  };
  // Who asked, when and for which address stays in the stored offer and is not part of the
  // returned quote. The address is copied, so later changes to the request's object do not reach
  // it.
  offersOf(circuit).push({ ...quote, storeId, address: { ...address }, askedBy: userId, askedAt: now });
  return quote;
}

/** The offer that an order or its quote names, if it still holds for these goods. */
export function deliveryOffer(
  { userId }: Person,
  { id }: Shop,
  quoteId: unknown,
  goodsMinor: number,
  circuit: Circuit,
): Offer {
  const offer = offersOf(circuit).find((one) => one.id === quoteId);
  // An unknown quote, another store's and another person's get the same refusal as an expired one.
  need(offer && offer.storeId === id && offer.askedBy === userId, 'DELIVERY_QUOTE_EXPIRED');
  need(Date.parse(offer.expiresAt) > circuit.now(), 'DELIVERY_QUOTE_EXPIRED');
  need(goodsMinor >= offer.minimumMinor, 'MINIMUM_DELIVERY_ORDER');
  return offer;
}

function isWhole(address: DeliveryAddress | undefined): boolean {
  // A missing address becomes an empty object, so it fails the checks below instead of throwing.
  const { name, phone, street, postalCode, city } = address ?? ({} as Partial<DeliveryAddress>);
  const isNamed = [name, street, city].every((text) => typeof text === 'string' && text.trim() !== '');
  return (
    isNamed && /\d{6}/.test(String(phone).replace(/\D/g, '')) && /\d/.test(String(street)) && !!postalCode
  );
}

function distanceTo({ postalCode, street }: DeliveryAddress, shop: Shop): number | null {
  const place = placeOf(street, postalCode);
  return place && kilometresBetween(place, shop);
}

/** Hands a ready order to the drivers. */
export function dispatch(person: Person, orderId: unknown, circuit: Circuit): Order {
  const { order, runsStore } = orderFor(person, orderId, circuit);
  need(runsStore, 'SHOP_FORBIDDEN');
  need(order.address && order.status === 'ready', 'STATE_CONFLICT');
  need(!order.delivery, 'DELIVERY_ALREADY_SENT');
  // Only online payment has to be settled before the drivers get the order.
  need(order.payment !== 'online' || isPaid(order), 'DELIVERY_PAYMENT_REQUIRED');
  order.delivery = runFor(order, { createdAt: circuit.now() }, circuit);
  announce(order.delivery, circuit);
  return order;
}

/** What a store that nobody here runs does with an order, so many minutes after it came. */
const rhythm = [
  ['received', 'accepted', 0.3],
  ['accepted', 'preparing', 1],
  ['preparing', 'ready', 4],
  ['ready', 'completed', 10],
] as const;

export function serveUnmanned(circuit: Circuit): void {
  const manned = circuit.stores.map(({ id }) => id);
  for (const order of openOrders(circuit)) {
    if (manned.includes(shopOf(circuit, order.storeId).merchantId)) continue;
    // With a pickup time the clock starts five minutes before it, so the order is ready one minute
    // before pickup and completed five minutes after.
    const start = order.pickupAt ? Date.parse(order.pickupAt) - 5 * minute : order.createdAt;
    for (const [from, to, minutes] of rhythm) {
      const due = start + minutes * minute;
      const isPayable = to !== 'completed' || order.payment !== 'online' || isPaid(order);
      // The status is read again for each step, so an overdue order can pass several steps in one
      // call. An unpaid online order waits at ready.
      if (order.status !== from || due > circuit.now() || !isPayable) continue;
      // What is still owed is collected before the order completes. The move gets the moment it
      // was due, not the moment of this call.
      if (to === 'completed' && !isPaid(order)) collect(order, order.payment, circuit);
      move(order, to, circuit, due);
    }
  }
}
