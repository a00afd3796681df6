import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, translateFixedPhrase, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { ShopStore } from '../service/shopContext';
import type { StoreOpenState } from '../service/shopTime';
import { storePause } from '../service/storePause';
import { StoreRewardsRow, spokenRewards } from './StoreRewardsRow';
import { distanceLabel } from './search';
import type { Found } from './useDirectory';

type Props = Found & {
  onPress(): void;
  /** Absent where following is not available. */
  onFollow?(): void;
  saving: boolean;
  /** The moment by which a pause ends. */
  time: number;
};

export function StoreCard({ store, opening, distance, followed, time, onPress, onFollow, saving }: Props) {
  const { name, city, category, imageUrl } = store;
  const service = serviceOf(store, time);
  const { t } = useAppPreferences();
  const meta = [category, distanceLabel(distance), service].filter(Boolean);
  const opens = openingWords(opening).map((part) => translateFixedPhrase(part, t));
  return (
    <View style={styles.place}>
      <Pressable
        accessibilityLabel={name}
        accessibilityRole="button"
        accessibilityValue={{
          text: [opens.join(''), t(service), spokenRewards(store, t)].filter(Boolean).join(', ') || undefined,
        }}
        onPress={onPress}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <Cover imageUrl={imageUrl} key={imageUrl} name={name} />
        <View style={styles.copy}>
          <Written numberOfLines={1} style={styles.name}>
            {name}
          </Written>
          <View style={styles.city}>
            <ShellIcon color={colours.muted} name="MapPin" size={13} />
            <Written numberOfLines={1} style={styles.small}>
              {city}
            </Written>
          </View>
          <Text style={styles.small}>
            {meta.flatMap((part, place) => (place === 0 ? part : [' · ', part]))}
          </Text>
          <View style={styles.rewards}>
            <StoreRewardsRow store={store} />
          </View>
        </View>
        <OpeningBadge {...opening} />
      </Pressable>
      {onFollow ? <Star followed={followed} onPress={onFollow} saving={saving} /> : null}
    </View>
  );
}

function serviceOf(store: ShopStore, time: number): string {
  const pause = storePause(store, time);
  if (pause.orders) return 'Ordini in pausa';
  if (pause.delivery) return 'Consegne in pausa';
  return store.acceptsDelivery ? 'Consegna' : '';
}

function Cover({ imageUrl, name }: { imageUrl?: string | null; name: string }) {
  const [hasFailed, setFailed] = useState(false);
  if (!imageUrl || hasFailed) {
    return (
      <View style={[styles.cover, styles.tile]}>
        <Text style={styles.initials}>{[Array.from(name).slice(0, 2).join('')]}</Text>
      </View>
    );
  }
  return (
    <Image
      accessibilityLabel={`Immagine ${name}`}
      onError={() => setFailed(true)}
      source={{ uri: imageUrl }}
      style={styles.cover}
    />
  );
}

function openingWords({ known, open, opensAt }: StoreOpenState): string[] {
  if (!known) return [];
  if (open) return ['Aperto ora'];
  return opensAt ? ['Apre ', opensAt] : ['Chiuso'];
}

function OpeningBadge(opening: StoreOpenState) {
  const words = openingWords(opening);
  if (words.length === 0) return null;
  return (
    <View style={styles.badgePlace}>
      <View style={[styles.badge, opening.open && styles.open]}>
        <Text style={styles.badgeText}>{words}</Text>
      </View>
    </View>
  );
}

type StarProps = { followed: boolean; saving: boolean; onPress(): void };

function Star({ followed, saving, onPress }: StarProps) {
  return (
    <Pressable
      accessibilityMessage={followed ? 'Rimuovi dai preferiti' : 'Aggiungi ai preferiti'}
      accessibilityRole="button"
      accessibilityState={{ busy: saving, disabled: saving, selected: followed }}
      disabled={saving}
      onPress={onPress}
      style={styles.star}
    >
      <View style={styles.disc}>
        {saving ? (
          <ActivityIndicator color="#fff" size="small" />
        ) : (
          <ShellIcon color={followed ? colours.gold : '#fff'} name="Star" size={19} />
        )}
      </View>
    </Pressable>
  );
}

const gap = space.m / 2;

const styles = StyleSheet.create({
  place: { padding: gap, width: '50%' },
  card: { backgroundColor: colours.card, borderRadius: radius.large, flex: 1, overflow: 'hidden' },
  pressed: { opacity: 0.85 },
  cover: { aspectRatio: 1.5, width: '100%' },
  tile: { alignItems: 'center', backgroundColor: colours.raised, justifyContent: 'center' },
  initials: { color: colours.muted, fontSize: font.hero, fontWeight: '800' },
  copy: { flex: 1, gap: space.xs, padding: 10 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  city: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  small: { color: colours.muted, flexShrink: 1, fontSize: 12, lineHeight: 17 },
  rewards: { flex: 1, justifyContent: 'flex-end', paddingTop: space.xs },
  // Beside the star, under which a long language would run.
  badgePlace: { alignItems: 'flex-start', left: space.s, position: 'absolute', right: 46, top: space.s },
  badge: {
    backgroundColor: '#b91c1c',
    borderRadius: radius.small,
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  open: { backgroundColor: '#067a5b' },
  badgeText: { color: '#fff', fontSize: font.tiny, fontWeight: '700' },
  star: {
    alignItems: 'center',
    height: 48,
    justifyContent: 'center',
    position: 'absolute',
    right: gap,
    top: gap,
    width: 48,
  },
  disc: {
    alignItems: 'center',
    backgroundColor: 'rgba(0,0,0,0.55)',
    borderRadius: 17,
    height: 34,
    justifyContent: 'center',
    width: 34,
  },
});
