import { startTransition, useRef, useState } from 'react';
import type { ScrollPlace } from '#/platform/steadyScroll';
import { partBetween } from '#/ui/LongList';
import type { Entry } from './entries';

/** How high a message is, about; those that were drawn are measured. */
const usualHeight = 64;
/** So many fill a screen, at least nearly. */
const drawnAtOnce = 12;

/** Measured like a message: all that stands above those that are drawn. */
export const opening = 'opening';

/** The keys of the first and the last message drawn. Without a last one, it is drawn to its end. */
type Part = { first?: string; last?: string };

/** The messages near the screen are drawn, little by little; there is room for the others. */
export function useDrawnEntries(entries: Entry[]) {
  const [heights] = useState(() => new Map<string, number>());
  const [part, setPart] = useState<Part>({});
  const seen = useRef<ScrollPlace | undefined>(undefined);
  const placeOf = (key?: string) =>
    key === undefined ? -1 : entries.findIndex((entry) => entry.key === key);
  const first = placeOf(part.first);
  const last = placeOf(part.last);
  const to = last < 0 ? entries.length : last + 1;
  const from = first < 0 ? Math.max(0, to - drawnAtOnce) : first;

  const heightOf = ({ key }: Entry) => heights.get(key) ?? usualHeight;
  const room = (some: Entry[]) => some.reduce((height, entry) => height + heightOf(entry), 0);

  const drawn = entries.slice(from, to);

  /** Draws a screen and a half on either side, and again only when less than half a screen of it is left. */
  function look() {
    // Where the list has scrolled to says little as long as some of it may be higher than expected.
    if (!seen.current || drawn.some(({ key }) => !heights.has(key))) return;
    const { offset, height } = seen.current;
    const known = entries.map(heightOf);
    const around = (screens: number) =>
      partBetween(known, offset - screens * height, offset + (1 + screens) * height);
    const needed = around(0.5);
    if (needed.first >= from && needed.last <= to) return;
    const next = around(1.5);
    const end = next.last < entries.length ? entries[next.last - 1] : undefined;
    startTransition(() => setPart({ first: entries[next.first]?.key, last: end?.key }));
  }

  return {
    drawn,
    above: room(entries.slice(0, from)),
    below: room(entries.slice(to)),
    /** The height of a message, or of the `opening`. */
    measured(key: string, height: number) {
      heights.set(key, height);
      look();
    },
    holds: (key: string) => placeOf(key) >= 0,
    /** Where a message begins; null while it is not drawn, or not measured yet. */
    offsetOf(key: string): number | null {
      const place = placeOf(key);
      if (place < from || place >= to || !heights.has(key)) return null;
      return (heights.get(opening) ?? 0) + room(entries.slice(from, place));
    },
    follow(place: ScrollPlace) {
      seen.current = place;
      look();
    },
    drawEnd() {
      if (part.last !== undefined) setPart({});
    },
    drawAround(key: string) {
      const place = placeOf(key);
      const [start, end] = [entries[Math.max(0, place - drawnAtOnce)], entries[place + drawnAtOnce]];
      if (place >= 0) setPart({ first: start?.key, last: end?.key });
    },
  };
}
