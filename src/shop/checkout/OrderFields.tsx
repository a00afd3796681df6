/*
 * Two optional texts of the cart, the phone number and the kitchen notes. Both are read from the
 * panel store and written back with `cart.edit` at each change, so neither field keeps a text of
 * its own. Both stop being editable while `cart.pending` is set.
 */
import { useStore } from '#/core/screen/store';
import { StyleSheet, Text, View } from '#/ui/kit';
import { font, space } from '#/ui/theme';
import { typedPhone } from '../cart/quote';
import { ShopField } from '../look/ShopField';
import { shopColors } from '../look/shopColors';
import { useShop } from '../panel/useShop';

/** The number that the store may call about this order. */
export function OrderPhone() {
  const { panel, cart } = useShop();
  const phone = useStore(panel, (now) => typedPhone(panel, now));
  // A number already in the cart keeps the field on screen even where the store does not ask for
  // one, so it can be seen and removed; once emptied there, the field goes. Before the context is
  // read, the number alone decides.
  const isOffered = useStore(
    panel,
    (now) => now.context?.orderPhoneEnabled || Boolean(now.cart.customerPhone),
  );
  const isPending = useStore(panel, (now) => now.cart.pending !== undefined);
  // Stands after the hooks, which have to run in the same order at every drawing.
  if (!isOffered) return null;
  return (
    <View style={styles.field}>
      <Text message="TELEFONO PER QUESTO ORDINE" style={styles.caption} />
      <ShopField
        accessibilityMessage="Telefono ordine"
        autoComplete="tel"
        editable={!isPending}
        keyboardType="phone-pad"
        maxLength={80}
        onChangeText={(customerPhone) => cart.edit({ customerPhone })}
        placeholderMessage="Es. 0470 12 34 56"
        value={phone}
      />
      <Text message="Facoltativo · il negozio potrà chiamarti per questo ordine." style={styles.caption} />
    </View>
  );
}

/**
 * Unlike the phone number, this does not depend on the store's settings.
 */
export function KitchenNotes() {
  const { panel, cart } = useShop();
  const notes = useStore(panel, (now) => now.cart.notes);
  const isPending = useStore(panel, (now) => now.cart.pending !== undefined);
  return (
    <View style={styles.field}>
      <Text message="NOTE PER LA CUCINA" style={styles.caption} />
      <ShopField
        accessibilityMessage="Note ordine"
        editable={!isPending}
        maxLength={1000}
        multiline
        onChangeText={(text) => cart.edit({ notes: text })}
        placeholderMessage="Allergie, richieste speciali…"
        value={notes}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  caption: { color: shopColors.muted, fontSize: font.small },
});
