import { createHash } from 'node:crypto';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { type Reading, viewArea } from '../../machine/viewArea';
import { type Conversation, conversationsOf, lastAt, type Message, unreadBy } from '../../town/conversations';
import { type Member, memberById, memberOf } from '../../town/members';

const pageSize = 30;

/** The person's conversations, and one of them page by page. */
export const networkChats = viewArea('network-dashboard', {
  chat: ({ person, circuit }) => {
    const member = memberOf(person, circuit);
    if (!member) return { state: 'not_provisioned', exportedAt: null, items: [] };
    return {
      state: 'ready',
      exportedAt: iso(circuit.now()),
      items: conversationsOf(member, circuit).map((conversation) => listed(conversation, member, circuit)),
    };
  },
  thread,
});

function listed(conversation: Conversation, member: Member, circuit: Circuit) {
  const other = partner(conversation, member, circuit);
  return {
    id: conversation.id,
    title: titleOf(conversation, member, circuit),
    kind: other ? 'direct' : 'group',
    imageUrl: null,
    otherMemberId: other?.id ?? null,
    lastMessage: conversation.messages.at(-1)?.content ?? '',
    at: iso(lastAt(conversation)),
    unread: unreadBy(member, conversation).length,
    muted: false,
  };
}

/** The latest messages, those before one of them, those that hold a text, or word that nothing has changed. */
function thread({ person, query, circuit }: Reading) {
  const member = memberOf(person, circuit);
  const conversation =
    member && conversationsOf(member, circuit).find(({ id }) => id === query.get('conversationId'));
  need(conversation, 'CONVERSATION_NOT_FOUND');
  const other = partner(conversation, member, circuit);
  const peer = other ? { peer: { online: false, lastSeenAt: iso(lastAt(conversation)) } } : {};
  const version = versionOf(conversation);
  if (query.get('known') === version) return { state: 'ready', unchanged: true, version, ...peer };

  const wanted = query.get('query')?.toLowerCase() ?? '';
  const found = conversation.messages.filter(({ content }) => content.toLowerCase().includes(wanted));
  const before = found.findIndex(({ id }) => id === query.get('beforeId'));
  const end = before < 0 ? found.length : before;
  const start = Math.max(0, end - pageSize);
  return {
    state: 'ready',
    version,
    title: titleOf(conversation, member, circuit),
    participants: conversation.memberIds.length,
    avatarUrl: null,
    nextCursor: start > 0 && !wanted ? found[start]?.id : null,
    items: found.slice(start, end).map((message) => shown(message, conversation, member, circuit)),
    ...peer,
  };
}

function shown(message: Message, { memberIds, readAt }: Conversation, member: Member, circuit: Circuit) {
  const { id, content, senderId, at } = message;
  const mine = senderId === member.id;
  const readers = memberIds.filter((reader) => reader !== senderId && (readAt.get(reader) ?? 0) >= at);
  return {
    id,
    content,
    senderName: memberById(senderId, circuit)?.name ?? '',
    senderMemberId: senderId,
    mine,
    readByOther: readers.length === memberIds.length - 1,
    unread: !mine && !readers.includes(member.id),
    at: iso(at),
    mediaType: null,
  };
}

function versionOf({ messages, readAt }: Conversation): string {
  return createHash('md5')
    .update(JSON.stringify([messages, ...readAt]))
    .digest('hex');
}

function titleOf(conversation: Conversation, member: Member, circuit: Circuit): string {
  return conversation.name ?? partner(conversation, member, circuit)?.name ?? '';
}

/** The other one, where two talk. */
function partner({ name, memberIds }: Conversation, { id }: Member, circuit: Circuit): Member | null {
  const other = memberIds.find((memberId) => memberId !== id) ?? null;
  return name === null ? (memberById(other, circuit) ?? null) : null;
}

function iso(time: number): string {
  return new Date(time).toISOString();
}
