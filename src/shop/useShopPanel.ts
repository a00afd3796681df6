import { useEffect, useInsertionEffect, useLayoutEffect, useState } from 'react';
import { useStore } from '#/core/screen/store';
import { useForeground } from '#/core/screen/useForeground';
import { useProfileRequired } from '#/onboarding/ProfileRequired';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { useLiveQuote } from './checkout/useLiveQuote';
import { useShopCatalog } from './menu/liveCatalogue';
import { useOrderPolling } from './orders/useOrderPolling';
import type { Host, Panel, ShopPanelProps } from './panel/panel';
import type { CatalogItem } from './service/pricing';
import { type Shop, shopFor } from './shop';

/** What the panel's surroundings bring along. */
export type HostState = {
  /** The host shows the panel. */
  active: boolean;
  foreground: boolean;
  /** What the host adds to a store's day. */
  dayTools: Pick<ShopPanelProps, 'onStock' | 'onSwitchPV' | 'pvPosition'>;
  /** The host draws the cart's bar itself. */
  isDockHosted: boolean;
  /** The host can show a collected order in the wallet. */
  hasWallet: boolean;
  /** The live menu of the chosen store. */
  menu: { storeId?: string; items: CatalogItem[]; ready: boolean; detail?: string };
};

/** Everything that runs while a shop panel lives, whatever page it shows. */
export function useShopPanel(props: ShopPanelProps, scope: string): Shop {
  const { openStore, active = true } = props;
  const { requireProfile } = useProfileRequired();
  const { t } = useAppPreferences();
  const surroundings = {
    ...props,
    requireProfile: (gate) => requireProfile(gate === 'join' ? 'join' : 'order'),
    t,
  } satisfies Partial<Host>;
  const [shop] = useState(() => shopFor(scope, { ...surroundings, reloadMenu: async () => {} }));
  const { panel } = shop;
  const reloadMenu = useMenu(panel);

  useInsertionEffect(() => panel.setHost({ ...surroundings, reloadMenu }));
  useHostState(panel, props);
  const foreground = useForeground();
  useLayoutEffect(() => panel.change({ foreground }), [panel, foreground]);

  useEffect(() => {
    if (openStore) shop.navigate(openStore);
  }, [shop, openStore]);
  useEffect(() => {
    shop.start(scope);
    return shop.stop;
  }, [shop, scope]);

  useClock(panel, active && foreground);
  useStoresOnReturn(panel, active && foreground);
  useOrderPolling(shop);
  useLiveQuote(panel);

  const isDeeper = useStore(panel, ({ page, store }) => page !== 'shops' || store !== undefined);
  useNativeBack(active && !panel.managedStore && isDeeper, shop.back, backLevel.page);
  return shop;
}

/** What of the host decides what shows. */
function useHostState(panel: Panel, props: ShopPanelProps): void {
  const { active = true, onStock, onSwitchPV, pvPosition, onDockChange, onWalletOrder } = props;
  const isDockHosted = onDockChange !== undefined;
  const hasWallet = onWalletOrder !== undefined;
  useLayoutEffect(
    () => panel.change({ active, isDockHosted, hasWallet }),
    [panel, active, isDockHosted, hasWallet],
  );
  useLayoutEffect(
    () => panel.change({ dayTools: { onStock, onSwitchPV, pvPosition } }),
    [panel, onStock, onSwitchPV, pvPosition],
  );
}

/** Keeps the live menu of the chosen store in the panel's state; gives the way to read it again. */
function useMenu(panel: Panel): () => Promise<unknown> {
  // Read before the context is known, it would only be read again for its actor.
  const storeId = useStore(panel, ({ context, store }) => context && store);
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  const { items, ready, busy, detail, retry, refresh } = useShopCatalog(
    panel.origin,
    panel.getToken,
    storeId,
    actorId,
  );
  useLayoutEffect(() => {
    const { menu } = panel.now;
    // A panel that was shown before has one already.
    if (busy && menu.ready && menu.storeId === storeId) return;
    panel.change({ menu: { storeId, items, ready, detail } });
  }, [panel, storeId, items, ready, busy, detail]);
  return ready ? refresh : retry;
}

/** Stores pause, and take orders again, while the phone lies aside. The order lists ask for themselves. */
function useStoresOnReturn(panel: Panel, isSeen: boolean): void {
  useEffect(() => {
    const { context, page } = panel.now;
    if (!isSeen || !context || page !== 'shops') return;
    // By another list the directory tells anew which stores are open.
    panel.change({ context: { ...context, stores: [...context.stores] } });
    panel.readContext().then(panel.setContext, () => {});
  }, [panel, isSeen]);
}

const minute = 60_000;

/** Prices, offers and pauses follow the clock while their screen stays open. */
function useClock(panel: Panel, isSeen: boolean): void {
  useEffect(() => {
    if (!isSeen) return;
    let timer: ReturnType<typeof setTimeout>;
    function tick() {
      panel.updateClock();
      timer = setTimeout(tick, minute - (Date.now() % minute));
    }
    tick();
    return () => clearTimeout(timer);
  }, [panel, isSeen]);
}
