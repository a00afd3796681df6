import {
  type ComponentRef,
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { type ScrollView, StyleSheet, View } from './kit';
import { isBroughtByPress } from './secondTap';
import { space } from './theme';

type Part = ComponentRef<typeof View>;

const BringToTop = createContext<(part: Part) => void>(() => {});

type Props = { page: RefObject<ComponentRef<typeof ScrollView> | null>; children: ReactNode };

/**
 * What a page holds that scrolls as a whole: any part of it can come to the top. If an answer or the time moves it,
 * nothing takes a press for a moment: a finger may be on its way to what stood there before.
 */
export function PageContent({ page, children }: Props) {
  const start = useRef<Part>(null);
  const [jumps, setJumps] = useState(0);
  const hasJumped = useJustChanged(jumps, 500);
  function bringToTop(part: Part) {
    if (!isBroughtByPress()) setJumps((before) => before + 1);
    // One frame later: before that the phone has not laid out the new page, and scrolls no further than the old one.
    requestAnimationFrame(() =>
      start.current?.measureInWindow((_x, from) =>
        part.measureInWindow((_left, top) =>
          page.current?.scrollTo({ animated: false, y: top - from - space.s }),
        ),
      ),
    );
  }
  return (
    <BringToTop value={bringToTop}>
      <View ref={start} style={styles.start} />
      {children}
      {hasJumped ? <View collapsable={false} style={styles.cover} /> : null}
    </BringToTop>
  );
}

/** Brings the part that takes the returned reference to the top of its page whenever `what` it shows is another. */
export function usePageTop(what: unknown): RefObject<Part | null> {
  const bringToTop = useContext(BringToTop);
  const part = useRef<Part>(null);
  const shown = useRef(what);
  useEffect(() => {
    if (Object.is(shown.current, what)) return;
    shown.current = what;
    if (part.current) bringToTop(part.current);
  }, [what, bringToTop]);
  return part;
}

/** Stands in a panel that fills a page, and brings it to the top whenever `of` is another. */
export function PageTop({ of: what }: { of: unknown }) {
  return <View ref={usePageTop(what)} style={styles.start} />;
}

const styles = StyleSheet.create({
  start: { left: 0, position: 'absolute', top: 0 },
  cover: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0, zIndex: 1 },
});
