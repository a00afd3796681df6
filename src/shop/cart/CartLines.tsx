import { useStore } from '#/core/screen/store';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { colours, font } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { MenuFailure } from '../panel/MenuFailure';
import { useShop } from '../panel/useShop';
import { offMenu } from '../service/pricing';
import { CartLineRow } from './CartLineRow';
import { useCartPrice } from './cartPrice';

/** The lines of the cart, and what stands in the way of ordering them. */
export function CartLines() {
  const { panel, cart } = useShop();
  const { t } = useAppPreferences();
  const leaving = useLeaving();
  const { lines, storeId, pending } = useStore(panel, (now) => now.cart);
  const menu = useStore(panel, (now) => now.menu);
  const reviewing = useStore(panel, (now) => now.reviewing);
  const price = useCartPrice(panel);
  // The next line has moved to where the finger took away the last one.
  const hasMoved = useJustChanged(lines.length);
  const isEditable = !reviewing && !pending;
  const isMenuHere = menu.ready && menu.storeId === storeId;
  const failure = menu.storeId === storeId ? menu.detail : undefined;

  return (
    <>
      {lines.map((line, place) => {
        const item = isMenuHere ? menu.items.find(({ id }) => id === line.itemId) : undefined;
        const priced = price?.whole?.lines[place];
        return (
          <CartLineRow
            added={line.added}
            canIncrease={line.quantity < 50}
            editable={isEditable}
            gone={price?.failing.includes(place) ? offMenu(line, item) : undefined}
            item={item}
            // biome-ignore lint/suspicious/noArrayIndexKey: a line is known by its place alone
            key={place}
            name={priced?.name ?? item?.name ?? t(isMenuHere ? 'Prodotto non disponibile' : 'Prodotto')}
            notes={line.notes}
            onEdit={item && (() => leaving(() => cart.editLine(item, place)))}
            onMinus={() => void (hasMoved || cart.count(place, -1))}
            onPlus={() => cart.count(place, 1)}
            priceMinor={priced?.totalMinor}
            quantity={line.quantity}
            removed={line.removed}
            size={line.size}
          />
        );
      })}
      {failure ? <MenuFailure detail={failure} /> : null}
      {lines.length > 0 && !isMenuHere && !failure ? (
        <Text message="Aggiornamento prezzi e disponibilità…" style={styles.caption} />
      ) : null}
      {price && !price.whole ? (
        <Text
          accessibilityRole="alert"
          message="Un prodotto o un’opzione non è più disponibile. Modifica il carrello."
          style={styles.alert}
        />
      ) : null}
      {price?.failing.length && !pending ? (
        <ShopButton label="Togli i prodotti non disponibili" onPress={cart.removeFailing} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  caption: { color: colours.muted, fontSize: font.small },
  alert: { color: colours.danger, fontSize: font.body, lineHeight: 21 },
});
