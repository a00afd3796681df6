/*
 * Reads the conversation list, starting from `recentList`, and plays a sound when a reading brings
 * more unread messages than the one before. The interval, the return to the app and incoming
 * messages cause new readings just while `isShown`.
 */
import { useRef } from 'react';
import { AppState } from 'react-native';
import { playChatReceive } from '#/core/pushes/chatSounds';
import { onMessage } from '#/core/pushes/onMessage';
import { useReading } from '#/core/screen/useReading';
import type { ChatListSection } from '#/member/sectionRecords';
import { unreadByChat, unreadIncreased } from '../arrivals';
import { type ChatMember, readChatList, recentList } from '../recent';
import { chatRefreshMs } from '../threadRules';

/** The member's conversations; kept up to date while the list is on screen. */
export function useChatList(member: ChatMember, isShown: boolean) {
  const { origin, getToken, memberId } = member;
  // Undefined until a first list was ready; a ref, since a change here needs no new render.
  const counts = useRef<Map<string, number>>(undefined);
  return useReading<ChatListSection>({
    about: [origin, getToken, memberId],
    initial: recentList(member),
    every: isShown ? chatRefreshMs : undefined,
    onReturn: isShown ? 0 : undefined,
    on: isShown ? onMessage : [],
    whenSilent: 'tell',
    async read(signal) {
      const list = await readChatList(member, signal);
      if (signal.aborted || list.state !== 'ready') return list;
      if (AppState.currentState === 'active' && unreadIncreased(counts.current, list.items)) {
        playChatReceive();
      }
      // Stored even when no sound was played, so messages counted while the app was inactive don't
      // sound at a later reading.
      counts.current = unreadByChat(list.items);
      return list;
    },
  });
}
