import type { ActivityReport, ActivityRow } from '#/admin/network/activity';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { type Decision, decisionsOf, lapseOf, lastPurchases, monthGranted } from '../../town/activity';
import { emailOf } from '../../town/mail';
import { type Member, memberById, membersOf } from '../../town/members';
import { dayOf } from '../member/me';
import { adminArea } from './adminArea';
import { record } from './register';

const day = 24 * 60 * 60_000;

type Body = { memberId: string; reason: string; requestKey: string };

/** Who is active, who soon won't be, and what administrators change about it. */
export const adminActivity = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  activity: ({ circuit }) => report(circuit),
  grantMonth: decided('activity_month_granted', (member, decision, circuit) => {
    decision.overrideUntil = monthGranted(member, circuit);
    member.status = 'active';
  }),
  suspend: decided('member_suspended', (member, decision, circuit) => {
    need(!isAdministrator(member, circuit), 'ACTIVITY_TARGET_ADMIN');
    if (member.status !== 'suspended') decision.before = member.status;
    member.status = 'suspended';
  }),
  unsuspend: decided('member_unsuspended', (member, decision) => {
    if (member.status === 'suspended') member.status = decision.before ?? 'inactive';
  }),
});

function decided(action: string, change: (member: Member, decision: Decision, circuit: Circuit) => void) {
  return once(({ person, body, circuit }: Command<Body>) => {
    const reason = String(body.reason ?? '').trim();
    need(reason.length >= 5 && reason.length <= 1_000, 'INVALID_ACTIVITY');
    const member = memberById(body.memberId, circuit);
    need(member, 'ACTIVITY_NOT_FOUND');
    const decision = { ...decisionsOf(circuit).get(member.id), at: circuit.now() };
    change(member, decision, circuit);
    decisionsOf(circuit).set(member.id, decision);
    const entry = { action, category: 'player', entityType: 'member', entityId: member.id, reason } as const;
    record(person, entry, circuit);
    return { memberId: member.id, status: member.status };
  });
}

export const isAdministrator = ({ id }: Member, circuit: Circuit) =>
  circuit.people.some(
    ({ memberId, roles }) => memberId === id && roles.some(({ kind }) => kind === 'administrator'),
  );

function report(circuit: Circuit): ActivityReport {
  const members = membersOf(circuit);
  const bought = lastPurchases(circuit);
  const decisions = decisionsOf(circuit);
  const row = (member: Member) => rowOf(member, bought, circuit);
  const active = members.filter(({ status }) => status === 'active');
  const atRisk = active
    .filter((member) => !isAdministrator(member, circuit))
    .map(row)
    .filter(({ daysLeft }) => daysLeft <= 10)
    .sort((one, other) => one.daysLeft - other.daysLeft);
  const changedAt = ({ id }: Member) => decisions.get(id)?.at ?? 0;
  // Whoever has just been suspended is found at once.
  const inactive = members
    .filter(({ status }) => status === 'inactive' || status === 'suspended')
    .sort((one, other) => changedAt(other) - changedAt(one));
  return {
    stats: {
      eligible: active.length,
      atRisk: atRisk.length,
      inactive: inactive.filter(({ status }) => status === 'inactive').length,
    },
    atRisk: atRisk.slice(0, 100),
    inactive: inactive.slice(0, 100).map(row),
    truncated: atRisk.length > 100 || inactive.length > 100,
  };
}

function rowOf(member: Member, bought: Map<string, number>, circuit: Circuit): ActivityRow {
  const { id, name, status } = member;
  const last = bought.get(id);
  const until = overrideUntil(member, circuit);
  return {
    memberId: id,
    name,
    email: emailOf(member, circuit),
    status,
    daysLeft: Math.ceil((lapseOf(member, last, circuit) - circuit.now()) / day),
    lastPurchaseOn: last ? dayOf(last) : null,
    overrideUntil: until,
  };
}

/** The last day of the months that administrators granted. */
export function overrideUntil({ id }: Member, circuit: Circuit): string | null {
  const until = decisionsOf(circuit).get(id)?.overrideUntil;
  return until ? dayOf(until) : null;
}
