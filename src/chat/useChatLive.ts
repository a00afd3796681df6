import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { typingPollMs } from './arrivals';
import { type ChatLive, readChatLive } from './service';

const nobody: ChatLive = { typing: {}, online: {}, groups: false };

/** Who writes and who is there, while the app is on screen. */
export function useChatLive(origin: string, getToken: GetToken): ChatLive {
  const { value = nobody } = useReading({
    about: [origin, getToken],
    every: typingPollMs,
    onReturn: 0,
    read: (signal) => readChatLive(origin, getToken, signal),
  });
  return value;
}
