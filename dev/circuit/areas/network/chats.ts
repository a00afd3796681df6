import { createHash } from 'node:crypto';
import type { Circuit } from '../../machine/call';
import { iso } from '../../machine/iso';
import { need } from '../../machine/refusal';
import { type Reading, viewArea } from '../../machine/viewArea';
import { type Conversation, conversationsOf, type Message, unreadBy } from '../../town/conversations';
import { type Member, memberById, memberOf } from '../../town/members';
import { peerOf } from './chatPresence';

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
  const last = visible(conversation, member).at(-1);
  const mutedUntil = conversation.muted.get(member.id);
  return {
    id: conversation.id,
    title: titleOf(conversation, member, circuit),
    kind: other ? 'direct' : 'group',
    imageUrl: null,
    otherMemberId: other?.id ?? null,
    lastMessage: last ? preview(last) : '',
    at: last ? iso(last.at) : null,
    unread: unreadBy(member, conversation).length,
    muted: mutedUntil === 'always' || Date.parse(mutedUntil ?? '') > circuit.now(),
  };
}

/** A message in the list of conversations, and in its push. */
export function preview({ content, media, deleted }: Message): string {
  if (deleted) return 'Messaggio eliminato';
  if (media) return media.mediaType === 'image' ? '📷 Foto' : '🎤 Nota vocale';
  return content;
}

/** The messages that a member has not deleted for themselves. */
export const visible = ({ messages }: Conversation, { id }: Member) =>
  messages.filter(({ hiddenFrom }) => !hiddenFrom?.includes(id));

/** The latest messages, those before one of them, those that hold a text, or word that nothing has changed. */
function thread({ person, query, circuit }: Reading) {
  const member = memberOf(person, circuit);
  const conversation =
    member && conversationsOf(member, circuit).find(({ id }) => id === query.get('conversationId'));
  need(conversation, 'CONVERSATION_NOT_FOUND');
  const now = peerOf(conversation, member, circuit);
  const peer = now ? { peer: now } : {};

  const wanted = query.get('query')?.toLowerCase() ?? '';
  const found = visible(conversation, member).filter(({ content }) => content.toLowerCase().includes(wanted));
  const before = found.findIndex(({ id }) => id === query.get('beforeId'));
  const end = before < 0 ? found.length : before;
  const start = Math.max(0, end - pageSize);
  const page = {
    title: titleOf(conversation, member, circuit),
    participants: conversation.memberIds.length,
    avatarUrl: null,
    nextCursor: start > 0 && !wanted ? found[start]?.id : null,
    items: found.slice(start, end).map((message) => shown(message, conversation, member, circuit)),
  };
  const version = createHash('md5').update(JSON.stringify(page)).digest('hex');
  if (query.get('known') === version) return { state: 'ready', unchanged: true, version, ...peer };
  return { state: 'ready', version, ...page, ...peer };
}

function shown(message: Message, conversation: Conversation, member: Member, circuit: Circuit) {
  const { memberIds, readAt, messages } = conversation;
  const { id, content, senderId, at, media, isNews, deleted, forwarded, replyToId, mentioned } = message;
  const mine = senderId === member.id;
  const others = memberIds.filter((one) => one !== senderId);
  const quoted = messages.find((one) => one.id === replyToId);
  return {
    id,
    content,
    senderName: memberById(senderId, circuit)?.name ?? '',
    senderMemberId: senderId,
    mine,
    readByOther: others.every((one) => (readAt.get(one) ?? 0) >= at),
    unread: !mine && (readAt.get(member.id) ?? 0) < at,
    at: iso(at),
    mediaType: isNews ? 'system' : (media?.mediaType ?? null),
    attachmentId: media ? id : null,
    audioDurationSeconds: media?.seconds ?? null,
    deleted,
    forwarded,
    mentionsMe: mentioned?.includes(member.id),
    reactions: reactionsTo(message, member),
    replyTo: quoted && {
      id: quoted.id,
      senderName: memberById(quoted.senderId, circuit)?.name ?? '',
      content: quoted.content.slice(0, 200),
      mediaType: quoted.media?.mediaType ?? null,
    },
  };
}

function reactionsTo({ reactions = {} }: Message, { id }: Member) {
  const keys = Object.values(reactions);
  return [...new Set(keys)].map((key) => ({
    key,
    count: keys.filter((one) => one === key).length,
    mine: reactions[id] === key,
  }));
}

function titleOf(conversation: Conversation, member: Member, circuit: Circuit): string {
  return conversation.name ?? partner(conversation, member, circuit)?.name ?? '';
}

/** The other one, where two talk. */
function partner({ name, memberIds }: Conversation, { id }: Member, circuit: Circuit): Member | null {
  const other = memberIds.find((memberId) => memberId !== id) ?? null;
  return name === null ? (memberById(other, circuit) ?? null) : null;
}
