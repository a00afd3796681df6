import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { BeatingProps } from './beating';

const beats = [
  { opacity: 1, transform: 'scale(1)', easing: 'ease-out' },
  { opacity: 0.25, transform: 'scale(1.5)', easing: 'ease-in' },
  { opacity: 1, transform: 'scale(1)' },
];

/** The browser moves it by itself, as the phone does. */
export function Beating({ style }: BeatingProps) {
  const mark = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    const element = mark.current as unknown as HTMLElement | null;
    const motion = element?.animate(beats, { duration: 1800, iterations: Number.POSITIVE_INFINITY });
    return () => motion?.cancel();
  }, []);
  return <View ref={mark} style={style} />;
}
