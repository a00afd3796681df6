import {
  also,
  type Checked,
  distinct,
  exactObject,
  flag,
  holding,
  list,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { ApiError } from '#/core/requests/apiError';
import { cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { chatId, chatRequest, type EnabledContext, mediaText } from './chatClient';

const names = { conversationId: chatId, expectedMemberId: cashUuid, requestKey: cashUuid };

const messageText = also(text(4000, 1), (message) => message === message.trim() && !message.includes('\0'));

const commands = {
  send: exactObject({
    action: oneOf('send'),
    ...names,
    text: messageText,
    /** The message that is quoted. */
    replyToId: optional(chatId),
    mentionMemberIds: optional(also(list(cashUuid, 20, 1), distinct)),
  }),
  media: also(
    exactObject({
      action: oneOf('media'),
      ...names,
      mediaType: oneOf('image', 'audio'),
      base64: mediaText,
      durationSeconds: nullable(whole(1, 60)),
    }),
    ({ mediaType, durationSeconds }) => (mediaType === 'image') === (durationSeconds === null),
  ),
  block: exactObject({ action: oneOf('block'), ...names, blocked: flag }),
};

/** What the phone keeps before it is sent, and until the circuit has confirmed it. */
export type ChatCommand = Checked<(typeof commands)[keyof typeof commands]>;

/** A command as it is kept, with the account that gave it. */
export type ChatPending = { actorId: string; command: ChatCommand };

const isCommand = (value: unknown): value is ChatCommand =>
  Object.values(commands).some((check) => check(value));

/** The command of a kept entry, if it may be sent in this context. */
export function pendingChatCommand(saved: unknown, context: EnabledContext): ChatCommand {
  const { actorId, memberId, conversationId } = context;
  const isOwn = holding({ conversationId, expectedMemberId: memberId });
  const { command } = holding({ actorId })(saved) ? (saved as Partial<ChatPending>) : {};
  if (!isOwn(command) || !isCommand(command)) throw new Error('PENDING_INVALID');
  return command;
}

export type ChatReceipt = {
  actorId: string;
  memberId: string;
  conversationId: string;
  requestKey: string;
  action: ChatCommand['action'];
  /** The new message. */
  messageId?: string;
  blocked?: boolean;
};

const newMessage = object({ messageId: chatId });

/** Sends a kept command. After a failure with 502, or without a status, it may have been carried out. */
export async function sendChatCommand(
  origin: string,
  getToken: GetToken,
  context: EnabledContext,
  command: ChatCommand,
  signal: AbortSignal,
): Promise<ChatReceipt> {
  const { actorId, memberId, conversationId } = context;
  const isOwn = command.expectedMemberId === memberId && command.conversationId === conversationId;
  if (!isOwn) throw new ApiError(400);
  const reply = await chatRequest(origin, getToken, signal, null, command);
  const { requestKey, action } = command;
  const echo = holding({ actorId, memberId, conversationId, requestKey, action });
  const outcome = command.action === 'block' ? holding({ blocked: command.blocked }) : newMessage;
  if (!echo(reply) || !outcome(reply)) throw new ApiError(502);
  return reply;
}
