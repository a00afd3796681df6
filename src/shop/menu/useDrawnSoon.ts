import { startTransition, useEffect, useState } from 'react';

/** What fills the screen, and what can be drawn between two frames. */
const firstPart = 6;
const nextPart = 2;

type Entry = { id: string };

/**
 * The part of a list to draw now: what fills the screen, and soon after all the others, in steps too small to hold
 * up a finger. From then on all of it stays drawn, and scrolling asks nothing of the app.
 */
export function useDrawnSoon<T extends Entry>(items: readonly T[]): readonly T[] {
  const [drawn, setDrawn] = useState<readonly T[]>([]);
  const shown = items.slice(0, reachOf(items, drawn));
  useEffect(() => {
    const isSame = shown.length === drawn.length && shown.every(({ id }, i) => id === drawn[i]?.id);
    if (!isSame) startTransition(() => setDrawn(shown));
  });
  return shown;
}

/** How far the list goes until too many entries are new. */
function reachOf(items: readonly Entry[], drawn: readonly Entry[]): number {
  const known = new Set(drawn.map(({ id }) => id));
  const isNew = ({ id }: Entry) => !known.has(id);
  let left = items.slice(0, 1).some(isNew) ? firstPart : nextPart;
  const end = items.findIndex((item) => isNew(item) && left-- === 0);
  return end < 0 ? items.length : end;
}
