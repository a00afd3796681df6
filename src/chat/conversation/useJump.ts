/*
 * Looks for a message in the loaded thread, reads older pages until it turns up, and then sets the
 * focus that the message list follows.
 */
import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import type { ChatThread } from '#/member/sectionRecords';
import type { Thread } from './useThread';

const mostPages = 7;

/** Brings a message into view, and loads what lies between when it is further up. */
export function useJump(
  { thread, readOlder }: Pick<Thread, 'thread' | 'readOlder'>,
  say: (text: string) => void,
) {
  const [focus, setFocus] = useState<{ id: string; at: number } | null>(null);
  const { run } = useOneAction();

  const jumpTo = (id: string) =>
    run(async () => {
      let reached: ChatThread | undefined = thread;
      // Each page is searched before the limit is checked, so the seventh still counts. If
      // readOlder brings nothing, the loop ends without a word.
      for (let page = 0; reached; page++) {
        if (reached.items.some((message) => message.id === id)) return setFocus({ id, at: Date.now() });
        if (reached.nextCursor === null) return say('Messaggio non più disponibile.');
        if (page === mostPages) return say('Messaggio troppo vecchio: usa «Messaggi precedenti».');
        reached = await readOlder(reached);
      }
    });

  return { focus, jumpTo };
}
