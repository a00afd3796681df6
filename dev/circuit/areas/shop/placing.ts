import type { Checkout, CheckoutQuote } from '#/shop/service/checkoutMoney';
import type { CartProgressRecord, OrderEarnings } from '#/shop/service/orderPoints';
import type { CartLine } from '#/shop/service/pricing';
import { catalogSnapshot } from '#/shop/service/referenceCatalogue';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { availableTo, hold } from '../../town/ledger';
import { type Member, memberById, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { isComplete } from '../../town/profiles';
import { deliveryOffer } from './deliveries';
import { pickupTime } from './hours';
import { type Method, newCollection, newOrder, type Order } from './order';
import { bookedAt, ordersOf, tellStore } from './orders';
import { type CheckoutChoice, checkoutOf } from './points';
import { type PricedGoods, priceGoods } from './pricing';
import { earningsOf, progressOf } from './rewards';
import { isPaused, managedShops, type Shop, shopOf } from './shops';

type Cart = { storeId: string; lines: CartLine[]; checkout?: CheckoutChoice; deliveryQuoteId?: string };

export type Submission = Cart & {
  action: 'create' | 'phoneOrder';
  customerMemberId?: string;
  notes: string;
  customerPhone?: string;
  expectedTotalMinor: number;
  catalogVersion: string;
  requestKey: string;
  fulfilment: 'takeaway' | 'delivery';
  paymentMethod: Method;
  expectedCustomerPoints?: number;
  pickupAt?: string;
};

type Worth = {
  goods: PricedGoods;
  checkout: CheckoutQuote | null;
  progress: CartProgressRecord | null;
  earnings: OrderEarnings | null;
};

/** What a cart costs and brings. Points and bonuses are only for members who order for themselves. */
export function quote({ person, body, circuit }: Command<Cart>) {
  const { goods, checkout, progress, earnings } = worthOf(person, body, circuit);
  return { totalMinor: goods.totalMinor, checkout, cartProgress: progress, earnings };
}

function worthOf(person: Person, cart: Cart, circuit: Circuit): Worth {
  const shop = shopOf(circuit, cart.storeId);
  const goods = priceGoods(shop, cart.lines, circuit.now());
  const deliveryMinor = cart.deliveryQuoteId
    ? deliveryOffer(person, shop, cart.deliveryQuoteId, goods.totalMinor, circuit).feeMinor
    : 0;
  const member = memberOf(person, circuit);
  if (!cart.checkout) return { goods, checkout: null, progress: null, earnings: null };

  const available = member ? Number(availableTo(member, circuit)) : 0;
  const checkout = checkoutOf(goods.totalMinor, deliveryMinor, cart.checkout, shop.policy, available);
  if (!member) return { goods, checkout, progress: null, earnings: null };
  const paidGoods = checkout.goodsMinor - checkout.pointsSpent;
  const progress = progressOf(member, shop, goods.totalMinor, paidGoods, circuit);
  const bonus = goods.promotionPoints + progress.bonusPoints;
  return {
    goods,
    checkout,
    progress,
    earnings: earningsOf(member, shop, paidGoods, bonus, circuit, goods.lines),
  };
}

/** Takes an order. Sent again, the same command brings the same order as it stands by then. */
export const placeOrder = once(({ person, body, circuit }: Command<Submission>): Order => {
  const order = acceptOrder(person, body, circuit);
  ordersOf(circuit).unshift(order);
  hold(customer(order.memberId, circuit), order.money.pointsSpent, circuit);
  tellStore(order, order.address ? 'Nuova consegna' : 'Nuovo ordine da asporto', circuit);
  return order;
}, 'REQUEST_CONFLICT');

function customer(memberId: string | null | undefined, circuit: Circuit): Member {
  const member = memberById(memberId ?? null, circuit);
  need(member, 'SHOP_FORBIDDEN');
  return member;
}

function acceptOrder(person: Person, body: Submission, circuit: Circuit): Order {
  const now = circuit.now();
  const shop = shopOf(circuit, body.storeId);
  const byPhone = body.action === 'phoneOrder';
  const isDelivery = body.fulfilment === 'delivery';
  need(/^[0-9a-f-]{36}$/.test(body.requestKey), 'INVALID_REQUEST_KEY');
  need(!byPhone || managedShops(person, circuit).includes(shop), 'SHOP_FORBIDDEN');
  need(shop.enabled, 'SHOP_NOT_ACTIVE');
  need(!isPaused(shop.ordersPausedUntil, now), 'SHOP_PAUSED');
  need(!isDelivery || !isPaused(shop.deliveryPausedUntil, now), 'DELIVERY_PAUSED');
  need(byPhone || (person.memberId && isComplete(person, circuit)), 'PROFILE_INCOMPLETE');
  need(body.catalogVersion === catalogSnapshot.version, 'CATALOG_VERSION_UNKNOWN');
  need(typeof body.notes === 'string' && body.notes.length <= 1_000, 'INVALID_CART');
  need(!body.customerPhone || /^\+[1-9]\d{6,14}$/.test(body.customerPhone), 'INVALID_CUSTOMER_PHONE');
  need(byPhone === !body.checkout, 'INVALID_CHECKOUT');
  checkPayment(shop, body);

  const { goods, checkout, earnings } = worthOf(person, body, circuit);
  const offer = isDelivery
    ? deliveryOffer(person, shop, body.deliveryQuoteId, goods.totalMinor, circuit)
    : null;
  const money = checkout ? frozen(checkout) : plain(goods.totalMinor, offer?.feeMinor ?? 0);
  need(body.expectedTotalMinor === money.grossMinor, 'PRICE_CHANGED');
  need(byPhone || body.expectedCustomerPoints === earnings?.totalCustomerPoints, 'REWARD_CHANGED');
  const member = customer(byPhone ? body.customerMemberId : person.memberId, circuit);
  const id = crypto.randomUUID();
  return newOrder({
    id,
    storeId: shop.id,
    memberId: member.id,
    createdAt: now,
    lines: goods.lines,
    money,
    phonedTo: byPhone ? person.userId : null,
    notes: body.notes,
    pickupAt: pickupTime(shop, body.pickupAt, now, bookedAt(shop, circuit)),
    phone: body.customerPhone ?? null,
    address: offer?.address ?? null,
    payment: body.paymentMethod,
    earnings: earnings ?? earningsOf(member, shop, goods.totalMinor, 0, circuit, goods.lines),
    // Points that an order spends are kept for its collection from the start.
    collection: money.pointsSpent > 0 ? newCollection(id) : null,
  });
}

function checkPayment(shop: Shop, { paymentMethod, fulfilment, action }: Submission): void {
  need(['cash', 'pos', 'online'].includes(paymentMethod), 'INVALID_CHECKOUT');
  need(paymentMethod !== 'online' || (shop.online && action === 'create'), 'ONLINE_NOT_READY');
  need(paymentMethod !== 'pos' || fulfilment !== 'delivery' || shop.online, 'POS_NOT_READY');
}

function frozen({ goodsMinor, deliveryMinor, tipMinor, grossMinor, pointsSpent, amountMinor }: Checkout) {
  return { goodsMinor, deliveryMinor, tipMinor, grossMinor, pointsSpent, amountMinor };
}

function plain(goodsMinor: number, deliveryMinor: number): Checkout {
  const grossMinor = goodsMinor + deliveryMinor;
  return { goodsMinor, deliveryMinor, tipMinor: 0, grossMinor, pointsSpent: 0, amountMinor: grossMinor };
}
