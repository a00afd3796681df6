import { startTransition, useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, useWindowDimensions } from 'react-native';

/** No dish is lower. */
const leastHeight = 120;
/** So long a list stands still before it asks for anything: a moving finger is not held up. */
const restMs = 150;

type Entry = { id: string };

/**
 * Which dishes of a menu have been within a screen or two of what somebody looked at. The others ask for no photo,
 * since most are never seen. The page's head above them is `top` high.
 */
export function useNearDishes(dishes: readonly Entry[], top: number) {
  const screen = useWindowDimensions().height;
  const [near, setNear] = useState<ReadonlySet<string>>(() => new Set());
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(rest.current), []);

  function look({ contentOffset, contentSize }: NativeScrollEvent) {
    const y = contentOffset.y - top;
    // While the menu is still being drawn, it is shorter than its dishes.
    const height = Math.max(leastHeight, contentSize.height / dishes.length);
    const first = Math.max(0, Math.floor((y - screen) / height));
    const found = dishes.slice(first, Math.ceil((y + 2 * screen) / height)).map(({ id }) => id);
    if (found.every((id) => near.has(id))) return;
    startTransition(() => setNear((before) => new Set([...before, ...found])));
  }

  return {
    isFar: ({ id }: Entry, place: number) => place * leastHeight > 2 * screen && !near.has(id),
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      clearTimeout(rest.current);
      rest.current = setTimeout(look, restMs, nativeEvent);
    },
  };
}
