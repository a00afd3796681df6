import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { SteadyScrollHandle } from '#/platform/steadyScroll';
import { chatLandingDelaysMs } from '../threadRules';
import type { useDrawnRows } from './useDrawnRows';

export type Focus = { id: string; at: number };

type List = {
  scroller: RefObject<SteadyScrollHandle | null>;
  drawing: ReturnType<typeof useDrawnRows>;
  /** Called before the list moves to a message. */
  onLeave(messageId: string): void;
};

/** What stays free above a message that was looked for. */
const above = 70;
const highlightedMs = 2200;

/** Brings a message into view when asked to, and gives the one that is highlighted. */
export function useFocus(focus: Focus | null, { scroller, drawing, onLeave }: List): string {
  const [highlighted, highlight] = useState('');

  const scrollTo = useEffectEvent((id: string, animated: boolean) => {
    const top = drawing.offsetOf(id);
    if (top !== null) scroller.current?.to(Math.max(0, top - above), animated);
  });
  const seek = useEffectEvent((id: string) => {
    if (!drawing.holds(id)) return [];
    onLeave(id);
    highlight(id);
    const ending = setTimeout(() => highlight(''), highlightedMs);
    if (drawing.offsetOf(id) !== null) {
      scrollTo(id, true);
      return [ending];
    }
    // Too far away to scroll there: it is drawn first, and has its place once it was measured.
    drawing.drawAround(id);
    const passes = chatLandingDelaysMs
      .slice(0, 2)
      .map((delay) => setTimeout(() => scrollTo(id, false), delay));
    return [ending, ...passes];
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new time asks for the same message again
  useEffect(() => {
    const timers = focus ? seek(focus.id) : [];
    return () => {
      for (const timer of timers) clearTimeout(timer);
    };
  }, [focus?.id, focus?.at]);
  return highlighted;
}
