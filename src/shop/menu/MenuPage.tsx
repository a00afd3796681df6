import { type ComponentRef, memo, useDeferredValue, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from '#/core/screen/store';
import { scroller } from '#/platform/scroller';
import { Chip, capitalised } from '#/ui/Chip';
import { ActivityIndicator, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { isCartLocked } from '../cart/cart';
import { shopChipLook } from '../look/ShopChip';
import { ShopSearch } from '../look/ShopSearch';
import { MenuFailure } from '../panel/MenuFailure';
import { PageHead } from '../panel/PageHead';
import { useShop } from '../panel/useShop';
import { available, type CatalogItem } from '../service/pricing';
import type { ShopStore } from '../service/shopContext';
import { categoryText, menuCategories, menuItems } from './menuItems';
import { ProductCard } from './ProductCard';
import { useDrawnSoon } from './useDrawnSoon';
import { useNearDishes } from './useNearDishes';

/** The live menu of one store. */
export function MenuPage({ store }: { store: ShopStore }) {
  const { panel } = useShop();
  const { items, ready } = useDeferredValue(useStore(panel, (now) => now.menu));
  const category = useStore(panel, (now) => now.menuCategory);
  const search = useStore(panel, (now) => now.menuSearch);
  const today = useStore(panel, (now) => now.today);
  const dishes = menuItems(items, category, search, today);
  const drawn = useDrawnSoon(dishes);
  const list = useRef<ComponentRef<typeof ScrollView>>(null);
  const [storeTop, setStoreTop] = useState(0);
  const { isFar, onScroll } = useNearDishes(dishes, storeTop);
  const [height, setHeight] = useState(0);
  const isMeasured = storeTop > 0 && height > 0;

  // Begins at the store; the ways through the shop are above it.
  useLayoutEffect(() => {
    if (isMeasured && panel.mode === 'customer') {
      list.current?.scrollTo({ animated: false, y: storeTop });
    }
  }, [panel, isMeasured, storeTop]);

  return (
    <ScrollView
      // A search that leaves few dishes must not move the field under the finger.
      contentContainerStyle={[styles.page, { minHeight: height + storeTop }]}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      onScroll={onScroll}
      ref={list}
      removeClippedSubviews
      scrollEventThrottle={100}
      style={scroller}
    >
      <MenuHead onTop={setStoreTop} store={store} />
      {drawn.map((item, place) => (
        <Dish isFar={isFar(item, place)} item={item} key={item.id} />
      ))}
      {ready && items.length > 0 && dishes.length === 0 ? (
        <Text message="Nessun prodotto in questa selezione." style={styles.empty} />
      ) : null}
    </ScrollView>
  );
}

/** Drawn again only for itself: the menu grows by a few dishes many times. */
const Dish = memo(function Dish({ item, isFar }: { item: CatalogItem; isFar: boolean }) {
  const { panel, cart } = useShop();
  const isInCart = useStore(
    panel,
    (now) =>
      now.cart.storeId === item.punto_vendita_id && now.cart.lines.some(({ itemId }) => itemId === item.id),
  );
  const isJustAdded = useStore(panel, ({ justAdded }) => justAdded === item.id);
  const isLocked = useStore(panel, isCartLocked);
  const today = useStore(panel, (now) => now.today);
  return (
    <ProductCard
      added={isJustAdded}
      disabled={isLocked || !available(item, today)}
      isFar={isFar}
      item={item}
      onAdd={() => cart.add(item)}
      onCustomize={() => cart.customise(item)}
      selected={isInCart}
    />
  );
});

function MenuHead({ store, onTop }: { store: ShopStore; onTop(top: number): void }) {
  const { panel, openStore, rate } = useShop();
  const takesOrders = useStore(panel, ({ context }) => context?.enabledStores.includes(store.id));
  const isMember = panel.mode !== 'phone';
  return (
    <View style={styles.head}>
      <View onLayout={({ nativeEvent }) => onTop(space.l + nativeEvent.layout.height)}>
        <PageHead />
      </View>
      {isMember ? <TextLink message="‹ Tutti i negozi" onPress={() => openStore()} /> : null}
      <View style={styles.title}>
        <Written accessibilityRole="header" style={styles.name}>
          {store.name}
        </Written>
        {isMember ? <TextLink message="Recensisci" onPress={() => rate({ storeId: store.id })} /> : null}
      </View>
      {takesOrders ? null : (
        <View style={styles.card}>
          <Text message="Invio ordini non attivo" style={styles.cardTitle} />
          <Text
            message="Puoi scegliere i prodotti e preparare il carrello. Questo negozio non è ancora abilitato a ricevere ordini in ZEFO."
            style={styles.cardText}
          />
        </View>
      )}
      <MenuState />
    </View>
  );
}

/** The way to a dish, or why there is none. */
function MenuState() {
  const { panel } = useShop();
  // Together with the dishes: between the two the page would be too short to stay where it is.
  const { items, ready, detail } = useDeferredValue(useStore(panel, (now) => now.menu));
  const { height } = useWindowDimensions();
  if (detail) return <MenuFailure detail={detail} />;
  if (!ready) {
    return (
      <ActivityIndicator
        accessibilityMessage="Caricamento menu"
        size="large"
        // The dishes will need the room, and a phone scrolls no further than there is something.
        style={[styles.spinner, { minHeight: height }]}
      />
    );
  }
  if (items.length === 0) {
    return (
      <Text message="Il negozio non ha prodotti disponibili nel catalogo corrente." style={styles.empty} />
    );
  }
  return <MenuFilter items={items} />;
}

function MenuFilter({ items }: { items: CatalogItem[] }) {
  const { panel } = useShop();
  const category = useStore(panel, (now) => now.menuCategory);
  const search = useStore(panel, (now) => now.menuSearch);
  return (
    <>
      <SideRow>
        {menuCategories(items).map((name) => (
          <Chip
            key={name}
            look={categoryLook}
            message={categoryText(name)}
            onPress={() => panel.change({ menuCategory: name })}
            selected={name === category}
          />
        ))}
      </SideRow>
      <ShopSearch
        label="Cerca nel menu"
        onChange={(text) => panel.change({ menuSearch: text })}
        placeholder="Cerca nel menu…"
        value={search}
      />
    </>
  );
}

const categoryLook = capitalised(shopChipLook);

const styles = StyleSheet.create({
  page: { padding: space.l, paddingBottom: space.xl },
  head: { gap: space.m, paddingBottom: space.m },
  title: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  name: { color: colours.text, flexShrink: 1, fontSize: font.hero, fontWeight: '800' },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.l },
  cardTitle: { color: colours.warning, fontSize: font.body, fontWeight: '700' },
  cardText: smallPrint,
  spinner: { justifyContent: 'flex-start', padding: space.xl },
  empty: { color: colours.muted, fontSize: font.body, paddingVertical: space.xl, textAlign: 'center' },
});
