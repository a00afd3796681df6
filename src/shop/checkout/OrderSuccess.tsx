/*
 * Confirms a created order in a dialog: its code, the time it is prepared for, the points expected
 * and the buttons that lead on. The order itself opens the dialog, and the content is mounted only
 * when there is one, so the inner part need not deal with its absence. Nothing is fetched or kept
 * here; each action goes back to the caller.
 */
import { localParts } from '#/core/formats/storeTime';
import { Dialog } from '#/ui/Dialog';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShopButton } from '../look/ShopButton';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles, tabular } from '../look/shopStyles';
import { orderCode } from '../orders/stages';
import type { ShopOrder } from '../service/shopOrder';

type Props = {
  /** Shown while there is one. */
  order?: ShopOrder;
  /**
   * Holds back only the payment button; viewing the order and closing stay possible.
   */
  busy: boolean;
  onClose(): void;
  onView(): void;
  /**
   * Its presence is what offers payment: 'Paga ora' then becomes the red button and viewing the
   * order steps back to an outline.
   */
  onPayOnline?(): void;
};

/** Tells that the shop has created the order. */
export function OrderSuccess({ order, onClose, ...actions }: Props) {
  return (
    <Dialog look={styles.card} onClose={onClose} shade={0.67} visible={!!order}>
      {order ? <Success {...actions} order={order} /> : null}
    </Dialog>
  );
}

/**
 * The intersection makes the optional `order` of `Props` a required one.
 */
type SuccessProps = Omit<Props, 'onClose'> & { order: ShopOrder };

function Success({ order, busy, onView, onPayOnline }: SuccessProps) {
  const { id, pickupAt, earningsPreview, cashQuote } = order;
  // The earnings preview wins over the cashback of the cash quote. With `??` a total of 0 counts
  // as an answer and is shown as '+0 Nubix', where `||` would fall through to the quote. When
  // neither gives a number the whole block is left out, since unknown is not the same as nothing.
  const points = earningsPreview?.totalCustomerPoints ?? cashQuote?.cashbackPoints;
  return (
    <>
      <View style={styles.icon}>
        <InkIcon color={shopColors.red} name="check" size={38} />
      </View>
      <View>
        <Text
          accessibilityRole="header"
          message={pickupAt ? 'Pre-ordine\nConfermato!' : 'Ordine\nConfermato!'}
          style={styles.title}
        />
        <Text style={styles.code}>{['#', orderCode(id)]}</Text>
      </View>
      <View style={styles.when}>
        <InkIcon color={shopColors.muted} name="clock" />
        <Text style={styles.time}>{waiting(pickupAt)}</Text>
      </View>
      {points === undefined ? null : (
        <View>
          <Text style={styles.points}>{['+', points, ' Nubix']}</Text>
          <Text
            message="Previsti · saranno accreditati dopo la conferma dell’incasso"
            style={[shopStyles.muted, styles.centred]}
          />
        </View>
      )}
      {onPayOnline ? <ShopButton disabled={busy} label="Paga ora" onPress={onPayOnline} tone="red" /> : null}
      <ShopButton label="Vedi il tuo Ordine" onPress={onView} tone={onPayOnline ? 'outline' : 'red'} />
    </>
  );
}

/**
 * Gives the text in pieces, so that the fixed words and the time stay separate children of one
 * `Text`.
 */
function waiting(pickupAt: string | null): string[] {
  // A missing time is turned into an invalid date on purpose: `new Date(null)` would be the first
  // moment of 1970 and yield a real clock time. An unreadable string ends as an invalid date too,
  // and with no time to show both fall back to waiting for the store.
  const { time } = localParts(new Date(pickupAt ?? Number.NaN));
  return time ? ['Il negozio preparerà il tuo ordine per le ', time] : ['In attesa di conferma dal negozio'];
}

/**
 * The icon's radius of 38 is half its side of 76, which makes it a circle; changing one needs the
 * other.
 */
const styles = StyleSheet.create({
  card: {
    ...shopCard,
    alignItems: 'stretch',
    alignSelf: 'center',
    borderRadius: 28,
    gap: 14,
    maxWidth: 420,
    padding: 24,
    width: '100%',
  },
  icon: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: shopTones.inner,
    borderRadius: 38,
    height: 76,
    justifyContent: 'center',
    width: 76,
  },
  title: { color: shopColors.text, fontSize: 24, fontWeight: '800', textAlign: 'center' },
  code: { ...tabular, color: shopColors.muted, fontSize: 18, textAlign: 'center' },
  when: {
    alignItems: 'center',
    backgroundColor: shopTones.inner,
    borderColor: shopColors.border,
    borderRadius: 16,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    justifyContent: 'center',
    padding: 14,
  },
  points: { color: shopColors.red, fontSize: 18, fontWeight: '700', textAlign: 'center' },
  time: { color: shopColors.text, flexShrink: 1, fontSize: 15, lineHeight: 21, textAlign: 'center' },
  centred: { textAlign: 'center' },
});
