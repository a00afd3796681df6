import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { readChatContext, sendChatAction } from '#/member/chatClient';
import { readNetworkSection } from '#/member/sections';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';

type Member = { origin: string; getToken: GetToken; memberId?: string };

/** The service tells and changes it through a conversation, though it holds for all of them. */
type LastSeen = { conversationId: string; hidden: boolean };

/** Whether the member's chats show when they were last there; nothing while that can't be chosen. */
export function useLastSeen({ origin, getToken, memberId }: Member) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const [wish, setWish] = useState<Wish>();
  const {
    value: setting,
    change,
    refresh,
  } = useReading<LastSeen | null>({
    about: [origin, getToken, memberId],
    read: memberId ? (signal) => findLastSeen(origin, getToken, memberId, signal) : undefined,
    on: onEndedElsewhere,
  });

  const toggle = () =>
    run(async (leaving) => {
      if (!setting || !memberId) return;
      const { conversationId } = setting;
      const hidden = !setting.hidden;
      setWish({ hidden });
      try {
        // What was asked for is done though the screen closes.
        const { signal } = new AbortController();
        await sendChatAction(
          origin,
          getToken,
          memberId,
          conversationId,
          { action: 'privacy', hidden },
          signal,
        );
      } catch (failure) {
        if (leaving.aborted) return tellElsewhere(getToken, t, 'Chi mi vede', apiMessage(failure));
        setWish({ hidden, failure: apiMessage(failure) });
        // Without an answer it may have changed nevertheless.
        return refresh();
      }
      change((now) => now && { ...now, hidden });
    });

  return { setting, busy, note: noteOf(wish, setting), toggle };
}

/** What the member last asked for, and why it may not have been done. */
type Wish = { hidden: boolean; failure?: string };

/** The setting itself tells what became of a wish: the answer may have got lost on the way. */
function noteOf(wish: Wish | undefined, setting: LastSeen | null | undefined) {
  if (wish === undefined || wish.hidden !== setting?.hidden) {
    return { text: wish?.failure ?? '', isFailure: true };
  }
  return { text: wish.hidden ? 'Ultimo accesso nascosto.' : 'Ultimo accesso visibile.', isFailure: false };
}

async function findLastSeen(
  origin: string,
  getToken: GetToken,
  memberId: string,
  signal: AbortSignal,
): Promise<LastSeen | null> {
  const { state, items } = await readNetworkSection(origin, getToken, 'chat', signal);
  const conversationId = state === 'ready' && items[0]?.id;
  if (!conversationId) return null;
  const context = await readChatContext(origin, getToken, conversationId, memberId, signal);
  if (!context.enabled || !context.foundations) return null;
  return { conversationId, hidden: context.presenceHidden === true };
}
