import type { Circuit, Resource } from '../../machine/call';
import { need } from '../../machine/refusal';
import { type Movement, movementsOf, purchasesBy } from '../../town/ledger';
import { type Member, memberById, membersOf } from '../../town/members';
import { isAdministrator } from '../../town/people';
import { overrideUntil } from '../admin/activity';
import { dayOf } from '../member/me';
import { pageOf } from '../wallet/wallet';
import { expiries, settlement, walletIdOf } from './controlAccounts';

type Query = URLSearchParams;

const reports: Record<string, (query: Query, circuit: Circuit) => object> = {
  directory,
  member: memberReport,
  settlement,
  decay: expiries,
};

/** What administrators look up to check the network: nothing here changes anything. */
export const networkControl: Resource = {
  paths: ['/api/mobile/v1/network-control'],
  answer({ person, query }, circuit) {
    need(isAdministrator(person), 'FORBIDDEN');
    const action = query.get('action') ?? '';
    const report = Object.hasOwn(reports, action) && reports[action];
    need(report, 'INVALID_REQUEST');
    const snapshotAt = new Date(circuit.now()).toISOString();
    return { body: { kind: action, snapshotAt, ...report(query, circuit) } };
  },
};

function directory(query: Query, circuit: Circuit) {
  const wanted = (query.get('query') ?? '').trim().toLowerCase();
  const found = membersOf(circuit).filter(
    ({ id, name }) => id === wanted || name.toLowerCase().includes(wanted),
  );
  const { items, nextCursor } = pageOf(found, query.get('beforeId'), 25);
  return { items: items.map(place), nextCursor };
}

function place({ id, name, status, parentId, sponsorId, slot }: Member) {
  return { id, name, status, disabled: status === 'suspended', parentId, sponsorId, slot };
}

function memberReport(query: Query, circuit: Circuit) {
  const member = memberById(query.get('memberId'), circuit);
  need(member, 'MEMBER_NOT_FOUND');
  const commissions = movementsOf(member, circuit).filter(({ kind }) => kind === 'commission');
  const { items, nextCursor } = pageOf(commissions, query.get('beforeId'), 25);
  const [lastPurchase] = purchasesBy(member, circuit);
  return {
    person: place(member),
    walletId: walletIdOf(member.id),
    enrollment: enrollment(member, circuit),
    activity: {
      lastPurchaseOn: lastPurchase ? dayOf(lastPurchase.at) : null,
      overrideUntil: overrideUntil(member, circuit),
      exempt: circuit.people.some((person) => person.memberId === member.id && isAdministrator(person)),
    },
    issues: [],
    commissions: { items: items.map((movement) => assignment(movement, member)), nextCursor },
    unmatchedCommissions: { total: '0', items: [] },
    physical: chain(member, 'parentId', circuit),
    sponsors: chain(member, 'sponsorId', circuit),
  };
}

/** Receipts of how somebody was placed are kept since a year and a half. */
const receiptsKept = 550 * 24 * 60 * 60_000;

function enrollment({ id, parentId, sponsorId, slot, joinedAt }: Member, circuit: Circuit) {
  if (circuit.now() - Date.parse(joinedAt) > receiptsKept) return null;
  return {
    memberId: id,
    parentId,
    requestedSponsorId: sponsorId,
    slot,
    spillover: sponsorId !== parentId,
    recordedAt: joinedAt,
  };
}

function assignment(movement: Movement, { id }: Member) {
  const { level, points, createdAt, orderId } = movement;
  return {
    level,
    points: String(points),
    recorded_at: createdAt,
    physical_recipient_id: level === 0 ? null : id,
    paid_recipient_id: id,
    destination: level === 0 ? 'admin_pool' : 'member',
    reason: level === 0 ? 'missing_parent' : 'active_parent',
    order_id: orderId,
    ledger_id: movement.id,
    source_id: movement.id,
    policy: 'general',
    earned_at: createdAt,
    expires_at: null,
  };
}

/** Everybody above somebody, nearest first. */
function chain(member: Member, link: 'parentId' | 'sponsorId', circuit: Circuit) {
  const items: object[] = [];
  let next = memberById(member[link], circuit);
  for (let level = 1; next && level <= 100; level++) {
    items.push({ level, ...place(next) });
    next = memberById(next[link], circuit);
  }
  return { items, cycle: false, truncated: next !== undefined };
}
