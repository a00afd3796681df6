import { grouped, money } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, tabular } from '../look/shopStyles';
import type { OrderEarnings } from '../service/orderPoints';
import { type Sums, totalOf } from './sums';

type Props = Sums & {
  earnings?: OrderEarnings | null;
  /** The form in which the order is confirmed. */
  review?: boolean;
};

/** What a cart comes to, and what it earns. */
export function CheckoutTotals(props: Props) {
  const { subtotal, delivery, pointsSpent, tip, earnings, review = false } = props;
  const points = money(pointsSpent);
  return (
    <View style={[styles.card, review && styles.reviewCard]}>
      <Row label="Subtotale" review={review} value={money(subtotal)} />
      {delivery > 0 ? (
        <Row label="Consegna" review={review} tint={review ? '#60a5fa' : undefined} value={money(delivery)} />
      ) : null}
      {pointsSpent > 0 ? (
        <Row
          label="Sconto NB"
          labelTint={review ? undefined : shopTones.earned}
          review={review}
          tint={review ? '#fbbf24' : shopTones.earned}
          value={review ? `− ${points} · ${grouped(pointsSpent)} NB` : `−${points}`}
        />
      ) : null}
      {tip > 0 ? (
        <Row label="Mancia" review={review} value={review ? `+ ${money(tip)}` : `+${money(tip)}`} />
      ) : null}
      <View style={styles.total}>
        <Text message="Totale" style={review ? styles.reviewTotalLabel : styles.totalText} />
        <Text style={review ? styles.reviewTotal : styles.totalText}>{money(totalOf(props))}</Text>
      </View>
      {earnings && earnings.totalCustomerPoints > 0 ? <Earned earnings={earnings} review={review} /> : null}
    </View>
  );
}

type RowProps = { label: string; value: string; review: boolean; tint?: string; labelTint?: string };

function Row({ label, value, review, tint = shopColors.text, labelTint = shopColors.muted }: RowProps) {
  return (
    <View style={styles.row}>
      <Text message={label} style={[styles.label, { color: labelTint }]} />
      <Text style={[styles.value, review && styles.reviewValue, { color: tint }]}>{value}</Text>
    </View>
  );
}

function Earned({ earnings, review }: { earnings: OrderEarnings; review: boolean }) {
  const { totalCustomerPoints: points, bonusPoints } = earnings;
  const hasBonus = bonusPoints !== 0;
  if (review) {
    return (
      <View style={styles.band}>
        <InkIcon color={shopTones.earned} name="coins" size={16} />
        <Text style={styles.bandLabel}>{['Guadagni', hasBonus ? ' · punti doppi' : '']}</Text>
        <Text style={styles.bandPoints}>{['+', grouped(points), ' NB']}</Text>
      </View>
    );
  }
  return (
    <View style={styles.earned}>
      <InkIcon color={shopTones.earned} name="coins" size={16} />
      <Text style={styles.earnedText}>{['+', money(points), ' cashback (', grouped(points), ' NB)']}</Text>
      {hasBonus ? (
        <View style={styles.pill}>
          <Text message="Scalino!" style={styles.pillText} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...shopCard,
    borderRadius: 20,
    gap: 10,
    padding: 16,
  },
  reviewCard: { backgroundColor: shopTones.row, borderRadius: 16 },
  row: { flexDirection: 'row', gap: 16, justifyContent: 'space-between' },
  label: { fontSize: 14 },
  value: { ...tabular, flexShrink: 1, fontSize: 14, textAlign: 'right' },
  reviewValue: { fontWeight: '500' },
  total: {
    alignItems: 'center',
    borderTopColor: shopColors.border,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: 16,
    justifyContent: 'space-between',
    paddingTop: 12,
  },
  totalText: { ...tabular, color: shopColors.text, fontSize: 18, fontWeight: '700' },
  reviewTotalLabel: { color: shopColors.text, fontSize: 16, fontWeight: '600' },
  reviewTotal: { ...tabular, color: shopColors.text, fontSize: 24, fontWeight: '800' },
  earned: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  earnedText: { color: shopTones.earned, fontSize: 14, fontWeight: '600' },
  pill: {
    backgroundColor: shopTones.earnedGround,
    borderRadius: 999,
    paddingHorizontal: 10,
    paddingVertical: 3,
  },
  pillText: { color: shopTones.earned, fontSize: 12, fontWeight: '700' },
  band: {
    alignItems: 'center',
    backgroundColor: shopTones.earnedGround,
    borderRadius: 12,
    flexDirection: 'row',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  bandLabel: { color: shopTones.earned, flex: 1, fontSize: 12, fontWeight: '600' },
  bandPoints: { ...tabular, color: shopTones.earned, fontSize: 14, fontWeight: '700' },
});
