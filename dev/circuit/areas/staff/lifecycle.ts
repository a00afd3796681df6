import { type EmployeeCommand, validateEmployeeCommand } from '#/staff/lifecycle/employeeCommands';
import { parseEmployeeActivationQr } from '#/staff/lifecycle/employeeQr';
import { type Command, commandArea, nextKey, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { managedStores, staffOf } from '../../town/staff';
import type { Store } from '../../town/stores';
import { activationView, profileView, registration } from './registrations';
import { apply, changeProfile, create, type Outcome, review, type Sent } from './staffChanges';

const capabilities = {
  personalClock: false,
  rulesAcceptance: false,
  scheduling: false,
  rewards: false,
  moneyTransfer: false,
  notificationDelivery: false,
};

/** The people of the stores: a person's own applications, and the staff for whoever runs a store. */
export const employeeLifecycle = commandArea('employee-lifecycle', {
  context,
  employeeQrPreview: scanned,
  applyEmployee: change(apply),
  employeeRoster: roster,
  employeeAccountPreview: account,
  createEmployee: change(create),
  reviewEmployee: change(review),
  updateEmployee: change(changeProfile),
  bindEmployee: change(changeProfile),
  archiveEmployee: change(changeProfile),
  reviewImportedEmployee: change(changeProfile),
});

/** The store that a command is about, for whoever runs it. */
function ownStore({ person, body, circuit }: Command<{ merchantId: string }>): Store {
  const store = circuit.stores.find(({ id }) => id === body.merchantId);
  need(store, 'EMPLOYEE_STORE_NOT_AVAILABLE');
  need(managedStores(person, circuit).includes(store), 'EMPLOYEE_FORBIDDEN');
  return store;
}

function context({ person, circuit }: Command) {
  const known = circuit.stores.map((store) => registration(person, store, circuit));
  return {
    actorId: person.userId,
    peopleAvailable: true,
    peopleWritable: true,
    reason: null,
    peopleMerchants: managedStores(person, circuit).map(({ id, name }) => ({
      id,
      public_name: name,
      canManagePeople: true,
    })),
    registrations: known.filter(({ status }) => status !== 'none'),
    capabilities,
  };
}

function roster(command: Command<{ merchantId: string }>) {
  const { person, circuit } = command;
  const { id, name } = ownStore(command);
  const { profiles, activations } = staffOf(circuit);
  return {
    actorId: person.userId,
    merchantId: id,
    merchantName: name,
    writable: true,
    complete: true,
    profiles: profiles.filter(({ merchantId }) => merchantId === id).map(profileView),
    activations: activations.filter(({ merchantId }) => merchantId === id).map(activationView),
    activationQr: JSON.stringify({ type: 'employee_activation', punto_vendita_id: id }),
    requestKey: nextKey(circuit, `new employee ${id}`),
    capabilities,
  };
}

function scanned({ person, body, circuit }: Command<{ qr: unknown }>) {
  const { storeId } = needSound(() => parseEmployeeActivationQr(body.qr), 'INVALID_EMPLOYEE_QR');
  const store = circuit.stores.find(({ id }) => id === storeId);
  need(store, 'EMPLOYEE_STORE_NOT_AVAILABLE');
  return {
    actorId: person.userId,
    merchantId: store.id,
    storeId,
    merchantName: store.name,
    registration: registration(person, store, circuit),
    capabilities,
  };
}

function account(command: Command<{ merchantId: string; accountId: string }>) {
  const { person, body, circuit } = command;
  const { id: merchantId } = ownStore(command);
  const found = circuit.people.find(({ linked, userId }) => linked && userId === body.accountId);
  need(found, 'EMPLOYEE_ACCOUNT_UNAVAILABLE');
  return { actorId: person.userId, merchantId, accountId: found.userId, displayName: found.name };
}

/** A command about somebody's work, done once and confirmed by a receipt. */
function change<Action extends EmployeeCommand['action']>(perform: (command: Sent<Action>) => Outcome) {
  return once((command: Sent<Action>) => {
    const { person, body } = command;
    needSound(() => validateEmployeeCommand(body), 'INVALID_EMPLOYEE_COMMAND');
    if (body.action !== 'applyEmployee') ownStore(command);
    const { action, merchantId, requestKey } = body;
    const outcome = perform(command);
    return {
      saved: true,
      actorId: person.userId,
      merchantId,
      action,
      requestKey,
      ...outcome,
      revision: String(outcome.revision),
      ...(action === 'reviewImportedEmployee' && { origin: 'imported' }),
    };
  });
}
