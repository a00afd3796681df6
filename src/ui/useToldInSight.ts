import {
  type ComponentRef,
  createContext,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react';
import { showToast, showToEyes } from '#/platform/toast';
import { useAppPreferences } from './AppPreferences';
import { ScrolledIn, type View } from './kit';
import { Back } from './NativeBack';

/** Whether it stands in a row of a long list that was scrolled away, and takes no room there. */
export const ScrolledAway = createContext(false);

/** What came in sight just now, or was told: one message may stand in two places. */
const known = new Set<string>();

function note(message: string) {
  known.add(message);
  setTimeout(() => known.delete(message), 1_000);
}

/**
 * A message that comes while its page is open, and comes out of sight, shows over the page as well: the button that
 * called for it may stand far away. What is there from the start answers nobody.
 */
export function useToldInSight(message: string): RefObject<ComponentRef<typeof View> | null> {
  const { t } = useAppPreferences();
  const scroller = useContext(ScrolledIn);
  const table = useContext(Back);
  const place = useRef<ComponentRef<typeof View>>(null);
  const shown = useRef(message);
  const isScrolledAway = useContext(ScrolledAway);
  const isAway = useEffectEvent(() => isScrolledAway);

  const tell = useEffectEvent(() => {
    if (known.has(message)) return;
    note(message);
    // A screen reader says nothing of a row that is hidden.
    if (isScrolledAway) showToast(t(message), 'long');
    else void showToEyes(t(message));
  });

  useEffect(() => {
    const isNew = shown.current !== message;
    shown.current = message;
    if (!message) return;
    let isCurrent = true;
    let stopWaiting: (() => void) | undefined;
    /** Looks again until the page rests: it may be scrolling there, or sliding in. */
    const look = (before?: number) =>
      setTimeout(() => {
        // Nobody sees what comes under an open window, so it has to wait.
        if (isCurrent && table?.isCovered()) {
          stopWaiting = table.onUncovered(() => {
            stopWaiting?.();
            look();
          });
          return;
        }
        place.current?.measureInWindow((_x, top, _width, height) =>
          scroller?.current?.getNativeScrollRef()?.measureInWindow((_left, from, _all, room) => {
            // What is hidden itself, or with its page, answers nobody.
            if (!isCurrent || room === 0 || (height === 0 && !isAway())) return;
            const middle = top + height / 2 - from;
            if (top !== before) look(top);
            else if (height > 0 && middle > 0 && middle < room) note(message);
            else if (isNew) setTimeout(() => isCurrent && tell(), 50);
          }),
        );
      }, 200);
    look();
    return () => {
      isCurrent = false;
      stopWaiting?.();
    };
  }, [message, scroller, table]);

  return place;
}
