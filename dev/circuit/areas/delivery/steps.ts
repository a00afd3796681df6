import type { Circuit } from '../../machine/call';
import type { Run } from '../../town/deliveries';
import type { Driver } from '../../town/drivers';
import { isPaid } from '../shop/order';
import { tellCustomer } from '../shop/orders';
import { collect } from '../shop/till';
import { orderOf } from './runs';

/** What happens to a run, whoever drives it; behind an order of the shop, the order follows. */

export function give(run: Run, driver: Driver): void {
  Object.assign(run, { driverUserId: driver.userId, pay: driver.pay, receivedAt: null });
}

export function start(run: Run, circuit: Circuit, at = circuit.now()): void {
  Object.assign(run, { state: 'in_transit', startedAt: at, receivedAt: run.receivedAt ?? at });
  const order = orderOf(run, circuit);
  if (order) tellCustomer(order, 'Il driver è in arrivo', circuit);
}

/** The customer has paid at the door. */
export function takeMoney(run: Run, circuit: Circuit, at = circuit.now()): void {
  if (run.paymentMode === 'cash') run.cashCollectedAt ??= at;
  if (run.paymentMode === 'pos') run.posVerified = true;
  const order = orderOf(run, circuit);
  if (!order || isPaid(order)) return;
  collect(order, order.payment, circuit, at);
  Object.assign(order.collection ?? {}, { takenBy: run.driverUserId });
}

export function deliver(run: Run, circuit: Circuit, at = circuit.now()): void {
  takeMoney(run, circuit, at);
  Object.assign(run, { state: 'delivered', deliveredAt: at });
}
