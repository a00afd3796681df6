import {
  type Check,
  type Checked,
  flag,
  holding,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
  readableDate,
  text,
} from '#/core/checks/check';
import { record } from '#/core/checks/personalChecks';
import { ApiError, unansweredRead } from '#/core/requests/apiError';
import { cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { parsed } from '#/core/requests/parsed';
import { answerTo } from '#/core/requests/post';
import { newChatKey } from '#/core/requests/requestKey';
import { viewText } from '#/core/requests/viewRequest';
import { sectionId } from './sectionRecords';

export { newChatKey as newRequestKey } from '#/core/requests/requestKey';

/** The form of what the chat names: conversations and messages. */
export const chatId = sectionId;

const path = 'network-chat';

/** One request to the chat's own resource. Its answer is given unchecked. */
export async function chatRequest(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  conversationId?: string | null,
  body?: unknown,
  query?: string | null,
): Promise<unknown> {
  if (conversationId != null && !chatId(conversationId)) throw new ApiError(400);
  const asked = conversationId == null ? query : `conversationId=${encodeURIComponent(conversationId)}`;
  const answer = await answerTo({
    origin,
    path: `/api/mobile/v1/${path}${asked ? `?${asked}` : ''}`,
    getToken,
    // The phone keeps answers on its disk unless told otherwise: no place for anybody's chats.
    headers: { Accept: 'application/json', 'Cache-Control': 'no-store' },
    body,
    ms: 12_000,
    signal,
    unanswered: unansweredRead,
  });
  if (!answer.ok) throw new ApiError(answer.status, causeOf(parsed(answer.text)));
  return JSON.parse(answer.text);
}

const groupRefusal = matching(/^CHAT_GROUP_[A-Z_]{1,40}$/);

function causeOf(body: unknown): string | undefined {
  if (!record(body)) return undefined;
  const { cause, error } = body;
  if (typeof cause === 'string') return cause.slice(0, 120);
  return groupRefusal(error) ? error : undefined;
}

const enabledContext = object({
  enabled: oneOf(true),
  /** The account that acts: what the phone keeps of this conversation is bound to it. */
  actorId: cashUuid,
  /** May be spent on one command. */
  requestKey: cashUuid,
  memberId: text(),
  conversationId: text(),
  /** Between two members. */
  direct: optional(flag),
  blockedByMe: optional(flag),
  blockedByOther: optional(flag),
  /** Photos and voice notes may be sent. */
  canMedia: optional(flag),
  canBlock: optional(flag),
  /** Quoted replies, reactions, the message menu, muting and the last-seen switch. */
  foundations: optional(flag),
  group: optional(flag),
  /** The member hides when they were last there. */
  presenceHidden: optional(flag),
  /** "always", or the instant until which notifications are muted. */
  mutedUntil: maybe(text(40)),
});

/** What the member may do in one conversation. */
export type EnabledContext = Checked<typeof enabledContext>;
export type ChatContext = { enabled: false } | EnabledContext;

export async function readChatContext(
  origin: string,
  getToken: GetToken,
  conversationId: string,
  memberId: string,
  signal: AbortSignal,
): Promise<ChatContext> {
  const body = await chatRequest(origin, getToken, signal, conversationId);
  if (holding({ enabled: false })(body)) return { enabled: false };
  if (!enabledContext(body) || !holding({ memberId, conversationId })(body)) throw new ApiError(502);
  return body;
}

/** What is done at once, or not at all: nothing of it is kept on the phone. */
export type ChatAction =
  | { action: 'react'; messageId: string; reaction: string | null }
  | { action: 'delete'; messageId: string; scope: 'me' | 'all' }
  | { action: 'forward'; messageId: string }
  | { action: 'mute'; until: '8h' | '1w' | 'always' | 'off' }
  | { action: 'privacy'; hidden: boolean }
  | { action: 'read'; messageIds: string[] };

export type ChatActionReply = {
  memberId: string;
  conversationId: string;
  requestKey: string;
  action: ChatAction['action'];
};

export async function sendChatAction(
  origin: string,
  getToken: GetToken,
  memberId: string,
  conversationId: string,
  action: ChatAction,
  signal: AbortSignal,
): Promise<ChatActionReply> {
  if (!cashUuid(memberId) || !chatId(conversationId)) throw new ApiError(400);
  const requestKey = newChatKey();
  const body = { ...action, conversationId, expectedMemberId: memberId, requestKey };
  const reply = await sentOnceMore(() => chatRequest(origin, getToken, signal, null, body));
  const echo = holding({ memberId, conversationId, requestKey, action: action.action });
  if (!echo(reply)) throw new ApiError(502);
  return reply;
}

export async function sendChatTyping(
  origin: string,
  getToken: GetToken,
  { conversationId, memberId }: Pick<EnabledContext, 'conversationId' | 'memberId'>,
  signal: AbortSignal,
): Promise<void> {
  const names = { conversationId, expectedMemberId: memberId, requestKey: newChatKey() };
  await chatRequest(origin, getToken, signal, null, { action: 'typing', ...names });
}

/** The base64 form of 512,000 bytes: the longest photo or voice note, both ways. */
const longestMedia = 682_668;
const base64Text = matching(/^[A-Za-z0-9+/]+={0,2}$/);

export const mediaText: Check<string> = (value): value is string =>
  text(longestMedia)(value) && base64Text(value);

const attachment = object({
  messageId: chatId,
  mimeType: oneOf('image/jpeg', 'audio/mp4'),
  base64: mediaText,
});

/** The photo or the voice note of one message. */
export type ChatAttachment = Checked<typeof attachment>;

export async function readChatAttachment(
  origin: string,
  getToken: GetToken,
  messageId: string,
  signal: AbortSignal,
): Promise<ChatAttachment> {
  if (!chatId(messageId)) throw new ApiError(400);
  const body = parsed(await viewText({ origin, path, parameters: { messageId }, getToken, signal }));
  if (!attachment(body) || body.messageId !== messageId) throw new ApiError(502);
  return body;
}

const presence = object({ online: flag, lastSeenAt: nullable(readableDate) });

/** Whether the other one of a conversation is there, and when they last were. */
export type Presence = Checked<typeof presence>;

/** Who writes and who is there, by conversation. */
export type ChatLive = {
  typing: Record<string, string[]>;
  online: Record<string, Presence>;
  /** The member may take part in groups. */
  groups: boolean;
};

/** What is known live of one conversation. Its id comes from outside, and may be the name of what every object has. */
export function liveOf<T>(known: Record<string, T>, conversationId: string): T | undefined {
  return Object.hasOwn(known, conversationId) ? known[conversationId] : undefined;
}

export async function readChatLive(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
): Promise<ChatLive> {
  const body = await chatRequest(origin, getToken, signal, null, undefined, 'typing=1');
  return {
    typing: parseTyping(body),
    online: parseOnline(body),
    groups: holding({ groups: true })(body),
  };
}

const name = text(80, 1);

export function parseTyping(body: unknown): ChatLive['typing'] {
  return byConversation(body, 'typing', (names) => {
    const typing = Array.isArray(names) ? names.filter(name).slice(0, 5) : [];
    return typing.length > 0 ? typing : null;
  });
}

export function parseOnline(body: unknown): ChatLive['online'] {
  return byConversation(body, 'online', (peer) =>
    presence(peer) ? { online: peer.online, lastSeenAt: peer.lastSeenAt } : null,
  );
}

/** What can be read of one part of the live state; the rest is left out. */
function byConversation<T>(
  body: unknown,
  part: string,
  read: (entry: unknown) => T | null,
): Record<string, T> {
  const entries = record(body) && record(body[part]) ? Object.entries(body[part]) : [];
  return Object.fromEntries(
    entries.flatMap(([id, entry]) => {
      const value = chatId(id) ? read(entry) : null;
      return value === null ? [] : [[id, value]];
    }),
  );
}
