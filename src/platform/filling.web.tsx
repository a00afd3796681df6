import { type ComponentRef, useEffect, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import type { FillingProps } from './filling';

/** The browser fills it by itself, as the phone does. */
export function Filling({ duration, running, style }: FillingProps) {
  const bar = useRef<ComponentRef<typeof View>>(null);
  const motion = useRef<Animation>(undefined);

  useEffect(() => {
    if (!running) return;
    const ends = [{ transform: 'scaleX(0)' }, { transform: 'scaleX(1)' }];
    const element = bar.current as unknown as HTMLElement | null;
    motion.current?.cancel();
    motion.current = element?.animate(ends, { duration, fill: 'forwards' });
    return () => motion.current?.pause();
  }, [duration, running]);
  useLayoutEffect(
    () => () => {
      // One that only rests keeps the whole page that it was on.
      motion.current?.cancel();
      motion.current = undefined;
    },
    [],
  );

  return <View ref={bar} style={[style, { transform: [{ scaleX: 0 }], transformOrigin: 'left' }]} />;
}
