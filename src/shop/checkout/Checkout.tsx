import { money } from '#/core/formats/money';
import { useStore } from '#/core/screen/store';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { CartLines } from '../cart/CartLines';
import { CartProgress } from '../cart/CartProgress';
import { cartNotice } from '../cart/cartNotice';
import { articleCount, useCartPrice } from '../cart/cartPrice';
import { checkoutChoice, currentLimits, isDelivery, lastPreview, paymentMethod } from '../cart/quote';
import { ShopButton } from '../look/ShopButton';
import { PreparationEstimate } from '../orders/PreparationEstimate';
import { isBusy, type PanelState, storeOf } from '../panel/panel';
import { useShop } from '../panel/useShop';
import { pickupLabel } from '../service/pickupTimes';
import type { PricedCart } from '../service/pricing';
import { pauseNotice, storePause } from '../service/storePause';
import { CheckoutRewards } from './CheckoutRewards';
import { CheckoutSheet } from './CheckoutSheet';
import { CheckoutTotals } from './CheckoutTotals';
import { KitchenNotes, OrderPhone } from './OrderFields';
import { OrderSuccess } from './OrderSuccess';
import { reviewObstacle, sendingObstacle } from './obstacles';
import { PaymentChoice } from './PaymentChoice';
import { ReviewBody } from './ReviewBody';
import { sumsOf, totalOf } from './sums';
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
          <FooterText />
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
    </CheckoutSheet>
  );
}

function Pause() {
  const { panel } = useShop();
  const { t } = useAppPreferences();
  const store = useStore(panel, (now) => storeOf(now, now.cart.storeId));
  const time = useStore(panel, (now) => now.time);
  const notice = pauseNotice(storePause(store, time), time, t);
  return notice ? <Text accessibilityRole="alert" message={notice} style={styles.alert} /> : null;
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
      {storeName ? <Written style={styles.store}>{storeName}</Written> : null}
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
  return (
    <CheckoutTotals
      {...sumsOf(panel.mode, cart, priced)}
      earnings={(reviewing ? promised : expected) ?? undefined}
      review={reviewing}
    />
  );
}

/**
 * Beside the button, wherever the sheet is scrolled to: why its press failed, what is to be known of the cart, or
 * what is still missing.
 */
function FooterText() {
  const { panel } = useShop();
  const priced = useCartPrice(panel)?.whole;
  const alert = useStore(panel, (now) => now.error || (isBusy(now) ? '' : cartNotice(now)));
  const obstacle = useStore(panel, (now) =>
    isBusy(now) || now.cart.pending || now.isCartUnreadable ? '' : obstacleTo(now, priced),
  );
  // A chosen one may have gone under an old reason, which doesn't ask for another.
  const wantsTime = useStore(panel, ({ pickup, cart }) => pickup?.required && !cart.pickupAt);
  return (
    <>
      {alert ? <Text accessibilityRole="alert" message={alert} style={styles.alert} /> : null}
      {obstacle && (!alert || wantsTime) ? <Text message={obstacle} style={styles.missing} /> : null}
    </>
  );
}

const obstacleTo = (now: PanelState, priced?: PricedCart) =>
  now.reviewing ? sendingObstacle(now, priced) : reviewObstacle(now, priced);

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

function Footer() {
  const { panel, cart, prepareReview, submit } = useShop();
  const { t } = useAppPreferences();
  const busy = useStore(panel, isBusy);
  const draft = useStore(panel, (now) => now.cart);
  const reviewing = useStore(panel, (now) => now.reviewing);
  const isUnreadable = useStore(panel, (now) => now.isCartUnreadable);
  const priced = useCartPrice(panel)?.whole;
  const hasObstacle = useStore(panel, (now) => obstacleTo(now, priced) !== '');
  // The review comes with the shop's answer, and a cart may become readable by itself, while somebody may still be
  // tapping at the wide button before it.
  const isUnread = useJustChanged([reviewing, isUnreadable].join());
  if (busy) return <ActivityIndicator accessibilityMessage="Caricamento" />;
  if (isUnreadable) {
    return <ShopButton label="Inizia un nuovo carrello" onPress={() => void cart.beginAnew()} tone="red" />;
  }
  if (draft.pending) {
    return <ShopButton disabled={isUnread} label="Riprendi lo stesso invio" onPress={submit} tone="red" />;
  }
  if (reviewing) {
    return (
      <View style={styles.row}>
        <View style={styles.half}>
          <ShopButton label="Modifica" onPress={() => panel.change({ reviewing: false })} />
        </View>
        <View style={styles.half}>
          <ShopButton disabled={hasObstacle || isUnread} label="Confermo" onPress={submit} tone="red" />
        </View>
      </View>
    );
  }
  return (
    <ShopButton
      disabled={hasObstacle}
      label={`${t('Conferma Ordine')} • ${money(priced ? totalOf(sumsOf(panel.mode, draft, priced)) : 0)}`}
      onPress={prepareReview}
      tone="red"
    />
  );
}

/** Shown once the shop has created an order. */
export function CreatedOrder() {
  const { panel, orders, loads } = useShop();
  const order = useStore(panel, (now) => (now.active ? now.created : undefined));
  const busy = useStore(panel, isBusy);
  // Why its payment failed stands on the order itself.
  const isPayable = useStore(
    panel,
    ({ created, notes }) => created?.paymentPreference === 'online' && !notes[created.id],
  );
  const close = () => panel.change({ created: undefined });
  return (
    <OrderSuccess
      busy={busy}
      onClose={close}
      onPayOnline={order && isPayable ? () => void orders.payment(order, 'startOnline') : undefined}
      onView={() => {
        panel.change({ created: undefined, view: 'active' });
        // Its payment may be starting: the orders are read after it anyway.
        if (!busy) loads.load();
      }}
      order={order}
    />
  );
}

const styles = StyleSheet.create({
  store: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  alert: { color: colours.danger, fontSize: font.body, lineHeight: 21 },
  missing: { color: colours.muted, fontSize: font.small, lineHeight: 19, textAlign: 'center' },
  row: { flexDirection: 'row', gap: space.m },
  half: { flex: 1 },
});
