import type { BulkLookup, DuplicateMember } from '#/admin/members/bulk';
import type { MemberExportRow } from '#/admin/members/memberCsv';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { balanceOf, movementsSince } from '../../town/ledger';
import { emailOf } from '../../town/mail';
import { childrenOf, type Member, memberById, membersOf } from '../../town/members';
import { dayOf } from '../member/me';
import { isAdministrator } from './activity';
import { adminArea } from './adminArea';

const mostAddresses = 50;
const mostExported = 5_000;

/** Many members at once: who signed up twice, whom a list of addresses names, and everybody for a spreadsheet. */
export const adminBulk = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  duplicates: ({ circuit }) => ({ groups: duplicates(circuit) }),
  lookup: ({ body, circuit }: Command<{ emails: string[] }>) => lookup(body.emails, circuit),
  export: ({ circuit }) => {
    const rows = exported(circuit);
    return { rows: rows.slice(0, mostExported), truncated: rows.length > mostExported };
  },
});

/** Accounts that are open under the same names, in whatever order these were given. */
function duplicates(circuit: Circuit) {
  const groups = new Map<string, Member[]>();
  for (const member of membersOf(circuit)) {
    if (member.status === 'suspended') continue;
    const names = member.name.toLowerCase().split(' ').sort().join(' ');
    groups.set(names, [...(groups.get(names) ?? []), member]);
  }
  return [...groups.values()]
    .filter(({ length }) => length > 1)
    .map((members) => ({
      name: members[0]?.name,
      members: members.map((member) => duplicate(member, circuit)),
    }));
}

function duplicate(member: Member, circuit: Circuit): DuplicateMember {
  const roles = circuit.people.find(({ memberId }) => memberId === member.id)?.roles ?? [];
  const managed = roles.flatMap((role) =>
    role.kind === 'owner' || role.kind === 'manager' ? role.stores : [],
  );
  return {
    memberId: member.id,
    email: emailOf(member, circuit),
    createdOn: dayOf(Date.parse(member.joinedAt)),
    balance: String(balanceOf(member, circuit)),
    children: childrenOf(member.id, circuit).length,
    isAdmin: isAdministrator(member, circuit),
    managedPv: managed.length,
  };
}

function lookup(emails: string[], circuit: Circuit): BulkLookup {
  need(emails?.length > 0 && emails.length <= mostAddresses, 'INVALID_BULK');
  const byEmail = new Map(membersOf(circuit).map((member) => [emailOf(member, circuit), member]));
  return {
    found: emails.flatMap((email) => {
      const member = byEmail.get(email);
      if (!member) return [];
      const { id, name, status } = member;
      return [{ memberId: id, email, name, status, isAdmin: isAdministrator(member, circuit) }];
    }),
    notFound: emails.filter((email) => !byEmail.has(email)),
  };
}

function exported(circuit: Circuit): MemberExportRow[] {
  const points = new Map<string, { earned: bigint; balance: bigint }>();
  for (const { memberId, direction, points: moved } of movementsSince(0, circuit)) {
    const { earned, balance } = points.get(memberId) ?? { earned: 0n, balance: 0n };
    const isCredit = direction === 'credit';
    points.set(memberId, {
      earned: isCredit ? earned + moved : earned,
      balance: isCredit ? balance + moved : balance - moved,
    });
  }
  return membersOf(circuit).map((member) => {
    const { earned, balance } = points.get(member.id) ?? { earned: 0n, balance: 0n };
    const sponsor = memberById(member.sponsorId, circuit);
    return {
      email: emailOf(member, circuit),
      name: member.name,
      balance: String(balance),
      earned: String(earned),
      sponsorEmail: sponsor ? emailOf(sponsor, circuit) : '',
      active: member.status === 'active',
    };
  });
}
