/*
 * Turns the touches on a photo into a scale and a shift, kept as plain numbers to reckon with and
 * copied into animated values for the view. A touch starts from a snapshot of the current look,
 * and moves are measured against it instead of being added up. A release counts as a swipe first,
 * as a tap only if it was none, and after a pinch as neither. `size` starts at zero and is only
 * read here: whoever shows the photo has to fill it in.
 */
import { Animated, type GestureResponderEvent, type GestureResponderHandlers } from 'react-native';
import { swipeDirection, zoomPan, zoomScale } from '../gallery';

/** Pinched or dragged, from the middle of the screen. */
type Look = { scale: number; x: number; y: number };

type Gesture = {
  from: Look;
  page: { x: number; y: number };
  /** Between two fingers when they began to pinch; 0 while there was only one. */
  pinch: number;
};

const whole: Look = { scale: 1, x: 0, y: 0 };
const doubleTapMs = 300;
const tapReach = 8;

/** The touches of a photo: pinch, drag, double tap, and the swipe that `swiped` hears of. */
export function photoTouches(swiped: (direction: 1 | -1) => void) {
  const scale = new Animated.Value(1);
  const x = new Animated.Value(0);
  const y = new Animated.Value(0);
  const size = { width: 0, height: 0 };
  let look = whole;
  let gesture: Gesture = { from: whole, page: { x: 0, y: 0 }, pinch: 0 };
  let lastTap = 0;

  // Each change of the look goes through here, so the shift is fitted to the new scale and the
  // animated values stay equal to `look`.
  function show(next: Look) {
    look = {
      scale: next.scale,
      x: zoomPan(next.x, next.scale, size.width),
      y: zoomPan(next.y, next.scale, size.height),
    };
    scale.setValue(look.scale);
    x.setValue(look.x);
    y.setValue(look.y);
  }

  const way = ({ pageX, pageY }: GestureResponderEvent['nativeEvent']) => ({
    x: pageX - gesture.page.x,
    y: pageY - gesture.page.y,
  });

  function tap(time: number) {
    const twice = time - lastTap < doubleTapMs;
    // Taps at 1000, 1200 and 1400 ms: the second makes a pair and sets this back to 0, so the
    // third only begins another pair.
    lastTap = twice ? 0 : time;
    if (twice) show(look.scale > 1 ? whole : { ...whole, scale: 2.5 });
  }

  const handlers: GestureResponderHandlers = {
    onStartShouldSetResponder: () => true,
    onMoveShouldSetResponder: () => true,
    onResponderGrant({ nativeEvent: { pageX, pageY } }) {
      gesture = { from: look, page: { x: pageX, y: pageY }, pinch: 0 };
    },
    onResponderMove({ nativeEvent }) {
      const [one, other] = nativeEvent.touches;
      if (one && other) {
        const distance = Math.hypot(one.pageX - other.pageX, one.pageY - other.pageY);
        // The second finger may come late: look and distance are taken at that moment, or the
        // photo would jump.
        if (gesture.pinch === 0) gesture = { ...gesture, from: look, pinch: distance };
        show({ ...look, scale: zoomScale(gesture.from.scale, gesture.pinch, distance) });
      } else if (gesture.pinch === 0 && look.scale > 1) {
        // Not reached after a pinch: the finger left over would be measured from where the touch
        // began.
        const moved = way(nativeEvent);
        show({ ...look, x: gesture.from.x + moved.x, y: gesture.from.y + moved.y });
      }
    },
    onResponderRelease({ nativeEvent }) {
      if (gesture.pinch > 0) return;
      const moved = way(nativeEvent);
      const direction = swipeDirection(moved.x, moved.y, look.scale);
      if (direction !== 0) return swiped(direction);
      if (Math.max(Math.abs(moved.x), Math.abs(moved.y)) <= tapReach) tap(Date.now());
    },
  };

  // The shift stands before the scale, so x and y are points on the screen, not multiplied by the
  // zoom.
  return { handlers, size, transform: [{ translateX: x }, { translateY: y }, { scale }] };
}
