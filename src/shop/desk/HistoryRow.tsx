import { useState } from 'react';
import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { OrderLines } from '../look/OrderLines';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
import { DetailsToggle, DiscountAndTip } from '../orders/OrderDetails';
import { OrderPointsSummary } from '../orders/OrderPointsSummary';
import { amountOf, hasReceipt, isCollected, isOnline, isSettled, shownInstant } from '../orders/orderFacts';
import type { OrderNote } from '../orders/orderNotes';
import { printShopOrder } from '../orders/receipt';
import { orderCode, orderPaymentLabel } from '../orders/stages';
import type { ShopOrder } from '../service/shopOrder';
import { DeskButton } from './DeskButton';
import { PhoneLink } from './PhoneLink';

export type HistoryActions = {
  /** An operation runs: only printing and the details can be pressed. */
  busy: boolean;
  /** The store takes cards at its till. */
  canCollectPos: boolean;
  onPayOnline?(order: ShopOrder): void;
  /** Takes the money, resumes the points, or asks how an online payment stands. */
  onCollect(order: ShopOrder, method: 'cash' | 'pos'): void;
};

type Props = HistoryActions & { order: ShopOrder; note?: OrderNote };

const green = { stripe: '#0bb77b', border: '#1f6b4a', pill: '#089a70', text: '#6de3ad' };
const red = { stripe: '#dd224d', border: '#7a2a3a', pill: '#dc2450', text: '#ff8aa5' };

/** One finished order. */
export function HistoryRow(props: Props) {
  const { order, note } = props;
  const { t } = useAppPreferences();
  const [open, setOpen] = useState(false);
  const isCancelled = order.status === 'cancelled';
  const look = isCancelled ? red : green;
  const stage = isCancelled ? '✕ ANNULLATO' : '✓ CONSEGNATO';
  const customer = order.customerName || t('Cliente');
  const time = shownInstant(order.createdAt, 'short');
  const amount = money(amountOf(order));
  return (
    <View style={[styles.row, { borderColor: look.border }]}>
      <View style={[styles.stripe, { backgroundColor: look.stripe }]} />
      <DetailsToggle
        id={order.id}
        onToggle={() => setOpen(!open)}
        open={open}
        spoken="Dettagli ordine completato"
        value={[t(stage), customer, time, amount].join(', ')}
      >
        <View style={styles.left}>
          <Text adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} style={styles.code}>
            {['#', orderCode(order.id)]}
          </Text>
          <View style={[styles.pill, { backgroundColor: look.pill }]}>
            <Text message={stage} style={styles.pillText} />
          </View>
          <View style={styles.customer}>
            <InkIcon color={shopColors.muted} name="user" size={16} />
            <Written style={shopStyles.description}>{customer}</Written>
          </View>
          <Text style={shopStyles.muted}>{time}</Text>
        </View>
        <Text style={[styles.amount, { color: look.text }]}>{amount}</Text>
      </DetailsToggle>
      {note ? (
        <Text
          accessibilityRole={note.tone === 'error' ? 'alert' : undefined}
          message={note.text}
          style={[styles.note, { color: note.tone === 'ok' ? green.text : red.text }]}
        />
      ) : null}
      <MissedCollection {...props} />
      {open ? <Details {...props} /> : null}
    </View>
  );
}

/** Money that was never registered, or points that never left: these don't wait behind the details. */
function MissedCollection({ order, busy, canCollectPos, onCollect }: Props) {
  if (order.status === 'cancelled' || isSettled(order) || isOnline(order)) return null;
  if (isCollected(order)) {
    return (
      <View style={styles.collection}>
        <Text
          message="Pagamento registrato, ma punti NB ancora da accreditare."
          style={shopStyles.description}
        />
        <DeskButton
          disabled={busy}
          label="Riprendi assegnazione punti"
          onPress={() => onCollect(order, order.collectionMethod === 'pos' ? 'pos' : 'cash')}
          tone="green"
        />
      </View>
    );
  }
  return (
    <View style={styles.collection}>
      <Text
        message="Incasso ancora da registrare: i Nubix partono dopo l’incasso."
        style={shopStyles.description}
      />
      <DeskButton
        disabled={busy}
        label="💵 Pagato in contanti"
        onPress={() => onCollect(order, 'cash')}
        tone="green"
      />
      {canCollectPos && order.fulfilment !== 'delivery' ? (
        <DeskButton
          disabled={busy}
          label="💳 Pagato con carta"
          onPress={() => onCollect(order, 'pos')}
          tone="blue"
        />
      ) : null}
    </View>
  );
}

function Details(props: Props) {
  const { t } = useAppPreferences();
  const { order } = props;
  const { deliveryAddress: address, notes } = order;
  return (
    <View style={styles.details}>
      <OrderLines lines={order.lines} />
      {notes ? (
        <View style={styles.box}>
          <Written style={styles.notesText}>{`📝 ${notes}`}</Written>
        </View>
      ) : null}
      <Text message={orderPaymentLabel(order)} style={shopStyles.description} />
      <PhoneLink label="Telefono" order={order} spoken="Chiama il cliente dello storico" />
      {address ? (
        <Written style={shopStyles.description}>
          {`${t('Consegna')}: ${address.street}, ${address.postalCode} ${address.city}`}
        </Written>
      ) : null}
      <DiscountAndTip checkout={order.checkout} />
      <OnlinePayment {...props} />
      {hasReceipt(order) ? (
        <View style={styles.box}>
          <OrderPointsSummary order={order} />
        </View>
      ) : null}
      <DeskButton icon="print" label="Stampa" onPress={() => void printShopOrder(order, t)} small />
    </View>
  );
}

function OnlinePayment({ order, busy, onPayOnline, onCollect }: Props) {
  if (!isOnline(order) || order.status === 'cancelled' || isCollected(order)) return null;
  return (
    <>
      {onPayOnline ? (
        <DeskButton
          disabled={busy}
          label="Apri pagamento online"
          onPress={() => onPayOnline(order)}
          tone="blue"
        />
      ) : null}
      <DeskButton
        disabled={busy}
        label="Verifica pagamento online"
        onPress={() => onCollect(order, 'cash')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    backgroundColor: shopColors.card,
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    marginBottom: 10,
    overflow: 'hidden',
    padding: 14,
    paddingLeft: 20,
  },
  stripe: { bottom: 0, left: 0, position: 'absolute', top: 0, width: 6 },
  left: { alignItems: 'flex-start', flex: 1, gap: 6 },
  code: { color: shopColors.text, fontSize: 20, fontVariant: ['tabular-nums'], fontWeight: '800' },
  pill: { borderRadius: 999, paddingHorizontal: 12, paddingVertical: 4 },
  pillText: { color: '#ffffff', fontSize: 13, fontWeight: '800' },
  customer: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  amount: { fontSize: 20, fontVariant: ['tabular-nums'], fontWeight: '800' },
  note: { fontSize: 15, fontWeight: '800', lineHeight: 21 },
  collection: { gap: 10 },
  details: { gap: 10 },
  box: { backgroundColor: shopTones.row, borderRadius: 14, padding: 12 },
  notesText: { color: shopColors.text, fontSize: 15, fontWeight: '600', lineHeight: 21 },
});
