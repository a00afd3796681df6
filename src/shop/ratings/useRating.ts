import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { readKept } from '#/core/kept/readKept';
import type { GetToken } from '#/core/requests/exchange';
import { apiOrigin } from '#/core/requests/origin';
import { type RatingDraft, type RatingResult, type RatingTarget, validTarget } from './rating';
import { notRatedMessage, ratingMessage } from './ratingMessage';
import { readRating, type SavedReview } from './savedRating';
import { prepareRating, sendRating } from './sendRating';

const initialState = {
  draft: { rating: 5, comment: '' } as RatingDraft,
  /** What was kept before is known: only then may anything be sent. */
  ready: false,
  busy: false,
  message: '',
  /** Was prepared, and waits for its receipt. */
  saved: undefined as SavedReview | undefined,
  result: undefined as RatingResult | undefined,
};

const unreadable = {
  message: 'La richiesta salvata non è leggibile. Verifica prima di inviare una nuova recensione.',
};

/** One rating on screen, from what was kept of it to its receipt. */
export function useRating(target: RatingTarget, getToken: GetToken, enabled: boolean) {
  const [state, setState] = useState(initialState);
  const change = (changes: Partial<typeof initialState>) => setState((now) => ({ ...now, ...changes }));
  const opened = useRef<AbortController>(null);
  const sending = useRef(false);

  const open = useEffectEvent((signal: AbortSignal) => {
    const sayUnreadable = () => signal.aborted || change(unreadable);
    if (!validTarget(target) || apiOrigin(target.origin) !== target.origin) return sayUnreadable();
    readKept(
      () => readRating(target),
      () => signal.aborted,
      sayUnreadable,
    ).then((saved) => {
      if (signal.aborted) return;
      change({ ready: true, message: '', ...(saved && { saved, draft: saved.command }) });
    }, sayUnreadable);
  });
  useEffect(() => {
    const screen = new AbortController();
    opened.current = screen;
    open(screen.signal);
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
      if (!saved) saved = await prepareRating(way, state.draft);
      change({ saved });
      const result = await sendRating(way, saved);
      change({ saved: undefined, result });
    } catch (error) {
      if (!signal.aborted) change({ message: saved ? ratingMessage(error) : notRatedMessage(error) });
    }
    sending.current = false;
    if (!signal.aborted) change({ busy: false });
  }

  return {
    ...state,
    write: (draft: Partial<RatingDraft>) => change({ draft: { ...state.draft, ...draft }, message: '' }),
    submit,
    /** Ends what is under way; a kept rating stays for another time. */
    close: () => opened.current?.abort(),
  };
}
