import { decimalEuros, grouped } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { PointsNotice } from '#/ui/PointsNotice';
import { ShellIcon } from '#/ui/ShellIcon';
import { SideRow } from '#/ui/SideRow';
import { Written } from '#/ui/Written';
import { BlockHead } from '../BlockHead';
import { nb } from '../homeColours';
import type { HomePromo } from '../homeContent';
import { IconBadge } from '../IconBadge';

type Props = { promos: HomePromo[]; onOpenStore(store: string): void; onAllStores(): void };

/** What stores offer at the moment on top of their points. */
export function HomePromoRail({ promos, onOpenStore, onAllStores }: Props) {
  const { t } = useAppPreferences();
  if (promos.length === 0) return null;
  return (
    <View accessibilityMessage="Altre offerte" style={styles.rail}>
      <BlockHead label="Da scoprire" link="Tutti i negozi" onLink={onAllStores} title="Altre offerte" />
      <PointsNotice />
      <SideRow decelerationRate="fast" gap={gap} snapToAlignment="start" snapToInterval={cardWidth + gap}>
        {promos.map((promo) => (
          <Pressable
            accessibilityLabel={`${t('Apri offerta')} ${promo.title}`}
            accessibilityRole="button"
            accessibilityValue={{ text: [promo.storeName, bonusLine(promo)].filter(Boolean).join(', ') }}
            key={promo.id}
            onPress={() => onOpenStore(promo.storeId)}
            style={styles.card}
          >
            <View style={styles.top}>
              <IconBadge name="Sparkles" />
              <ShellIcon color={nb.muted} name="ArrowUpRight" size={18} />
            </View>
            <Written numberOfLines={2} style={styles.title}>
              {promo.title}
            </Written>
            <Written numberOfLines={1} style={styles.store}>
              {promo.storeName || t('Negozio partner')}
            </Written>
            <Text style={styles.bonus}>{bonusLine(promo)}</Text>
          </Pressable>
        ))}
      </SideRow>
    </View>
  );
}

/** The euros have a point in every language, so that they can't be taken for points. */
export function bonusLine({ bonusPoints, multiplier }: Pick<HomePromo, 'bonusPoints' | 'multiplier'>) {
  const points = BigInt(bonusPoints ?? 0);
  if (points > 0n) {
    return `+€${decimalEuros(points)} · +${grouped(points)} NB`;
  }
  return multiplier ? `${multiplier}× cashback` : '';
}

const cardWidth = 260;
const gap = 10;

const styles = StyleSheet.create({
  rail: { gap: 10 },
  card: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 6,
    minHeight: 150,
    padding: 14,
    width: cardWidth,
  },
  top: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  title: { color: nb.fg, fontSize: 15, fontWeight: '800', lineHeight: 20 },
  store: { color: nb.muted, fontSize: 13 },
  bonus: { color: nb.primary, fontSize: 14, fontWeight: '800', marginTop: 'auto' },
});
