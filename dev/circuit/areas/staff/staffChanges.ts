/*
 * Carries out the commands that change a store's staff: profiles, and the requests to join that
 * are kept as activations. Each command finds its record, refuses through `need` when the record
 * is no longer what the sender saw, and only then writes. Profile changes end in `save` and
 * reviewed activations in `close`; both raise the revision, which makes older commands stale. The
 * records are changed in place in what `staffOf(circuit)` returns and nothing here undoes a write,
 * so checks have to stand before the first change.
 */
import type { EmployeeCommand } from '#/staff/lifecycle/employeeCommands';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import {
  type Activation,
  baseOf,
  bindingOf,
  newProfile,
  openSession,
  type Profile,
  staffOf,
} from '../../town/staff';
import { tellManagers, tellWorker } from './news';
import { profileActions, registration } from './registrations';

export type Outcome = {
  status: string;
  revision: number;
  profileId: string | null;
  activationId: string | null;
};
export type Sent<Action extends EmployeeCommand['action']> = Command<
  Extract<EmployeeCommand, { action: Action }>
>;

export function changeProfile({
  body,
  circuit,
}: Sent<'updateEmployee' | 'bindEmployee' | 'archiveEmployee' | 'reviewImportedEmployee'>): Outcome {
  const profile = profileIn(body, circuit);
  needCurrent(body, profile);
  // The command carries the revision as text, hence the conversion: '4' fits revision 4, and after
  // one save the same command is refused because the profile stands at 5.
  need(body.expectedRevision === String(profile.revision), 'EMPLOYEE_REVISION_CONFLICT');
  // What may be done in the profile's present state is decided by `profileActions` alone; the
  // cases below rely on it and don't look at the status again.
  need(profileActions(profile).includes(body.action), 'EMPLOYEE_STATE_CONFLICT');

  switch (body.action) {
    case 'updateEmployee':
      return save(profile, body.fields);
    case 'bindEmployee':
      return bind(profile, body.accountId, circuit);
    case 'archiveEmployee':
      // Checked before the message goes out, so a refused archiving tells the worker nothing.
      need(!openSession(profile), 'EMPLOYEE_HAS_OPEN_WORK');
      tellWorker(profile, 'Non fai più parte del team del punto vendita', circuit);
      return save(profile, { status: 'inactive' });
    case 'reviewImportedEmployee':
      return body.decision === 'approve'
        ? bind(profile, body.accountId, circuit)
        : save(profile, { status: 'rejected' });
  }
}

/**
 * Looks up by id first and compares the store afterwards, so an unknown profile and one of another
 * store end in the same refusal.
 */
function profileIn(about: { merchantId: string; profileId: string }, circuit: Circuit): Profile {
  const profile = staffOf(circuit).profiles.find(({ profileId }) => profileId === about.profileId);
  need(profile?.merchantId === about.merchantId, 'EMPLOYEE_NOT_FOUND');
  return profile;
}

/** Refuses what was decided on data that have changed since. */
function needCurrent(seen: { expectedBase: string; expectedBinding: string }, profile: Profile): void {
  // The binding goes first: if both have changed, the sender hears of the binding.
  need(seen.expectedBinding === bindingOf(profile), 'EMPLOYEE_BINDING_CHANGED');
  need(seen.expectedBase === baseOf(profile), 'EMPLOYEE_BASE_CHANGED');
}

/**
 * Every change to a profile goes through here. The revision and key are assigned after `changes`
 * and so win over them, and even an empty `changes` counts as a change: revision 4 becomes 5.
 */
function save(profile: Profile, changes: Partial<Profile>): Outcome {
  Object.assign(profile, changes, { revision: profile.revision + 1, requestKey: crypto.randomUUID() });
  const { profileId, status, revision } = profile;
  return { status, revision, profileId, activationId: null };
}

function bind(profile: Profile, accountId: string, circuit: Circuit): Outcome {
  const isKnown = circuit.people.some(({ linked, userId }) => linked && userId === accountId);
  need(isKnown, 'EMPLOYEE_ACCOUNT_UNAVAILABLE');
  // A profile that keeps its account skips this check, because `needFree` would find that very
  // profile and refuse.
  if (profile.userId !== accountId) needFree(profile.merchantId, accountId, circuit);
  return save(profile, { userId: accountId, status: 'active', roleEnabled: true });
}

/**
 * Looks at the account only, not at the status. Archiving leaves `userId` in place, so an inactive
 * profile still holds its account in that store.
 */
function needFree(merchantId: string, accountId: string, circuit: Circuit): void {
  const worksThere = staffOf(circuit).profiles.some(
    (profile) => profile.merchantId === merchantId && profile.userId === accountId,
  );
  need(!worksThere, 'EMPLOYEE_ACCOUNT_CONFLICT');
}

export function create({ body, circuit }: Sent<'createEmployee'>): Outcome {
  return hire(newProfile(body.merchantId, body.fields), circuit);
}

function hire(profile: Profile, circuit: Circuit): Outcome {
  staffOf(circuit).profiles.push(profile);
  // Nothing is left to change, but the save gives the new profile its next revision and key and
  // builds the outcome.
  return save(profile, {});
}

export function apply({ person, body, circuit }: Sent<'applyEmployee'>): Outcome {
  const { merchantId, storeId } = body;
  // A single id has to match both fields, so a command whose `merchantId` and `storeId` differ
  // finds no store.
  const store = circuit.stores.find(({ id }) => id === merchantId && id === storeId);
  need(store, 'EMPLOYEE_STORE_NOT_AVAILABLE');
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
  staffOf(circuit).activations.push(activation);
  tellManagers(activation, `${person.name} chiede di entrare nel team`, circuit);
  const { status, revision, activationId } = activation;
  return { status, revision, profileId: null, activationId };
}

export function review({ body, circuit }: Sent<'reviewEmployee'>): Outcome {
  const activation = staffOf(circuit).activations.find(
    ({ activationId, accountId }) => activationId === body.activationId && accountId === body.accountId,
  );
  need(activation?.merchantId === body.merchantId, 'EMPLOYEE_NOT_FOUND');
  const isOpen = activation.status === 'pending_approval';
  // A request that was already decided is refused just like one with an old revision, so a second
  // decision can't overwrite the first.
  need(isOpen && body.expectedRevision === String(activation.revision), 'EMPLOYEE_ACTIVATION_CHANGED');
  if (body.decision === 'reject') {
    return close(activation, { status: 'rejected', rejectionReason: body.rejectionReason }, circuit);
  }
  // The presence of the key `profileId`, not its value, chooses between joining an existing
  // profile and hiring a new one. This runs before `close`, so if either refuses, the request
  // stays open.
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
  // Passes for a profile without an account and for one that already has this account; another
  // person's profile is never taken over.
  need(!profile.userId || profile.userId === command.accountId, 'EMPLOYEE_ALREADY_BOUND');
  needCurrent(command, profile);
  return save(profile, { userId: command.accountId, status: 'active' });
}

function newcomer({ merchantId, accountId, displayName }: Activation, circuit: Circuit): Outcome {
  needFree(merchantId, accountId, circuit);
  return hire(newProfile(merchantId, { userId: accountId, displayName }), circuit);
}

function close(activation: Activation, changes: Partial<Activation>, circuit: Circuit): Outcome {
  Object.assign(activation, changes, {
    revision: activation.revision + 1,
    reviewedAt: new Date(circuit.now()).toISOString(),
    requestKey: crypto.randomUUID(),
  });
  const { merchantId, accountId: userId } = activation;
  // Reads the status after the assignment above, so the message fits the new decision and not the
  // pending state.
  const news = activation.status === 'approved' ? 'Benvenuto nel team!' : 'Richiesta di lavoro non accolta';
  tellWorker({ merchantId, userId }, news, circuit, activation.rejectionReason ?? undefined);
  const { status, revision, profileId, activationId } = activation;
  return { status, revision, profileId, activationId };
}
