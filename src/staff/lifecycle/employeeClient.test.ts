import { CashRequestError } from '#/core/requests/commands';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria } from '#dev/circuit/town/stores';
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  employeeAccountId,
  employeePendingCommand,
  previewEmployeeAccount,
  previewEmployeeQr,
  readEmployeeContext,
  readEmployeeRoster,
  sendEmployeeCommand,
} from './employeeClient';
import type { EmployeeCommand } from './employeeCommands';
import { employeeMessage, employeeRefused } from './employeeMessages';
import { confirms } from './employeeReceipt';
import { employeeContext, employeeQrPreview, employeeRoster } from './employeeRecords';

const id = (digit: number) => `${digit}f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701`;
const merchantId = pizzeria.id;

function signIn(name: string, circuit = createCircuit()) {
  const { origin, actorId, getToken } = signedIn(circuit, name);
  return { circuit, origin, actorId, getToken, scope: { origin, actorId, merchantId } };
}

test('a member asks to join a team, and the owner takes the person in', async () => {
  const member = signIn('Giulia Ferrari');
  const owner = signIn('Marco Esposito', member.circuit);
  const { activationQr } = await readEmployeeRoster(owner.scope, owner.getToken);

  const scanned = ` ${activationQr} `;
  const { registration, storeId } = await previewEmployeeQr(
    member.origin,
    member.getToken,
    member.actorId,
    scanned,
  );
  expect(member.circuit.requests.at(-1)?.text).toContain(JSON.stringify(scanned));
  const { expectedRevision, expectedBase, expectedBinding, requestKey } = registration;
  const mark = { merchantId, expectedRevision, expectedBase, expectedBinding, requestKey };
  const application = { action: 'applyEmployee', storeId, ...mark } as const;
  const self = { ...member.scope, mode: 'self' } as const;
  const receipt = await sendEmployeeCommand(self, member.getToken, application);
  expect(receipt.status).toBe('pending_approval');
  await expect(sendEmployeeCommand(self, member.getToken, application)).resolves.toEqual(receipt);

  const { activations } = await readEmployeeRoster(owner.scope, owner.getToken);
  const request = activations.find(({ accountId }) => accountId === member.actorId);
  if (!request) throw new Error('The request is not in the roster.');
  const approval = {
    action: 'reviewEmployee',
    decision: 'approve',
    confirmed: true,
    merchantId,
    activationId: request.activationId,
    accountId: request.accountId,
    expectedRevision: request.revision,
    requestKey: request.requestKey,
  } as const;
  await sendEmployeeCommand({ ...owner.scope, mode: 'manager' }, owner.getToken, approval);

  const { registrations } = await readEmployeeContext(member.origin, member.getToken, member.actorId);
  expect(registrations).toMatchObject([{ merchantName: pizzeria.name, status: 'active', canApply: false }]);
});

test('only who runs a store reads its staff', async () => {
  const { scope, getToken } = signIn('Luca Moretti');
  const refused = await readEmployeeRoster(scope, getToken).catch((error) => error);
  expect(refused).toBeInstanceOf(CashRequestError);
  expect(employeeRefused(refused)).toBe(true);
  expect(employeeMessage(refused)).toBe('Il permesso per gestire le persone non è più disponibile.');
});

test('replies are taken whole or not at all', async () => {
  const { origin, actorId, getToken, scope } = signIn('Marco Esposito');
  const context = await readEmployeeContext(origin, getToken);
  const roster = await readEmployeeRoster(scope, getToken);
  const preview = await previewEmployeeQr(origin, getToken, actorId, roster.activationQr ?? '');
  expect(failuresOnMutations(context, employeeContext)).toEqual([]);
  expect(failuresOnMutations(roster, employeeRoster)).toEqual([]);
  expect(failuresOnMutations(preview, employeeQrPreview)).toEqual([]);

  const [first, ...others] = context.peopleMerchants;
  const [profile] = roster.profiles;
  const { notificationDelivery: _missing, ...capabilities } = context.capabilities;
  const registration = { ...preview.registration, profile };
  const wrongContexts = [
    { ...context, peopleAvailable: false },
    { ...context, peopleMerchants: [first, first, ...others] },
    { ...context, actorId: actorId.toUpperCase() },
    { ...context, capabilities },
    { ...context, registrations: [registration] },
    { ...context, registrations: [{ ...preview.registration, expectedBase: 'a' }] },
  ];
  for (const wrong of wrongContexts) expect(employeeContext(wrong)).toBe(false);
  expect(employeeRoster({ ...roster, complete: false })).toBe(false);
  expect(employeeRoster({ ...roster, merchantId: id(1) })).toBe(false);
  expect(employeeQrPreview({ ...preview, merchantId: id(1) })).toBe(false);
});

test('a reply about somebody else is refused', async () => {
  const { origin, getToken } = signIn('Marco Esposito');
  const real = globalThis.fetch;
  globalThis.fetch = (url, init) =>
    real(url, { ...init, headers: { Authorization: new Headers(init?.headers).get('Authorization') ?? '' } });
  await expect(readEmployeeContext(origin, getToken, id(1))).rejects.toThrow('INVALID_EMPLOYEE_RESPONSE');
});

test('what the phone can tell by itself sends nothing', async () => {
  const { circuit, origin, actorId, getToken, scope } = signIn('Marco Esposito');
  for (const text of [' \n', 'x'.repeat(4097)]) {
    await expect(previewEmployeeQr(origin, getToken, actorId, text)).rejects.toThrow('INVALID_EMPLOYEE_QR');
  }
  const upper = actorId.toUpperCase();
  await expect(previewEmployeeAccount(scope, getToken, upper)).rejects.toThrow('EMPLOYEE_ACCOUNT_INVALID');
  expect(circuit.requests).toEqual([]);

  expect(employeeAccountId(` ZEFO:ACCOUNT:${upper}\n`)).toBe(actorId);
  expect(employeeAccountId(upper)).toBe(actorId);
  for (const text of [`zefo:account:${actorId}`, `ZEFO:ACCOUNT: ${actorId}`, '']) {
    expect(() => employeeAccountId(text)).toThrow('EMPLOYEE_ACCOUNT_INVALID');
  }
});

const command = { merchantId, requestKey: id(1), expectedRevision: '900719925474099300' };
const seen = { expectedBase: 'a'.repeat(64), expectedBinding: '' };
const create: EmployeeCommand = {
  ...command,
  action: 'createEmployee',
  expectedRevision: '0',
  fields: {
    displayName: 'Anna',
    email: '',
    phone: '',
    rateMinor: 0,
    expectedStart: '08:00',
    expectedEnd: '12:00',
  },
};
const archive: EmployeeCommand = {
  ...command,
  ...seen,
  action: 'archiveEmployee',
  profileId: id(2),
  confirmed: true,
};
const apply: EmployeeCommand = { ...command, ...seen, action: 'applyEmployee', storeId: 'vesuvio' };
const reviewImported: EmployeeCommand = {
  ...command,
  ...seen,
  action: 'reviewImportedEmployee',
  profileId: id(2),
  decision: 'reject',
  rejectionReason: 'no',
};
const review: EmployeeCommand = {
  ...command,
  action: 'reviewEmployee',
  activationId: id(3),
  accountId: id(4),
  decision: 'approve',
  confirmed: true,
};

test.each([
  ['a new person', create, { status: 'active', profileId: id(2) }, true],
  ['a new person without a profile', create, { status: 'active' }, false],
  ['a person put away', archive, { status: 'inactive', profileId: id(2) }, true],
  ['another person put away', archive, { status: 'inactive', profileId: id(3) }, false],
  ['a person still active', archive, { status: 'active', profileId: id(2) }, false],
  ['a request that waits', apply, { status: 'pending_approval', activationId: id(3) }, true],
  ['a request without a number', apply, { status: 'pending_approval' }, false],
  [
    'a turned down import',
    reviewImported,
    { status: 'rejected', profileId: id(2), origin: 'imported' },
    true,
  ],
  ['an import of no known origin', reviewImported, { status: 'rejected', profileId: id(2) }, false],
  ['an approval', review, { status: 'approved', activationId: id(3), profileId: id(2) }, true],
  ['an approval without a profile', review, { status: 'approved', activationId: id(3) }, false],
  [
    'an older revision',
    archive,
    { status: 'inactive', profileId: id(2), revision: '900719925474099299' },
    false,
  ],
  ['another key', archive, { status: 'inactive', profileId: id(2), requestKey: id(5) }, false],
  ['another store', archive, { status: 'inactive', profileId: id(2), merchantId: id(5) }, false],
  ['nothing saved', archive, { status: 'inactive', profileId: id(2), saved: false }, false],
])('a receipt of %s', (_name, sent, told, valid) => {
  const receipt = {
    saved: true,
    actorId: id(9),
    merchantId,
    action: sent.action,
    requestKey: sent.requestKey,
    revision: sent.expectedRevision,
    profileId: null,
    activationId: null,
    ...told,
  };
  expect(confirms(receipt, sent, { actorId: id(9), merchantId })).toBe(valid);
});

test('a kept command belongs to one store and one side', () => {
  expect(employeePendingCommand(apply, { merchantId, mode: 'self' })).toEqual(apply);
  const strangers = [
    [apply, { merchantId, mode: 'manager' }],
    [archive, { merchantId, mode: 'self' }],
    [archive, { merchantId: id(1), mode: 'manager' }],
  ] as const;
  for (const [kept, scope] of strangers) {
    expect(() => employeePendingCommand(kept, scope)).toThrow('INVALID_SAVED_COMMAND');
  }
});

test('only the service refuses for good', () => {
  expect(employeeRefused(new CashRequestError('IDEMPOTENCY_CONFLICT'))).toBe(true);
  expect(employeeRefused(new CashRequestError('SERVICE_UNAVAILABLE'))).toBe(false);
  expect(employeeRefused(new Error('INVALID_EMPLOYEE_COMMAND'))).toBe(false);
  expect(employeeMessage('constructor')).toBe(employeeMessage(new Error('RESULT_UNKNOWN')));
});
