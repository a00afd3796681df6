import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, type ViewStyle } from 'react-native';

export type SlidingProps = {
  /** Where it begins and ends, sideways; it rests while the two are the same. */
  from: number;
  to: number;
  /** In milliseconds, for each time. */
  duration: number;
  style: ViewStyle;
  children: ReactNode;
};

/** Slides its content from one place to another without end, and keeps nobody else from work meanwhile. */
export function Sliding({ from, to, duration, style, children }: SlidingProps) {
  const [offset] = useState(() => new Animated.Value(from));
  useEffect(() => {
    offset.setValue(from);
    if (from === to) return;
    const motion = Animated.loop(
      Animated.timing(offset, { toValue: to, duration, easing: Easing.linear, useNativeDriver: true }),
    );
    motion.start();
    return () => motion.stop();
  }, [offset, from, to, duration]);
  return <Animated.View style={[style, { transform: [{ translateX: offset }] }]}>{children}</Animated.View>;
}
