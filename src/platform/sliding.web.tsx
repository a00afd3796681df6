import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { SlidingProps } from './sliding';

/** The browser moves it by itself, as the phone does. */
export function Sliding({ from, to, duration, style, children }: SlidingProps) {
  const strip = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    const places = [from, to].map((place) => ({ transform: `translateX(${place}px)` }));
    const element = strip.current as unknown as HTMLElement;
    const motion = element.animate(places, { duration, iterations: Number.POSITIVE_INFINITY });
    // What moves out of sight still takes its part of every frame while the page scrolls.
    const sight = new IntersectionObserver((entries) => {
      if (entries.at(-1)?.isIntersecting) motion.play();
      else motion.pause();
    });
    sight.observe(element.parentElement ?? element);
    return () => {
      sight.disconnect();
      motion.cancel();
    };
  }, [from, to, duration]);
  return (
    <View ref={strip} style={style}>
      {children}
    </View>
  );
}
