import { useRef, useState } from 'react';
import { AppState } from 'react-native';
import { playChatReceive } from '#/core/pushes/chatSounds';
import { onMessage } from '#/core/pushes/onMessage';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import type { ChatAction } from '#/member/chatClient';
import type { ChatThread } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { hasIncomingMessage, messageIds, sinceKnown } from '../arrivals';
import { changedThread } from '../changedThread';
import { type ChatMember, changeRecent, readNewestPage } from '../recent';
import {
  chatRefreshMs,
  firstUnreadId,
  mergeThread,
  outgoingMessage,
  type ThreadMessage,
} from '../threadRules';

export type Copy = {
  thread?: ChatThread;
  /** The app showed it since it started: what is new beside it has just arrived. */
  isRecent: boolean;
};

/** A text on its way, and how many own messages stand before it: 0 where it goes out again, since it may be one. */
type Outgoing = ThreadMessage & { ownBefore: number };

type Shown = {
  thread: ChatThread;
  /** The first message that was unread when the conversation opened; it stays where it is. */
  unreadFrom?: string | null;
  /** The member's texts that are in the thread by now. */
  arrived: string[];
};

/** The messages of an open conversation. */
export function useThread(
  member: ChatMember,
  conversationId: string,
  { thread: copy, isRecent }: Copy,
  say: (text: string) => void,
) {
  const { origin, getToken, memberId } = member;
  const known = useRef(copy?.state === 'ready' && isRecent ? messageIds(copy.items) : null);
  const confirmed = useRef<string[]>([]);
  const [outgoing, setOutgoing] = useState<Outgoing[]>([]);
  const older = useOneAction();
  const olderPage = useRef<Promise<ChatThread | undefined>>(undefined);

  const { value, failure, loading, read, refresh, change } = useReading<Shown>({
    about: [origin, getToken, memberId, conversationId],
    initial: copy && { thread: copy, arrived: [] },
    every: chatRefreshMs,
    onReturn: 0,
    on: onMessage,
    whenSilent: 'tell',
    async read(signal, held) {
      const arrived = confirmed.current;
      const page = await readNewestPage(member, conversationId, signal);
      const isNewest = page.state === 'ready' && !signal.aborted;
      if (isNewest) {
        const recent = sinceKnown(known.current, page.items);
        const isHeard = AppState.currentState === 'active' && hasIncomingMessage(known.current, recent);
        if (isHeard) playChatReceive();
        known.current = messageIds(page.items);
      }
      return {
        thread: mergeThread(held?.thread, page, false),
        unreadFrom: held?.unreadFrom === undefined && isNewest ? firstUnreadId(page.items) : held?.unreadFrom,
        arrived,
      };
    },
  });

  /** Whoever asks for an older page while one is on its way waits for that one. */
  function readOlder(from: ChatThread): Promise<ChatThread | undefined> {
    const page =
      olderPage.current ??
      addOlder(from).finally(() => {
        olderPage.current = undefined;
      });
    olderPage.current = page;
    return page;
  }

  /** Reads the page above a thread, and gives the thread with it; nothing when that failed. */
  async function addOlder(from: ChatThread): Promise<ChatThread | undefined> {
    const { nextCursor } = from;
    let longer: ChatThread | undefined;
    await older.run(async (leaving) => {
      const page = await readNetworkSection(
        origin,
        getToken,
        'thread',
        leaving,
        conversationId,
        nextCursor,
      ).catch(() => null);
      if (leaving.aborted) return;
      if (!page) return say('Dati non disponibili. Riprova.');
      change((shown) => {
        // The thread may have begun anew meanwhile: the page would leave a gap.
        longer =
          shown.thread.nextCursor === nextCursor ? mergeThread(shown.thread, page, true) : shown.thread;
        return { ...shown, thread: longer };
      });
    });
    return longer;
  }

  const thread = value?.thread;
  const own = thread?.items.filter(({ mine }) => mine) ?? [];
  /** The circuit has it, though its answer is late or was lost: nothing else is sent until then. */
  const isThere = ({ content, ownBefore }: Outgoing) =>
    own.length > ownBefore && own.at(-1)?.content === content;
  const onTheirWay = outgoing.filter((text) => !value?.arrived.includes(text.id) && !isThere(text));
  const messages: ThreadMessage[] = thread ? [...thread.items, ...onTheirWay] : [];
  return {
    thread,
    /** With what is on its way. */
    messages,
    unreadFrom: value?.unreadFrom ?? null,
    failure,
    busy: loading || older.busy,
    read,
    refresh,
    readOlder,
    more: () => void (thread && readOlder(thread)),
    /** Shows what the circuit has confirmed, wherever in the thread it is. */
    apply(action: ChatAction) {
      changeRecent(member, conversationId, action);
      change((shown) => ({ ...shown, thread: changedThread(shown.thread, action) }));
      void refresh();
    },
    sending(requestKey: string, text: string, isAgain: boolean) {
      const ownBefore = isAgain ? 0 : messages.filter(({ mine }) => mine).length;
      const message = { ...outgoingMessage(requestKey, text, Date.now()), ownBefore };
      setOutgoing((others) => [...others.filter(({ id }) => id !== message.id), message]);
    },
    /** A text that has arrived stands there until the thread brings it. */
    sent(requestKey: string, isSent: boolean) {
      const id = `local-${requestKey}`;
      if (isSent) confirmed.current = [...confirmed.current, id];
      else setOutgoing((others) => others.filter((other) => other.id !== id));
      if (isSent) void refresh();
    },
  };
}

export type Thread = ReturnType<typeof useThread>;
