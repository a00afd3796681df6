import type { GroupCommand } from '#/chat/groups/groupClient';
import { jpegBase64 } from '#/core/pictures/jpeg';
import type { ChatAction, EnabledContext } from '#/member/chatClient';
import type { ChatCommand } from '#/member/chatCommands';
import type { Circuit, Resource } from '../../machine/call';
import { type Command, nextKey, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { type Conversation, conversationsOf, type Message, say } from '../../town/conversations';
import { type Member, memberOf } from '../../town/members';
import { notify } from '../notifications';
import { changeGroup, groupCard, groupOf, needAdmin } from './chatGroups';
import { hidePresence, hidesPresence, liveFor, seen, stopsWriting, writes } from './chatPresence';
import { preview } from './chats';

/** What the members say to each other, and all that belongs to it. */
export const networkChat: Resource = {
  paths: ['/api/mobile/v1/network-chat'],
  answer({ method, query, body, person }, circuit) {
    const member = memberOf(person, circuit);
    need(member, 'NETWORK_PROFILE_REQUIRED', 403);
    const answer =
      method === 'GET' ? read(query, member, person.userId, circuit) : act({ person, body, circuit });
    return { body: answer };
  },
};

function read(query: URLSearchParams, member: Member, actorId: string, circuit: Circuit) {
  if (query.has('typing')) {
    seen(member, circuit);
    return liveFor(member, circuit);
  }
  if (query.has('messageId')) return attachment(query.get('messageId'), member, circuit);
  if (query.has('group')) return groupCard(groupOf(query.get('group'), member, circuit), member, circuit);
  if (query.has('groupPhoto')) {
    const { id, photo = null } = groupOf(query.get('groupPhoto'), member, circuit);
    return { conversationId: id, photo };
  }
  return contextOf(conversationOf(query.get('conversationId'), member, circuit), member, actorId, circuit);
}

function conversationOf(id: string | null, member: Member, circuit: Circuit): Conversation {
  const conversation = conversationsOf(member, circuit).find((one) => one.id === id);
  need(conversation, 'FORBIDDEN');
  return conversation;
}

function contextOf(
  { id, name, blockedBy, muted }: Conversation,
  member: Member,
  actorId: string,
  circuit: Circuit,
): EnabledContext {
  const direct = name === null;
  return {
    enabled: true,
    actorId,
    memberId: member.id,
    conversationId: id,
    requestKey: nextKey(circuit, `chat ${member.id} ${id}`),
    direct,
    group: !direct,
    blockedByMe: blockedBy.has(member.id),
    blockedByOther: [...blockedBy].some((one) => one !== member.id),
    canMedia: true,
    canBlock: direct,
    foundations: true,
    presenceHidden: hidesPresence(member, circuit),
    mutedUntil: muted.get(member.id) ?? null,
  };
}

function attachment(id: string | null, member: Member, circuit: Circuit) {
  const message = conversationsOf(member, circuit)
    .flatMap(({ messages }) => messages)
    .find((one) => one.id === id);
  need(message?.media && !message.deleted, 'MESSAGE_NOT_FOUND');
  const { mediaType, base64 } = message.media;
  return { messageId: id, mimeType: mediaType === 'image' ? 'image/jpeg' : 'audio/mp4', base64 };
}

type Body = { action: string; conversationId: string; expectedMemberId?: string; requestKey: string };

function act({ person, body, circuit }: Command<Body>) {
  const member = memberOf(person, circuit) as Member;
  if (body.action === 'groupPhoto') return changePhoto(body as unknown as PhotoBody, member, circuit);
  if (body.action === 'group') return command({ person, body, circuit });
  need(body.expectedMemberId === member.id, 'MEMBER_MISMATCH');
  const conversation = conversationOf(body.conversationId, member, circuit);
  if (body.action === 'typing') {
    writes(member, conversation, circuit);
    return {};
  }
  return command({ person, body, circuit });
}

const command = once(({ person, body, circuit }: Command<Body>) => {
  const member = memberOf(person, circuit) as Member;
  const { action, requestKey } = body;
  if (action === 'group') {
    const group = body as unknown as GroupCommand;
    return { action, requestKey, op: group.op, ...changeGroup(group, member, circuit) };
  }
  const conversation = conversationOf(body.conversationId, member, circuit);
  const reply = {
    actorId: person.userId,
    memberId: member.id,
    conversationId: conversation.id,
    requestKey,
    action,
  };
  if (!['send', 'media', 'block'].includes(action)) {
    change(body as unknown as ChatAction, conversation, member, circuit);
    return reply;
  }
  const sent = body as unknown as ChatCommand;
  if (sent.action === 'block') {
    if (sent.blocked) conversation.blockedBy.add(member.id);
    else conversation.blockedBy.delete(member.id);
    return { ...reply, blocked: sent.blocked };
  }
  need(conversation.blockedBy.size === 0, 'CHAT_BLOCKED', 400);
  const message = say(conversation, member, circuit, contentOf(sent));
  stopsWriting(member, conversation, circuit);
  tellOthers(message, conversation, member, circuit);
  return { ...reply, messageId: message.id };
});

const longestText = 4000;
const longestMedia = 682_668;

function contentOf(sent: Exclude<ChatCommand, { action: 'block' }>): Partial<Message> {
  if (sent.action === 'send') {
    need(sent.text && sent.text.length <= longestText, 'INVALID_MESSAGE');
    return { content: sent.text, replyToId: sent.replyToId, mentioned: sent.mentionMemberIds };
  }
  const { mediaType, base64, durationSeconds: seconds } = sent;
  need(base64 && base64.length <= longestMedia, 'INVALID_MEDIA');
  return { media: { mediaType, base64, seconds } };
}

/** A push to everybody else, unless they want none of this conversation. */
function tellOthers(message: Message, conversation: Conversation, sender: Member, circuit: Circuit) {
  const { id, name, memberIds, muted } = conversation;
  for (const person of circuit.people) {
    if (!person.memberId || person.memberId === sender.id || !memberIds.includes(person.memberId)) continue;
    if (isMuted(muted.get(person.memberId), circuit)) continue;
    notify(circuit, person, {
      type: 'network_chat_message',
      title: name ?? sender.name,
      message: name ? `${sender.name}: ${preview(message)}` : preview(message),
      payload: { conversationId: id },
    });
  }
}

const isMuted = (until: string | undefined, circuit: Circuit) =>
  until === 'always' || (until !== undefined && Date.parse(until) > circuit.now());

const hour = 3_600_000;
const muteHours = { '8h': 8, '1w': 7 * 24 };

function change(action: ChatAction, conversation: Conversation, member: Member, circuit: Circuit) {
  const { messages, muted, readAt } = conversation;
  const named = (id: string): Message => {
    const message = messages.find((one) => one.id === id && !one.deleted);
    need(message, 'MESSAGE_NOT_FOUND');
    return message;
  };
  switch (action.action) {
    case 'react': {
      const message = named(action.messageId);
      const { [member.id]: _, ...others } = message.reactions ?? {};
      message.reactions = action.reaction ? { ...others, [member.id]: action.reaction } : others;
      return;
    }
    case 'delete': {
      const message = named(action.messageId);
      if (action.scope === 'me') {
        message.hiddenFrom = [...(message.hiddenFrom ?? []), member.id];
        return;
      }
      need(message.senderId === member.id, 'FORBIDDEN');
      Object.assign(message, { deleted: true, content: '', media: undefined, reactions: {} });
      return;
    }
    case 'forward': {
      const message = conversationsOf(member, circuit)
        .flatMap((one) => one.messages)
        .find(({ id, deleted }) => id === action.messageId && !deleted);
      need(message, 'MESSAGE_NOT_FOUND');
      need(conversation.blockedBy.size === 0, 'CHAT_BLOCKED', 400);
      const { content, media } = message;
      tellOthers(
        say(conversation, member, circuit, { content, media, forwarded: true }),
        conversation,
        member,
        circuit,
      );
      return;
    }
    case 'mute':
      if (action.until === 'off') muted.delete(member.id);
      else if (action.until === 'always') muted.set(member.id, 'always');
      else {
        muted.set(member.id, new Date(circuit.now() + muteHours[action.until] * hour).toISOString());
      }
      return;
    case 'privacy':
      hidePresence(member, action.hidden, circuit);
      return;
    case 'read': {
      const read = messages.filter(({ id }) => action.messageIds.includes(id)).map(({ at }) => at);
      readAt.set(member.id, Math.max(readAt.get(member.id) ?? 0, ...read));
      return;
    }
  }
}

type PhotoBody = { conversationId: string; base64: string };

function changePhoto({ conversationId, base64 }: PhotoBody, member: Member, circuit: Circuit) {
  const group = groupOf(conversationId, member, circuit);
  needAdmin(member, group);
  need(jpegBase64(270_000)(base64), 'INVALID_PHOTO');
  const revision = (group.photo?.revision ?? 0) + 1;
  group.photo = { revision, base64 };
  return { action: 'groupPhoto', conversationId, revision };
}
