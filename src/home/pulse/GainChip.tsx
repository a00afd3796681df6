import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text } from '#/ui/kit';
import type { Gain } from './usePulse';

/** What has just been earned: it rises over the corner of its box, and is gone. */
export function GainChip({ gain }: { gain: Gain }) {
  const [way] = useState(() => new Animated.Value(0));
  // biome-ignore lint/correctness/useExhaustiveDependencies: each gain rises from the beginning
  useEffect(() => {
    way.setValue(0);
    const rise = Animated.timing(way, {
      toValue: 1,
      duration: 2_200,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    rise.start();
    return () => rise.stop();
  }, [way, gain]);

  const opacity = way.interpolate({ inputRange: [0, 0.15, 0.8, 1], outputRange: [0, 1, 1, 0] });
  const translateY = way.interpolate({ inputRange: [0, 1], outputRange: [10, -20] });
  return (
    <Animated.View style={[styles.chip, { opacity, transform: [{ translateY }] }]}>
      <Text numberOfLines={1} style={styles.text}>{`+${gain.text}`}</Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  chip: {
    backgroundColor: '#23c483',
    borderRadius: 999,
    paddingHorizontal: 10,
    paddingVertical: 4,
    pointerEvents: 'none',
    position: 'absolute',
    right: 4,
    top: -8,
  },
  text: { color: '#04140c', fontSize: 13, fontWeight: '900' },
});
