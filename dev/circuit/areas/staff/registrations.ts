import type { Circuit } from '../../machine/call';
import { nextKey } from '../../machine/commandArea';
import type { Person } from '../../town/people';
import { type Activation, baseOf, bindingOf, openSession, type Profile, staffOf } from '../../town/staff';
import type { Store } from '../../town/stores';

export function registration({ userId }: Person, store: Store, circuit: Circuit) {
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

export function profileView(profile: Profile) {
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

export function profileActions({ status, provenance, userId }: Profile): string[] {
  if (status === 'pending_approval' && provenance === 'imported') return ['reviewImportedEmployee'];
  if (status !== 'active' && status !== 'on_leave') return ['updateEmployee'];
  return ['updateEmployee', ...(userId ? [] : ['bindEmployee']), 'archiveEmployee'];
}

export function activationView({ revision, ...activation }: Activation) {
  return {
    ...activation,
    revision: String(revision),
    allowedActions: activation.status === 'pending_approval' ? ['approve', 'reject'] : [],
  };
}
