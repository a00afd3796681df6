import type { DeliveryAddress } from '#/shop/service/shopRecords';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { isPaid, type Order } from './order';
import { move, openOrders, orderFor, tellCustomer } from './orders';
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

/** The middle of each postal district that is on the map. */
const districts: Record<string, [latitude: number, longitude: number]> = {
  '4000': [50.6412, 5.5668],
  '4020': [50.6398, 5.5884],
  '4030': [50.6139, 5.6042],
  '4031': [50.6117, 5.5951],
  '4032': [50.6103, 5.6168],
  '4040': [50.6648, 5.6306],
  '4100': [50.6129, 5.5138],
  '4420': [50.6379, 5.5286],
};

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
  const recent = offersOf(circuit).filter(
    ({ askedBy, askedAt }) => askedBy === userId && askedAt > now - minute,
  );
  need(recent.length < 6, 'QUOTE_RATE_LIMIT');

  const distanceKm = distanceTo(address, shop);
  need(distanceKm !== null && distanceKm <= delivery.radiusKm, 'OUTSIDE_DELIVERY_AREA');
  const quote: DeliveryQuote = {
    id: crypto.randomUUID(),
    feeMinor: delivery.feeMinor + 50 * Math.max(0, Math.ceil(distanceKm - 2)),
    minimumMinor: delivery.minimumMinor,
    distanceKm: Math.round(distanceKm * 10) / 10,
    expiresAt: new Date(now + 15 * minute).toISOString(),
  };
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
  need(offer && offer.storeId === id && offer.askedBy === userId, 'DELIVERY_QUOTE_EXPIRED');
  need(Date.parse(offer.expiresAt) > circuit.now(), 'DELIVERY_QUOTE_EXPIRED');
  need(goodsMinor >= offer.minimumMinor, 'MINIMUM_DELIVERY_ORDER');
  return offer;
}

function isWhole(address: DeliveryAddress | undefined): boolean {
  const { name, phone, street, postalCode, city } = address ?? ({} as Partial<DeliveryAddress>);
  const isNamed = [name, street, city].every((text) => typeof text === 'string' && text.trim() !== '');
  return (
    isNamed && /\d{6}/.test(String(phone).replace(/\D/g, '')) && /\d/.test(String(street)) && !!postalCode
  );
}

/** Each street has its own place in its district. */
function distanceTo({ postalCode, street }: DeliveryAddress, shop: Shop): number | null {
  const district = districts[postalCode.trim()];
  if (!district) return null;
  const letters = [...street.toLowerCase()].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7);
  const north = (district[0] + ((letters % 97) - 48) / 12_000 - shop.latitude) * 111.2;
  const east = (district[1] + ((letters % 89) - 44) / 8_000 - shop.longitude) * 70.6;
  return Math.hypot(north, east);
}

/** Hands a ready order to the drivers. */
export function dispatch(person: Person, orderId: unknown, circuit: Circuit): Order {
  const { order, runsStore } = orderFor(person, orderId, circuit);
  need(runsStore, 'SHOP_FORBIDDEN');
  need(order.address && order.status === 'ready', 'STATE_CONFLICT');
  need(!order.delivery, 'DELIVERY_ALREADY_SENT');
  need(order.payment !== 'online' || isPaid(order), 'DELIVERY_PAYMENT_REQUIRED');
  order.delivery = { id: crypto.randomUUID(), sentAt: circuit.now(), state: 'pending' };
  return order;
}

/** How long after the hand-over a driver leaves, and arrives. */
const departure = 1 * minute;
const arrival = 4 * minute;

/** Drivers ride by the clock, and take the money at the door. */
export function ride(circuit: Circuit): void {
  for (const order of openOrders(circuit)) {
    const { delivery } = order;
    if (!delivery || delivery.state === 'delivered') continue;
    const since = circuit.now() - delivery.sentAt;
    if (since >= departure && delivery.state === 'pending') {
      delivery.state = 'in_transit';
      tellCustomer(order, 'Il driver è in arrivo', circuit);
    }
    if (since < arrival) continue;
    delivery.state = 'delivered';
    if (!isPaid(order)) collect(order, order.payment, circuit, delivery.sentAt + arrival);
  }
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
    const start = order.pickupAt ? Date.parse(order.pickupAt) - 5 * minute : order.createdAt;
    for (const [from, to, minutes] of rhythm) {
      const due = start + minutes * minute;
      const isPayable = to !== 'completed' || order.payment !== 'online' || isPaid(order);
      if (order.status !== from || due > circuit.now() || !isPayable) continue;
      if (to === 'completed' && !isPaid(order)) collect(order, order.payment, circuit);
      move(order, to, circuit, due);
    }
  }
}

/** What is on its way from a store, or waits for a driver. */
export function deliveryQueue({ body, circuit }: Command<{ merchantId: string }>) {
  const ofStore = openOrders(circuit).filter(
    ({ storeId }) => shopOf(circuit, storeId).merchantId === body.merchantId,
  );
  return { deliveries: ofStore.flatMap(({ delivery }) => (delivery ? [{ ...delivery }] : [])) };
}
