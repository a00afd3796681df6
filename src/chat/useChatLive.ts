import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { type ChatLive, readChatLive } from '#/member/chatClient';
import { typingPollMs } from './arrivals';

const nobody: ChatLive = { typing: {}, online: {}, groups: false };

/** Who writes and who is there, while the app is on screen. Without an answer, nobody knows. */
export function useChatLive(origin: string, getToken: GetToken): ChatLive {
  const { value = nobody, failure } = useReading({
    about: [origin, getToken],
    every: typingPollMs,
    onReturn: 0,
    whenSilent: 'tell',
    read: (signal) => readChatLive(origin, getToken, signal),
  });
  return failure ? { ...nobody, groups: value.groups } : value;
}
