import type { CashSaleCommand } from '#/merchant/workspace/till/cashSale';
import type { Circuit } from '../../machine/call';
import { type Command, spendKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { availableTo, hold } from '../../town/ledger';
import { type Member, memberById } from '../../town/members';
import type { Person } from '../../town/people';
import { notify } from '../notifications';
import { cashbackOn, checkoutOf, recovered } from '../shop/points';
import type { Shop } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { bookAndTell } from '../shop/till';
import { bestBonus } from './bonuses';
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
  cashback: number;
  /** What the store's campaign adds to the cashback, and why. */
  bonus: number;
  bonusReason: string | null;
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
  const cashback = cashbackOn(amountMinor, shop.policy);
  const campaign = bestBonus(shop.merchantId, circuit);
  const multiplier = (campaign?.multiplierBps ?? 10_000) / 10_000;
  return {
    id: crypto.randomUUID(),
    actorId: person.userId,
    command,
    state: 'open',
    pointsSpent,
    amountMinor,
    cashback,
    bonus: Math.round(cashback * (multiplier - 1)),
    bonusReason: campaign ? `${campaign.name} · ×${multiplier}` : null,
  };
}

/** The points that the store must have for a sale, beyond those that it gets back by it. */
function stockFor({ cashback, bonus, pointsSpent }: Sale): number {
  return Math.max(0, cashback * 5 + bonus - recovered(pointsSpent));
}

function customerOf({ command }: Sale, circuit: Circuit): Member {
  return memberById(command.customerMemberId, circuit) as Member;
}

function orderView({ id, state, amountMinor, pointsSpent, cashback, bonus, bonusReason }: Sale) {
  const quote = { amountMinor, pointsSpent, cashbackPoints: cashback + bonus };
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
  const { id, paidAt, pointsSpent, amountMinor, cashback, bonus } = sale;
  const at = circuit.now();
  const customer = customerOf(sale, circuit);
  hold(customer, -pointsSpent, circuit);
  const { merchantId, name: merchantName } = shop;
  const number = id.slice(0, 8).toUpperCase();
  const money = { amountMinor, pointsSpent, cashback, bonus };
  const atTill = true;
  const store = { merchantId, merchantName };
  bookAndTell({ id, number, buyerId: customer.id, ...store, at, paidAt, ...money, atTill }, circuit);
  tellCustomer(customer, cashback + bonus, merchantName, circuit);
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
