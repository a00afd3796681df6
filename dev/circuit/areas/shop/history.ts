import type { CartLine, CatalogItem } from '#/shop/menu/pricing';
import type { DeliveryAddress } from '#/shop/service/shopRecords';
import { pick, type Random, seeded } from '../../../testing/mutations';
import type { Circuit } from '../../machine/call';
import { accountOf, type PastOrder } from '../../town/ledger';
import { type Member, memberOf, membersOf } from '../../town/members';
import { earningsFrom } from './earnings';
import { orderDays, slotsOn } from './hours';
import { newCollection, newOrder, type Order } from './order';
import { cashbackOn } from './points';
import { priceGoods } from './pricing';
import { pointsReceipt } from './receipts';
import { type Shop, shopsOf, stockOf } from './shops';

const minute = 60_000;
const hour = 60 * minute;
const day = 24 * hour;

/** What the stores' points come to today. The café's are nearly gone. */
const stocks: Record<string, number> = {
  'Pizzeria Vesuvio': 48_250,
  'Trattoria sulla Mosa': 21_400,
  'Caffè della Cattedrale': 40,
};

/** The orders that the circuit begins with: its people's own, and a month of those of others. */
export function firstOrders(circuit: Circuit): Order[] {
  const random = seeded(23);
  const shops = shopsOf(circuit).slice(0, circuit.stores.length);
  const strangers = membersOf(circuit).filter(
    ({ id, purchased }) => purchased && !circuit.people.some(({ memberId }) => memberId === id),
  );
  const make = { random, circuit, strangers };
  const [giulia] = circuit.people.flatMap((person) => memberOf(person, circuit) ?? []);
  const orders = [
    ...underway(giulia, shops[0], make),
    ...circuit.people.flatMap((person) => {
      const member = memberOf(person, circuit);
      return member ? ownOrders(member, shops, make) : [];
    }),
    ...shops.flatMap((shop) => [
      ...pastOrders(shop, make),
      ...inSlots(shop, ordersInProgress(shop, make), circuit),
    ]),
  ].sort((one, other) => other.createdAt - one.createdAt);
  for (const shop of shops) fillStock(shop, orders);
  return orders;
}

/** One order that a member can follow from the start. */
function underway(member: Member | undefined, shop: Shop | undefined, make: Make): Order[] {
  if (!member || !shop) return [];
  const createdAt = make.circuit.now() - 9 * minute;
  const order = strangersOrder(shop, make, {
    createdAt,
    status: 'preparing',
    movedAt: createdAt + 4 * minute,
  });
  return [Object.assign(order, { memberId: member.id })];
}

type Make = { random: Random; circuit: Circuit; strangers: Member[] };

/** The orders whose points the member's wallet already shows. */
function ownOrders(member: Member, shops: Shop[], make: Make): Order[] {
  const recent = accountOf(member, make.circuit).orders.slice(0, 12);
  return recent.flatMap((past) => {
    const shop = shops.find(({ name }) => name === past.merchantName);
    return shop ? [inWallet(past, member, shop, make)] : [];
  });
}

function inWallet(past: PastOrder, customer: Member, shop: Shop, { random, circuit }: Make): Order {
  const { id: collectionId, amountMinor, pointsSpent, cashbackPoints } = past;
  const grossMinor = amountMinor + pointsSpent;
  const at = Date.parse(past.createdAt);
  const { lines, totalMinor: goodsMinor } = cartUpTo(grossMinor, shop, random, at);
  // What no dish fits was the way to the door, and a tip.
  const rest = grossMinor - goodsMinor;
  const deliveryMinor = rest < 300 ? 0 : Math.floor(rest / 50) * 50;
  const earnings = earningsFrom(cashbackPoints, shop.policy);
  return newOrder({
    storeId: shop.id,
    memberId: customer.id,
    status: 'completed',
    createdAt: at - (20 + Math.floor(random() * 25)) * minute,
    movedAt: at,
    lines,
    money: {
      goodsMinor,
      deliveryMinor,
      tipMinor: rest - deliveryMinor,
      grossMinor,
      pointsSpent,
      amountMinor,
    },
    address: deliveryMinor > 0 ? addressOf(customer, random) : null,
    payment: 'cash',
    earnings,
    collection: newCollection({
      id: collectionId,
      state: 'completed',
      prepared: true,
      method: 'cash',
      paidAt: at,
      receipt: pointsReceipt({ collectionId, customer, pointsSpent, at }, earnings, circuit),
    }),
  });
}

/** Dishes worth no more than an amount. */
function cartUpTo(amountMinor: number, shop: Shop, random: Random, at: number) {
  const dishes = dishesOf(shop);
  const lines: CartLine[] = [];
  for (let left = amountMinor; ; ) {
    const fitting = dishes.filter((dish) => Math.round(dish.base_price * 100) <= left);
    if (fitting.length === 0) break;
    const dish = pick(random, fitting);
    left -= Math.round(dish.base_price * 100);
    const same = lines.find(({ itemId }) => itemId === dish.id);
    if (same) same.quantity += 1;
    else lines.push(lineOf(dish));
  }
  return priceGoods(shop, lines, at);
}

function dishesOf({ menu }: Shop): CatalogItem[] {
  return menu.filter(
    ({ promotion, is_available, sold_out_date }) => !promotion && is_available !== false && !sold_out_date,
  );
}

function lineOf(dish: CatalogItem, own: Partial<CartLine> = {}): CartLine {
  const size = dish.sizes?.[0]?.label ?? null;
  return { itemId: dish.id, quantity: 1, size, added: [], removed: [], notes: '', ...own };
}

/** A month of a store's finished orders, most of them in the evening. */
function pastOrders(shop: Shop, make: Make): Order[] {
  const { random, circuit } = make;
  return Array.from({ length: 36 }, (_, place) => {
    const ago = place < 5 ? (3 + place * 0.7) * hour : (place - 4 + random() * 0.3) * day;
    const status = random() < 0.08 ? 'cancelled' : 'completed';
    const order = strangersOrder(shop, make, { status, createdAt: circuit.now() - ago });
    // One was handed over and never paid, one paid when the points had run out.
    if (status === 'cancelled' || place === 2) return order;
    const at = order.createdAt + 35 * minute;
    const { earnings, money } = order;
    order.movedAt = at;
    order.collection = newCollection({
      state: place === 4 ? 'paid' : 'completed',
      prepared: true,
      method: random() < 0.5 ? 'cash' : 'pos',
      paidAt: at,
    });
    if (place !== 4 && earnings) {
      const customer = make.strangers.find(({ id }) => id === order.memberId) as Member;
      const collected = { collectionId: order.collection.id, customer, pointsSpent: money.pointsSpent, at };
      order.collection.receipt = pointsReceipt(collected, earnings, circuit);
    }
    return order;
  });
}

/** What is on the desk right now: one order of each stage, and the newest not yet taken up. */
function ordersInProgress(shop: Shop, make: Make): Order[] {
  const { circuit, random } = make;
  const now = circuit.now();
  const ago = (minutes: number) => now - minutes * minute;
  const delivered = (order: Order) => ({ address: addressOf(customerIn(make, order), random) });
  const received = strangersOrder(shop, make, { createdAt: ago(2), notes: 'Suonare due volte, grazie!' });
  if (!shop.online) return [received];
  const toDeliver = strangersOrder(shop, make, { createdAt: ago(41), status: 'ready', movedAt: ago(3) });
  return [
    received,
    strangersOrder(shop, make, { createdAt: ago(6), payment: 'pos' }),
    strangersOrder(shop, make, { createdAt: ago(14), status: 'accepted', movedAt: ago(11) }),
    strangersOrder(shop, make, { createdAt: ago(22), status: 'preparing', movedAt: ago(12), payment: 'pos' }),
    strangersOrder(shop, make, { createdAt: ago(35), status: 'ready', movedAt: ago(5) }),
    Object.assign(toDeliver, delivered(toDeliver)),
  ];
}

/** Where customers choose a time, those who wait have the first free ones. */
function inSlots(shop: Shop, orders: Order[], circuit: Circuit): Order[] {
  const now = circuit.now();
  const free = orderDays(now)
    .flatMap((day) => slotsOn(shop, day, now, () => 0))
    .filter(({ remaining }) => remaining > 0);
  const waiting = orders.filter(({ status }) => status === 'received' || status === 'accepted');
  for (const [place, order] of waiting.entries()) order.pickupAt = free[place]?.at ?? null;
  return orders;
}

function customerIn({ strangers }: Make, { memberId }: Order): Member {
  return strangers.find(({ id }) => id === memberId) as Member;
}

function strangersOrder(
  shop: Shop,
  { random, strangers }: Make,
  known: Partial<Order> & { createdAt: number },
): Order {
  const dishes = dishesOf(shop);
  const chosen = [...new Set([pick(random, dishes), pick(random, dishes), pick(random, dishes)])];
  const lines = chosen.map((dish, place) => {
    const { global_toppings: extras, removable_ingredients: removable } = dish;
    return lineOf(dish, {
      quantity: random() < 0.3 ? 2 : 1,
      added: place === 0 && extras?.length ? [pick(random, extras)] : [],
      removed: place === 0 && removable?.length && random() < 0.5 ? [pick(random, removable)] : [],
    });
  });
  const goods = priceGoods(shop, lines, known.createdAt);
  const customer = pick(random, strangers);
  const amountMinor = goods.totalMinor;
  return newOrder({
    storeId: shop.id,
    memberId: customer.id,
    lines: goods.lines,
    money: {
      goodsMinor: amountMinor,
      deliveryMinor: 0,
      tipMinor: 0,
      grossMinor: amountMinor,
      pointsSpent: 0,
      amountMinor,
    },
    phone: random() < 0.6 ? `+3247${Math.floor(1_000_000 + random() * 8_999_999)}` : null,
    earnings: earningsFrom(cashbackOn(amountMinor, shop.policy), shop.policy),
    ...known,
  });
}

const streets = ['Rue Hors-Château 54', 'Rue de Campine 31', 'Quai Churchill 12', 'Rue Saint-Séverin 88'];

function addressOf({ name }: Member, random: Random): DeliveryAddress {
  const phone = '+32 470 12 34 56';
  return { name, phone, street: pick(random, streets), postalCode: '4000', city: 'Liège', notes: '' };
}

/** The points that these orders took, and the purchase that covered them. */
function fillStock(shop: Shop, orders: Order[]): void {
  const given = orders.flatMap(({ storeId, collection }) => {
    const { receipt, paidAt } = collection ?? {};
    if (storeId !== shop.id || !receipt || !paidAt) return [];
    return [{ at: paidAt, points: receipt.merchantRecovered - receipt.merchantIssued }];
  });
  shop.stock = given.sort((one, other) => one.at - other.at);
  const bought = (stocks[shop.name] ?? 0) - stockOf(shop);
  shop.stock.unshift({ at: (shop.stock[0]?.at ?? 0) - day, points: bought });
}
