import { useEffect, useEffectEvent, useRef } from 'react';
import { useForeground } from '#/core/screen/useForeground';
import { sendChatAction } from '#/member/chatClient';
import type { ChatMessage } from '#/member/sectionRecords';
import { emitMessagesRead } from '../messagesRead';
import { unreadIds } from '../threadRules';
import type { Sender } from './sending';

type Options = Sender & {
  memberId: string;
  conversationId: string;
  messages: ChatMessage[];
  /** Nothing else is on its way, and the conversation may be written in. */
  enabled: boolean;
  onRead(): void;
};

/** Tells the others what was read: each set of messages once, and only while somebody looks at it. */
export function useReadReceipts({ messages, enabled, ...options }: Options): void {
  const isInView = useForeground();
  const told = useRef('');

  const tell = useEffectEvent(async (messageIds: string[]) => {
    const { origin, getToken, memberId, conversationId, onRead } = options;
    const ids = messageIds.join();
    if (ids === '' || ids === told.current) return;
    told.current = ids;
    const { signal } = new AbortController();
    try {
      await sendChatAction(
        origin,
        getToken,
        memberId,
        conversationId,
        { action: 'read', messageIds },
        signal,
      );
      onRead();
      emitMessagesRead();
    } catch {
      if (told.current === ids) told.current = '';
    }
  });

  useEffect(() => {
    if (enabled && isInView) void tell(unreadIds(messages));
  }, [enabled, isInView, messages]);
}
