import { useEffect, useState } from 'react';
import { money } from '#/core/formats/money';
import { Animated, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShopIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';
import { shopCard, tabular } from '../look/shopStyles';
import type { CartProgressRecord } from '../service/orderPoints';
import { CartProgress } from './CartProgress';

export type CartDockData = {
  /** The articles in the cart. */
  count: number;
  /** In cents. */
  total: number;
  onPress(): void;
  progress?: CartProgressRecord | null;
};

/** The cart in one bar, always at hand. */
export function CartDock({ count, total, onPress, progress }: CartDockData) {
  const scale = usePulse(progress?.reached === true);
  const amount = money(total);
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <View style={styles.dock}>
        {progress ? <CartProgress compact value={progress} /> : null}
        <Pressable
          // Says what is in it by now, for whoever adds a dish and sees no change.
          accessibilityLiveRegion="polite"
          accessibilityLabel={`Vedi Carrello · ${count} articoli · ${amount}`}
          accessibilityRole="button"
          onPress={onPress}
          style={({ pressed }) => [
            styles.bar,
            { backgroundColor: barColour(progress) },
            pressed && styles.pressed,
          ]}
        >
          <View>
            <ShopIcon color="#fff" name="cart" size={30} />
            <View style={styles.badge}>
              <Text style={styles.count}>{count}</Text>
            </View>
          </View>
          <View style={styles.copy}>
            <Text adjustsFontSizeToFit message="Vedi Carrello" numberOfLines={1} style={styles.title} />
            <Text style={styles.articles}>{[count, ' ', count === 1 ? 'articolo' : 'articoli']}</Text>
          </View>
          <Text numberOfLines={1} style={styles.total}>
            {amount}
          </Text>
        </Pressable>
      </View>
    </Animated.View>
  );
}

/** Warmer on the way to double points, green once they are won. */
function barColour(progress: CartDockData['progress']): string {
  if (progress?.reached) return '#009b75';
  return progress && progress.progressBps >= 5000 ? '#ff7a0b' : shopColors.red;
}

/** Swells once, each time that `isReached` turns true. */
function usePulse(isReached: boolean): Animated.Value {
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isReached) return;
    const to = (toValue: number, duration: number) =>
      Animated.timing(scale, { toValue, duration, useNativeDriver: true });
    const pulse = Animated.sequence([to(1.025, 170), to(1, 200)]);
    pulse.start();
    return () => {
      pulse.stop();
      scale.setValue(1);
    };
  }, [isReached, scale]);
  return scale;
}

const styles = StyleSheet.create({
  dock: {
    ...shopCard,
    borderRadius: 20,
    elevation: 8,
    marginBottom: 8,
    marginHorizontal: 12,
    overflow: 'hidden',
    shadowColor: '#000',
    shadowOffset: { height: 4, width: 0 },
    shadowOpacity: 0.3,
    shadowRadius: 8,
  },
  bar: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: 14,
    minHeight: 68,
    paddingHorizontal: 18,
    paddingVertical: 10,
  },
  title: { color: '#fff', fontSize: 17, fontWeight: '600' },
  total: { ...tabular, color: '#fff', flexShrink: 0, fontSize: 20, fontWeight: '800' },
  badge: {
    alignItems: 'center',
    backgroundColor: '#171a20',
    borderRadius: 10,
    justifyContent: 'center',
    minHeight: 20,
    minWidth: 20,
    paddingHorizontal: 5,
    position: 'absolute',
    right: -8,
    top: -7,
  },
  pressed: { opacity: 0.9 },
  count: { color: '#fff', fontSize: 12, fontWeight: '700' },
  copy: { flex: 1 },
  articles: { color: '#fff', fontSize: 13 },
});
