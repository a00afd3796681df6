import type { MemberTransfer } from '#/admin/members/memberTransfer';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { childrenOf, type Member, memberById, move } from '../../town/members';
import { isAdministrator } from './activity';
import { adminArea } from './adminArea';
import { align } from './matrix';
import { record } from './register';

/** Puts a member under another sponsor. */
export const adminTransfer = adminArea('admin-members', 'TRANSFER_FORBIDDEN', {
  transfer: once(({ person, body, circuit }: Command<MemberTransfer>) => {
    const reason = String(body.reason ?? '').trim();
    need(reason.length >= 5 && reason.length <= 1_000, 'INVALID_TRANSFER');
    const member = memberById(body.memberId, circuit);
    const sponsor = memberById(body.sponsorId, circuit);
    need(member && sponsor, 'TRANSFER_NOT_FOUND');
    need(mayMove(member, sponsor, circuit), 'TRANSFER_NOT_ALLOWED');
    need(childrenOf(member.id, circuit).length === 0, 'TRANSFER_HAS_DOWNLINE');
    if (member.parentId === sponsor.id) return { unchanged: true };
    const before = memberById(member.parentId, circuit);
    move(member, sponsor, circuit);
    align([member, before, memberById(member.parentId, circuit)], circuit);
    const done = { action: 'member_transferred', category: 'player', entityType: 'member' } as const;
    record(person, { ...done, entityId: member.id, reason }, circuit);
    return { spillover: member.parentId !== sponsor.id };
  }),
});

const mayMove = (member: Member, sponsor: Member, circuit: Circuit) =>
  member !== sponsor && member.parentId !== null && !isAdministrator(member, circuit);
