import type { CashSaleCommand } from '#/merchant/workspace/till/cashSale';
import type { OrderEarnings } from '#/shop/service/orderPoints';
import type { Circuit } from '../../machine/call';
import { type Command, spendKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { availableTo, hold, type Purchase } from '../../town/ledger';
import { type Member, memberById } from '../../town/members';
import type { Person } from '../../town/people';
import { notify } from '../notifications';
import { checkoutOf, recovered } from '../shop/points';
import { earningsOf } from '../shop/rewards';
import { type Shop, shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { bookAndTell } from '../shop/till';
import { storeBonus } from './bonuses';
import { tillOf } from './tills';

type SaleCommand = CashSaleCommand['command'];

export type Sale = {
  id: string;
  /** Who rang it up. */
  actorId: string;
  command: SaleCommand;
  /** Paid: the money is in the till, and the store's points did not suffice yet. */
  state: 'open' | 'paid' | 'completed' | 'cancelled';
  /** When the money came into the till. */
  paidAt?: number;
  pointsSpent: number;
  amountMinor: number;
  earnings: OrderEarnings;
  /** Why it brings more than the cashback. */
  bonusReason: string;
};

export function salesOf(circuit: Circuit): Sale[] {
  return circuit.state('till sales', () => []);
}

/** What somebody has rung up and not brought to its end. */
export function pendingSale({ userId }: Person, circuit: Circuit): Sale | undefined {
  return salesOf(circuit).findLast(
    ({ actorId, state }) => actorId === userId && (state === 'open' || state === 'paid'),
  );
}

/** The same sale sent again finds the order that it made, whatever became of that meanwhile. */
export function createSale({ person, body, circuit }: Command<SaleCommand & { action: string }>) {
  const { action: _, ...command } = body;
  const shop = tillOf(person, command.merchantId, circuit);
  need(command.requestKey, 'INVALID_REQUEST_KEY');
  const before = salesOf(circuit).find(
    (sale) => sale.actorId === person.userId && sale.command.requestKey === command.requestKey,
  );
  if (before) {
    need(JSON.stringify(before.command) === JSON.stringify(command), 'IDEMPOTENCY_CONFLICT');
    need(before.state !== 'cancelled', 'ORDER_CANCELLED');
    return orderView(before);
  }
  const sale = priced(command, shop, person, circuit);
  need(stockOf(shop, circuit) >= stockFor(sale), 'INSUFFICIENT_STOCK');
  hold(customerOf(sale, circuit), sale.pointsSpent, circuit);
  salesOf(circuit).push(sale);
  spendKey(circuit, command.requestKey);
  return orderView(sale);
}

function priced(command: SaleCommand, shop: Shop, person: Person, circuit: Circuit): Sale {
  const { grossMinor, pointsSpent = 0, customerMemberId } = command;
  const customer = memberById(customerMemberId, circuit);
  need(customer, 'INVALID_CUSTOMER');
  need(Number.isInteger(grossMinor) && grossMinor > 0, 'INVALID_AMOUNT');
  const available = Number(availableTo(customer, circuit));
  const choice = { pointsSpent, tipMinor: 0 };
  const { amountMinor } = checkoutOf(grossMinor, 0, choice, shop.policy, available);
  const earnings = earningsOf(customer, shop, amountMinor, 0, circuit);
  const reasons = [
    earnings.firstPurchasePoints > 0 && 'Bonus primo acquisto',
    earnings.firstStorePoints > 0 && 'Bonus primo ordine nel negozio',
    storeBonus(earnings.cashbackPoints, shop.merchantId, circuit).reason,
  ];
  return {
    id: crypto.randomUUID(),
    actorId: person.userId,
    command,
    state: 'open',
    pointsSpent,
    amountMinor,
    earnings,
    bonusReason: reasons.filter(Boolean).join(', '),
  };
}

/** The points that the store must have for a sale, beyond those that it gets back by it. */
function stockFor({ earnings, pointsSpent }: Sale): number {
  return Math.max(0, earnings.merchantIssued + earnings.bonusPoints - recovered(pointsSpent));
}

function customerOf({ command }: Sale, circuit: Circuit): Member {
  return memberById(command.customerMemberId, circuit) as Member;
}

function orderView({ id, state, amountMinor, pointsSpent, earnings, bonusReason }: Sale) {
  const quote = { amountMinor, pointsSpent, cashbackPoints: earnings.totalCustomerPoints };
  return { orderId: id, state, quote: { ...quote, ...(bonusReason && { bonusReason }) } };
}

type Confirmation = { orderId: string; expectedAmountMinor: number; currency: string };

/** The money is in the till. Whoever stands there may say so, and saying it twice books nothing more. */
export function confirmSale({ person, body, circuit }: Command<Confirmation>) {
  const { sale, shop } = saleFor(person, body.orderId, circuit);
  need(sale.state !== 'cancelled', 'ORDER_CANCELLED');
  need(body.expectedAmountMinor === sale.amountMinor && body.currency === 'EUR', 'ORDER_STATE_CONFLICT');
  if (sale.state !== 'completed') settle(sale, shop, circuit);
  return { orderId: sale.id, state: sale.state === 'completed' ? 'completed' : 'paid_pending' };
}

export function cancelSale({ person, body, circuit }: Command<{ orderId: string }>) {
  const { sale } = saleFor(person, body.orderId, circuit);
  need(sale.state === 'open' || sale.state === 'cancelled', 'ORDER_STATE_CONFLICT');
  if (sale.state === 'open') hold(customerOf(sale, circuit), -sale.pointsSpent, circuit);
  sale.state = 'cancelled';
  return { orderId: sale.id, state: sale.state };
}

function saleFor(person: Person, id: string, circuit: Circuit) {
  const sale = salesOf(circuit).find((candidate) => candidate.id === id);
  need(sale, 'ORDER_NOT_FOUND');
  return { sale, shop: tillOf(person, sale.command.merchantId, circuit) };
}

function settle(sale: Sale, shop: Shop, circuit: Circuit): void {
  sale.state = 'paid';
  sale.paidAt ??= circuit.now();
  if (stockOf(shop, circuit) < stockFor(sale)) return;
  sale.state = 'completed';
  const customer = customerOf(sale, circuit);
  hold(customer, -sale.pointsSpent, circuit);
  bookAndTell(purchaseOf(sale, shop, circuit), circuit);
  tellCustomer(customer, sale.earnings.totalCustomerPoints, shop.name, circuit);
}

function purchaseOf(sale: Sale, { merchantId, name: merchantName }: Shop, circuit: Circuit): Purchase {
  const { id, actorId: takenBy, command, paidAt, amountMinor, pointsSpent, earnings } = sale;
  return {
    id,
    number: id.slice(0, 8).toUpperCase(),
    buyerId: command.customerMemberId,
    merchantId,
    merchantName,
    at: circuit.now(),
    paidAt,
    amountMinor,
    pointsSpent,
    cashback: earnings.cashbackPoints,
    bonus: earnings.bonusPoints,
    firstPurchaseBonus: earnings.firstPurchasePoints,
    atTill: true,
    takenBy,
  };
}

/** Sales whose money is in the till, while their points wait for the store's stock. */
export function salesWithoutPoints(circuit: Circuit): Purchase[] {
  return salesOf(circuit)
    .filter(({ state }) => state === 'paid')
    .map((sale) => {
      const shop = shopsOf(circuit).find(({ merchantId }) => merchantId === sale.command.merchantId);
      return purchaseOf(sale, shop as Shop, circuit);
    });
}

function tellCustomer({ id }: Member, points: number, merchantName: string, circuit: Circuit): void {
  const person = circuit.people.find(({ memberId }) => memberId === id);
  if (!person || points === 0) return;
  notify(circuit, person, {
    type: 'coin_earned',
    title: `Hai ricevuto ${points} Nubix`,
    message: `Il tuo acquisto: ${merchantName}.`,
    link: 'Wallet',
  });
}
