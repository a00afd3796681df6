/*
 * Opens the delivery area for stores and decides on their drivers: who may work where, the roster
 * page by page, and approving, rejecting or removing somebody. The roster offers the decisions
 * that a driver's status allows, and decide holds the answer to the same list, after checking that
 * the driver is still as the manager saw them. The employees' operations are spread into the same
 * area.
 */
import { type DriverDecision, driverLifecycleCommand } from '#/roles/driverCommands';
import type { Circuit } from '../machine/call';
import { type Command, commandArea, nextKey, once } from '../machine/commandArea';
import { need, needSound } from '../machine/refusal';
import { bindingOf, changed, type Driver, drivenStores, driversOf, driverView } from '../town/drivers';
import { managedStores, operatedStores } from '../town/staff';
import type { Store } from '../town/stores';
import { operations } from './employeeOperations';
import { deliveryQueue } from './shop/deliveries';
import { tellWorker } from './teamNews';

/** The stores whose deliveries somebody works, their people and their day, and their drivers. */
export const delivery = commandArea('delivery', {
  context,
  driverRoster: roster,
  driverLifecycle: once(decide),
  ...operations,
  queue: (command: Command<{ merchantId: string }>) => {
    const stores = operatedStores(command.person, command.circuit);
    // The store must be among those the person operates, checked before its queue is read.
    need(
      stores.some(({ id }) => id === command.body.merchantId),
      'FORBIDDEN',
    );
    return deliveryQueue(command);
  },
});

function needManager({ person, body, circuit }: Command<{ merchantId: string }>): void {
  need(
    managedStores(person, circuit).some(({ id }) => id === body.merchantId),
    'FORBIDDEN',
  );
}

function context({ person, circuit }: Command) {
  const operated = operatedStores(person, circuit);
  // Driving for a store puts it among merchants, but not among operationsMerchants, which come
  // from operated alone.
  const served = [...operated, ...drivenStores(person, circuit)];
  return {
    actorId: person.userId,
    requestKey: nextKey(circuit, `delivery ${person.userId}`),
    merchants: named(served, circuit),
    operationsMerchants: named(operated, circuit),
    ticketAI: true,
    deliveryProof: true,
  };
}

function named(stores: Store[], circuit: Circuit) {
  // Goes through the circuit's stores, so the result has their order and no store twice, even one
  // both operated and driven for.
  return circuit.stores.filter((store) => stores.includes(store)).map(({ id, name }) => ({ id, name }));
}

function roster(command: Command<{ merchantId: string; limit: number; cursor?: string }>) {
  needManager(command);
  const { person, body, circuit } = command;
  const { merchantId, limit, cursor } = body;
  const drivers = driversOf(circuit).filter((driver) => driver.merchantId === merchantId);
  // The cursor is an offset written as text. With 45 drivers and a limit of 20 the pages start at
  // 0, 20 and 40; the last reaches 60, past the end, and gives null.
  const from = Number(cursor ?? 0);
  const to = from + limit;
  const complete = to >= drivers.length;
  return {
    actorId: person.userId,
    merchantId,
    enabled: true,
    drivers: drivers.slice(from, to).map((driver) => driverView(driver, decisions(driver))),
    complete,
    nextCursor: complete ? null : String(to),
  };
}

function decisions({ status, userId }: Driver): string[] {
  // Without an account there is no user id for decide to find the driver by, so nothing is
  // offered.
  if (!userId) return [];
  if (status === 'pending') return ['approve', 'reject'];
  return status === 'approved' ? ['remove'] : [];
}

const outcomes = { approve: 'approved', reject: 'rejected', remove: 'removed' } as const;

const news = {
  approve: 'Sei tra i driver del punto vendita',
  reject: 'Candidatura driver non accolta',
  remove: 'Non sei più tra i driver del punto vendita',
};

function decide(command: Command<DriverDecision>) {
  needManager(command);
  const { body, circuit } = command;
  // Runs the app's own command builder over the body for its checks; what it returns is not used.
  needSound(() => driverLifecycleCommand(body, true));
  const { merchantId, driverUserId, decision } = body;
  const driver = driversOf(circuit).find(
    (candidate) => candidate.merchantId === merchantId && candidate.userId === driverUserId,
  );
  need(driver, 'DRIVER_ROSTER_CHANGED');
  // The binding and the revision must be those the manager saw, so a decision taken on an outdated
  // roster is refused before anything changes.
  need(body.expectedBinding === bindingOf(driver), 'DRIVER_BINDING_CHANGED');
  need(body.expectedRevision === driver.revision, 'DRIVER_LIFECYCLE_CHANGED');
  need(decisions(driver).includes(decision), 'DRIVER_STATE_CONFLICT');

  // Comes before the reply, which reads the revision and status from the changed driver.
  changed(driver, { status: outcomes[decision], declaredOnline: false });
  tellWorker(driver, news[decision], circuit);
  return {
    merchantId,
    userId: driverUserId,
    requestKey: body.requestKey,
    action: decision,
    revision: driver.revision,
    declaredOnline: false,
    applicationSubmitted: false,
    status: driver.status,
  };
}
