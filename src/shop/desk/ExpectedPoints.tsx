import { money } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { shopTones } from '../look/shopColors';
import { isSettled } from '../orders/orderFacts';
import { issuedPerCashback } from '../service/orderPoints';
import type { ShopOrder } from '../service/shopOrder';

/** The points that an order issues, and who gets them. */
export function ExpectedPoints({ order }: { order: ShopOrder }) {
  const { pointsReceipt, cashQuote, earningsPreview } = order;
  const cashback = pointsReceipt?.cashback ?? cashQuote?.cashbackPoints ?? earningsPreview?.cashbackPoints;
  if (typeof cashback !== 'number') return null;
  const issued =
    pointsReceipt?.merchantIssued ?? earningsPreview?.merchantIssued ?? cashback * issuedPerCashback;
  const others = issued - cashback;
  const bonus = pointsReceipt?.customerBonus?.total ?? earningsPreview?.bonusPoints ?? 0;
  return (
    <View>
      <Text style={styles.line}>
        {isSettled(order)
          ? ['NB accreditati']
          : ['NB previsti', ' · erogazione configurata su ', money(issuanceBase(order))]}
      </Text>
      <Text style={styles.issued}>{[money(issued), ' · ', issued, ' NB']}</Text>
      <Text style={styles.line}>
        {['• ', 'Cliente', ': ', money(cashback), ' (', cashback, ' NB · 20%)']}
      </Text>
      <Text style={styles.line}>
        {['• Network e amministrazione: ', money(others), ' (', others, ' NB · 80%)']}
      </Text>
      {bonus > 0 ? <Text style={styles.line}>{['Bonus aggiuntivi al cliente: ', bonus, ' NB']}</Text> : null}
    </View>
  );
}

/** What the customer pays for the goods themselves. */
function issuanceBase({ checkout, cashQuote, totalMinor }: ShopOrder): number {
  if (checkout) return checkout.goodsMinor - checkout.pointsSpent;
  return cashQuote?.amountMinor ?? totalMinor;
}

const styles = StyleSheet.create({
  line: { color: shopTones.earned, fontSize: 12, lineHeight: 17 },
  issued: { color: shopTones.earned, fontSize: 16, fontVariant: ['tabular-nums'], fontWeight: '800' },
});
