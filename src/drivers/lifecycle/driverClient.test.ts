/*
 * Tests the driver client from the call down to the checked reply. Most tests sign people in to a
 * simulated circuit and let a member and an owner act on the same store. The receipt test puts a
 * prepared answer in place of `fetch`, to show which replies are refused. Status or roster is read
 * before each command sent to the circuit, because the command has to carry the key and revision
 * found there.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria, restaurant } from '#dev/circuit/town/stores';
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  type DriverScope,
  readDriverContext,
  readDriverRoster,
  readDriverStatus,
  sendDriverCommand,
  validateDriverPending,
} from './driverClient';
import type { DriverCommand } from './driverCommands';
import { driverMessage } from './driverMessages';
import { driverContext, driverRoster, validDriverView } from './driverRecords';

/**
 * Each call makes a circuit of its own unless one is passed; two people who are to see each
 * other's changes must share it.
 */
function signIn(name: string, { circuit = createCircuit(), merchantId = pizzeria.id, manager = false } = {}) {
  const { origin, actorId, getToken } = signedIn(circuit, name);
  return { circuit, getToken, scope: { origin, actorId, merchantId, manager } satisfies DriverScope };
}

test('a member applies, and the owner approves and removes the driver', async () => {
  const member = signIn('Giulia Ferrari');
  // The owner joins the member's circuit, otherwise the application would not be in the roster.
  const owner = signIn('Marco Esposito', { circuit: member.circuit, manager: true });
  const { merchantId } = member.scope;

  const { requestKey, revision } = await readDriverStatus(member.scope, member.getToken);
  const application = { merchantId, requestKey, expectedRevision: revision } as const;
  const sent = { action: 'apply', vehicleType: 'bici', ...application } as const;
  const receipt = await sendDriverCommand(member.scope, member.getToken, sent);
  expect(receipt).toMatchObject({ action: 'apply', status: 'pending', applicationSubmitted: true });

  for (const [decision, status] of [
    ['approve', 'approved'],
    ['remove', 'removed'],
  ] as const) {
    // Read anew for each decision, since the binding, key and revision of the command must be
    // those that hold after the decision before.
    const { drivers } = await readDriverRoster(owner.scope, owner.getToken);
    const driver = drivers.find(({ userId }) => userId === member.scope.actorId);
    // Also narrows the type: a roster entry may lack a user id, and the command needs one.
    if (!driver?.userId) throw new Error('The driver is not in the roster.');
    const command = {
      action: 'driverLifecycle',
      decision,
      merchantId,
      driverUserId: driver.userId,
      expectedBinding: driver.expectedBinding,
      requestKey: driver.requestKey,
      expectedRevision: driver.revision,
    } as const;
    await expect(sendDriverCommand(owner.scope, owner.getToken, command)).resolves.toMatchObject({ status });
  }
  const { registrations } = await readDriverContext(member.scope.origin, member.getToken);
  // Removal is not final: the member may apply again.
  expect(registrations).toMatchObject([{ status: 'removed', allowedActions: ['apply'] }]);
});

test('imported preferences hold a driver back until they are looked through', async () => {
  const { scope, getToken } = signIn('Karim Benali', { merchantId: restaurant.id });
  const goOnline = async () => {
    const { merchantId, requestKey, revision } = await readDriverStatus(scope, getToken);
    const command = { merchantId, requestKey, expectedRevision: revision };
    return sendDriverCommand(scope, getToken, { action: 'setOnline', declaredOnline: true, ...command });
  };
  // The failure is caught as a value, so that the message a driver would read can be checked.
  const refused = await goOnline().catch((error) => error);
  expect(driverMessage(refused)).toMatch(/^Le preferenze importate/);

  // The preferences go back just as they were read; saving them is what lifts the hold, and no
  // change is needed.
  const { merchantId, requestKey, revision, preferences } = await readDriverStatus(scope, getToken);
  if (!preferences) throw new Error('The driver has no preferences.');
  const command = { merchantId, requestKey, expectedRevision: revision };
  await sendDriverCommand(scope, getToken, { action: 'preferences', preferences, ...command });
  await expect(goOnline()).resolves.toMatchObject({ declaredOnline: true });
});

test('replies are taken whole or not at all', async () => {
  const driver = signIn('Karim Benali');
  const context = await readDriverContext(driver.scope.origin, driver.getToken);
  const owner = signIn('Marco Esposito', { circuit: driver.circuit, manager: true });
  const roster = await readDriverRoster(owner.scope, owner.getToken);
  expect(failuresOnMutations(context, driverContext)).toEqual([]);
  expect(failuresOnMutations(roster, driverRoster)).toEqual([]);

  const [view] = context.registrations;
  // Takes one capability out, so that the first wrong context lacks a required key.
  const { preferencesSaved: _missing, ...capabilities } = context.capabilities;
  const wrongContexts = [
    { ...context, capabilities },
    { ...context, capabilities: { ...context.capabilities, gpsTracking: true } },
    { ...context, applyReason: 'BLOCKED' },
    { ...context, registrations: [{ ...view, userId: null }] },
    { ...context, registrations: [{ ...view, liveLocationFresh: true }] },
  ];
  for (const wrong of wrongContexts) expect(driverContext(wrong)).toBe(false);
  // `driverRoster` is told no scope, so the refusal shows that it compares the store's id with the
  // rest of the roster.
  expect(driverRoster({ ...roster, merchantId: restaurant.id })).toBe(false);
  // A roster with more pages to come is valid as long as it brings a cursor.
  expect(driverRoster({ ...roster, complete: false, nextCursor: '50' })).toBe(true);
  // The form of an id allows capitals; whether it is the right store is compared elsewhere, to the
  // letter.
  expect(validDriverView({ ...view, merchantId: pizzeria.id.toUpperCase() })).toBe(true);
  expect(validDriverView({ ...view, preferences: { ...view?.preferences, extra: 1 } })).toBe(false);
});

// Each row changes one field of a good receipt. An approval must name the decision, not
// `driverLifecycle`, and the driver decided on; revision 6 fails because the command expected at
// least 7.
test.each([
  ['as asked', {}, true],
  ['with the command’s action', { action: 'driverLifecycle' }, false],
  ['about the manager', { userId: null }, false],
  ['without a status', { status: 'none' }, false],
  ['of an older revision', { revision: 6 }, false],
])('a receipt %s', async (_name, change, valid) => {
  const id = '3F6C1D52-8A0E-4B7F-9C35-51D2E8A4F701';
  const { scope, getToken } = signIn('Marco Esposito', { merchantId: id, manager: true });
  const command: DriverCommand = {
    action: 'driverLifecycle',
    decision: 'approve',
    merchantId: id,
    driverUserId: id,
    expectedBinding: 'x',
    requestKey: id,
    expectedRevision: 7,
  };
  const receipt = {
    merchantId: id,
    userId: id,
    requestKey: id,
    action: 'approve',
    revision: 7,
    declaredOnline: false,
    applicationSubmitted: false,
    status: 'approved',
    ...change,
  };
  // Answers every request with the prepared receipt, so only the check of the reply decides. A new
  // `Response` is made each time, as a body can be read only once.
  globalThis.fetch = async () => new Response(JSON.stringify(receipt));
  const answer = sendDriverCommand(scope, getToken, command);
  if (valid) await expect(answer).resolves.toEqual(receipt);
  else await expect(answer).rejects.toThrow('INVALID_DRIVER_RESPONSE');
});

test('a kept command belongs to one store, to the letter, and one side', () => {
  const merchantId = pizzeria.id;
  const command = { action: 'setOnline', declaredOnline: true, merchantId, requestKey: merchantId };
  const kept = { ...command, expectedRevision: 1 };
  // `toBe` asks for the very same object: a kept command is checked and never rebuilt.
  expect(validateDriverPending(kept, { merchantId, manager: false })).toBe(kept);
  // The first scope fails because `setOnline` is no manager's command, the second because the ids
  // differ in their capitals. Both end in the same failure.
  for (const scope of [
    { merchantId, manager: true },
    { merchantId: merchantId.toUpperCase(), manager: false },
  ]) {
    expect(() => validateDriverPending(kept, scope)).toThrow('INVALID_SAVED_COMMAND');
  }
  expect(() => validateDriverPending(null, { merchantId, manager: false })).toThrow('INVALID_SAVED_COMMAND');
});
