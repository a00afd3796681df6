import { cleanGroupTitle, groupMaxPeople, validGroupTitle } from '#/chat/groupRules';
import type { GroupCommand } from '#/chat/groups/groupClient';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import {
  allConversations,
  type Conversation,
  conversationsOf,
  openGroup,
  say,
} from '../../town/conversations';
import { type Member, memberById } from '../../town/members';

const week = 7 * 86_400_000;
const letters = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

export function groupOf(id: string | null, member: Member, circuit: Circuit): Conversation {
  const group = conversationsOf(member, circuit).find((conversation) => conversation.id === id);
  need(group?.name, 'FORBIDDEN');
  return group;
}

export function groupCard({ id, name, memberIds, admins }: Conversation, member: Member, circuit: Circuit) {
  const roleOf = (one: string) => (admins.has(one) ? 'admin' : 'member');
  return {
    conversationId: id,
    title: name,
    myRole: roleOf(member.id),
    participants: memberIds.map((one) => ({
      memberId: one,
      name: memberById(one, circuit)?.name ?? '',
      role: roleOf(one),
      me: one === member.id,
    })),
  };
}

/** What each command does; the result is the conversation that it is about, and what else it brings. */
export function changeGroup(command: GroupCommand, member: Member, circuit: Circuit) {
  const news = (group: Conversation, content: string) =>
    say(group, member, circuit, { content, isNews: true });
  const nameOf = (id: string) => memberById(id, circuit)?.name ?? '';
  const { name } = member;

  if (command.op === 'create') {
    need(validGroupTitle(command.title), 'INVALID_GROUP');
    const others = contacts(command.memberIds, member, circuit);
    need(others.length < groupMaxPeople, 'CHAT_GROUP_FULL');
    const group = openGroup(cleanGroupTitle(command.title), member, others, circuit);
    news(group, `${name} ha creato il gruppo.`);
    return { conversationId: group.id };
  }
  if (command.op === 'join') {
    const invited = allConversations(circuit).find(({ invite }) => invite?.code === command.code);
    need(invited?.invite && invited.invite.expiresAt > circuit.now(), 'CHAT_GROUP_INVITE_INVALID');
    if (!invited.memberIds.includes(member.id)) {
      need(invited.memberIds.length < groupMaxPeople, 'CHAT_GROUP_FULL');
      invited.memberIds.push(member.id);
      news(invited, `${name} è entrato nel gruppo.`);
    }
    return { conversationId: invited.id };
  }

  const group = groupOf(command.conversationId, member, circuit);
  const about = { conversationId: group.id };
  if (command.op === 'leave') {
    news(group, `${name} ha lasciato il gruppo.`);
    remove(member.id, group);
    return about;
  }
  needAdmin(member, group);
  switch (command.op) {
    case 'rename':
      need(validGroupTitle(command.title), 'INVALID_GROUP');
      group.name = cleanGroupTitle(command.title);
      news(group, `${name} ha rinominato il gruppo in «${group.name}».`);
      return about;
    case 'add': {
      const others = contacts(command.memberIds, member, circuit).filter(
        ({ id }) => !group.memberIds.includes(id),
      );
      need(group.memberIds.length + others.length <= groupMaxPeople, 'CHAT_GROUP_FULL');
      group.memberIds.push(...others.map(({ id }) => id));
      news(group, `${name} ha aggiunto ${others.map((other) => other.name).join(', ')}.`);
      return about;
    }
    case 'invite': {
      const isGood = group.invite && group.invite.expiresAt > circuit.now() && !command.rotate;
      if (!isGood) group.invite = { code: newCode(), expiresAt: circuit.now() + week };
      const { code, expiresAt } = group.invite as { code: string; expiresAt: number };
      return { ...about, code, expiresAt: new Date(expiresAt).toISOString() };
    }
    case 'role':
      need(group.memberIds.includes(command.memberId), 'CHAT_GROUP_MEMBER_NOT_FOUND');
      if (command.role === 'admin') group.admins.add(command.memberId);
      else group.admins.delete(command.memberId);
      return about;
    case 'remove':
      need(group.memberIds.includes(command.memberId), 'CHAT_GROUP_MEMBER_NOT_FOUND');
      remove(command.memberId, group);
      news(group, `${name} ha rimosso ${nameOf(command.memberId)}.`);
      return about;
  }
}

export function needAdmin({ id }: Member, { admins }: Conversation): void {
  need(admins.has(id), 'CHAT_GROUP_ADMIN_REQUIRED', 403);
}

/** Only people with whom the member talks already can be added. */
function contacts(ids: string[], member: Member, circuit: Circuit): Member[] {
  const known = conversationsOf(member, circuit).filter(({ name }) => name === null);
  return ids.map((id) => {
    const other = memberById(id, circuit);
    need(other && known.some(({ memberIds }) => memberIds.includes(id)), 'CHAT_GROUP_CONTACT_REQUIRED');
    return other;
  });
}

/** The last one who runs a group leaves it to whoever has been there longest. */
export function remove(id: string, group: Conversation) {
  group.memberIds = group.memberIds.filter((one) => one !== id);
  group.admins.delete(id);
  const [eldest] = group.memberIds;
  if (group.admins.size === 0 && eldest) group.admins.add(eldest);
}

function newCode(): string {
  const numbers = crypto.getRandomValues(new Uint8Array(8));
  return [...numbers].map((number) => letters[number % letters.length]).join('');
}
