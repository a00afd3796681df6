import { useEffect, useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { type ChatContext, readChatContext } from '#/member/chatClient';
import type { ChatMessage } from '#/member/sectionRecords';
import { statusOf } from './notices';
import type { Sender } from './sending';

/** Whoever opened a conversation without a network can write in it once that is back. */
const retryEveryMs = 10_000;

/** What the member may do in a conversation. */
export function useChatContext({
  origin,
  getToken,
  memberId,
  conversationId,
  messages,
}: Sender & { memberId: string; conversationId: string; messages: ChatMessage[] }) {
  const [isShut, setIsShut] = useState(false);
  const { value, failure, refresh } = useReading<ChatContext>({
    about: [origin, getToken, memberId, conversationId],
    read: (signal) => readChatContext(origin, getToken, conversationId, memberId, signal),
    every: isShut ? retryEveryMs : undefined,
  });
  // Whoever had blocked the member, and writes now, does so no more.
  const isBlocked = value?.enabled === true && value.blockedByOther === true;
  const newest = isBlocked ? messages.at(-1)?.id : undefined;
  useEffect(() => {
    if (newest) void refresh();
  }, [newest, refresh]);
  const hasFailed = failure !== undefined;
  if (hasFailed !== isShut) setIsShut(hasFailed);
  return {
    context: value,
    hasFailed,
    /** Of the reply that refused it. */
    status: statusOf(failure),
    /** Reads it again, without a word when that fails. */
    refresh,
  };
}
