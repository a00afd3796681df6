/*
 * Leads a person from asking for work at a store to a place on its staff, and handles later edits
 * of that staff. Profiles and activations are shared through staffOf: applying adds an activation,
 * and a review closes it, on approval together with a new or an existing profile. Changing
 * commands pass through change, which checks the body and the right to the store and returns a
 * receipt. Reads hand out revisions, bases and bindings; edits send them back, and are refused if
 * the data have moved on since.
 */
import { type EmployeeCommand, validateEmployeeCommand } from '#/roles/employeeCommands';
import { parseEmployeeActivationQr } from '#/roles/employeeQr';
import type { Circuit } from '../machine/call';
import { type Command, commandArea, nextKey, once } from '../machine/commandArea';
import { need, needSound } from '../machine/refusal';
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
import { tellManagers, tellWorker } from './teamNews';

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
  // The comparison is by identity, so managedStores has to return the very objects that
  // circuit.stores holds.
  need(managedStores(person, circuit).includes(store), 'EMPLOYEE_FORBIDDEN');
  return store;
}

function context({ person, circuit }: Command) {
  // Stores that the person has nothing to do with come out as 'none' and are filtered out below.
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
  // Of several requests for one store, the latest counts.
  const activation = activations.findLast(
    ({ merchantId, accountId }) => merchantId === store.id && accountId === userId,
  );
  // An approved request has done its work, and from then on the profile carries the status. A
  // pending or rejected one still speaks for itself, and keeps canApply false.
  const asked = activation && activation.status !== 'approved' ? activation.status : 'none';
  // A profile outweighs any request: somebody with an inactive profile is 'inactive' and can't
  // apply, even with an approved request behind it.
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
  // The sessions, the rights and the time of acceptance are taken out, so that the spread below
  // doesn't send them along. Of the sessions only the presence and the last activity remain: the
  // last clock-out, or the clock-in while the session is open.
  const { rulesAcceptedAt, rights, sessions, revision, ...shown } = profile;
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

/**
 * The roster shows this list and changeProfile checks against it, so a new action has to be added
 * here to be accepted. An imported profile must be reviewed before anything else. One that is
 * neither active nor on leave can only be updated, and binding is offered only while no account is
 * attached.
 */
function profileActions({ status, provenance, userId }: Profile): string[] {
  if (status === 'pending_approval' && provenance === 'imported') return ['reviewImportedEmployee'];
  if (status !== 'active' && status !== 'on_leave') return ['updateEmployee'];
  return ['updateEmployee', ...(userId ? [] : ['bindEmployee']), 'archiveEmployee'];
}

function activationView({ revision, ...activation }: Activation) {
  // Revisions go out as text, the form in which review compares them.
  return {
    ...activation,
    revision: String(revision),
    allowedActions: activation.status === 'pending_approval' ? ['approve', 'reject'] : [],
  };
}

function roster(command: Command<{ merchantId: string }>) {
  const { person, circuit } = command;
  // Refuses whoever doesn't run the store before any of its staff is read.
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
  // A text that can't be parsed is refused as a bad QR; one that parses but names an unknown store
  // gets its own refusal below.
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
  // The right to the store is checked first, so that only those who run it can look up a name by
  // account.
  const { id: merchantId } = ownStore(command);
  // Asks for a linked account, as bind does, so an account that passes here is not refused there
  // for being unknown.
  const found = circuit.people.find(({ linked, userId }) => linked && userId === body.accountId);
  need(found, 'EMPLOYEE_ACCOUNT_UNAVAILABLE');
  return { actorId: person.userId, merchantId, accountId: found.userId, displayName: found.name };
}

/**
 * Either id may be null: a saved profile has no activation to name, and a fresh application has no
 * profile. Closing a request with approval fills both.
 */
type Outcome = { status: string; revision: number; profileId: string | null; activationId: string | null };
type Sent<Action extends EmployeeCommand['action']> = Command<Extract<EmployeeCommand, { action: Action }>>;

/** A command about somebody's work, done once and confirmed by a receipt. */
function change<Action extends EmployeeCommand['action']>(perform: (command: Sent<Action>) => Outcome) {
  return once((command: Sent<Action>) => {
    const { person, body } = command;
    // The body is checked before anything else, because the steps below rely on its fields.
    needSound(() => validateEmployeeCommand(body), 'INVALID_EMPLOYEE_COMMAND');
    // Applicants don't run the store they apply to, so this one command goes without the check.
    if (body.action !== 'applyEmployee') ownStore(command);
    const { action, merchantId, requestKey } = body;
    const outcome = perform(command);
    // The revision stands after the spread outcome, so its text form replaces the number.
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

function changeProfile({
  body,
  circuit,
}: Sent<'updateEmployee' | 'bindEmployee' | 'archiveEmployee' | 'reviewImportedEmployee'>): Outcome {
  const profile = profileIn(body, circuit);
  // The binding and the base are compared before the revision, so a change of those gets its own,
  // more telling refusal.
  needCurrent(body, profile);
  need(body.expectedRevision === String(profile.revision), 'EMPLOYEE_REVISION_CONFLICT');
  // Checked against the profile as it is now: an archive command for a profile that is already
  // inactive ends here.
  need(profileActions(profile).includes(body.action), 'EMPLOYEE_STATE_CONFLICT');

  switch (body.action) {
    case 'updateEmployee':
      return save(profile, body.fields);
    case 'bindEmployee':
      return bind(profile, body.accountId, circuit);
    case 'archiveEmployee':
      // Clocking out is offered to active profiles only, so archiving somebody still at work would
      // leave the session open with no action to end it.
      need(!openSession(profile), 'EMPLOYEE_HAS_OPEN_WORK');
      return save(profile, { status: 'inactive' });
    case 'reviewImportedEmployee':
      // Approving an import also attaches an account, so it can fail like any other binding;
      // rejecting needs none.
      return body.decision === 'approve'
        ? bind(profile, body.accountId, circuit)
        : save(profile, { status: 'rejected' });
  }
}

function profileIn(about: { merchantId: string; profileId: string }, circuit: Circuit): Profile {
  const profile = staffOf(circuit).profiles.find(({ profileId }) => profileId === about.profileId);
  // An unknown profile and one from another store get the same refusal, so the reply doesn't tell
  // which it was.
  need(profile?.merchantId === about.merchantId, 'EMPLOYEE_NOT_FOUND');
  return profile;
}

/** Refuses what was decided on data that have changed since. */
function needCurrent(seen: { expectedBase: string; expectedBinding: string }, profile: Profile): void {
  need(seen.expectedBinding === bindingOf(profile), 'EMPLOYEE_BINDING_CHANGED');
  need(seen.expectedBase === baseOf(profile), 'EMPLOYEE_BASE_CHANGED');
}

function save(profile: Profile, changes: Partial<Profile>): Outcome {
  // The revision and the key come last, so they win over fields of the same name in the changes.
  // After going from 3 to 4, a command that still expects '3' is refused.
  Object.assign(profile, changes, { revision: profile.revision + 1, requestKey: crypto.randomUUID() });
  const { profileId, status, revision } = profile;
  return { status, revision, profileId, activationId: null };
}

function bind(profile: Profile, accountId: string, circuit: Circuit): Outcome {
  const isKnown = circuit.people.some(({ linked, userId }) => linked && userId === accountId);
  need(isKnown, 'EMPLOYEE_ACCOUNT_UNAVAILABLE');
  // Comes before the save, so a refused binding leaves the profile and its revision untouched.
  needFree(profile.merchantId, accountId, circuit);
  return save(profile, { userId: accountId, status: 'active', roleEnabled: true });
}

function needFree(merchantId: string, accountId: string, circuit: Circuit): void {
  // Profiles of any status count, inactive ones included, so an account doesn't get a second
  // profile at the same store.
  const worksThere = staffOf(circuit).profiles.some(
    (profile) => profile.merchantId === merchantId && profile.userId === accountId,
  );
  need(!worksThere, 'EMPLOYEE_ACCOUNT_CONFLICT');
}

function create({ body, circuit }: Sent<'createEmployee'>): Outcome {
  return hire(newProfile(body.merchantId, body.fields), circuit);
}

function hire(profile: Profile, circuit: Circuit): Outcome {
  staffOf(circuit).profiles.push(profile);
  // Saving without changes gives the new profile its next revision and key, and the same kind of
  // outcome as an edit.
  return save(profile, {});
}

function apply({ person, body, circuit }: Sent<'applyEmployee'>): Outcome {
  const { merchantId, storeId } = body;
  // Both ids in the body must name the same store; if they differ, none is found.
  const store = circuit.stores.find(({ id }) => id === merchantId && id === storeId);
  need(store, 'EMPLOYEE_STORE_NOT_AVAILABLE');
  // Worked out again from the current data. A second application while the first is pending finds
  // a status other than 'none' and is refused.
  need(registration(person, store, circuit).canApply, 'EMPLOYEE_STATE_CONFLICT');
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
  // Stored before the managers are told, so the news refers to a request that is already there.
  staffOf(circuit).activations.push(activation);
  tellManagers(activation, `${person.name} chiede di entrare nel team`, circuit);
  const { status, revision, activationId } = activation;
  return { status, revision, profileId: null, activationId };
}

function review({ body, circuit }: Sent<'reviewEmployee'>): Outcome {
  const activation = staffOf(circuit).activations.find(
    ({ activationId, accountId }) => activationId === body.activationId && accountId === body.accountId,
  );
  // A request that doesn't exist gives undefined here, and is refused just like one from another
  // store.
  need(activation?.merchantId === body.merchantId, 'EMPLOYEE_NOT_FOUND');
  const isOpen = activation.status === 'pending_approval';
  // When two managers decide on the same request, the first raises its revision and ends its
  // pending status, so the second is refused.
  need(isOpen && body.expectedRevision === String(activation.revision), 'EMPLOYEE_ACTIVATION_CHANGED');
  if (body.decision === 'reject') {
    return close(activation, { status: 'rejected', rejectionReason: body.rejectionReason }, circuit);
  }
  // With a profileId the request joins a profile already on the staff; without one a new profile
  // is made. Either may refuse, so this comes before the close, and a refused request stays
  // pending.
  const { profileId } = 'profileId' in body ? taken(body, circuit) : newcomer(activation, circuit);
  return close(activation, { status: 'approved', profileId }, circuit);
}

type Taken = {
  merchantId: string;
  profileId: string;
  accountId: string;
  expectedBase: string;
  expectedBinding: string;
};

/** The request belongs to somebody whom the store already has in its staff. */
function taken(command: Taken, circuit: Circuit): Outcome {
  const profile = profileIn(command, circuit);
  // A profile already bound to this same account passes; one that belongs to another account does
  // not.
  need(!profile.userId || profile.userId === command.accountId, 'EMPLOYEE_ALREADY_BOUND');
  needCurrent(command, profile);
  return save(profile, { userId: command.accountId, status: 'active' });
}

function newcomer({ merchantId, accountId, displayName }: Activation, circuit: Circuit): Outcome {
  // Checked before the profile is made, so a refusal adds nothing to the staff.
  needFree(merchantId, accountId, circuit);
  return hire(newProfile(merchantId, { userId: accountId, displayName }), circuit);
}

function close(activation: Activation, changes: Partial<Activation>, circuit: Circuit): Outcome {
  // These three come after the changes and so win over them. The higher revision is what refuses a
  // later decision on the same request.
  Object.assign(activation, changes, {
    revision: activation.revision + 1,
    reviewedAt: new Date(circuit.now()).toISOString(),
    requestKey: crypto.randomUUID(),
  });
  const { merchantId, accountId: userId } = activation;
  const news = activation.status === 'approved' ? 'Benvenuto nel team!' : 'Richiesta di lavoro non accolta';
  // The reason is null unless the request was rejected, and then no extra text goes with the news.
  tellWorker({ merchantId, userId }, news, circuit, activation.rejectionReason ?? undefined);
  const { status, revision, profileId, activationId } = activation;
  return { status, revision, profileId, activationId };
}
