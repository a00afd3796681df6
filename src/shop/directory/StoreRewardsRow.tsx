import type { Translate } from '#/i18n/filled';
import { StyleSheet, Text, View } from '#/ui/kit';
import { shopTones } from '../look/shopColors';
import type { ShopStore } from '../service/shopContext';
import { storeRewards } from './search';

type Rewarding = Pick<ShopStore, 'cashbackRateBps' | 'maxPointsPercent'>;
type Props = { store: Rewarding; large?: boolean };

/** What a store gives back in points, and how much of an order points may pay. */
export function StoreRewardsRow({ store, large = false }: Props) {
  const rewards = storeRewards(store);
  if (!rewards) return null;
  return (
    <View style={styles.row}>
      {rewards.receive ? <Reward caption="RICEVI" large={large} value={rewards.receive} /> : null}
      {rewards.usePercent ? <Reward caption="USA FINO A" large={large} value={rewards.usePercent} /> : null}
    </View>
  );
}

/** The same for the ear, where the row stands in something whose name hides it. */
export function spokenRewards(store: Rewarding, t: Translate): string {
  const { receive, usePercent } = storeRewards(store) ?? {};
  return [receive && `${t('RICEVI')} ${receive}`, usePercent && `${t('USA FINO A')} ${usePercent}`]
    .filter(Boolean)
    .join(', ');
}

function Reward({ caption, value, large }: { caption: string; value: string; large: boolean }) {
  return (
    <View style={[styles.reward, large && styles.largeReward]}>
      <Text
        adjustsFontSizeToFit
        message={caption}
        numberOfLines={1}
        style={[styles.caption, large && styles.largeCaption]}
      />
      <Text style={[styles.value, large && styles.largeValue]}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 6 },
  reward: {
    alignItems: 'center',
    backgroundColor: shopTones.earnedGround,
    borderRadius: 10,
    flex: 1,
    paddingHorizontal: 4,
    paddingVertical: 5,
  },
  largeReward: { borderRadius: 14, paddingVertical: 10 },
  caption: { color: shopTones.earned, fontSize: 10, fontWeight: '700' },
  largeCaption: { fontSize: 12 },
  value: { color: '#fff', fontSize: 15, fontVariant: ['tabular-nums'], fontWeight: '800' },
  largeValue: { fontSize: 22 },
});
