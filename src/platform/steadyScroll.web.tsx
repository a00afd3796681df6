import { type RefObject, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { ScrollView } from 'react-native';
import type { ScrollPlace, SteadyScrollProps } from './steadyScroll';

/** So long after the last movement it has come to rest. */
const restMs = 150;

type Held = { child: HTMLElement; top: number };

/** The browser's own way to keep a place can't be told which one, and rests at the very top: this one is as the phone's. */
export function SteadyScroll(props: SteadyScrollProps) {
  const { steadyFrom, onDrag, onRest, onScroll, onSize, style, contentStyle, handle, children } = props;
  const scroller = useRef<ScrollView>(null);
  const held = useRef<Held | undefined>(undefined);

  useImperativeHandle(handle, () => ({
    toEnd: () => scroller.current?.scrollToEnd({ animated: false }),
    to: (y, animated) => scroller.current?.scrollTo({ animated, y }),
  }));

  function hold() {
    const { scrollTop, firstElementChild: content } = frameOf(scroller);
    const first = (content?.children[steadyFrom] ?? content?.lastElementChild) as HTMLElement;
    const child = firstSeen(held.current?.child ?? first, first, scrollTop);
    held.current = { child, top: child.offsetTop };
  }

  function keep() {
    const { child, top = 0 } = held.current ?? {};
    const moved = child?.isConnected ? child.offsetTop - top : 0;
    if (moved !== 0) frameOf(scroller).scrollTop += moved;
    hold();
  }
  useLayoutEffect(keep);

  const scrolled = useEffectEvent(() => {
    // What changed since the last picture is told after the scrolling.
    keep();
    onScroll(placeOf(frameOf(scroller)));
  });
  const resized = useEffectEvent(() => {
    keep();
    onSize();
  });
  const dragged = useEffectEvent(() => onDrag());
  const rested = useEffectEvent(() => onRest(placeOf(frameOf(scroller))));

  // Before the frame goes: a scroll or a new size that is told after it would find none.
  useLayoutEffect(() => {
    const element = frameOf(scroller);
    let resting: ReturnType<typeof setTimeout> | undefined;
    function untilRest() {
      clearTimeout(resting);
      resting = setTimeout(() => {
        resting = undefined;
        rested();
      }, restMs);
    }
    const listeners = {
      wheel: moved,
      touchmove: moved,
      scroll() {
        scrolled();
        if (resting !== undefined) untilRest();
      },
    };
    function moved() {
      if (resting === undefined) dragged();
      untilRest();
    }
    for (const [event, listener] of Object.entries(listeners)) {
      element.addEventListener(event, listener, { passive: true });
    }
    // Told after the layout and before the picture: nobody sees the content out of its place.
    const sizes = new ResizeObserver(() => resized());
    for (const part of [element, element.firstElementChild]) if (part) sizes.observe(part);
    return () => {
      clearTimeout(resting);
      sizes.disconnect();
      for (const [event, listener] of Object.entries(listeners)) element.removeEventListener(event, listener);
    };
  }, []);

  return (
    <ScrollView
      contentContainerStyle={contentStyle}
      ref={scroller}
      style={[style, { overflowAnchor: 'none' } as object]}
    >
      {children}
    </ScrollView>
  );
}

const neighbour = (child: HTMLElement, way: 'next' | 'previous') =>
  child[`${way}ElementSibling`] as HTMLElement | null;

/** Found from the one before: most often it is the same, and to ask them all where they are takes a while. */
function firstSeen(before: HTMLElement, first: HTMLElement, from: number): HTMLElement {
  const isSeen = (child: HTMLElement | null) => child && child.offsetTop + child.offsetHeight > from;
  const isAfter =
    before.isConnected && first.compareDocumentPosition(before) & Node.DOCUMENT_POSITION_FOLLOWING;
  let child = isAfter ? before : first;
  for (
    let up = neighbour(child, 'previous');
    up && child !== first && isSeen(up);
    up = neighbour(child, 'previous')
  )
    child = up;
  for (let down = neighbour(child, 'next'); down && !isSeen(child); down = neighbour(child, 'next'))
    child = down;
  return child;
}

const frameOf = ({ current }: RefObject<ScrollView | null>) => current as unknown as HTMLElement;

const placeOf = ({ scrollTop, clientHeight, scrollHeight }: HTMLElement): ScrollPlace => ({
  offset: scrollTop,
  height: clientHeight,
  length: scrollHeight,
});
