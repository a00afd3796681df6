import { startTransition, useRef, useState } from 'react';
import type { ScrollPlace } from '#/platform/steadyScroll';
import { partBetween } from '#/ui/LongList';
import type { ChatRow } from '../threadRules';
import { expectedHeight } from './expectedHeight';

/** So many fill a screen, at least nearly. */
const drawnAtOnce = 12;

/** As many at a time don't hold up a frame. */
const few = 2;

/** Scrolled less than this, nothing needs to be looked at again. */
const step = 100;

/** Points a millisecond: nobody reads what flies past, and what is there at the end comes sooner without it. */
const flying = 3;

/** Measured like a row: all that stands above those that are drawn. */
export const opening = 'opening';

/** The keys of the first and the last row drawn. Without a last one, it is drawn to its end. */
type Part = { first?: string; last?: string };

/** The rows near the screen are drawn, little by little; there is room for the others. */
export function useDrawnRows(rows: ChatRow[]) {
  const [heights] = useState(() => new Map<string, number>());
  const [part, setPart] = useState<Part>({});
  const seen = useRef<(ScrollPlace & { at: number }) | undefined>(undefined);
  /** On its way to a message, the list would lose it if other rows were drawn. */
  const isUnderWay = useRef(false);
  const placeOf = (key?: string) => (key === undefined ? -1 : rows.findIndex((row) => row.key === key));
  const first = placeOf(part.first);
  const last = placeOf(part.last);
  const to = last < 0 ? rows.length : last + 1;
  const from = first < 0 ? Math.max(0, to - drawnAtOnce) : first;

  const heightOf = (row: ChatRow) => heights.get(row.key) ?? expectedHeight(row);
  const room = (some: ChatRow[]) => some.reduce((height, row) => height + heightOf(row), 0);

  const drawn = rows.slice(from, to);

  /** Sees to it that a screen is drawn on either side, a few rows at a time. */
  function look() {
    // Where the list has scrolled to says little as long as some of it may be higher than expected.
    if (isUnderWay.current || !seen.current || drawn.some(({ key }) => !heights.has(key))) return;
    const { offset, height } = seen.current;
    const known = rows.map(heightOf);
    const around = (screens: number) =>
      partBetween(known, offset - screens * height, offset + (1 + screens) * height);
    const needed = around(1);
    if (needed.first >= from && needed.last <= to) return;
    const next = around(1.5);
    const isFar = next.last <= from || next.first >= to;
    const first = isFar ? next.first : Math.max(next.first, from - few);
    const last = isFar ? next.last : Math.min(next.last, to + few);
    const end = last < rows.length ? rows[last - 1] : undefined;
    startTransition(() => setPart({ first: rows[first]?.key, last: end?.key }));
  }

  return {
    drawn,
    above: room(rows.slice(0, from)),
    below: room(rows.slice(to)),
    /** The height of a row, or of the `opening`. */
    measured(key: string, height: number) {
      heights.set(key, height);
      look();
    },
    holds: (key: string) => placeOf(key) >= 0,
    /** Where a message begins; null while it is not drawn, or not measured yet. */
    offsetOf(key: string): number | null {
      const place = placeOf(key);
      if (place < from || place >= to || !heights.has(key)) return null;
      return (heights.get(opening) ?? 0) + room(rows.slice(from, place));
    },
    follow(place: ScrollPlace) {
      const { current: before } = seen;
      const way = before ? Math.abs(before.offset - place.offset) : 0;
      if (before?.height === place.height && way < step) return;
      const at = Date.now();
      seen.current = { ...place, at };
      if (!before || way < flying * (at - before.at)) look();
    },
    rest(place: ScrollPlace) {
      seen.current = { ...place, at: Date.now() };
      look();
    },
    drawEnd() {
      isUnderWay.current = false;
      if (part.last !== undefined) setPart({});
    },
    /** Draws a message with its neighbours, unless it is, and nothing else until `settle`. */
    drawAround(key: string) {
      isUnderWay.current = true;
      const place = placeOf(key);
      if (place >= from && place < to) return;
      const [start, end] = [rows[Math.max(0, place - drawnAtOnce)], rows[place + drawnAtOnce]];
      setPart({ first: start?.key, last: end?.key });
    },
    /** The list is there, or will be in a moment; without a place, a finger has taken it elsewhere. */
    settle(offset: number | null) {
      if (!isUnderWay.current) return;
      isUnderWay.current = false;
      if (seen.current && offset !== null) seen.current = { ...seen.current, offset };
      look();
    },
  };
}
