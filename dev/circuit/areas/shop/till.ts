import type { CollectionQuote } from '#/shop/checkout/rules';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { accountOf, balanceOf, book } from '../../town/ledger';
import { membersOf } from '../../town/members';
import { notify } from '../notifications';
import { customerOf, isPaid, type Method, newCollection, type Order, orderCode } from './order';
import { orderFor } from './orders';
import { recovered } from './points';
import { administratorOf, pointsReceipt, sponsorsOf } from './receipts';
import { shopOf, stockOf } from './shops';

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
  order.collection ??= newCollection();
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
  const reason = collect(order, method, circuit);
  return reason
    ? { state: 'paid_pending', reason }
    : { state: 'completed', cashbackPoints: order.collection.receipt?.cashback };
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
  order.collection ??= newCollection();
  const { collection, money, earnings } = order;
  if (collection.state === 'completed') return null;
  Object.assign(collection, { state: 'paid', prepared: true, method, paidAt: collection.paidAt ?? at });

  const shop = shopOf(circuit, order.storeId);
  const { requiredStock, merchantIssued, merchantRecovered } = quoteOf(order);
  if (stockOf(shop) < requiredStock) return 'INSUFFICIENT_STOCK';
  const customer = customerOf(order, circuit);
  const account = accountOf(customer, circuit);
  if (balanceOf(account) < money.pointsSpent) return 'INSUFFICIENT_WALLET';

  shop.stock.push({ at, points: merchantRecovered - merchantIssued });
  account.held -= money.pointsSpent;
  collection.state = 'completed';
  if (earnings) {
    const { pointsSpent } = money;
    collection.receipt = pointsReceipt(
      { collectionId: collection.id, customer, pointsSpent, at },
      earnings,
      circuit,
    );
  }
  bookPoints(order, circuit);
  return null;
}

/** The wallets of everybody who spends or earns by this order. */
function bookPoints(order: Order, circuit: Circuit): void {
  const customer = customerOf(order, circuit);
  const { name: merchantName } = shopOf(circuit, order.storeId);
  const { collection, money, createdAt } = order;
  const { id: orderId, receipt } = collection as NonNullable<Order['collection']>;
  const source = { orderId, orderNumber: orderCode(order), merchantName };
  const credit = { direction: 'credit', ...source } as const;
  if (money.pointsSpent > 0) {
    book(customer, circuit, { direction: 'debit', kind: 'redemption', points: money.pointsSpent, ...source });
  }
  accountOf(customer, circuit).orders.unshift({
    id: orderId,
    number: source.orderNumber,
    merchantName,
    createdAt: new Date(createdAt).toISOString(),
    amountMinor: money.amountMinor,
    pointsSpent: money.pointsSpent,
    cashbackPoints: receipt?.cashback ?? 0,
  });
  if (!receipt) return;

  const { cashback, customerBonus, allocations, administrativeCredit } = receipt;
  if (cashback > 0) book(customer, circuit, { ...credit, kind: 'cashback', points: cashback });
  if (customerBonus) {
    book(customer, circuit, {
      ...credit,
      kind: 'cashback',
      points: customerBonus.total,
      description: 'Bonus',
    });
  }
  const sponsors = sponsorsOf(customer, circuit);
  for (const { level, points, destination } of allocations) {
    const sponsorId = sponsors[level - 1]?.id;
    if (destination === 'member' && sponsorId) commission(sponsorId, level, points);
  }
  const administrator = administratorOf(circuit);
  if (administrativeCredit && administrator) commission(administrator, 0, administrativeCredit.points);

  function commission(memberId: string, level: number, points: number) {
    const member = membersOf(circuit).find(({ id }) => id === memberId);
    if (!member || points === 0) return;
    book(member, circuit, { ...credit, kind: 'commission', level, points, sourceName: customer.name });
    const person = circuit.people.find((one) => one.memberId === memberId);
    if (!person) return;
    notify(circuit, person, {
      type: 'commission_earned',
      title: `Hai guadagnato ${points} Nubix`,
      message: level > 0 ? `Un ordine nella tua rete, al livello ${level}.` : 'Commissioni amministrative.',
      link: 'Wallet',
      payload: { money: 'network', ...(level > 0 && { level: String(level) }) },
    });
  }
}
