/*
 * Moves a run through its life: claimed or assigned, received, started, paid by the customer,
 * completed, and at last paid out to the driver. Each action finds the run, checks who asks,
 * returns quietly if the thing is already done, and only then checks the state, so a repeated
 * command does no harm. The steps module makes the main changes of state, and the store or the
 * driver is told afterwards.
 */
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isCustomerPaid, payoutOf, type Run, scoreOf } from '../../town/deliveries';
import { activeDriver, type Driver } from '../../town/drivers';
import { bookEntry } from '../../town/ledger';
import { memberById } from '../../town/members';
import { measuredMeters, noteStep } from '../../town/whereabouts';
import { namedRun, needManager, type OnRun, operates, runOf, runsAt } from './runs';
import { deliver, give, start, takeMoney } from './steps';
import { announce, tellDriver, tellStore } from './telling';

/** What drivers and stores do with a run. Done twice, each is done once. */
export const runActions = {
  received,
  claim,
  start: begin,
  cash,
  complete,
  assign,
  nativeDeliveryPaid: notePay,
};

/** The driver's phone has it. */
function received(command: OnRun) {
  const run = runOf(command);
  const { person, circuit } = command;
  // Somebody else's run is passed over without a refusal, and a second receipt keeps the first
  // time.
  if (run.driverUserId !== person.userId || run.receivedAt !== null) return {};
  run.receivedAt = circuit.now();
  tellStore(run, 'delivery_received', `${person.name} ha ricevuto la comanda`, circuit);
  return {};
}

function claim(command: OnRun) {
  // A colleague may have taken it just now.
  const run = namedRun(command);
  const { person, circuit } = command;
  const driver = activeDriver(person.userId, run.merchantId, circuit);
  need(driver, 'FORBIDDEN');
  // Comes before the state check, so the driver who has the run may claim it again even when it is
  // under way.
  if (run.driverUserId === person.userId) return {};
  need(run.state === 'pending' && run.driverUserId === null, 'DELIVERY_STATE_CONFLICT');
  give(run, driver);
  // Whoever claims has the run in hand already, so a later received finds the time set and does
  // nothing.
  run.receivedAt = circuit.now();
  tellStore(run, 'delivery_claim', `${person.name} ha preso la consegna`, circuit);
  return {};
}

/** A run under way belongs to its driver, and to whoever works at the store. */
function own(command: OnRun): Run {
  const run = runOf(command);
  const { person, circuit } = command;
  // A run without a driver is a conflict for whoever asks, before the question of permission.
  need(run.driverUserId, 'DELIVERY_STATE_CONFLICT');
  need(run.driverUserId === person.userId || operates(person, run.merchantId, circuit), 'FORBIDDEN');
  return run;
}

/** How old a position may be that still tells where somebody is. */
export const freshFor = 180_000;

export function isSeen({ declaredOnline, position }: Driver, now: number): boolean {
  // A position exactly 180 seconds old still counts; one millisecond more and it doesn't.
  return declaredOnline && position !== null && now - position.at <= freshFor;
}

function begin(command: OnRun) {
  const run = own(command);
  const { circuit } = command;
  if (run.state === 'in_transit') return {};
  need(run.state === 'pending', 'DELIVERY_STATE_CONFLICT');
  // Looked up by the run's driver and not by who asks, since the store may start it for them.
  const driver = activeDriver(run.driverUserId, run.merchantId, circuit);
  need(driver, 'DRIVER_NOT_READY');
  // Pay by the kilometre depends on the way travelled, so such a run can't start without a fresh
  // position.
  need(run.pay?.mode !== 'per_km' || isSeen(driver, circuit.now()), 'GPS_REQUIRED');
  // Noted before the start, so the way begins where the driver stands.
  if (driver.position) noteStep(run, driver.position);
  start(run, circuit);
  tellStore(run, 'delivery_start', `${driver.name} è in viaggio`, circuit);
  return {};
}

function cash(command: OnRun) {
  const run = own(command);
  if (run.cashCollectedAt) return {};
  need(run.state === 'in_transit' && run.paymentMode === 'cash', 'DELIVERY_STATE_CONFLICT');
  takeMoney(run, command.circuit);
  tellStore(run, 'delivery_paid', 'Il cliente ha pagato in contanti', command.circuit);
  return {};
}

function complete(command: OnRun) {
  const run = own(command);
  if (run.state === 'delivered') return {};
  need(run.state === 'in_transit', 'DELIVERY_STATE_CONFLICT');
  need(isCustomerPaid(run), 'DELIVERY_PAYMENT_REQUIRED');
  // A distance known from the ticket is kept; otherwise the positions give it. This must come
  // before the payout check, which may depend on it.
  run.oneWayMeters ??= measuredMeters(run, command.circuit);
  need(payoutOf(run) !== null, 'DELIVERY_DISTANCE_REQUIRED');
  deliver(run, command.circuit);
  tellStore(run, 'delivery_complete', 'Consegna completata', command.circuit);
  return {};
}

function assign(command: Command<{ deliveryId: string; driverUserId: string }>) {
  const run = runOf(command);
  const { person, body, circuit } = command;
  need(operates(person, run.merchantId, circuit), 'FORBIDDEN');
  const driver = activeDriver(body.driverUserId, run.merchantId, circuit);
  need(driver, 'DRIVER_NOT_READY');
  // Giving the run to the driver who has it announces nothing again. Another driver may still take
  // it over while it is pending.
  if (run.driverUserId === driver.userId) return {};
  need(run.state === 'pending', 'DELIVERY_STATE_CONFLICT');
  give(run, driver);
  announce(run, circuit);
  return {};
}

type Pay = { merchantId: string; deliveryId: string; paid: boolean };

/** The store notes that it paid the driver, or that it did not. Coming in time is rewarded with the pay, once. */
function notePay(command: Command<Pay>) {
  needManager(command);
  const { body, circuit } = command;
  const run = runsAt(body.merchantId, circuit).find(({ id }) => id === body.deliveryId);
  need(run, 'DELIVERY_NOT_FOUND');
  need(run.state === 'delivered' && payoutOf(run) !== null, 'DELIVERY_STATE_CONFLICT');
  // Taking the payment back clears the date but leaves a reward already booked.
  if (!body.paid) run.paidAt = null;
  else if (run.paidAt === null) {
    run.paidAt = circuit.now();
    reward(run, command);
    tellDriver(run, 'delivery_paid', 'Compenso pagato', circuit);
  }
  return {};
}

function reward(run: Run, { circuit }: Command): void {
  const points = scoreOf(run) ?? 0;
  const driver = activeDriver(run.driverUserId, run.merchantId, circuit);
  const member = memberById(driver?.memberId ?? null, circuit);
  // Paid, unpaid and paid again comes here twice; the reward on the run stops a second booking. A
  // missing score counts as 0, and so falls under the 50 points needed.
  if (run.reward || points < 50 || !member) return;
  run.reward = { id: crypto.randomUUID(), points };
  const merchantName = circuit.stores.find(({ id }) => id === run.merchantId)?.name ?? '';
  const description = 'Premio puntualità';
  // Booked for the driver as a member, not for the customer.
  bookEntry(member, { kind: 'cashback', points: BigInt(points), merchantName, description }, circuit);
}
