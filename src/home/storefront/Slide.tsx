import { useState } from 'react';
import { StoreRewardsRow, spokenRewards } from '#/shop/directory/StoreRewardsRow';
import type { ShopStore } from '#/shop/service/shopContext';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import { safeHomeImage } from '../homeContent';

type Props = {
  store: ShopStore;
  width: number;
  picture: number;
  /** One of the first: its picture shows at once. */
  priority: boolean;
  /** The member has ordered here before. */
  reorder: boolean;
  onPress(): void;
};

/** Below the picture there is always room for a name of two lines, and for what the store gives back. */
const belowPicture = 118;

export const slideHeight = (picture: number) => picture + belowPicture;

export function Slide({ store, width, picture, priority, reorder, onPress }: Props) {
  const { t } = useAppPreferences();
  const [failed, setFailed] = useState<string | null>(null);
  const address = safeHomeImage(store.imageUrl);
  return (
    <Pressable
      accessibilityLabel={store.name || undefined}
      accessibilityMessage={store.name ? undefined : 'Negozio'}
      accessibilityRole="button"
      accessibilityValue={{ text: spokenRewards(store, t) }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { height: slideHeight(picture), width },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.picture, { height: picture }]}>
        {address && address !== failed ? (
          <Image
            fadeDuration={priority ? 0 : 300}
            onError={() => setFailed(address)}
            source={{ uri: address }}
            style={styles.image}
          />
        ) : (
          <View style={styles.placeholder}>
            <ShellIcon color={nb.muted} name="Store" size={48} />
          </View>
        )}
        {reorder ? (
          <View style={styles.reorder}>
            <ShellIcon color="#fff" name="RotateCcw" size={14} />
            <Text message="Riordina" style={styles.reorderText} />
          </View>
        ) : null}
      </View>
      <View style={styles.names}>
        <Written numberOfLines={2} style={styles.name}>
          {store.name || t('Negozio')}
        </Written>
      </View>
      <StoreRewardsRow store={store} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 8,
    padding: 7,
  },
  pressed: { opacity: 0.85 },
  picture: { backgroundColor: '#11141a', borderRadius: 12, overflow: 'hidden' },
  image: { height: '100%', width: '100%' },
  placeholder: { alignItems: 'center', flex: 1, justifyContent: 'center', opacity: 0.5 },
  reorder: {
    alignItems: 'center',
    backgroundColor: nb.primary,
    bottom: 0,
    flexDirection: 'row',
    gap: 6,
    justifyContent: 'center',
    left: 0,
    opacity: 0.94,
    paddingVertical: 5,
    position: 'absolute',
    right: 0,
  },
  reorderText: { color: '#fff', fontSize: 12, fontWeight: '800' },
  names: { height: 42, justifyContent: 'center', paddingHorizontal: 4 },
  name: { color: nb.fg, fontSize: 15, fontWeight: '800', lineHeight: 19 },
});
