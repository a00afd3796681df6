import { useEffect, useInsertionEffect, useLayoutEffect, useState } from 'react';
import { useStore } from '#/core/screen/store';
import { useProfileRequired } from '#/onboarding/ProfileRequired';
import { useAppPreferences } from '#/ui/AppPreferences';
import { AppState } from '#/ui/kit';
import { useNativeBack } from '#/ui/NativeBack';
import { useLiveQuote } from '../checkout/useLiveQuote';
import { useShopCatalog } from '../menu/liveCatalogue';
import { useOrderPolling } from '../orders/useOrderPolling';
import type { Panel, ShopPanelProps } from './panel';
import { createShop, type Shop } from './shop';

/** Everything that runs while a shop panel lives, whatever page it shows. */
export function useShopPanel(props: ShopPanelProps): Shop {
  const { openStore, active = true, onPVTools, onStock, onSwitchPV, pvPosition } = props;
  const { requireProfile } = useProfileRequired();
  const { t } = useAppPreferences();
  const [shop] = useState(() => createShop({ ...props, requireProfile, reloadMenu() {}, t }));
  const { panel } = shop;
  const reloadMenu = useMenu(panel);

  useInsertionEffect(() => panel.follow({ ...props, requireProfile, reloadMenu, t }));
  useLayoutEffect(() => panel.change({ active }), [panel, active]);
  useLayoutEffect(
    () => panel.change({ dayTools: { onPVTools, onStock, onSwitchPV, pvPosition } }),
    [panel, onPVTools, onStock, onSwitchPV, pvPosition],
  );
  useForeground(panel);

  useEffect(() => {
    if (openStore) shop.follow(openStore);
  }, [shop, openStore]);
  useEffect(() => {
    panel.setClosed(false);
    shop.start();
    return () => {
      panel.setClosed(true);
      shop.cart.stop();
    };
  }, [shop, panel]);

  useOrderPolling(shop);
  useLiveQuote(panel);

  const isDeeper = useStore(panel, ({ page, store }) => page !== 'shops' || store !== undefined);
  useNativeBack(active && !panel.managedStore && isDeeper, shop.back, 30);
  return shop;
}

/** Keeps the live menu of the chosen store in the panel's state; gives the way to read it again. */
function useMenu(panel: Panel): () => void {
  // Read before the context is known, it would only be read again for its actor.
  const storeId = useStore(panel, ({ context, store }) => context && store);
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  const { items, ready, detail, retry } = useShopCatalog(panel.origin, panel.getToken, storeId, actorId);
  useLayoutEffect(
    () => panel.change({ menu: { storeId, items, ready, detail } }),
    [panel, storeId, items, ready, detail],
  );
  return retry;
}

function useForeground(panel: Panel): void {
  useEffect(() => {
    const follow = (state: string | null) => {
      panel.change({ foreground: state === 'active' });
      if (panel.now.foreground) panel.followDay();
    };
    follow(AppState.currentState);
    const subscription = AppState.addEventListener('change', follow);
    return () => subscription.remove();
  }, [panel]);
}
