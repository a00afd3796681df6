import { useState } from 'react';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { OrderLines } from '../look/OrderLines';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import { DiscountAndTip } from '../orders/OrderDetails';
import { OrderPointsSummary } from '../orders/OrderPointsSummary';
import { hasReceipt, isCollected, unitCount } from '../orders/orderFacts';
import type { OrderNote } from '../orders/orderNotes';
import { printShopOrder } from '../orders/receipt';
import { orderPaymentLabel, unpaidWarning } from '../orders/stages';
import type { OrderStatus, ShopOrder } from '../service/shopOrder';
import { Collection, type CollectionActions, isPaidAtCounter } from './Collection';
import { DeskButton } from './DeskButton';
import { ExpectedPoints } from './ExpectedPoints';
import { cardBorders, OrderAtAGlance } from './OrderAtAGlance';

type Props = CollectionActions & {
  order: ShopOrder;
  /** An operation runs: nothing but printing can be pressed. */
  busy: boolean;
  /** The last word on this order. */
  note?: OrderNote;
  onTransition?(next: OrderStatus): void;
  onCancel?(): void;
  /** Hands a delivery to the drivers. */
  onDispatch?(): void;
};

/** A live order on the store's desk. */
export function MerchantOrderCard({ order, busy, note, ...actions }: Props) {
  const { t } = useAppPreferences();
  const { onTransition, onCancel, onDispatch, ...collection } = actions;
  const [isAtCounter, setAtCounter] = useState(false);
  const asksFirst = isPaidAtCounter(order);
  // All that puts other buttons, or the same ones elsewhere, under the finger.
  const hasMoved = useJustChanged([order.status, isCollected(order), isAtCounter, note?.text].join());
  const isHeld = busy || hasMoved;
  return (
    <View style={[styles.card, { borderColor: cardBorders[order.status] ?? shopColors.border }]}>
      <OrderAtAGlance order={order} />
      <Products order={order} />
      <ExpectedPoints order={order} />
      <Note busy={busy} note={note} />
      <Collection {...collection} busy={isHeld} isAtCounter={isAtCounter} order={order} />
      {hasReceipt(order) ? (
        <View style={styles.summary}>
          <OrderPointsSummary order={order} />
        </View>
      ) : null}
      <Warning text={order.status === 'completed' ? unpaidWarning(order) : null} />
      {onTransition && !(asksFirst && isAtCounter) ? (
        <NextStage
          busy={isHeld}
          onNext={(next) => (asksFirst ? setAtCounter(true) : onTransition(next))}
          order={order}
        />
      ) : null}
      {onDispatch ? (
        <DeskButton disabled={isHeld} label="Invia ai driver" onPress={onDispatch} tone="blue" />
      ) : null}
      <View style={styles.foot}>
        {order.status === 'received' && onCancel ? (
          <DeskButton disabled={isHeld} icon="close" label="Rifiuta" onPress={onCancel} small tone="red" />
        ) : null}
        <DeskButton icon="print" label="Stampa" onPress={() => void printShopOrder(order, t)} small />
      </View>
    </View>
  );
}

function Products({ order }: { order: ShopOrder }) {
  return (
    <View style={styles.products}>
      <Text style={styles.title}>{[unitCount(order), '\u3000', 'Prodotti Ordinati']}</Text>
      <OrderLines lines={order.lines} ruled />
      <Text message={orderPaymentLabel(order)} style={styles.payment} />
      <DiscountAndTip checkout={order.checkout} />
      {order.notes ? (
        <View style={styles.notes}>
          <Written style={styles.notesText}>{`📝 ${order.notes}`}</Written>
        </View>
      ) : null}
    </View>
  );
}

/**
 * What comes while an operation runs lies over what follows, and takes its own place only if it is there to
 * stay: the buttons below don't move away from under a finger.
 */
function Note({ note, busy }: { note?: OrderNote; busy: boolean }) {
  const [settled, setSettled] = useState(note);
  if (!busy && settled !== note) setSettled(note);
  if (!note) return null;
  const isError = note.tone === 'error';
  return (
    <View style={busy && note !== settled && styles.passing}>
      <View style={[styles.note, isError ? styles.bad : styles.good]}>
        <Text
          accessibilityRole={isError ? 'alert' : undefined}
          message={note.text}
          style={[styles.noteText, isError ? styles.badText : styles.goodText]}
        />
      </View>
    </View>
  );
}

type Step = { next: OrderStatus; label: string; icon: ShopIconName; tone: 'green' | 'red' | 'blue' };

const steps: Partial<Record<string, Step>> = {
  received: { next: 'accepted', label: 'Conferma', icon: 'check', tone: 'green' },
  accepted: { next: 'preparing', label: 'In Preparazione', icon: 'box', tone: 'red' },
  preparing: { next: 'ready', label: 'Pronto', icon: 'box', tone: 'blue' },
  ready: { next: 'completed', label: 'Ritirato dal Cliente', icon: 'check', tone: 'green' },
};

type NextStageProps = { order: ShopOrder; busy: boolean; onNext(next: OrderStatus): void };

function NextStage({ order, busy, onNext }: NextStageProps) {
  const step = steps[order.status];
  if (!step) return null;
  const { next, ...button } = step;
  return (
    <>
      <Warning text={unpaidWarning(order, next)} />
      <DeskButton {...button} disabled={busy} onPress={() => onNext(next)} />
    </>
  );
}

function Warning({ text }: { text: string | null }) {
  if (!text) return null;
  return (
    <View style={[styles.note, styles.bad]}>
      <Text accessibilityRole="alert" message={text} style={styles.warning} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: shopColors.card, borderRadius: 20, borderWidth: 2, gap: 12, padding: 14 },
  products: { gap: 6 },
  title: { color: shopColors.text, fontSize: 18, fontWeight: '800' },
  payment: { color: shopColors.text, fontSize: 15, fontWeight: '600' },
  notes: { backgroundColor: '#33270f', borderRadius: 14, padding: 12 },
  notesText: { color: '#f5d58a', fontSize: 17, fontWeight: '700', lineHeight: 23 },
  summary: { backgroundColor: shopTones.row, borderRadius: 16, padding: 14 },
  note: { borderRadius: 14, borderWidth: 1, padding: 12 },
  passing: { height: 0, marginBottom: -12, zIndex: 1 },
  good: { backgroundColor: '#10261f', borderColor: '#1f9d6e' },
  bad: { backgroundColor: '#2d1b27', borderColor: colours.brand },
  noteText: { fontSize: 16, fontWeight: '800', lineHeight: 22 },
  goodText: { color: '#6de3ad' },
  badText: { color: '#ff8aa5' },
  warning: { color: '#ff8aa5', fontSize: 14, fontWeight: '600', lineHeight: 20 },
  foot: { flexDirection: 'row', gap: 10, justifyContent: 'space-between' },
});
