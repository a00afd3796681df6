import { type RefObject, useEffect, useRef, useState } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import type { ScrollPlace, SteadyScrollHandle } from '#/platform/steadyScroll';
import { chatLandingDelaysMs } from '../threadRules';

/** So near its end, the list follows what comes in. */
const reach = 80;

/** Keeps the newest message in view for as long as nobody scrolls away from it. */
export function useLanding(scroller: RefObject<SteadyScrollHandle | null>) {
  const [follows, setFollows] = useState(true);
  const latest = useLatest(follows);
  const passes = useRef<ReturnType<typeof setTimeout>[]>([]);

  useEffect(() => () => cancel(passes.current), []);

  return {
    follows,
    land() {
      cancel(passes.current);
      setFollows(true);
      scroller.current?.toEnd();
      passes.current = chatLandingDelaysMs.map((delay) =>
        setTimeout(() => {
          if (latest.current) scroller.current?.toEnd();
        }, delay),
      );
    },
    leave() {
      cancel(passes.current);
      setFollows(false);
    },
    rest: ({ offset, height, length }: ScrollPlace) => setFollows(offset + height >= length - reach),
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
