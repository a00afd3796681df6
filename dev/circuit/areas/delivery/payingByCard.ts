import type { OnlinePaymentResult } from '#/shop/service/onlinePayment';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Run } from '../../town/deliveries';
import { changePayment, type Payment, paymentAddress, paymentById, startPayment } from '../shop/payments';
import { runOf } from './runs';
import { takeMoney } from './steps';
import { tellStore } from './telling';

const attemptsOf = (circuit: Circuit) => circuit.state('delivery payments', () => new Map<string, string>());

function attemptFor({ id }: Run, circuit: Circuit): Payment | undefined {
  return paymentById(attemptsOf(circuit).get(id) ?? '', circuit);
}

function cardRun(command: Command<{ deliveryId: string }>): Run {
  const run = runOf(command);
  need(run.driverUserId === command.person.userId, 'FORBIDDEN');
  need(run.paymentMode === 'pos', 'PAYMENT_METHOD_CONFLICT');
  need(run.state === 'in_transit' || run.posVerified, 'DELIVERY_STATE_CONFLICT');
  return run;
}

/** Opens the payment page that the customer sees at the door, or goes on with the payment under way. */
export function startDoorPayment(command: Command<{ deliveryId: string }>): OnlinePaymentResult {
  const run = cardRun(command);
  const { circuit } = command;
  const running = attemptFor(run, circuit);
  if (!run.posVerified && (!running || ['failed', 'expired', 'cancelled'].includes(running.state))) {
    const payment = startPayment(circuit, {
      payee: circuit.stores.find(({ id }) => id === run.merchantId)?.name ?? '',
      purpose: `Consegna ${run.receiptReference ?? run.address}`,
      amountMinor: run.amountMinor,
      changed: ({ state }) => {
        if (state !== 'paid') return;
        takeMoney(run, circuit);
        tellStore(run, 'delivery_paid', 'Il cliente ha pagato con carta', circuit);
      },
    });
    attemptsOf(circuit).set(run.id, payment.id);
  }
  return resultOf(run, circuit);
}

export function refreshDoorPayment(command: Command<{ deliveryId: string }>): OnlinePaymentResult {
  const run = cardRun(command);
  const attempt = attemptFor(run, command.circuit);
  if (attempt?.state === 'processing') changePayment(attempt, 'paid');
  return resultOf(run, command.circuit);
}

function resultOf(run: Run, circuit: Circuit): OnlinePaymentResult {
  if (run.posVerified) return { state: 'completed' };
  const payment = attemptFor(run, circuit);
  if (!payment) return { state: 'none' };
  if (payment.state === 'open') return { state: 'open', url: paymentAddress(payment) };
  return { state: payment.state === 'paid' ? 'completed' : payment.state };
}
