import { useEffect, useState } from 'react';
import { Animated } from '#/ui/kit';

export const LEVEL_LIT_MS = 9_000;

/** A light for each level of the network, from 0 to 1: it goes on when that level earns, and fades. */
export function useLevelLights() {
  const [lights] = useState(() => [1, 2, 3, 4, 5].map(() => new Animated.Value(0)));

  useEffect(() => {
    return () => {
      for (const value of lights) value.stopAnimation();
    };
  }, [lights]);

  function light(levels: readonly number[]) {
    for (const level of levels) {
      const value = lights[level - 1];
      // A new value ends the fading under way.
      value?.setValue(1);
      if (value) fade(value).start();
    }
  }

  return { lights, light };
}

function fade(value: Animated.Value) {
  return Animated.timing(value, {
    toValue: 0,
    delay: LEVEL_LIT_MS * 0.7,
    duration: LEVEL_LIT_MS * 0.3,
    useNativeDriver: true,
  });
}
