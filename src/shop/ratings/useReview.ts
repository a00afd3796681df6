import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { apiOrigin } from '#/core/requests/origin';
import { type ReviewDraft, type ReviewResult, type ReviewTarget, validTarget } from './review';
import { reviewMessage } from './reviewMessage';
import { readReview, type SavedReview } from './savedReview';
import { prepareReview, sendReview } from './sendReview';

const beginning = {
  draft: { rating: 5, comment: '' } as ReviewDraft,
  /** What was kept before is known: only then may anything be sent. */
  ready: false,
  busy: false,
  message: '',
  /** Was prepared, and waits for its receipt. */
  saved: undefined as SavedReview | undefined,
  result: undefined as ReviewResult | undefined,
};

/** What was kept of this review before; null when that can't be told. */
async function keptReview(target: ReviewTarget): Promise<Partial<typeof beginning> | null> {
  if (!validTarget(target) || apiOrigin(target.origin) !== target.origin) return null;
  try {
    const saved = await readReview(target);
    return { ready: true, ...(saved && { saved, draft: saved.command }) };
  } catch {
    return null;
  }
}

/** One review on screen, from what was kept of it to its receipt. */
export function useReview(target: ReviewTarget, getToken: GetToken, enabled: boolean) {
  const [state, setState] = useState(beginning);
  const change = (changes: Partial<typeof beginning>) => setState((now) => ({ ...now, ...changes }));
  const opened = useRef<AbortController>(null);
  const sending = useRef(false);

  const open = useEffectEvent(async (signal: AbortSignal) => {
    const kept = await keptReview(target);
    if (signal.aborted) return;
    change(
      kept ?? {
        message: 'La richiesta salvata non è leggibile. Verifica prima di inviare una nuova recensione.',
      },
    );
  });
  useEffect(() => {
    const screen = new AbortController();
    opened.current = screen;
    void open(screen.signal);
    return () => screen.abort();
  }, []);

  async function submit() {
    const screen = opened.current;
    if (!screen || sending.current || !state.ready || !enabled || state.result) return;
    const { signal } = screen;
    const way = { target, getToken, signal };
    sending.current = true;
    change({ busy: true, message: '' });
    let { saved } = state;
    try {
      if (!saved) saved = await prepareReview(way, state.draft);
      change({ saved });
      const result = await sendReview(way, saved);
      change({ saved: undefined, result });
    } catch (error) {
      if (!signal.aborted) change({ message: reviewMessage(error) });
    }
    sending.current = false;
    if (!signal.aborted) change({ busy: false });
  }

  return {
    ...state,
    write: (draft: Partial<ReviewDraft>) => change({ draft: { ...state.draft, ...draft } }),
    submit,
    /** Ends what is under way; a kept review stays for another time. */
    close: () => opened.current?.abort(),
  };
}
