import { useEffect } from 'react';
import { useStore } from '#/core/screen/store';
import { AppState } from '#/ui/kit';
import { isBusy } from '../panel/panel';
import { onOrdersChanged } from '../service/orderChanges';
import type { Shop } from '../shop';
import { isFinished } from './stages';

const liveInterval = 60_000;
const restingInterval = 300_000;
/** What falls on a busy moment, a push above all, must not wait for the next poll. */
const retryDelay = 2_000;
/** A list that could not be read is empty or old: a store's orders are to come back soon after the connection. */
const unknownInterval = 10_000;

/** Reads the orders on screen again: now and then, at each push, and when the app comes back. */
export function useOrderPolling({ panel, loads }: Shop): void {
  const active = useStore(panel, (now) => now.active);
  const page = useStore(panel, (now) => now.page);
  const queueStore = useStore(panel, (now) => now.queueStore);
  const isKnown = useStore(panel, (now) => now.areOrdersKnown && !now.areOrdersOld);
  const hasLiveOrders = useStore(panel, ({ orders }) => !orders.every(isFinished));

  const isPolled =
    active && panel.mode !== 'phone' && (page === 'orders' || (page === 'queue' && queueStore !== ''));
  const knownInterval = page === 'queue' || hasLiveOrders ? liveInterval : restingInterval;
  const interval = isKnown ? knownInterval : unknownInterval;

  // biome-ignore lint/correctness/useExhaustiveDependencies: another store's queue is polled anew
  useEffect(() => {
    if (!isPolled) return;
    let over = false;
    let foreground = AppState.currentState === 'active';
    let refreshing = false;
    let triggers = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const arm = (delay = interval) => {
      clearTimeout(timer);
      timer = setTimeout(refresh, delay);
    };
    async function refresh() {
      const trigger = triggers;
      const isSkipped = refreshing || isBusy(panel.now);
      if (!isSkipped) {
        refreshing = true;
        await loads.refresh();
        refreshing = false;
      }
      if (!over && foreground && trigger === triggers) arm(isSkipped ? retryDelay : interval);
    }
    const refreshAtOnce = () => {
      triggers += 1;
      clearTimeout(timer);
      void refresh();
    };

    if (foreground) arm();
    const stopHearing = onOrdersChanged(() => {
      if (foreground) refreshAtOnce();
    });
    const appState = AppState.addEventListener('change', (state) => {
      triggers += 1;
      clearTimeout(timer);
      foreground = state === 'active';
      // A reading that the background cut short must not hold up the next.
      refreshing = false;
      if (foreground) refreshAtOnce();
      else loads.cancelQuiet();
    });
    return () => {
      over = true;
      clearTimeout(timer);
      stopHearing();
      appState.remove();
      loads.cancelQuiet();
    };
  }, [panel, loads, isPolled, page, queueStore, interval]);
}
