/*
 * Offers the ways to pay for the cart and explains the chosen one. All it shows is selected from
 * the panel store, and a press only edits the cart, so the new method returns through the same
 * store. Which buttons appear depends on the store's context, the panel's mode and the method
 * already chosen.
 */
import { useStore } from '#/core/screen/store';
import { StyleSheet, Text, View } from '#/ui/kit';
import { font, space } from '#/ui/theme';
import type { PaymentMethod } from '../cart/cartDraft';
import { isDelivery, paymentMethod } from '../cart/quote';
import { ShopButton } from '../look/ShopButton';
import { shopColors } from '../look/shopColors';
import { shopCard } from '../look/shopStyles';
import { isBusy } from '../panel/panel';
import { useShop } from '../panel/useShop';
import { takesCard } from './orderReview';

/**
 * A method already chosen keeps its button after the store stops offering it, so the customer can
 * see what is selected and move to another; the exception is online payment in phone mode, which
 * is left out altogether. Cash is there in every case.
 */
export function PaymentChoice() {
  const { panel, cart } = useShop();
  const chosen = useStore(panel, (now) => paymentMethod(now.cart));
  const delivery = useStore(panel, (now) => isDelivery(now.cart));
  // Covers work in progress in the panel as well as a pending order, as the method must not change
  // under either.
  const isLocked = useStore(panel, (now) => isBusy(now) || now.cart.pending !== undefined);
  const isOnlineStore = useStore(panel, (now) => now.context?.onlineStores.includes(now.cart.storeId));
  // A delivery needs both switches, a takeaway only the first. With `posCollectionEnabled` on and
  // `deliveryPosCollectionEnabled` off, the card is offered for collection but not at the door.
  const isCardOffered = useStore(
    panel,
    ({ context }) => context?.posCollectionEnabled && (!delivery || context.deliveryPosCollectionEnabled),
  );
  // Decides whether the card button can be pressed, while `isCardOffered` decides whether it is
  // drawn.
  const isCardTaken = useStore(panel, takesCard);

  const way = (method: PaymentMethod, label: string, isPossible = true) => (
    <View style={styles.way}>
      <ShopButton
        disabled={isLocked || !isPossible}
        label={label}
        onPress={() => cart.edit({ paymentMethod: method })}
        selected={chosen === method}
        small
        tone={chosen === method ? 'red' : 'outline'}
      />
    </View>
  );

  const about = explanation(chosen, delivery);
  return (
    <View style={styles.card}>
      <Text message="Metodo di Pagamento" style={styles.title} />
      <View style={styles.ways}>
        {panel.mode !== 'phone' && (isOnlineStore || chosen === 'online')
          ? way('online', 'Paga ora', isOnlineStore)
          : null}
        {way('cash', 'Contanti')}
        {isCardOffered || chosen === 'pos' ? way('pos', 'Carta', isCardTaken) : null}
      </View>
      {about ? <Text message={about} style={styles.text} /> : null}
    </View>
  );
}

/**
 * Null means that no text is drawn, which happens for cash at the counter. The card has no test of
 * its own: it is what remains after the other two, so a further method would get the card's text
 * until it has a branch here.
 */
function explanation(method: PaymentMethod, delivery: boolean): string | null {
  if (method === 'online') {
    return 'Ti verrà mostrato un link sicuro per pagare subito con carta, Bancontact o iDEAL';
  }
  if (method === 'cash') return delivery ? 'Prepara i contanti per il driver' : null;
  return delivery
    ? 'Il driver mostrerà il QR: inquadralo e paga con carta dal tuo telefono.'
    : 'Pagherai al terminale del negozio al ritiro.';
}

const styles = StyleSheet.create({
  card: {
    ...shopCard,
    borderRadius: 20,
    gap: space.m,
    padding: space.l,
  },
  title: { color: shopColors.text, fontSize: font.body, fontWeight: '700' },
  ways: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  way: { flexGrow: 1 },
  text: { color: shopColors.muted, fontSize: font.small, lineHeight: 19 },
});
