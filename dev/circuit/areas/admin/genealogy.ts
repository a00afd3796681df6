import type { GenealogyNode, GenealogyRoots } from '#/admin/network/genealogy';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { emailOf } from '../../town/mail';
import { childrenOf, type Member, memberById, membersOf } from '../../town/members';
import { careerOf } from '../network/dashboard';
import { adminArea } from './adminArea';

type Query = { mode: string; memberId?: string; query?: string };

/** Who stands under whom, as the administrators unfold it. */
export const adminGenealogy = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  genealogy({ body, circuit }: Command<Query>) {
    const node = (member: Member) => nodeOf(member, circuit);
    if (body.mode === 'roots') return roots(circuit);
    if (body.mode === 'search') return { results: search(body.query ?? '', circuit).map(node) };
    const member = memberById(body.memberId ?? null, circuit);
    need(member, 'GENEALOGY_NOT_FOUND');
    if (body.mode === 'children') return { children: childrenOf(member.id, circuit).map(node) };
    need(body.mode === 'path', 'INVALID_GENEALOGY');
    return { path: pathFrom(member, circuit).map(node) };
  },
});

function roots(circuit: Circuit): GenealogyRoots {
  const members = membersOf(circuit);
  const atTop = members.filter(({ parentId }) => parentId === null);
  return {
    roots: atTop.slice(0, 50).map((member) => nodeOf(member, circuit)),
    totals: {
      total: members.length,
      roots: atTop.length,
      full: members.filter(({ id }) => childrenOf(id, circuit).length === 5).length,
      active: members.filter(({ status }) => status === 'active').length,
    },
    truncated: atTop.length > 50,
  };
}

function search(query: string, circuit: Circuit): Member[] {
  const wanted = query.trim().toLowerCase();
  need(wanted.length >= 2, 'INVALID_GENEALOGY');
  const wordsOf = (member: Member) =>
    [member.name, emailOf(member, circuit), member.referralCode, member.inviteCode].join('\n').toLowerCase();
  return membersOf(circuit)
    .filter((member) => wordsOf(member).includes(wanted))
    .slice(0, 20);
}

function pathFrom(member: Member, circuit: Circuit): Member[] {
  const path: Member[] = [];
  for (let at: Member | undefined = member; at; at = memberById(at.parentId, circuit)) path.push(at);
  return path;
}

function nodeOf(member: Member, circuit: Circuit): GenealogyNode {
  const { id, name, status, slot } = member;
  const roles = circuit.people.find(({ memberId }) => memberId === id)?.roles ?? [];
  const { level } = careerOf(member, circuit);
  return {
    memberId: id,
    name,
    email: emailOf(member, circuit),
    active: status === 'active',
    isAdmin: roles.some(({ kind }) => kind === 'administrator'),
    isOwner: roles.some(({ kind }) => kind === 'owner'),
    children: childrenOf(id, circuit).length,
    slot,
    // Customers have not begun a career.
    qualification: level === 'Cliente' ? null : level,
  };
}
