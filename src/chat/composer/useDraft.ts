import { useEffect } from 'react';
import { chatDraft } from './sending';

const longestDraft = 1500;

/** Keeps what is written once the writer pauses; without a text nothing changes. */
export function useDraft(conversationKey: string, text: string | undefined) {
  useEffect(() => {
    if (text === undefined) return;
    const next = text.trim() === '' ? null : text.slice(0, longestDraft);
    const keep = () =>
      void chatDraft(conversationKey)
        // A refused text comes back whole, however long it is.
        .change((held) => (held?.slice(0, longestDraft) === next ? held : next))
        .catch(() => {});
    const timer = setTimeout(keep, 500);
    return () => clearTimeout(timer);
  }, [conversationKey, text]);
}
