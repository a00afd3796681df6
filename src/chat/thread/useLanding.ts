import { type RefObject, useEffect, useRef, useState } from 'react';
import type { ScrollPlace, SteadyScrollHandle } from '#/platform/steadyScroll';
import { chatLandingDelaysMs } from '../threadRules';

/** So near its end, the list follows what comes in. */
const reach = 80;

/** Keeps the newest message in view for as long as nobody scrolls away from it. */
export function useLanding(scroller: RefObject<SteadyScrollHandle | null>) {
  const [follows, setFollows] = useState(true);
  /** Known at once: a new size may be told before the list is drawn again. */
  const latest = useRef(true);
  const passes = useRef<ReturnType<typeof setTimeout>[]>([]);

  useEffect(() => () => cancel(passes.current), []);

  function follow(next: boolean) {
    latest.current = next;
    setFollows(next);
  }

  return {
    follows,
    isFollowing: () => latest.current,
    land() {
      cancel(passes.current);
      follow(true);
      scroller.current?.toEnd();
      passes.current = chatLandingDelaysMs.map((delay) =>
        setTimeout(() => {
          if (latest.current) scroller.current?.toEnd();
        }, delay),
      );
    },
    /** For a message that is looked for: each of the passes brings the list there. */
    leave(later: (() => void)[] = []) {
      cancel(passes.current);
      follow(false);
      passes.current = later.map((pass, place) => setTimeout(pass, chatLandingDelaysMs[place]));
    },
    rest: ({ offset, height, length }: ScrollPlace) => follow(offset + height >= length - reach),
  };
}

function cancel(timers: ReturnType<typeof setTimeout>[]) {
  for (const timer of timers) clearTimeout(timer);
}

const revealedAfterMs = 350;
const settledAfterMs = 90;

/** A list jumps to its end when it opens: nobody needs to see that. */
export function useReveal() {
  const [revealed, setRevealed] = useState(false);
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  const revealAfter = (delay: number) => timers.current.push(setTimeout(() => setRevealed(true), delay));

  // biome-ignore lint/correctness/useExhaustiveDependencies: counted from the opening
  useEffect(() => {
    revealAfter(revealedAfterMs);
    return () => cancel(timers.current);
  }, []);
  return {
    revealed,
    settling() {
      if (timers.current.length === 1) revealAfter(settledAfterMs);
    },
  };
}
