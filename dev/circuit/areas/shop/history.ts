import { pick, type Random, seeded } from '../../../testing/random';
import type { Circuit } from '../../machine/call';
import { purchasesOf } from '../../town/ledger';
import { type Member, memberOf, membersOf } from '../../town/members';
import { earningsFrom } from './earnings';
import { orderDays, slotsOn } from './hours';
import { newCollection, newOrder, type Order } from './order';
import { addressOf, dishesOf, lineOf, pastOrder } from './pastOrders';
import { cashbackOn } from './points';
import { priceGoods } from './pricing';
import { type Shop, shopsOf } from './shops';

const minute = 60_000;
const hour = 60 * minute;
const day = 24 * hour;

/** The orders that the circuit begins with: the newest that were paid, and what is going on at the desks. */
export function firstOrders(circuit: Circuit): Order[] {
  const random = seeded(23);
  const shops = shopsOf(circuit).slice(0, circuit.stores.length);
  const strangers = membersOf(circuit).filter(
    ({ id, purchased }) => purchased && !circuit.people.some(({ memberId }) => memberId === id),
  );
  const make = { random, circuit, strangers };
  const [giulia] = circuit.people.flatMap((person) => memberOf(person, circuit) ?? []);
  return [
    ...underway(giulia, shops[0], make),
    ...newestPaid(circuit),
    ...shops.flatMap((shop) => [
      ...unpaidOrders(shop, make),
      ...inSlots(shop, ordersInProgress(shop, make), circuit),
    ]),
  ].sort((one, other) => other.createdAt - one.createdAt);
}

/** A dozen of each person who can sign in, and some weeks of each store. */
function newestPaid(circuit: Circuit): Order[] {
  const purchases = purchasesOf(circuit).filter(({ atTill }) => !atTill);
  const accounts = circuit.people.flatMap(({ memberId }) => memberId ?? []);
  const newest = new Set([
    ...accounts.flatMap((id) => purchases.filter(({ buyerId }) => buyerId === id).slice(0, 12)),
    ...circuit.stores.flatMap(({ id }) => {
      const others = purchases.filter(
        ({ merchantId, buyerId }) => merchantId === id && !accounts.includes(buyerId),
      );
      return others.slice(0, 40);
    }),
  ]);
  return [...newest].map((purchase) => pastOrder(purchase, circuit));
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

/** Two that were called off, one that was handed over and never paid, one that was paid when the points had run out. */
function unpaidOrders(shop: Shop, make: Make): Order[] {
  const at = (days: number) => make.circuit.now() - days * day - 5 * hour;
  const withoutPoints = strangersOrder(shop, make, { status: 'completed', createdAt: at(3) });
  const collection = { state: 'paid', prepared: true, method: 'pos', paidAt: at(3) + 35 * minute } as const;
  return [
    strangersOrder(shop, make, { status: 'cancelled', createdAt: at(1) }),
    strangersOrder(shop, make, { status: 'completed', createdAt: at(2) }),
    Object.assign(withoutPoints, { collection: newCollection(withoutPoints.id, collection) }),
    strangersOrder(shop, make, { status: 'cancelled', createdAt: at(6) }),
  ];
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
