import { type EmployeeCommand, validateEmployeeCommand } from '#/roles/employeeCommands';
import { parseEmployeeActivationQr } from '#/roles/employeeQr';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { mistaken, nextKey, once, spendKey } from '../machine/commands';
import type { Person } from '../town/people';
import {
  type Activation,
  baseOf,
  bindingOf,
  managedStores,
  newProfile,
  openSession,
  type Profile,
  staffOf,
} from '../town/staff';
import type { Store } from '../town/stores';

const capabilities = {
  personalClock: false,
  rulesAcceptance: false,
  scheduling: false,
  rewards: false,
  moneyTransfer: false,
  notificationDelivery: false,
};

/** The people of the stores: a person's own applications, and the staff for whoever runs a store. */
export const employeeLifecycle: Resource = {
  paths: ['/api/mobile/v1/employee-lifecycle'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { person, body } = call;
    if (!person) return null;
    const refusal = mistaken(call);
    if (refusal) return refusal;
    if (body.action === 'context') return { body: context(person, circuit) };
    if (body.action === 'employeeQrPreview') return scanned(person, body.qr, circuit);

    const store = circuit.stores.find(({ id }) => id === body.merchantId);
    if (!store) return refuse(404, 'EMPLOYEE_STORE_NOT_AVAILABLE');
    const own = body.action === 'applyEmployee';
    if (!own && !managedStores(person, circuit).includes(store)) return refuse(403, 'EMPLOYEE_FORBIDDEN');
    if (body.action === 'employeeRoster') return { body: roster(person, store, circuit) };
    if (body.action === 'employeeAccountPreview') return account(person, store, body.accountId, circuit);

    let command: EmployeeCommand;
    try {
      command = validateEmployeeCommand(body);
    } catch {
      return refuse(400, 'INVALID_EMPLOYEE_COMMAND');
    }
    return once(call, circuit, () => {
      const outcome = perform(command, person, circuit);
      return typeof outcome === 'string' ? refuse(409, outcome) : receipt(command, person, outcome);
    });
  },
};

function context(person: Person, circuit: Circuit) {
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

function registration({ userId }: Person, store: Store, circuit: Circuit) {
  const { profiles, activations } = staffOf(circuit);
  const profile = profiles.find(({ merchantId, ...one }) => merchantId === store.id && one.userId === userId);
  const activation = activations.findLast(
    ({ merchantId, accountId }) => merchantId === store.id && accountId === userId,
  );
  const asked = activation && activation.status !== 'approved' ? activation.status : 'none';
  const status = profile?.status ?? asked;
  return {
    merchantId: store.id,
    merchantName: store.name,
    profile: profile ? profileView(profile) : null,
    activation: activation ? activationView(activation) : null,
    status,
    canApply: status === 'none',
    expectedRevision: '0',
    expectedBase: '',
    expectedBinding: '',
    requestKey: nextKey(circuit, `application ${userId} ${store.id}`),
  };
}

function profileView(profile: Profile) {
  const { rulesAcceptedAt, sessions, revision, ...shown } = profile;
  const present = openSession(profile) !== null;
  return {
    ...shown,
    revision: String(revision),
    base: baseOf(profile),
    expectedBinding: bindingOf(profile),
    present,
    openWork: present,
    lastActivityAt: sessions.at(-1)?.clockOut ?? sessions.at(-1)?.clockIn ?? null,
    allowedActions: profileActions(profile),
  };
}

function profileActions({ status, provenance, userId }: Profile): string[] {
  if (status === 'pending_approval' && provenance === 'imported') return ['reviewImportedEmployee'];
  if (status !== 'active' && status !== 'on_leave') return ['updateEmployee'];
  return ['updateEmployee', ...(userId ? [] : ['bindEmployee']), 'archiveEmployee'];
}

function activationView({ revision, ...activation }: Activation) {
  return {
    ...activation,
    revision: String(revision),
    allowedActions: activation.status === 'pending_approval' ? ['approve', 'reject'] : [],
  };
}

function roster(person: Person, { id, name }: Store, circuit: Circuit) {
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

function scanned(person: Person, qr: unknown, circuit: Circuit): Reply {
  let storeId: string;
  try {
    storeId = parseEmployeeActivationQr(qr).storeId;
  } catch {
    return refuse(400, 'INVALID_EMPLOYEE_QR');
  }
  const store = circuit.stores.find(({ id }) => id === storeId);
  if (!store) return refuse(404, 'EMPLOYEE_STORE_NOT_AVAILABLE');
  return {
    body: {
      actorId: person.userId,
      merchantId: store.id,
      storeId,
      merchantName: store.name,
      registration: registration(person, store, circuit),
      capabilities,
    },
  };
}

function account(person: Person, store: Store, accountId: string, circuit: Circuit): Reply {
  const found = circuit.people.find(({ linked, userId }) => linked && userId === accountId);
  if (!found) return refuse(404, 'EMPLOYEE_ACCOUNT_UNAVAILABLE');
  return {
    body: { actorId: person.userId, merchantId: store.id, accountId, displayName: found.name },
  };
}

type Outcome = { status: string; revision: number; profileId: string | null; activationId: string | null };

/** Gives what became of the profile or the request, or the code of a refusal. */
function perform(command: EmployeeCommand, person: Person, circuit: Circuit): Outcome | string {
  if (command.action === 'createEmployee') return create(command, circuit);
  if (command.action === 'applyEmployee') return apply(command, person, circuit);
  if (command.action === 'reviewEmployee') return review(command, circuit);

  const profile = staffOf(circuit).profiles.find(({ profileId }) => profileId === command.profileId);
  if (profile?.merchantId !== command.merchantId) return 'EMPLOYEE_NOT_FOUND';
  const stale = outdated(command, profile);
  if (stale) return stale;
  if (!profileActions(profile).includes(command.action)) return 'EMPLOYEE_STATE_CONFLICT';

  switch (command.action) {
    case 'updateEmployee':
      return change(profile, command.fields);
    case 'bindEmployee':
      return bind(profile, command.accountId, circuit);
    case 'archiveEmployee':
      return openSession(profile) ? 'EMPLOYEE_HAS_OPEN_WORK' : change(profile, { status: 'inactive' });
    case 'reviewImportedEmployee':
      return command.decision === 'approve'
        ? bind(profile, command.accountId, circuit)
        : change(profile, { status: 'rejected' });
  }
}

function outdated(
  command: { expectedRevision: string; expectedBase: string; expectedBinding: string },
  profile: Profile,
): string | null {
  if (command.expectedBinding !== bindingOf(profile)) return 'EMPLOYEE_BINDING_CHANGED';
  if (command.expectedBase !== baseOf(profile)) return 'EMPLOYEE_BASE_CHANGED';
  return command.expectedRevision === String(profile.revision) ? null : 'EMPLOYEE_REVISION_CONFLICT';
}

function change(profile: Profile, changes: Partial<Profile>): Outcome {
  Object.assign(profile, changes, { revision: profile.revision + 1, requestKey: crypto.randomUUID() });
  const { profileId, status, revision } = profile;
  return { status, revision, profileId, activationId: null };
}

function bind(profile: Profile, accountId: string, circuit: Circuit): Outcome | string {
  const known = circuit.people.some(({ linked, userId }) => linked && userId === accountId);
  if (!known) return 'EMPLOYEE_ACCOUNT_UNAVAILABLE';
  if (worksAt(profile.merchantId, accountId, circuit)) return 'EMPLOYEE_ACCOUNT_CONFLICT';
  return change(profile, { userId: accountId, status: 'active', roleEnabled: true });
}

function worksAt(merchantId: string, accountId: string, circuit: Circuit): boolean {
  return staffOf(circuit).profiles.some(
    (profile) => profile.merchantId === merchantId && profile.userId === accountId,
  );
}

function create(
  { merchantId, fields }: Extract<EmployeeCommand, { action: 'createEmployee' }>,
  circuit: Circuit,
): Outcome {
  spendKey(circuit, `new employee ${merchantId}`);
  return hire(newProfile(merchantId, fields), circuit);
}

function hire(profile: Profile, circuit: Circuit): Outcome {
  staffOf(circuit).profiles.push(profile);
  return change(profile, {});
}

function apply(
  { merchantId, storeId }: Extract<EmployeeCommand, { action: 'applyEmployee' }>,
  person: Person,
  circuit: Circuit,
): Outcome | string {
  const store = circuit.stores.find(({ id }) => id === merchantId && id === storeId);
  if (!store) return 'EMPLOYEE_STORE_NOT_AVAILABLE';
  if (!registration(person, store, circuit).canApply) return 'EMPLOYEE_STATE_CONFLICT';

  const activation: Activation = {
    activationId: crypto.randomUUID(),
    merchantId,
    accountId: person.userId,
    displayName: person.name,
    profileId: null,
    status: 'pending_approval',
    revision: 0,
    requestedAt: new Date(circuit.now()).toISOString(),
    reviewedAt: null,
    rejectionReason: null,
    requestKey: crypto.randomUUID(),
  };
  staffOf(circuit).activations.push(activation);
  spendKey(circuit, `application ${person.userId} ${merchantId}`);
  const { status, revision, activationId } = activation;
  return { status, revision, profileId: null, activationId };
}

function review(
  command: Extract<EmployeeCommand, { action: 'reviewEmployee' }>,
  circuit: Circuit,
): Outcome | string {
  const activation = staffOf(circuit).activations.find(
    ({ activationId, accountId }) => activationId === command.activationId && accountId === command.accountId,
  );
  if (activation?.merchantId !== command.merchantId) return 'EMPLOYEE_NOT_FOUND';
  const open = activation.status === 'pending_approval';
  if (!open || command.expectedRevision !== String(activation.revision)) return 'EMPLOYEE_ACTIVATION_CHANGED';

  if (command.decision === 'reject') {
    return close(activation, { status: 'rejected', rejectionReason: command.rejectionReason }, circuit);
  }
  const hired = 'profileId' in command ? taken(command, circuit) : newcomer(activation, circuit);
  if (typeof hired === 'string') return hired;
  return close(activation, { status: 'approved', profileId: hired.profileId }, circuit);
}

/** The request belongs to somebody whom the store already has in its staff. */
function taken(
  command: {
    merchantId: string;
    profileId: string;
    accountId: string;
    expectedBase: string;
    expectedBinding: string;
  },
  circuit: Circuit,
): Outcome | string {
  const profile = staffOf(circuit).profiles.find(({ profileId }) => profileId === command.profileId);
  if (profile?.merchantId !== command.merchantId) return 'EMPLOYEE_NOT_FOUND';
  if (profile.userId) return 'EMPLOYEE_ALREADY_BOUND';
  const stale = outdated({ ...command, expectedRevision: String(profile.revision) }, profile);
  return stale ?? change(profile, { userId: command.accountId, status: 'active' });
}

function newcomer({ merchantId, accountId, displayName }: Activation, circuit: Circuit): Outcome | string {
  if (worksAt(merchantId, accountId, circuit)) return 'EMPLOYEE_ACCOUNT_CONFLICT';
  return hire(newProfile(merchantId, { userId: accountId, displayName }), circuit);
}

function close(activation: Activation, changes: Partial<Activation>, circuit: Circuit): Outcome {
  Object.assign(activation, changes, {
    revision: activation.revision + 1,
    reviewedAt: new Date(circuit.now()).toISOString(),
    requestKey: crypto.randomUUID(),
  });
  const { status, revision, profileId, activationId } = activation;
  return { status, revision, profileId, activationId };
}

function receipt(command: EmployeeCommand, person: Person, outcome: Outcome): Reply {
  const { action, merchantId, requestKey } = command;
  const imported = action === 'reviewImportedEmployee' ? { origin: 'imported' } : {};
  return {
    body: {
      saved: true,
      actorId: person.userId,
      merchantId,
      action,
      requestKey,
      ...outcome,
      revision: String(outcome.revision),
      ...imported,
    },
  };
}
