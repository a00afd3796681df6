import type { RefObject } from 'react';
import { tellHeight } from '#/platform/tellHeight';

/** What the list wants to know of its rows, by their keys. */
export type Watch = { measured(key: string, height: number): void; touched(key: string): void };

/** For the view that a row is made of: it must take all the room that the row takes. */
export const watched = (watch: RefObject<Watch>, key: string) => ({
  ...tellHeight((height) => watch.current.measured(key, height)),
  // The list counts its rows on the phone too.
  collapsable: false,
  onTouchStart: () => watch.current.touched(key),
});
