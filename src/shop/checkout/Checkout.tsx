import { money } from '#/core/formats/money';
import { useStore } from '#/core/screen/store';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, StyleSheet, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { CartLines } from '../cart/CartLines';
import { CartProgress } from '../cart/CartProgress';
import { articleCount, useCartPrice } from '../cart/cartPrice';
import { ShopButton } from '../look/ShopButton';
import { ShopText } from '../look/ShopText';
import type { PricedCart } from '../menu/pricing';
import { isBusy, type PanelState, storeOf } from '../panel/panel';
import { useShop } from '../panel/shop';
import { shopMessage } from '../service/shopMessage';
import { pauseNotice, storePause } from '../service/storePause';
import { CheckoutRewards } from './CheckoutRewards';
import { CheckoutSheet } from './CheckoutSheet';
import { CheckoutTotals } from './CheckoutTotals';
import { KitchenNotes, OrderPhone } from './OrderFields';
import { OrderSuccess } from './OrderSuccess';
import { PaymentChoice } from './PaymentChoice';
import { PreparationEstimate } from './PreparationEstimate';
import { pickupLabel } from './pickupTimes';
import { checkoutChoice, currentLimits, deliveryFee, isDelivery, lastPreview, paymentMethod } from './quote';
import { ReviewBody } from './ReviewBody';
import { askAgain } from './useLiveQuote';
import { WhenAndWhere } from './WhenAndWhere';

/** The sheet over the page: the cart, and then the order as it will be sent. */
export function Checkout() {
  const { panel, cart } = useShop();
  const { t } = useAppPreferences();
  const isOpen = useStore(panel, (now) => now.sheetOpen && now.active);
  const reviewing = useStore(panel, (now) => now.reviewing);
  const count = useStore(panel, (now) => articleCount(now.cart.lines));
  const store = useStore(panel, (now) => storeOf(now, now.cart.storeId));
  return (
    <CheckoutSheet
      footer={
        <>
          <Failure />
          <Footer />
        </>
      }
      onClose={cart.close}
      subtitle={reviewing ? (store?.name ?? '') : undefined}
      title={reviewing ? 'Controlla il tuo ordine' : filled(t('Il Tuo Ordine ({count} articoli)'), { count })}
      visible={isOpen}
    >
      <Pause />
      {reviewing ? <Reviewed /> : <Cart />}
      <Totals />
      <Waiting />
      <NotEnabled />
    </CheckoutSheet>
  );
}

function Pause() {
  const { panel } = useShop();
  const { t } = useAppPreferences();
  const store = useStore(panel, (now) => storeOf(now, now.cart.storeId));
  const notice = pauseNotice(storePause(store), Date.now(), t);
  return notice ? <ShopText accessibilityRole="alert" message={notice} style={styles.alert} /> : null;
}

function Cart() {
  const { panel, cart } = useShop();
  const storeName = useStore(panel, (now) => storeOf(now, now.cart.storeId)?.name);
  const draft = useStore(panel, (now) => now.cart);
  const limits = useStore(panel, currentLimits);
  const progress = useStore(panel, (now) => lastPreview(now)?.progress);
  const { loading, error } = useStore(panel, (now) => now.quote);
  const busy = useStore(panel, isBusy);
  return (
    <>
      {storeName ? <ShopText style={styles.store}>{[storeName]}</ShopText> : null}
      <CartLines />
      <WhenAndWhere />
      <OrderPhone />
      <KitchenNotes />
      {panel.mode === 'customer' ? (
        <>
          {progress ? <CartProgress value={progress} /> : null}
          <CheckoutRewards
            error={error}
            loading={loading && !limits}
            locked={busy || draft.pending !== undefined}
            onChange={(checkout) => cart.edit({ checkout })}
            onRetry={() => askAgain(panel)}
            preview={limits}
            value={checkoutChoice(draft)}
          />
        </>
      ) : null}
      <PaymentChoice />
    </>
  );
}

const payments = { online: 'Paga ora online', pos: 'Carta', cash: 'Contanti' };

function Reviewed() {
  const { panel } = useShop();
  const cart = useStore(panel, (now) => now.cart);
  const priced = useCartPrice(panel)?.whole;
  if (!priced) return <CartLines />;
  const { pickupAt, notes, delivery } = cart;
  const { street = '', postalCode = '', city = '' } = delivery?.address ?? {};
  const address = [street, [postalCode, city].filter(Boolean).join(' ')].filter(Boolean).join(', ');
  return (
    <ReviewBody
      address={isDelivery(cart) ? address : undefined}
      lines={priced.lines}
      mode={isDelivery(cart) ? 'Consegna a domicilio' : 'Asporto'}
      notes={notes || undefined}
      payment={payments[paymentMethod(cart)]}
      slot={pickupAt ? pickupLabel(pickupAt) : undefined}
    />
  );
}

function Totals() {
  const { panel } = useShop();
  const priced = useCartPrice(panel)?.whole;
  const cart = useStore(panel, (now) => now.cart);
  const reviewing = useStore(panel, (now) => now.reviewing);
  const promised = useStore(panel, (now) => now.review?.earnings);
  const expected = useStore(panel, (now) => lastPreview(now)?.earnings);
  if (!priced) return null;
  const { pointsSpent, tipMinor } = extras(panel.mode, cart);
  return (
    <CheckoutTotals
      delivery={deliveryFee(cart)}
      earnings={(reviewing ? promised : expected) ?? undefined}
      pointsSpent={pointsSpent}
      review={reviewing}
      subtotal={priced.totalMinor}
      tip={tipMinor}
    />
  );
}

/** A store that orders for a customer spends none of the customer's points. */
function extras(mode: string, cart: PanelState['cart']) {
  return mode === 'phone' ? { pointsSpent: 0, tipMinor: 0 } : checkoutChoice(cart);
}

/** Beside the button whose press failed, wherever the sheet is scrolled to. */
function Failure() {
  const { panel } = useShop();
  const error = useStore(panel, (now) => now.error || unanswered(now));
  return error ? <ShopText accessibilityRole="alert" message={error} style={styles.alert} /> : null;
}

/** After a restart too, whoever finds their cart closed is told why. */
function unanswered(now: PanelState): string {
  return now.cart.pending && !isBusy(now) ? shopMessage(new Error('RESULT_UNKNOWN')) : '';
}

function Waiting() {
  const { panel } = useShop();
  const active = useStore(panel, (now) => now.active);
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  const { storeId, lines, delivery } = useStore(panel, (now) => now.cart);
  const priced = useCartPrice(panel)?.whole;
  if (!priced || !actorId || panel.mode === 'phone') return null;
  return (
    <PreparationEstimate
      actorId={actorId}
      enabled={active}
      fulfilment={delivery?.fulfilment ?? 'takeaway'}
      getToken={panel.getToken}
      itemCount={articleCount(lines)}
      origin={panel.origin}
      storeId={storeId}
    />
  );
}

function NotEnabled() {
  const { panel } = useShop();
  const isRefused = useStore(
    panel,
    ({ context, cart }) => context && !context.enabledStores.includes(cart.storeId),
  );
  if (!isRefused) return null;
  return (
    <ShopText message="Invio ordini non ancora attivo per questo negozio in ZEFO." style={styles.alert} />
  );
}

function Footer() {
  const { panel, prepareReview, submit } = useShop();
  const { t } = useAppPreferences();
  const busy = useStore(panel, isBusy);
  const isPending = useStore(panel, ({ cart }) => cart.pending !== undefined);
  const reviewing = useStore(panel, (now) => now.reviewing);
  const now = useStore(panel, (state) => state);
  const priced = useCartPrice(panel)?.whole;
  if (busy) return <ActivityIndicator accessibilityMessage="Caricamento" />;
  if (isPending) return <ShopButton label="Riprendi lo stesso invio" onPress={submit} tone="red" />;
  if (reviewing) {
    return (
      <View style={styles.row}>
        <View style={styles.half}>
          <ShopButton label="Modifica" onPress={() => panel.change({ reviewing: false })} />
        </View>
        <View style={styles.half}>
          <ShopButton disabled={!maySend(now, priced)} label="Confermo" onPress={submit} tone="red" />
        </View>
      </View>
    );
  }
  return (
    <ShopButton
      disabled={!maySend(now, priced) || !isComplete(now, priced)}
      label={`${t('Conferma Ordine')} • ${money(due(panel.mode, now, priced))}`}
      onPress={prepareReview}
      tone="red"
    />
  );
}

function maySend({ restored, context, cart }: PanelState, priced?: PricedCart): priced is PricedCart {
  return priced !== undefined && restored && context?.enabledStores.includes(cart.storeId) === true;
}

/** Whether the order says all that its store wants to know: where to, and when. */
function isComplete({ cart, pickup }: PanelState, { totalMinor }: PricedCart): boolean {
  const quote = cart.delivery?.quote;
  if (isDelivery(cart) && !(quote && totalMinor >= quote.minimumMinor)) return false;
  return pickup?.storeId === cart.storeId && (!pickup.required || Boolean(cart.pickupAt));
}

function due(mode: string, { cart }: PanelState, priced?: PricedCart): number {
  const { pointsSpent, tipMinor } = extras(mode, cart);
  return (priced?.totalMinor ?? 0) + (deliveryFee(cart) ?? 0) + tipMinor - pointsSpent;
}

/** Shown once the shop has created an order. */
export function CreatedOrder() {
  const { panel, orders, loads } = useShop();
  const order = useStore(panel, (now) => (now.active ? now.created : undefined));
  const close = () => panel.change({ created: undefined });
  return (
    <OrderSuccess
      onClose={close}
      onPayOnline={
        order?.paymentPreference === 'online' ? () => void orders.payment(order, 'startOnline') : undefined
      }
      onView={() => {
        panel.change({ created: undefined, view: 'active' });
        loads.load();
      }}
      order={order}
    />
  );
}

const styles = StyleSheet.create({
  store: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  alert: { color: colours.danger, fontSize: font.body, lineHeight: 21 },
  row: { flexDirection: 'row', gap: space.m },
  half: { flex: 1 },
});
