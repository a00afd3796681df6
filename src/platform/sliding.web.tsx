import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { SlidingProps } from './sliding';

/** The browser moves it by itself, as the phone does. */
export function Sliding({ from, to, duration, style, children }: SlidingProps) {
  const strip = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    const places = [from, to].map((place) => ({ transform: `translateX(${place}px)` }));
    const element = strip.current as unknown as HTMLElement | null;
    const motion = element?.animate(places, { duration, iterations: Number.POSITIVE_INFINITY });
    return () => motion?.cancel();
  }, [from, to, duration]);
  return (
    <View ref={strip} style={style}>
      {children}
    </View>
  );
}
