import type { RefObject } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** What the list wants to know of its rows, by their keys. */
export type Watch = { measured(key: string, height: number): void; touched(key: string): void };

/** For the view that a row is made of: it must take all the room that the row takes. */
export const watched = (watch: RefObject<Watch>, key: string) => ({
  // The list counts its rows on the phone too.
  collapsable: false,
  onLayout: ({ nativeEvent }: LayoutChangeEvent) => watch.current.measured(key, nativeEvent.layout.height),
  onTouchStart: () => watch.current.touched(key),
});
