import { useEffect, useState } from 'react';
import { Animated, Easing, type ViewStyle } from 'react-native';

export type FillingProps = {
  /** In milliseconds, from empty to full. */
  duration: number;
  /** Each time it begins to run it begins empty; stopped, it stands still. */
  running: boolean;
  style: ViewStyle;
};

/** A bar that fills from the left, and keeps nobody else from work meanwhile. */
export function Filling({ duration, running, style }: FillingProps) {
  const [share] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!running) return;
    share.setValue(0);
    const motion = Animated.timing(share, {
      toValue: 1,
      duration,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    motion.start();
    return () => motion.stop();
  }, [share, duration, running]);
  return <Animated.View style={[style, { transform: [{ scaleX: share }], transformOrigin: 'left' }]} />;
}
