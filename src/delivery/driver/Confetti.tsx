import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from '#/ui/kit';

const colours = ['#22c55e', '#f59e0b', '#ef4444', '#3b82f6', '#8b5cf6', '#ec4899'];

/** Spread by rules, so that every shower is the same. */
const pieces = Array.from({ length: 28 }, (_, i) => ({
  left: (37 * i) % 100,
  late: (61 * i) % 700,
  width: 6 + 3 * (i % 4),
  colour: colours[i % colours.length],
  drift: 14 * ((i % 7) - 3),
}));

/** Falls once over the top of what it stands in, and takes no touch. */
export function Confetti() {
  const [way] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fall = Animated.timing(way, {
      toValue: 1,
      duration: 2600,
      easing: Easing.out(Easing.quad),
      useNativeDriver: true,
    });
    fall.start();
    return () => fall.stop();
  }, [way]);

  const along = (outputRange: number[] | string[], inputRange = [0, 1]) =>
    way.interpolate({ inputRange, outputRange });
  const opacity = along([0, 1, 1, 0], [0, 0.1, 0.85, 1]);
  return (
    <View accessibilityElementsHidden importantForAccessibility="no-hide-descendants" style={styles.layer}>
      {pieces.map(({ left, late, width, colour, drift }) => (
        <Animated.View
          key={left}
          style={[
            styles.piece,
            { backgroundColor: colour, height: 1.6 * width, left: `${left}%`, opacity, width },
            {
              transform: [
                { translateY: along([late / 10, 260 + late / 4]) },
                { translateX: along([0, drift]) },
                { rotate: along(['0deg', `${180 + late / 3}deg`]) },
              ],
            },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    height: 300,
    left: 0,
    overflow: 'hidden',
    pointerEvents: 'none',
    position: 'absolute',
    right: 0,
    top: 0,
    zIndex: 1,
  },
  piece: { borderRadius: 2, position: 'absolute', top: -10 },
});
