import {
  type ReactNode,
  type Ref,
  startTransition,
  useDeferredValue,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { ScrollView as PlatformScrollView } from 'react-native';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { type Box, offsetAt, type Point, pointAt, type Size, type Surface, seenAt } from './window';

export type DrawingHandle = {
  /** Moves the frame along with something that will stand elsewhere in the next drawing. */
  follow(way: Point): void;
  /** What lies under the grip now. */
  held(): Point;
};

type Props = Surface & {
  /** What lies under the grip, at the upper edge, to begin with. */
  start: Point;
  /** What a screen reader calls it. */
  message: string;
  /** How high the frame is, unless it takes all the room there is. */
  height?: number;
  fills?: boolean;
  onFrame(frame: Size): void;
  handle: Ref<DrawingHandle>;
  children(seen: Box): ReactNode;
};

/** Scrolled further than this, the drawing is drawn anew; as much again is there for fast fingers. */
const step = 150;
const spare = 250;

/** When a phone has certainly laid out what was drawn: before that it scrolls no further than the old drawing went. */
const laidOutMs = 60;

/**
 * A drawing of any size that scrolls both ways. The phone scrolls it by itself, and only what is seen of it is
 * drawn: `children` gives that part.
 */
export function WideDrawing(props: Props) {
  const { size, scale, frame, grip, start, message, onFrame, handle, children } = props;
  const { height: frameHeight = 460, fills = false } = props;
  const rows = useRef<PlatformScrollView>(null);
  const columns = useRef<PlatformScrollView>(null);
  /** How far the phone says that it has scrolled. */
  const scrolledTo = useRef<Point>({ x: 0, y: 0 });
  /** Under the grip now, and when it was last drawn. */
  const held = useRef(start);
  const [drawnAt, setDrawnAt] = useState(start);
  /** Where it is being scrolled to by itself; until it is there, nobody else moves it. */
  const wanted = useRef<Point | null>(null);
  const offset = offsetAt(drawnAt, props);
  // The frame opens, and is scaled, at once. Whoever comes into sight by that follows in portions that hold nothing up.
  const isOpen = useDeferredValue(true, false);
  const drawnScale = useDeferredValue(scale);
  const drawn = { ...props, scale: drawnScale };
  const seen = seenAt(offsetAt(drawnAt, drawn), drawn, spare);

  function scrolled(to: Partial<Point>) {
    const now = { ...scrolledTo.current, ...to };
    scrolledTo.current = now;
    if (wanted.current && isNear(now, wanted.current)) wanted.current = null;
    if (wanted.current) return;
    held.current = pointAt(now, props);
    if (Math.abs(now.x - offset.x) > step || Math.abs(now.y - offset.y) > step) {
      startTransition(() => setDrawnAt(held.current));
    }
  }

  useImperativeHandle(handle, () => ({
    follow(way) {
      held.current = { x: held.current.x + way.x, y: held.current.y + way.y };
      setDrawnAt(held.current);
    },
    held: () => held.current,
  }));

  const { width, height } = size;
  useLayoutEffect(() => {
    const target = offsetAt(held.current, { size: { width, height }, scale, frame, grip });
    // Even where nothing moves, scrolling would make the phone lay out the whole page at once.
    wanted.current = isNear(scrolledTo.current, target) ? null : target;
    function goThere() {
      if (!wanted.current) return;
      rows.current?.scrollTo({ y: target.y, animated: false });
      columns.current?.scrollTo({ x: target.x, animated: false });
    }
    goThere();
    const timer = setTimeout(() => {
      goThere();
      wanted.current = null;
    }, laidOutMs);
    return () => clearTimeout(timer);
  }, [width, height, scale, frame, grip]);

  return (
    <ScrollView
      accessibilityMessage="Rete scorrevole verticale"
      nestedScrollEnabled
      onLayout={({ nativeEvent: { layout } }) => onFrame({ width: layout.width, height: layout.height })}
      onScroll={({ nativeEvent }) => scrolled({ y: nativeEvent.contentOffset.y })}
      ref={rows}
      scrollEventThrottle={16}
      style={fills ? styles.filling : [styles.frame, { height: frameHeight }]}
    >
      <ScrollView
        accessibilityMessage={message}
        horizontal
        nestedScrollEnabled
        onScroll={({ nativeEvent }) => scrolled({ x: nativeEvent.contentOffset.x })}
        ref={columns}
        scrollEventThrottle={16}
      >
        <View style={{ height: height * scale, width: width * scale }}>
          <View style={[styles.drawing, { height, transform: [{ scale }], width }]}>
            {isOpen ? children(seen) : null}
          </View>
        </View>
      </ScrollView>
    </ScrollView>
  );
}

/** The phone scrolls to whole points of its screen. */
function isNear(one: Point, other: Point): boolean {
  return Math.abs(one.x - other.x) <= 1 && Math.abs(one.y - other.y) <= 1;
}

/** Whom it cuts off is seen to go on beyond the screen's edge. */
const marginHorizontal = -space.l;

const styles = StyleSheet.create({
  frame: { flexGrow: 0, marginHorizontal },
  filling: { flex: 1, marginHorizontal },
  drawing: { transformOrigin: 'top left' },
});
