import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { FillingProps } from './filling';

/** The browser fills it by itself, as the phone does. */
export function Filling({ duration, running, style }: FillingProps) {
  const bar = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    if (!running) return;
    const ends = [{ transform: 'scaleX(0)' }, { transform: 'scaleX(1)' }];
    const element = bar.current as unknown as HTMLElement | null;
    const motion = element?.animate(ends, { duration, fill: 'forwards' });
    return () => motion?.pause();
  }, [duration, running]);
  return <View ref={bar} style={[style, { transform: [{ scaleX: 0 }], transformOrigin: 'left' }]} />;
}
