import { exportDatasets } from '#/core/checks/personalChecks';
import type { PersonalExportPage, PersonalPrivacyView, PersonalProfileView } from '#/member/accountViews';
import { personalDetails } from '#/member/accountViews';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import { movementsOf, purchasesBy } from '../../town/ledger';
import { memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { profileOf } from '../../town/profiles';
import { pageOf, row } from '../wallet/wallet';

/** The profile, the privacy view and the pages of the personal-data export. */
export const accountViews = viewArea('me', {
  profile: ({ person, circuit }) => profileView(person, circuit),
  privacy: ({ person, circuit }) => privacyView(person, circuit),
  export: ({ person, query, circuit }) => {
    const dataset = exportDatasets.find((name) => name === query.get('dataset'));
    need(dataset, 'INVALID_REQUEST');
    return exportPage(person, circuit, dataset, query.get('asOf') ?? '', query.get('beforeId'));
  },
});

export function profileView(person: Person, circuit: Circuit): PersonalProfileView {
  const { details, revision, username } = profileOf(person, circuit);
  const account = {
    accountId: person.userId,
    memberId: person.memberId,
    displayName: person.name,
    email: person.email,
    locale: person.locale,
  };
  if (!person.memberId) {
    return {
      ...account,
      detailsState: 'not_provisioned',
      details: null,
      editing: 'read_only',
      revision: null,
    };
  }
  return {
    ...account,
    detailsState: 'ready',
    details: personalDetails(details, details.phone, username),
    editing: 'editable',
    revision,
  };
}

function privacyView(person: Person, circuit: Circuit): PersonalPrivacyView {
  const state = person.memberId ? 'ready' : 'not_provisioned';
  return {
    profile: profileView(person, circuit),
    collectedAt: new Date(circuit.now()).toISOString(),
    datasets: exportDatasets.map((id) => ({ id, state })),
    omitted: ['Fotografie', 'Messaggi'],
  };
}

function exportPage(
  person: Person,
  circuit: Circuit,
  dataset: (typeof exportDatasets)[number],
  asOf: string,
  beforeId: string | null,
) {
  const page = { accountId: person.userId, dataset, asOf };
  if (!person.memberId) return { ...page, state: 'not_provisioned', items: [], nextCursor: null };
  const rows = exportRows(person, circuit)[dataset].filter(({ createdAt }) => createdAt <= asOf);
  return { ...page, state: 'ready', ...pageOf(rows, beforeId, 50) } as PersonalExportPage;
}

function exportRows(person: Person, circuit: Circuit) {
  const member = memberOf(person, circuit);
  if (!member) return { consents: [], transactions: [], orders: [], audit: [] };
  const entry = (place: number) => ({
    id: member.id.replace(/.$/, place.toString(16)),
    createdAt: member.joinedAt,
  });
  return {
    consents: [
      { ...entry(1), documentType: 'terms', documentVersion: '1.3-buono-sconto', withdrawnAt: null },
      { ...entry(2), documentType: 'privacy', documentVersion: '2.2', withdrawnAt: null },
    ],
    // The export knows the levels of the network alone, not the administration's share.
    transactions: movementsOf(member, circuit).map((movement) => ({
      ...row(movement),
      level: movement.level || null,
    })),
    orders: purchasesBy(member, circuit).map((order) => ({
      id: order.id,
      createdAt: new Date(order.at).toISOString(),
      amountMinor: String(order.amountMinor),
      currency: 'EUR',
      pointsSpent: String(order.pointsSpent),
      cashbackPoints: String(order.cashback + order.bonus),
      status: 'completed',
    })),
    audit: [
      { ...entry(3), eventType: 'network.enrolled', entityType: 'member' },
      { ...entry(4), eventType: 'profile.created', entityType: 'account' },
    ],
  };
}
