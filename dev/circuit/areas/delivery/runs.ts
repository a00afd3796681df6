import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Run } from '../../town/deliveries';
import { activeDriver } from '../../town/drivers';
import type { Person } from '../../town/people';
import { managedStores, operatedStores } from '../../town/staff';
import type { Order } from '../shop/order';
import { ordersOf } from '../shop/orders';
import { firstRuns } from './firstRuns';

const ticketRunsOf = (circuit: Circuit) => circuit.state('ticket runs', () => firstRuns(circuit));

/** Every way that a driver goes: for the shop's orders and for tickets from outside. */
export function runsOf(circuit: Circuit): Run[] {
  const ordered = ordersOf(circuit).flatMap(({ delivery }) => delivery ?? []);
  return [...ticketRunsOf(circuit), ...ordered];
}

/** The runs of one store, the newest first. */
export function runsAt(merchantId: string, circuit: Circuit): Run[] {
  return runsOf(circuit)
    .filter((run) => run.merchantId === merchantId)
    .sort((one, other) => other.createdAt - one.createdAt);
}

/** Whether anybody has looked at orders or deliveries yet: before, nothing goes on with them. */
export function hasRuns(circuit: Circuit): boolean {
  return circuit.has('shop orders') || circuit.has('ticket runs');
}

export function addRun(run: Run, circuit: Circuit): void {
  ticketRunsOf(circuit).unshift(run);
}

export function orderOf(run: Run, circuit: Circuit): Order | undefined {
  return ordersOf(circuit).find(({ delivery }) => delivery === run);
}

/** What is asked about one store. */
export type AtStore<Body = object> = Command<Body & { merchantId: string }>;

/** Who works at a store gives its runs to drivers, and follows them. */
export function operates(person: Person, merchantId: string, circuit: Circuit): boolean {
  return operatedStores(person, circuit).some(({ id }) => id === merchantId);
}

/** Who runs a store decides about its drivers and their money. */
export function manages(person: Person, merchantId: string, circuit: Circuit): boolean {
  return managedStores(person, circuit).some(({ id }) => id === merchantId);
}

export function needOperator({ person, body, circuit }: AtStore): void {
  need(operates(person, body.merchantId, circuit), 'FORBIDDEN');
}

export function needManager({ person, body, circuit }: AtStore): void {
  need(manages(person, body.merchantId, circuit), 'FORBIDDEN');
}

/** Drivers see what is theirs, and what is free. */
export function isFor(userId: string, { driverUserId }: Run): boolean {
  return driverUserId === null || driverUserId === userId;
}

export type OnRun = Command<{ deliveryId: string }>;

/** The run that a command names, whoever may see it. */
export function namedRun({ body, circuit }: OnRun): Run {
  const run = runsOf(circuit).find(({ id }) => id === String(body.deliveryId).toLowerCase());
  need(run, 'DELIVERY_NOT_FOUND');
  return run;
}

/** The same for its store and for the drivers that it concerns. */
export function runOf(command: OnRun): Run {
  const run = namedRun(command);
  const { person, circuit } = command;
  const { userId } = person;
  const drives = activeDriver(userId, run.merchantId, circuit) && isFor(userId, run);
  need(drives || operates(person, run.merchantId, circuit), 'FORBIDDEN');
  return run;
}
