import { money } from '#/core/formats/money';
import { StyleSheet, View } from '#/ui/kit';
import { ShopText } from '../look/ShopText';
import { shopTones } from '../look/shopColors';
import { isSettled } from '../orders/orderFacts';
import { issuedPerCashback, type ShopOrder } from '../service/shopRecords';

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
    <View style={styles.box}>
      <ShopText style={styles.line}>
        {isSettled(order)
          ? ['NB accreditati']
          : ['NB previsti', ' · erogazione configurata su ', money(issuanceBase(order))]}
      </ShopText>
      <ShopText style={styles.issued}>{[money(issued), ' · ', issued, ' NB']}</ShopText>
      <ShopText style={styles.line}>
        {['• ', 'Cliente', ': ', money(cashback), ' (', cashback, ' NB · 20%)']}
      </ShopText>
      <ShopText style={styles.line}>
        {['• Network e amministrazione: ', money(others), ' (', others, ' NB · 80%)']}
      </ShopText>
      {bonus > 0 ? (
        <ShopText style={styles.line}>{['Bonus aggiuntivi al cliente: ', bonus, ' NB']}</ShopText>
      ) : null}
    </View>
  );
}

/** What the customer pays for the goods themselves. */
function issuanceBase({ checkout, cashQuote, totalMinor }: ShopOrder): number {
  if (checkout) return checkout.goodsMinor - checkout.pointsSpent;
  return cashQuote?.amountMinor ?? totalMinor;
}

const styles = StyleSheet.create({
  box: { backgroundColor: shopTones.earnedGround, borderRadius: 16, gap: 4, padding: 14 },
  line: { color: shopTones.earned, fontSize: 14, lineHeight: 20 },
  issued: { color: shopTones.earned, fontSize: 22, fontVariant: ['tabular-nums'], fontWeight: '900' },
});
