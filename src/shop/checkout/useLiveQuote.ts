/*
 * Keeps a preview of the shop's quote for a customer's cart in the panel's `quote` state. One
 * effect turns a change of intent, actor or request counter into a delayed request, and writes its
 * outcome back through `panel.change`. A second effect raises that counter at intervals, so a
 * renewal takes the same path as a changed cart.
 */
import { useEffect } from 'react';
import { useStore } from '#/core/screen/store';
import { askQuote, followGoods, intentOf, previewOf } from '../cart/quote';
import type { Panel, PanelState } from '../panel/panel';
import { shopMessage } from '../service/shopMessage';

const settlingMs = 200;
const quoteLifeMs = 60_000;

/** While a member fills the cart, the shop says what points, tip and bonuses it allows. */
export function useLiveQuote(panel: Panel): void {
  const isQuoted = useStore(
    panel,
    ({ active, foreground, reviewing, cart }) =>
      active &&
      foreground &&
      !reviewing &&
      panel.mode === 'customer' &&
      cart.lines.length > 0 &&
      !cart.pending,
  );
  // Empty while nothing is quoted, so edits made then don't start the effect again.
  const intent = useStore(panel, (now) => (isQuoted ? intentOf(panel, now) : ''));
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  const asked = useStore(panel, ({ quotesAsked }) => quotesAsked);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of mind, and each asking, is quoted anew
  useEffect(() => {
    // Merges into the current quote: `show({})` only ends loading, and a renewal keeps the old
    // preview until its outcome is in.
    const show = (outcome: Partial<PanelState['quote']>) =>
      panel.change({ quote: { ...panel.now.quote, loading: false, ...outcome } });
    // What was said of the last cart is not said of the next one.
    if (panel.now.cart.lines.length === 0) return show({ preview: undefined, error: '' });
    if (!isQuoted || !actorId) return panel.now.quote.loading ? show({}) : undefined;

    const reading = new AbortController();
    // An outcome that comes after the cleanup is dropped, so it can't overwrite a newer request's.
    const finish = (outcome: Partial<PanelState['quote']>) => {
      if (!reading.signal.aborted) show(outcome);
    };
    show({ loading: true, error: '' });
    // Each change restarts the wait: changes at 0, 100 and 150 ms send one request, at 350 ms.
    const timer = setTimeout(() => {
      const { cart } = panel.now;
      askQuote(panel, cart, actorId, reading.signal)
        .then((quote) => finish({ preview: previewOf(quote, cart, actorId) }))
        .catch((error) => {
          finish({ preview: undefined, error: shopMessage(error) });
          if (!reading.signal.aborted) void followGoods(panel, error);
        });
    }, settlingMs);
    return () => {
      clearTimeout(timer);
      reading.abort();
    };
  }, [panel, isQuoted, intent, actorId, asked]);

  useEffect(() => {
    if (!isQuoted) return;
    const timer = setInterval(() => askAgain(panel), quoteLifeMs);
    return () => clearInterval(timer);
  }, [panel, isQuoted]);
}

export function askAgain(panel: Panel): void {
  panel.change({ quotesAsked: panel.now.quotesAsked + 1 });
}
