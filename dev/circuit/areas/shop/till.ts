import type { CollectionQuote } from '#/shop/service/rules';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { balanceOf, bookPurchase, hold, type Purchase } from '../../town/ledger';
import { sponsorsOf } from '../../town/members';
import { notify } from '../notifications';
import { customerOf, isPaid, type Method, newCollection, type Order, orderCode } from './order';
import { orderFor } from './orders';
import { recovered } from './points';
import { pointsReceipt } from './receipts';
import { shopOf } from './shops';
import { stockOf } from './stock';

/** The store is about to take the money: tells how much, and keeps the customer from leaving meanwhile. */
export function prepareCollection(
  { person, body, circuit }: Command<{ orderId: string; pointsSpent: number }>,
  method: 'cash' | 'pos',
) {
  const { order, runsStore } = orderFor(person, body.orderId, circuit);
  need(runsStore, 'SHOP_FORBIDDEN');
  need(order.status !== 'cancelled', 'ORDER_CANCELLED');
  need(order.payment !== 'online', 'NOT_CASH_ORDER');
  need(method === 'cash' || !order.address, 'POS_TAKEAWAY_ONLY');
  need(!order.address || order.delivery?.state === 'delivered', 'CASH_DRIVER_REQUIRED');
  need(body.pointsSpent === order.money.pointsSpent, 'ORDER_STATE_CONFLICT');
  order.collection ??= newCollection(order.id);
  const { collection } = order;
  if (!isPaid(order)) Object.assign(collection, { prepared: true, method });
  return {
    orderId: collection.id,
    state: collection.state,
    quote: quoteOf(order),
    paymentMethod: collection.method,
  };
}

/** The store has the money. The points follow, if there are any to give. */
export function confirmCollection(
  { person, body, circuit }: Command<{ orderId: string; expectedAmountMinor: number }>,
  method: 'cash' | 'pos',
) {
  const { order, runsStore } = orderFor(person, body.orderId, circuit);
  need(runsStore, 'SHOP_FORBIDDEN');
  need(order.collection?.prepared && order.status !== 'cancelled', 'ORDER_STATE_CONFLICT');
  need(order.collection.method === method, 'PAYMENT_METHOD_CONFLICT');
  need(body.expectedAmountMinor === order.money.amountMinor, 'ORDER_STATE_CONFLICT');
  order.collection.takenBy ??= person.userId;
  const reason = collect(order, method, circuit);
  return reason
    ? { state: 'paid_pending', reason }
    : { state: 'completed', cashbackPoints: order.earnings?.totalCustomerPoints };
}

function quoteOf({ money, earnings }: Order): CollectionQuote {
  const { grossMinor, pointsSpent, amountMinor } = money;
  const cashbackPoints = earnings?.cashbackPoints ?? 0;
  const merchantIssued = cashbackPoints * 5;
  const merchantRecovered = recovered(pointsSpent);
  return {
    grossMinor,
    pointsSpent,
    amountMinor,
    currency: 'EUR',
    cashbackPoints,
    merchantIssued,
    merchantRecovered,
    burned: pointsSpent - merchantRecovered,
    requiredStock: Math.max(0, merchantIssued - merchantRecovered),
  };
}

/** Notes that an order is paid and assigns its points; gives the reason when they must wait. */
export function collect(order: Order, method: Method, circuit: Circuit, at = circuit.now()): string | null {
  order.collection ??= newCollection(order.id);
  const { collection, money, earnings } = order;
  if (collection.state === 'completed') return null;
  Object.assign(collection, { state: 'paid', prepared: true, method, paidAt: collection.paidAt ?? at });

  const shop = shopOf(circuit, order.storeId);
  const { requiredStock } = quoteOf(order);
  if (stockOf(shop, circuit) < requiredStock + (earnings?.bonusPoints ?? 0)) return 'INSUFFICIENT_STOCK';
  const customer = customerOf(order, circuit);
  if (balanceOf(customer, circuit) < money.pointsSpent) return 'INSUFFICIENT_WALLET';

  hold(customer, -money.pointsSpent, circuit);
  collection.state = 'completed';
  if (earnings) {
    const { pointsSpent } = money;
    const sponsors = sponsorsOf(customer, circuit);
    collection.receipt = pointsReceipt(
      { collectionId: collection.id, customer, sponsors, pointsSpent, at },
      earnings,
      circuit,
    );
  }
  bookPoints(order, at, circuit);
  return null;
}

function bookPoints(order: Order, at: number, circuit: Circuit): void {
  const { merchantId, name: merchantName } = shopOf(circuit, order.storeId);
  const { id, receipt, paidAt } = order.collection as NonNullable<Order['collection']>;
  bookAndTell(
    {
      id,
      number: orderCode(order),
      buyerId: order.memberId,
      merchantId,
      merchantName,
      at,
      paidAt: paidAt ?? at,
      amountMinor: order.money.amountMinor,
      pointsSpent: order.money.pointsSpent,
      cashback: receipt?.cashback ?? 0,
      bonus: receipt?.customerBonus?.total ?? 0,
      firstPurchaseBonus: receipt?.customerBonus?.firstPurchase,
    },
    circuit,
  );
}

/** The wallets of everybody who spends or earns by this purchase; whoever earns by it hears of it. */
export function bookAndTell(purchase: Purchase, circuit: Circuit): void {
  for (const { memberId, kind, points, level } of bookPurchase(purchase, circuit)) {
    const person = circuit.people.find((one) => one.memberId === memberId);
    if (!person || kind !== 'commission') continue;
    notify(circuit, person, {
      type: 'commission_earned',
      title: `Hai guadagnato ${points} Nubix`,
      message: level ? `Un ordine nella tua rete, al livello ${level}.` : 'Commissioni amministrative.',
      link: 'Wallet',
      payload: { money: 'network', ...(level && { level: String(level) }) },
    });
  }
}
