/*
 * Shows the payment part of an order at the store's desk and decides which ways of paying it
 * offers. A settled order shows nothing; for others the order's state and `isAtCounter` decide
 * whether the box is open and how it is headed. It keeps no state of its own: a press calls the
 * parent's handler, and what shows next follows from the props.
 */
import { StyleSheet, Text, View } from '#/ui/kit';
import { shopColors, shopTones } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
import { isCollected, isSettled } from '../orders/orderFacts';
import type { ShopOrder } from '../service/shopOrder';
import { DeskButton } from './DeskButton';

/**
 * A handler that is left out hides its button, so the parent decides what can be done at all.
 */
export type CollectionActions = {
  /** Takes cash, or assigns the points of an order that is paid already. */
  onCollect?(): void;
  onCollectPos?(): void;
  onPayOnline?(): void;
  /** Asks how the online payment stands. */
  onOnline?(): void;
};

type Props = CollectionActions & {
  order: ShopOrder;
  busy: boolean;
  /** The customer is here to take the order along, and pays now. */
  isAtCounter: boolean;
};

/** How the store takes the money of an order. */
export function Collection({ order, busy, isAtCounter, ...actions }: Props) {
  const { onCollect, onCollectPos, onPayOnline, onOnline } = actions;
  if (isSettled(order)) return null;
  // Collected but not settled means the money is recorded and the points are still due: the first
  // button then resumes that step, and the card button goes.
  const collected = isCollected(order);
  // A 'ready' order with nobody at the counter and nothing collected stays closed: it gets the
  // small heading and no cash or card button. The online buttons don't depend on this.
  const isOpen = isAtCounter || collected || order.status === 'completed';
  const isTakenHere = isOpen && order.paymentPreference !== 'online';
  return (
    <View style={[styles.collection, isOpen && styles.box]}>
      <View>
        <Text message={headingOf(order, isAtCounter)} style={isOpen ? styles.heading : styles.later} />
        <Text
          message={
            isOpen
              ? 'Scegli il metodo: l’incasso viene registrato e i Nubix partono subito.'
              : 'Alla consegna scegli Contanti o Carta: l’incasso viene registrato e i Nubix partono subito.'
          }
          style={shopStyles.muted}
        />
      </View>
      {isTakenHere && onCollect ? (
        <DeskButton
          disabled={busy}
          label={collected ? 'Riprendi assegnazione punti' : '💵 Pagato in contanti'}
          onPress={onCollect}
          tone="green"
        />
      ) : null}
      {isTakenHere && !collected && onCollectPos ? (
        <DeskButton disabled={busy} label="💳 Pagato con carta" onPress={onCollectPos} tone="blue" />
      ) : null}
      {onPayOnline ? (
        <DeskButton disabled={busy} label="Apri pagamento online" onPress={onPayOnline} tone="blue" />
      ) : null}
      {onOnline ? <DeskButton disabled={busy} label="Verifica pagamento online" onPress={onOnline} /> : null}
    </View>
  );
}

/** Whether whoever collects the order pays for it at the counter. */
export function isPaidAtCounter(order: ShopOrder): boolean {
  const { status, fulfilment, paymentPreference } = order;
  // A 'ready' order for delivery gives false here, whatever its way of payment.
  const isCollectedHere = status === 'ready' && fulfilment !== 'delivery';
  return isCollectedHere && paymentPreference !== 'online' && !isSettled(order);
}

/**
 * Collected comes first, because such an order can still pass `isPaidAtCounter` until it is
 * settled, and would be asked about again. `isAtCounter` alone doesn't ask the question: with an
 * order that isn't 'ready' yet, the box opens under the last heading.
 */
function headingOf(order: ShopOrder, isAtCounter: boolean): string {
  if (isCollected(order)) return 'Incasso registrato · punti da assegnare';
  const isAsked = isAtCounter && isPaidAtCounter(order);
  return isAsked ? 'Il cliente è al banco: come ha pagato?' : 'Incasso ancora da registrare';
}

const styles = StyleSheet.create({
  collection: { gap: 10 },
  /** Once the money can be taken. */
  box: { backgroundColor: shopTones.row, borderRadius: 16, padding: 14 },
  heading: { color: shopColors.text, fontSize: 17, fontWeight: '800', lineHeight: 23 },
  later: { color: shopColors.text, fontSize: 13, fontWeight: '700', lineHeight: 19 },
});
