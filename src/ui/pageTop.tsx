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
import { space } from './theme';

type Part = ComponentRef<typeof View>;

type Bring = (part: Part, isNewPage: boolean) => void;

const BringToTop = createContext<Bring>(() => {});

type Props = { page: RefObject<ComponentRef<typeof ScrollView> | null>; children: ReactNode };

/**
 * What a page holds that scrolls as a whole: any part of it can come to the top, unless it begins in sight already.
 * Nothing takes a press for a moment after that has moved the page: a finger may be on its way to what stood there.
 */
export function PageContent({ page, children }: Props) {
  const start = useRef<Part>(null);
  const [moves, setMoves] = useState(0);
  const hasMoved = useJustChanged(moves, 350);
  function bringToTop(part: Part, isNewPage: boolean) {
    // One frame later: before that the phone has not laid out the new page, and scrolls no further than the old one.
    requestAnimationFrame(() => {
      const from = { edge: 0, seen: 0, start: 0 };
      // Asked for together: another part that comes to the top would move the page in between.
      page.current?.getNativeScrollRef()?.measureInWindow((_x, edge, _width, seen) => {
        Object.assign(from, { edge, seen });
      });
      start.current?.measureInWindow((_x, top) => {
        from.start = top;
      });
      part.measureInWindow((_x, top) => {
        const below = top - from.edge;
        if (!isNewPage && below >= 0 && below < from.seen / 3) return;
        page.current?.scrollTo({ animated: false, y: top - from.start - space.s });
        if (!isNewPage) setMoves((before) => before + 1);
      });
    });
  }
  return (
    <BringToTop value={bringToTop}>
      <View ref={start} style={styles.start} />
      {children}
      {hasMoved ? <View collapsable={false} style={styles.cover} /> : null}
    </BringToTop>
  );
}

/**
 * Brings the part that takes the returned reference to the top of its page whenever `what` it shows is another. With a
 * new page nothing of the old one is left to aim at.
 */
export function usePageTop(what: unknown, isNewPage = false): RefObject<Part | null> {
  const bringToTop = useContext(BringToTop);
  const part = useRef<Part>(null);
  const shown = useRef(what);
  useEffect(() => {
    if (Object.is(shown.current, what)) return;
    shown.current = what;
    if (part.current) bringToTop(part.current, isNewPage);
  }, [what, bringToTop, isNewPage]);
  return part;
}

/** Stands in a panel that fills a page, and brings it to the top whenever `of` is another. */
export function PageTop({ of: what }: { of: unknown }) {
  return <View ref={usePageTop(what, true)} style={styles.start} />;
}

const styles = StyleSheet.create({
  start: { left: 0, position: 'absolute', top: 0 },
  cover: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0, zIndex: 1 },
});
