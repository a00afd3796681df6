import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { InkIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import type { OrderNote } from '../orders/orderNotes';
import type { MerchantOrderPeriod } from '../orders/stages';
import type { ShopOrder } from '../service/shopOrder';
import { type HistoryActions, HistoryRow } from './HistoryRow';

const periods: { period: MerchantOrderPeriod; label: string; icon: ShopIconName }[] = [
  { period: 'today', label: 'Oggi', icon: 'calendar' },
  { period: 'week', label: 'Settimana', icon: 'calendar' },
  { period: 'month', label: 'Mese', icon: 'calendar' },
  { period: 'year', label: 'Anno', icon: 'chart' },
  { period: 'all', label: 'Tutti', icon: 'globe' },
  { period: 'review', label: 'NB da verificare', icon: 'bell' },
];

type Props = HistoryActions & {
  /** The finished orders of the chosen period. */
  orders: ShopOrder[];
  /** Of all finished orders, whatever the period. */
  count: number;
  reviewCount: number;
  period: MerchantOrderPeriod;
  onPeriod(period: MerchantOrderPeriod): void;
  notes?: Record<string, OrderNote>;
};

/** The store's finished orders. */
export function MerchantOrderHistory(props: Props) {
  const { orders, count, reviewCount, period, onPeriod, notes, ...actions } = props;
  return (
    <View style={styles.history}>
      <View style={styles.head}>
        <View style={styles.sign}>
          <InkIcon color="#ffffff" name="check" size={24} />
        </View>
        <Text accessibilityRole="header" message="Ordini Completati" style={styles.title} />
        <View style={styles.count}>
          <Text style={styles.countText}>{count}</Text>
        </View>
      </View>
      {reviewCount > 0 ? (
        <View style={styles.review}>
          <Text style={styles.reviewText}>{[reviewCount, ' NB DA VERIFICARE']}</Text>
        </View>
      ) : null}
      <View style={styles.periods}>
        {periods.map((choice) => (
          <Period
            {...choice}
            disabled={actions.busy}
            key={choice.period}
            onPress={() => onPeriod(choice.period)}
            selected={choice.period === period}
          />
        ))}
      </View>
      {orders.length === 0 ? <Text message="Nessun ordine in questo periodo." style={styles.empty} /> : null}
      <LongList items={orders} rowHeight={130}>
        {(order) => <HistoryRow {...actions} key={order.id} note={notes?.[order.id]} order={order} />}
      </LongList>
    </View>
  );
}

type PeriodProps = {
  label: string;
  icon: ShopIconName;
  selected: boolean;
  disabled: boolean;
  onPress(): void;
};

function Period({ label, icon, selected, disabled, onPress }: PeriodProps) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityLabel={named(t, 'Storico PV', t(label))}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.period, selected && styles.chosen, disabled && styles.off]}
    >
      <InkIcon color={selected ? '#ffffff' : shopColors.muted} name={icon} size={18} />
      <Text message={label} style={[styles.periodText, selected && styles.chosenText]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  history: { gap: 14, paddingTop: 12 },
  head: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  sign: {
    alignItems: 'center',
    backgroundColor: shopColors.green,
    borderRadius: 12,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  title: { color: shopColors.text, flex: 1, fontSize: 20, fontWeight: '800' },
  count: {
    alignItems: 'center',
    backgroundColor: shopColors.green,
    borderRadius: 999,
    minWidth: 34,
    paddingHorizontal: 10,
    paddingVertical: 5,
  },
  countText: { color: '#ffffff', fontSize: 16, fontVariant: ['tabular-nums'], fontWeight: '800' },
  review: {
    alignSelf: 'flex-start',
    borderColor: '#f5bc39',
    borderRadius: 999,
    borderWidth: 1,
    paddingHorizontal: 14,
    paddingVertical: 7,
  },
  reviewText: { color: '#f5bc39', fontSize: 14, fontWeight: '800' },
  periods: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  period: {
    alignItems: 'center',
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 7,
    minHeight: 48,
    paddingHorizontal: 14,
  },
  chosen: { backgroundColor: shopColors.green, borderColor: shopColors.green },
  off: { opacity: 0.45 },
  periodText: { color: shopColors.text, fontSize: 15, fontWeight: '700' },
  chosenText: { color: '#ffffff' },
  empty: { color: shopColors.muted, fontSize: 15, paddingVertical: 24, textAlign: 'center' },
});
