import type { ShellDestination } from '#/core/destination';
import { useNow } from '#/core/screen/useNow';
import { StyleSheet, Text, View } from '#/ui/kit';
import { nb } from '../homeColours';
import type { HomePromo } from '../homeContent';
import { activePromos, homeOrders } from './feed';
import { HomeFeed } from './HomeFeed';
import { HomeHero } from './HomeHero';
import { HomePromoRail } from './HomePromoRail';
import type { useStorefront } from './useStorefront';

type Props = {
  storefront: ReturnType<typeof useStorefront>;
  promos?: HomePromo[] | null;
  onOpenStore(store: string): void;
  onAllStores(): void;
  onCategory?: (category: string) => void;
  onOrders?: () => void;
  onNotifications?: () => void;
  onOpenDestination?: (destination: ShellDestination) => void;
};

/** The shopping half of the home. */
export function HomeStorefront({ storefront, promos, onOrders, ...open }: Props) {
  const { onOpenStore, onAllStores, onCategory, onNotifications, onOpenDestination } = open;
  const { shop, news, hasFeed, hasReorder, openNotice } = storefront;
  const { reorderStoreIds, ...active } = homeOrders(shop?.orders ?? []);
  const now = useNow();
  const missing = [
    shop?.failure === 'orders' ? 'Ordini recenti non disponibili.' : '',
    news?.failed ? 'Notifiche non disponibili.' : '',
  ].filter(Boolean);
  return (
    <>
      {hasFeed ? (
        <HomeFeed
          {...active}
          notice={news?.notice}
          onNotice={
            onNotifications && ((notice) => openNotice(notice, { onNotifications, onOpenDestination }))
          }
          onOrders={onOrders}
        />
      ) : null}
      <HomeHero
        busy={!shop}
        failed={shop?.failure === 'stores'}
        onAllStores={onAllStores}
        onCategory={onCategory}
        onOpenStore={onOpenStore}
        reorderIds={hasReorder ? reorderStoreIds : none}
        stores={shop?.stores ?? []}
      />
      <HomePromoRail onAllStores={onAllStores} onOpenStore={onOpenStore} promos={activePromos(promos, now)} />
      {missing.length > 0 ? (
        <View accessibilityLiveRegion="polite">
          {missing.map((text) => (
            <Text key={text} message={text} style={styles.missing} />
          ))}
        </View>
      ) : null}
    </>
  );
}

const none: ReadonlySet<string> = new Set();

const styles = StyleSheet.create({ missing: { color: nb.muted, fontSize: 12, lineHeight: 17 } });
