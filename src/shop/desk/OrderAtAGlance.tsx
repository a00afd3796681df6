import { LinearGradient } from 'expo-linear-gradient';
import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { InkIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import { amountOf, shownTime } from '../orders/orderFacts';
import { orderCode, stageFor } from '../orders/stages';
import { pickupLabel } from '../service/pickupTimes';
import type { ShopOrder } from '../service/shopOrder';
import { PhoneLink } from './PhoneLink';

type Props = { order: ShopOrder };

/** What a counter has to see of an order from a step away: which one, how far it is, for whom and how much. */
export function OrderAtAGlance({ order }: Props) {
  return (
    <>
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.code}>
          {['#', orderCode(order.id)]}
        </Text>
        <Stage order={order} />
      </View>
      <Chips order={order} />
      <View style={styles.amount}>
        <LinearGradient
          colors={['#16c85b', '#009b77']}
          end={{ x: 1, y: 1 }}
          start={{ x: 0, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
        <Text adjustsFontSizeToFit numberOfLines={1} style={styles.amountText}>
          {money(amountOf(order))}
        </Text>
      </View>
    </>
  );
}

export const cardBorders: Partial<Record<string, string>> = { received: colours.brand, completed: '#1f9d6e' };

function Stage({ order }: Props) {
  const isNew = order.status === 'received';
  const color = isNew ? '#ff8aa5' : '#6de3ad';
  const border = { borderColor: cardBorders[order.status] ?? shopColors.border };
  return (
    <View style={[styles.stage, isNew ? styles.isNew : styles.isKnown, border]}>
      <InkIcon color={color} name={isNew ? 'bell' : 'check'} size={20} />
      <Text message={isNew ? 'NUOVO' : stageFor(order).label} style={[styles.stageText, { color }]} />
    </View>
  );
}

function Chips({ order }: Props) {
  const { t } = useAppPreferences();
  const { fulfilment, customerName, pickupAt } = order;
  const isDelivery = fulfilment === 'delivery';
  const slot = <Chip color="#22d3ee" icon="clock" text={`${t('Slot:')} ${t(pickupLabel(pickupAt))}`} />;
  return (
    <View style={styles.facts}>
      <View style={styles.chips}>
        <Chip
          border={isDelivery ? '#1f9d6e' : '#ff9a3c'}
          color={isDelivery ? '#6de3ad' : '#ff9a3c'}
          text={isDelivery ? '🛵 DELIVERY' : '🥡 TAKEAWAY'}
        />
        <Chip icon="user" text={customerName || t('Cliente')} />
        {pickupAt ? slot : null}
      </View>
      <View style={styles.reach}>
        {pickupAt ? <Chip text={`${t('📝 Pre-ordine per le')} ${shownTime(pickupAt)}`} /> : slot}
        <PhoneLink order={order} spoken="Chiama il cliente" />
      </View>
    </View>
  );
}

type ChipProps = { text: string; icon?: ShopIconName; color?: string; border?: string };

function Chip({ text, icon, color = shopColors.text, border }: ChipProps) {
  return (
    <View style={[styles.chip, border && [styles.bordered, { borderColor: border }]]}>
      {icon ? (
        // A browser would squeeze the bare icon beside a long text.
        <View>
          <InkIcon color={color} name={icon} size={18} />
        </View>
      ) : null}
      <Written style={[styles.chipText, { color }]}>{text}</Written>
    </View>
  );
}

const styles = StyleSheet.create({
  head: {
    alignItems: 'center',
    columnGap: 10,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 4,
  },
  code: { color: shopColors.text, fontSize: 30, fontVariant: ['tabular-nums'], fontWeight: '900' },
  stage: {
    alignItems: 'center',
    borderRadius: 999,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 6,
    minHeight: 34,
    paddingHorizontal: 12,
  },
  isNew: { backgroundColor: '#2d1b27' },
  isKnown: { backgroundColor: '#10261f' },
  stageText: { fontSize: 17, fontWeight: '900', textTransform: 'uppercase' },
  facts: { gap: 4 },
  chips: { alignItems: 'center', columnGap: 12, flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 },
  /** The time takes more lines rather than send the telephone below it. */
  reach: { alignItems: 'center', flexDirection: 'row', gap: 8, justifyContent: 'space-between' },
  chip: { alignItems: 'center', flexDirection: 'row', flexShrink: 1, gap: 6, minHeight: 34 },
  bordered: { borderRadius: 999, borderWidth: 1, paddingHorizontal: 12 },
  chipText: { flexShrink: 1, fontSize: 16, fontWeight: '700' },
  // A ground of its own under the gradient tells the light theme to leave the white figures alone.
  // From edge to edge of its card: no button does that.
  amount: { alignItems: 'center', backgroundColor: '#00a86b', marginHorizontal: -14, padding: 6 },
  amountText: { color: '#ffffff', fontSize: 40, fontVariant: ['tabular-nums'], fontWeight: '900' },
});
