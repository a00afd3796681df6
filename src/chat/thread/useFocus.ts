import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { SteadyScrollHandle } from '#/platform/steadyScroll';
import type { useDrawnRows } from './useDrawnRows';

export type Focus = { id: string; at: number };

type List = {
  scroller: RefObject<SteadyScrollHandle | null>;
  drawing: ReturnType<typeof useDrawnRows>;
  /** Called before the list moves to a message, with what brings it there later on. */
  onLeave(messageId: string, later: (() => void)[]): void;
};

/** What stays free above a message that was looked for. */
const above = 70;
const highlightedMs = 2200;

/** Brings a message into view when asked to, and gives the one that is highlighted. */
export function useFocus(focus: Focus | null, { scroller, drawing, onLeave }: List): string {
  const [highlighted, highlight] = useState('');
  const [tries, setTries] = useState(0);

  const scrollTo = useEffectEvent((id: string, animated: boolean): number | null => {
    const top = drawing.offsetOf(id);
    if (top === null) return null;
    const offset = Math.max(0, top - above);
    scroller.current?.to(offset, animated);
    return offset;
  });
  const arrive = useEffectEvent((id: string) => {
    const offset = scrollTo(id, false);
    // A slow phone has not drawn it yet.
    if (offset === null && drawing.holds(id)) setTries((before) => before + 1);
    else drawing.settle(offset);
  });
  const seek = useEffectEvent((id: string) => {
    if (!drawing.holds(id)) return;
    const isNear = drawing.offsetOf(id) !== null;
    // Too far away to scroll there, it is drawn first, and has its place once it was measured.
    const pass = () => !isNear && scrollTo(id, false);
    onLeave(id, [pass, pass, () => arrive(id)]);
    drawing.drawAround(id);
    scrollTo(id, true);
    highlight(id);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new time asks for the same message again
  useEffect(() => {
    if (!focus) return;
    seek(focus.id);
    const ending = setTimeout(() => highlight(''), highlightedMs);
    return () => clearTimeout(ending);
  }, [focus?.id, focus?.at, tries]);
  return highlighted;
}
