import { useEffect, useState } from 'react';
import { Animated, Easing, type ViewStyle } from 'react-native';

export type BeatingProps = { style: ViewStyle };

/** One half of a beat, in milliseconds. */
const halfBeat = 900;

/** A mark that grows and fades and comes back, without end. */
export function Beating({ style }: BeatingProps) {
  const [beat] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const to = (toValue: number, easing: (value: number) => number) =>
      Animated.timing(beat, { toValue, duration: halfBeat, easing, useNativeDriver: true });
    const beating = Animated.loop(
      Animated.sequence([to(1, Easing.out(Easing.quad)), to(0, Easing.in(Easing.quad))]),
    );
    beating.start();
    return () => beating.stop();
  }, [beat]);
  const scale = beat.interpolate({ inputRange: [0, 1], outputRange: [1, 1.5] });
  const opacity = beat.interpolate({ inputRange: [0, 1], outputRange: [1, 0.25] });
  return <Animated.View style={[style, { opacity, transform: [{ scale }] }]} />;
}
