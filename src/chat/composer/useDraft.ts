import { useEffect, useRef } from 'react';
import { chatDraft } from './sending';

const longestDraft = 1500;

/** Keeps what is being written once the writer pauses. */
export function useDraft(conversationKey: string | undefined) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const stop = () => clearTimeout(timer.current);

  function keep(text: string) {
    stop();
    if (!conversationKey) return;
    const draft = chatDraft(conversationKey);
    timer.current = setTimeout(() => {
      const kept = text.trim() === '' ? draft.clear() : draft.write(text.slice(0, longestDraft));
      kept.catch(() => {});
    }, 500);
  }

  return { keep, stop };
}
