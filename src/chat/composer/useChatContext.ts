import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { type ChatContext, readChatContext } from '#/member/chatClient';
import { statusOf } from './notices';
import type { Sender } from './sending';

/** Whoever opened a conversation without a network, or was blocked there, can write in it once that is over. */
const retryEveryMs = 10_000;

/** What the member may do in a conversation. */
export function useChatContext({
  origin,
  getToken,
  memberId,
  conversationId,
}: Sender & { memberId: string; conversationId: string }) {
  const [isShut, setIsShut] = useState(false);
  const { value, failure, refresh } = useReading<ChatContext>({
    about: [origin, getToken, memberId, conversationId],
    read: (signal) => readChatContext(origin, getToken, conversationId, memberId, signal),
    every: isShut ? retryEveryMs : undefined,
  });
  const hasFailed = failure !== undefined;
  const isShutNow = hasFailed || Boolean(value?.enabled && value.blockedByOther);
  if (isShutNow !== isShut) setIsShut(isShutNow);
  return {
    context: value,
    hasFailed,
    /** Of the reply that refused it. */
    status: statusOf(failure),
    /** Reads it again, without a word when that fails. */
    refresh,
  };
}
