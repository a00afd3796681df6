import { useEffect, useState } from 'react';
import { money } from '#/core/formats/money';
import { Animated, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShopIcon } from '../look/ShopIcon';
import { shopColors } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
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
      <View style={shopStyles.dock}>
        {progress ? <CartProgress compact value={progress} /> : null}
        <Pressable
          accessibilityLabel={`Vedi Carrello · ${count} articoli · ${amount}`}
          accessibilityRole="button"
          onPress={onPress}
          style={({ pressed }) => [
            shopStyles.cartBar,
            { backgroundColor: barColour(progress) },
            pressed && styles.pressed,
          ]}
        >
          <View>
            <ShopIcon color="#fff" name="cart" size={30} />
            <View style={shopStyles.count}>
              <Text style={styles.count}>{count}</Text>
            </View>
          </View>
          <View style={styles.copy}>
            <Text
              adjustsFontSizeToFit
              message="Vedi Carrello"
              numberOfLines={1}
              style={shopStyles.cartTitle}
            />
            <Text style={styles.articles}>{[count, ' ', count === 1 ? 'articolo' : 'articoli']}</Text>
          </View>
          <Text numberOfLines={1} style={shopStyles.cartTotal}>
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
  pressed: { opacity: 0.9 },
  count: { color: '#fff', fontSize: 12, fontWeight: '700' },
  copy: { flex: 1 },
  articles: { color: '#fff', fontSize: 13 },
});
