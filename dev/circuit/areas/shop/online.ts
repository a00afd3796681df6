import type { OnlinePaymentResult } from '#/shop/service/onlinePayment';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { isPaid, type Order, orderCode } from './order';
import { cancel, orderFor, tellStore } from './orders';
import { changePayment, type Payment, paymentAddress, paymentById, startPayment } from './payments';
import { shopOf } from './shops';
import { collect } from './till';

const attemptsOf = (circuit: Circuit) => circuit.state('order payments', () => new Map<string, string>());

function attemptFor({ id }: Order, circuit: Circuit): Payment | undefined {
  return paymentById(attemptsOf(circuit).get(id) ?? '', circuit);
}

/** Opens the payment page of an order, or goes on with the payment that is under way. */
export function startOnline(person: Person, orderId: unknown, circuit: Circuit): OnlinePaymentResult {
  const { order } = orderFor(person, orderId, circuit);
  need(order.status !== 'cancelled', 'ORDER_CANCELLED');
  need(order.payment === 'online', 'PAYMENT_METHOD_CONFLICT');
  const running = attemptFor(order, circuit);
  if (!running || ['failed', 'expired', 'cancelled'].includes(running.state)) {
    const payment = startPayment(circuit, {
      payee: shopOf(circuit, order.storeId).name,
      purpose: `Ordine #${orderCode(order)}`,
      amountMinor: order.money.amountMinor,
      link: 'zarorevo://orders',
      changed: (changed) => follow(order, changed, circuit),
    });
    attemptsOf(circuit).set(order.id, payment.id);
    order.onlineState = 'pending';
  }
  return resultFor(order, circuit);
}

export function refreshOnline(person: Person, orderId: unknown, circuit: Circuit): OnlinePaymentResult {
  const { order } = orderFor(person, orderId, circuit);
  const attempt = attemptFor(order, circuit);
  if (attempt?.state === 'processing') changePayment(attempt, 'paid');
  // A payment that found no points to give tries again.
  if (attempt?.state === 'paid' && order.collection?.state === 'paid') collect(order, 'online', circuit);
  return resultFor(order, circuit);
}

export function cancelOnline(person: Person, orderId: unknown, circuit: Circuit): OnlinePaymentResult {
  const { order, runsStore } = orderFor(person, orderId, circuit);
  const attempt = attemptFor(order, circuit);
  need(!isPaid(order) && attempt?.state !== 'processing', 'ONLINE_PAYMENT_NOT_CANCELLED');
  cancel(order, runsStore ? person : null, circuit);
  if (attempt) changePayment(attempt, 'cancelled');
  order.onlineState = 'cancelled';
  return { state: 'cancelled' };
}

function follow(order: Order, { state }: Payment, circuit: Circuit): void {
  order.onlineState = state === 'open' ? 'pending' : state;
  if (state !== 'paid') return;
  collect(order, 'online', circuit);
  tellStore(order, 'Ordine pagato online', circuit);
}

function resultFor(order: Order, circuit: Circuit): OnlinePaymentResult {
  const attempt = attemptFor(order, circuit);
  if (!attempt) return { state: 'none' };
  if (attempt.state === 'open') return { state: 'open', url: paymentAddress(attempt) };
  if (attempt.state !== 'paid') return { state: attempt.state };
  return { state: order.collection?.state === 'completed' ? 'completed' : 'paid_pending' };
}
