import { filled } from '#/i18n/filled';
import type { NetworkCommission } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { walletDate } from '../movementDates';

/** Every commission read so far, with its order. */
export function CommissionReceipts({ receipts }: { receipts: NetworkCommission[] }) {
  return (
    <Card title="Dettaglio commissioni">
      {receipts.length === 0 ? <Text message="Nessuna commissione registrata." style={prose} /> : null}
      <LongList items={receipts} rowHeight={88}>
        {(receipt) => <Receipt key={receipt.id} {...receipt} />}
      </LongList>
    </Card>
  );
}

function Receipt({ points, level, createdAt, orderId }: NetworkCommission) {
  const { t } = useAppPreferences();
  let paidFor = filled(t('Livello {level}'), { level: String(level) });
  if (level === 0) paidFor = t('Commissioni amministrative');
  else if (level === null) paidFor = t('Livello non registrato');
  return (
    <View style={styles.receipt}>
      <Text style={styles.points}>{`${points} NB · ${paidFor}`}</Text>
      <Text style={smallPrint}>{walletDate(createdAt)}</Text>
      <Text
        message="Riferimento ordine: {order}"
        selectable
        style={smallPrint}
        values={{ order: orderId ?? t('Ordine non registrato') }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  receipt: { borderTopColor: colours.line, borderTopWidth: 1, gap: 2, paddingVertical: space.m },
  points: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
