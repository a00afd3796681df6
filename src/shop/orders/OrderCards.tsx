/*
 * Draws a customer's order as a card, one kind for an order under way and one for an order that is
 * over. The order and its handlers come in as props; a card itself only remembers whether its
 * details are open, and mounts them only then. `stageFor` turns the order into the label, colour,
 * progress and message on show. Both kinds build their details from the same small pieces below,
 * and an action shows only if the caller passed its handler. Printing is the one action started
 * here without the caller.
 */
import { type ReactNode, useState } from 'react';
import { money } from '#/core/formats/money';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { OrderLines } from '../look/OrderLines';
import { ShopButton } from '../look/ShopButton';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import { shopCard, shopStyles } from '../look/shopStyles';
import { pickupLabel } from '../service/pickupTimes';
import { paymentInReview } from '../service/shopMessage';
import { orderContactNumber, type ShopOrder } from '../service/shopOrder';
import { DetailsToggle, DiscountAndTip } from './OrderDetails';
import { customerPoints, OrderPointsSummary } from './OrderPointsSummary';
import { amountOf, hasReceipt, isCollected, shownInstant, shownTime, unitCount } from './orderFacts';
import { printShopOrder } from './receipt';
import { isFinished, type OrderStage, orderCode, orderPaymentLabel, stageFor } from './stages';

type CardProps = {
  order: ShopOrder;
  /** An operation runs: nothing but printing can be pressed. */
  busy: boolean;
  /** An action that is absent has no button. */
  onSendReceipt?(): void;
  onReorder?(): void;
  onReview?(): void;
};

/**
 * What only an unfinished order can need: paying, checking a payment and cancelling. The caller
 * decides which apply by passing the handler or leaving it out.
 */
type ActiveProps = CardProps & {
  timeBadge?: ReactNode;
  /** Why the last press on one of its buttons came to nothing. */
  failure?: string;
  onPayOnline?(): void;
  onCheckOnline?(): void;
  onCancel?(): void;
};

/**
 * By order status. A status without an entry gets the box in `CustomerOrderCard`; the card of a
 * past order shows its stage without an icon.
 */
const stageIcons: Record<string, ShopIconName> = { received: 'bell', completed: 'check' };

/**
 * The caller chooses what is counted: `CustomerOrderCard` passes the units,
 * `CustomerPastOrderCard` the lines. One line of three pizzas is 3 in the first and 1 in the
 * second.
 */
function Contents({ count, id }: { count: number; id: string }) {
  const { t } = useAppPreferences();
  return (
    <Text style={styles.toggleText}>
      {counted(t, '{count} prodotti · #{code}', count, { code: orderCode(id) })}
    </Text>
  );
}

/** An order that its customer waits for. */
export function CustomerOrderCard(props: ActiveProps) {
  const { order, busy, timeBadge, onPayOnline, onCheckOnline } = props;
  // A failure from the caller goes before the notice about a payment under review, so only one of
  // them shows. `??` lets an empty string win as well, and then neither shows.
  const failure = props.failure ?? (order.onlineState === 'review' ? paymentInReview : undefined);
  const [open, setOpen] = useState(false);
  // `progress` is a share of 1 that becomes the width of the bar: 0.5 fills 50% of the track.
  const stage = stageFor(order);
  // Changes only the words on the pay button; a first payment and a new try both call
  // `onPayOnline`.
  const isRetry = order.onlineState === 'expired' || order.onlineState === 'failed';
  return (
    <View style={styles.card}>
      <View style={styles.track}>
        <View style={{ backgroundColor: stage.color, height: 6, width: `${stage.progress * 100}%` }} />
      </View>
      <View style={styles.body}>
        <View style={styles.head}>
          <View style={styles.left}>
            <Written style={styles.store}>{order.storeName}</Written>
            <StageBadge icon={stageIcons[order.status] ?? 'box'} stage={stage} />
          </View>
          <View style={styles.right}>
            <Text style={styles.amount}>{money(amountOf(order))}</Text>
            <Text style={shopStyles.muted}>{shownTime(order.createdAt)}</Text>
          </View>
        </View>
        {timeBadge}
        {/* Before the button that pays once more. */}
        {failure ? <Text message={failure} style={styles.failure} /> : null}
        {onPayOnline ? (
          <ShopButton
            disabled={busy || order.onlineState === 'review'}
            label={isRetry ? 'Riprova pagamento' : 'Paga ora'}
            onPress={onPayOnline}
            tone="red"
          />
        ) : null}
        <Action busy={busy} label="Verifica pagamento online" onPress={onCheckOnline} />
        {isFinished(order) ? null : (
          <View style={styles.message}>
            <Text message={stage.message} style={shopStyles.description} />
          </View>
        )}
        <DetailsToggle id={order.id} onToggle={() => setOpen(!open)} open={open} spoken="Dettagli ordine">
          <Contents count={unitCount(order)} id={order.id} />
        </DetailsToggle>
        {open ? <ActiveDetails {...props} /> : null}
      </View>
    </View>
  );
}

/**
 * Reordering, reviewing and cancelling don't look at the order's status here, unlike in
 * `PastDetails`: whoever passes the handler has decided that the action fits.
 */
function ActiveDetails({ order, busy, onSendReceipt, onReorder, onReview, onCancel }: ActiveProps) {
  return (
    <>
      <OrderLines lines={order.lines} />
      <SendReceipt busy={busy} onPress={onSendReceipt} state={order.receiptEmailState} />
      <DiscountAndTip checkout={order.checkout} />
      <Text style={shopStyles.description}>{pickupLabel(order.pickupAt)}</Text>
      <Notes order={order} />
      <Contact order={order} />
      <Text message={orderPaymentLabel(order)} style={shopStyles.description} />
      <OrderPointsSummary order={order} />
      <Print order={order} />
      <Action busy={busy} label="Riordina" onPress={onReorder} />
      <Action busy={busy} label="Scrivi una recensione" onPress={onReview} />
      <Action busy={busy} label="Annulla ordine" onPress={onCancel} />
      <OrderId order={order} />
    </>
  );
}

type PastProps = CardProps & {
  /** Opens the wallet at this order's movements. */
  onWallet?(): void;
  /** With its details: the person comes back to it. */
  startsOpen?: boolean;
};

/** An order that was delivered or cancelled. */
export function CustomerPastOrderCard(props: PastProps) {
  const { order, startsOpen = false } = props;
  // `startsOpen` counts only when the card is mounted. A later change of it neither opens nor
  // closes the card, and the person's own toggling stands.
  const [open, setOpen] = useState(startsOpen);
  return (
    <View style={[styles.card, styles.body, order.status === 'cancelled' && styles.cancelled]}>
      <View style={styles.head}>
        <View style={styles.left}>
          <Written style={styles.store}>{order.storeName}</Written>
          <Text style={shopStyles.muted}>{shownInstant(order.createdAt, 'full')}</Text>
        </View>
        <View style={styles.right}>
          <Text style={styles.amount}>{money(amountOf(order))}</Text>
          <StageBadge stage={stageFor(order)} />
        </View>
      </View>
      <DetailsToggle id={order.id} onToggle={() => setOpen(!open)} open={open} spoken="Dettagli ordine">
        <Contents count={order.lines.length} id={order.id} />
      </DetailsToggle>
      {open ? <PastDetails {...props} /> : null}
    </View>
  );
}

/**
 * Review and reorder need both a handler and the status `completed`, so a cancelled order shows
 * neither even if the handlers are passed. The points summary also waits for `hasReceipt`, a
 * condition that `ActiveDetails` doesn't set.
 */
function PastDetails({ order, busy, onWallet, onSendReceipt, onReview, onReorder }: PastProps) {
  return (
    <>
      <OrderLines lines={order.lines} />
      <Text message={orderPaymentLabel(order)} style={shopStyles.description} />
      <MovedPoints order={order} />
      <Action busy={busy} label="Vedi movimenti nel Wallet" onPress={onWallet} />
      <Text style={shopStyles.description}>{pickupLabel(order.pickupAt)}</Text>
      <Contact order={order} />
      <Notes order={order} />
      {hasReceipt(order) ? <OrderPointsSummary order={order} /> : null}
      <SendReceipt busy={busy} onPress={onSendReceipt} state={order.receiptEmailState} />
      <Print order={order} />
      {order.status === 'completed' ? (
        <View style={styles.actions}>
          <Action busy={busy} label="Recensione" onPress={onReview} tone="red" />
          <Action busy={busy} label="Riordina" onPress={onReorder} />
        </View>
      ) : null}
      <OrderId order={order} />
    </>
  );
}

/**
 * Shows the points an order brought and the points it used, each also as money at one cent a
 * point: 130 points read as 1,30.
 */
function MovedPoints({ order }: { order: ShopOrder }) {
  const { pointsReceipt, checkout, status } = order;
  // Without a receipt nothing has been credited yet, so the line with the plus stays away.
  const credited = pointsReceipt ? customerPoints(pointsReceipt) : 0;
  // What was set aside for an order that was called off is the customer's again.
  const isReturned = status === 'cancelled' && !isCollected(order);
  // A cancelled order with 200 points set aside counts 0 here if it was not collected, and 200 if
  // it was. An order without a checkout used none.
  const spent = isReturned ? 0 : (checkout?.pointsSpent ?? 0);
  // An empty view would still take its share of the card's `gap` and leave a hole between the
  // rows.
  if (credited <= 0 && spent <= 0) return null;
  return (
    <View style={styles.points}>
      {credited > 0 ? (
        <Text style={styles.credited}>{['+', money(credited), ' (', credited, ' NB)']}</Text>
      ) : null}
      {spent > 0 ? (
        <Text style={shopStyles.muted}>{['−', money(spent), ' (', spent, ' NB) usati']}</Text>
      ) : null}
    </View>
  );
}

/**
 * Two hex digits after the colour set its opacity: 18 is about 9% for the ground, 44 about 27% for
 * the border. This needs stage colours written as `#rrggbb`; a name or a short form would not make
 * a valid colour.
 */
function StageBadge({ stage: { label, color }, icon }: { stage: OrderStage; icon?: ShopIconName }) {
  return (
    <View style={[styles.badge, { backgroundColor: `${color}18`, borderColor: `${color}44` }]}>
      {icon ? <InkIcon color={color} name={icon} size={16} /> : null}
      <Text message={label} style={[styles.badgeText, { color }]} />
    </View>
  );
}

type ActionProps = { label: string; busy: boolean; onPress?(): void; tone?: 'outline' | 'red' };

/**
 * `busy` is taken out and becomes `disabled`; the rest goes to the button as it is. Without a
 * handler there is no button at all, so callers can pass optional handlers on without checking
 * them.
 */
function Action({ busy, ...button }: ActionProps) {
  return button.onPress ? <ShopButton {...button} disabled={busy} /> : null;
}

type ReceiptState = ShopOrder['receiptEmailState'];

/**
 * Shared by `sending` and `queued`. It isn't final: the outcome is still open, so the button can
 * be pressed again.
 */
const checkSending = { label: 'Verifica invio ricevuta', final: false };
/**
 * `final` means that another press is of no use, so the button stays visible as a notice but is
 * disabled. States left out here are offered the first sending.
 */
const receiptButtons: Partial<Record<NonNullable<ReceiptState>, typeof checkSending>> = {
  accepted: { label: 'Ricevuta inviata', final: true },
  sending: checkSending,
  queued: checkSending,
  review: { label: 'Invio da verificare', final: true },
  blocked: { label: 'Invio non disponibile', final: true },
};

function SendReceipt({ state, busy, onPress }: { state: ReceiptState; busy: boolean; onPress?(): void }) {
  // No state gives undefined, and so does a state without an entry; both end at the label for
  // sending the receipt.
  const { label, final } = (state && receiptButtons[state]) ?? {
    label: 'Invia ricevuta email',
    final: false,
  };
  // `Action` still needs the handler: without `onSendReceipt` even 'Ricevuta inviata' doesn't
  // show.
  return <Action busy={busy || final} label={label} onPress={onPress} />;
}

/**
 * Uses `ShopButton` directly and not `Action`, so it needs no handler and is not disabled while
 * the card is busy. `t` is fetched while rendering because a hook can't be called from the press
 * itself; `void` drops the promise.
 */
function Print({ order }: { order: ShopOrder }) {
  const { t } = useAppPreferences();
  return <ShopButton icon="print" label="Stampa ordine" onPress={() => void printShopOrder(order, t)} />;
}

function Contact({ order }: { order: ShopOrder }) {
  const number = orderContactNumber(order);
  return number ? <Text style={shopStyles.description}>{['Telefono ordine', ': ', number]}</Text> : null;
}

function Notes({ order: { notes } }: { order: ShopOrder }) {
  return notes ? <Written style={shopStyles.description}>{notes}</Written> : null;
}

/**
 * The whole id, where the toggle above has only the short code. It is selectable so that it can be
 * copied.
 */
function OrderId({ order: { id } }: { order: ShopOrder }) {
  return (
    <Text selectable style={styles.id}>
      {id}
    </Text>
  );
}

/**
 * `overflow` clips the square ends of the progress track to the card's round corners. The padding
 * is in `body` and not in `card`, so that the track reaches the edges; the past card, having no
 * track, puts both styles on one view.
 */
const styles = StyleSheet.create({
  card: {
    ...shopCard,
    borderRadius: 18,
    overflow: 'hidden',
  },
  cancelled: { opacity: 0.65 },
  track: { backgroundColor: '#242730', height: 6 },
  body: { gap: 12, padding: 16 },
  head: { flexDirection: 'row', gap: 12 },
  left: { alignItems: 'flex-start', flex: 1, gap: 8 },
  right: { alignItems: 'flex-end', gap: 8 },
  store: { color: shopColors.text, fontSize: 18, fontWeight: '800', lineHeight: 23 },
  amount: { color: shopColors.text, fontSize: 20, fontVariant: ['tabular-nums'], fontWeight: '800' },
  badge: {
    alignItems: 'center',
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
  },
  badgeText: { fontSize: 13, fontWeight: '800' },
  failure: { color: colours.danger, fontSize: 15, fontWeight: '600', lineHeight: 21 },
  message: { backgroundColor: shopTones.row, borderRadius: 14, padding: 12 },
  toggleText: { color: shopColors.text, fontSize: 15, fontWeight: '600' },
  points: { gap: 2 },
  credited: { color: colours.gold, fontSize: 15, fontVariant: ['tabular-nums'], fontWeight: '800' },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  id: { color: shopColors.muted, fontSize: 11 },
});
