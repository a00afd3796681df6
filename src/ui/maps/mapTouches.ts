import type { GestureResponderEvent, GestureResponderHandlers } from 'react-native';
import type { MapMotion } from './mapMotion';
import type { Point } from './projection';
import { type MapTransform, panDelta, pinchDelta } from './transform';

/** How the fingers hold the map: taken anew whenever their number changes. */
type Hold = {
  fingers: 1 | 2;
  /** The live transform when the hold began. */
  base: MapTransform;
  /** The finger, or the middle between two, in page pixels. */
  at: Point;
  /** Between two fingers, at least 1. */
  distance: number;
};

type Moment = Point & { time: number };

const TAP_MS = 260;
const DOUBLE_TAP_MS = 320;
const DOUBLE_TAP_REACH = 40;
const TAP_SLACK = 6;
/** Past this distance a touch that began on a marker or a button moves the map. */
const TAKE_OVER = 8;

const FLING_SPEED = 0.25;
const FLING_MS = 520;
const LONGEST_FLING = 420;
/** Only the last moments of a movement tell how fast the finger left; a finger that rested does not fling. */
const SPEED_MS = 100;
const MOMENTS = 12;

const noTap: Moment = { x: 0, y: 0, time: 0 };

const page = ({ pageX, pageY }: { pageX: number; pageY: number }): Point => ({ x: pageX, y: pageY });
const minus = (one: Point, other: Point): Point => ({ x: one.x - other.x, y: one.y - other.y });
const steps = ({ x, y }: Point) => Math.abs(x) + Math.abs(y);

/** In pixels per millisecond. */
function releaseSpeed(trail: Moment[], now: number): Point {
  const recent = trail.filter(({ time }) => now - time < SPEED_MS);
  const [first] = recent;
  const last = recent.at(-1);
  if (!first || !last || last.time <= first.time) return { x: 0, y: 0 };
  const way = minus(last, first);
  const elapsed = last.time - first.time;
  return { x: way.x / elapsed, y: way.y / elapsed };
}

/** Pan, pinch, fling and double tap. */
export function mapTouches(motion: MapMotion): GestureResponderHandlers {
  let corner: Point = { x: 0, y: 0 };
  let touched: Point = { x: 0, y: 0 };
  let hold: Hold;
  let start: Moment;
  let moved = false;
  let trail: Moment[] = [];
  let lastTap = noTap;

  function take({ touches, pageX, pageY }: GestureResponderEvent['nativeEvent']): Hold {
    const [first = { pageX, pageY }, second] = touches;
    const base = motion.live();
    if (!second) return { fingers: 1, base, at: page(first), distance: 1 };
    const one = page(first);
    const other = page(second);
    const distance = Math.max(1, Math.hypot(one.x - other.x, one.y - other.y));
    return { fingers: 2, base, at: { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 }, distance };
  }

  function tap(at: Moment) {
    const near = Math.hypot(at.x - lastTap.x, at.y - lastTap.y) < DOUBLE_TAP_REACH;
    const twice = lastTap !== noTap && at.time - lastTap.time < DOUBLE_TAP_MS && near;
    lastTap = twice ? noTap : at;
    if (twice) motion.zoomAbout(at, 2);
  }

  function letGo(speed: Point) {
    const fast = Math.hypot(speed.x, speed.y);
    if (hold.fingers !== 1 || fast <= FLING_SPEED) return motion.commit();
    const way = Math.min(LONGEST_FLING, 260 * fast) / fast;
    const { tx, ty, s } = motion.live();
    motion.glide({ tx: tx + speed.x * way, ty: ty + speed.y * way, s }, FLING_MS);
  }

  return {
    // Remembers where every touch began, also one that a marker takes.
    onStartShouldSetResponderCapture({ nativeEvent }) {
      if (nativeEvent.touches.length === 1) touched = page(nativeEvent);
      return false;
    },
    onStartShouldSetResponder: () => true,
    onMoveShouldSetResponder: ({ nativeEvent }) =>
      nativeEvent.touches.length > 1 || steps(minus(page(nativeEvent), touched)) > TAKE_OVER,
    onResponderTerminationRequest: () => false,

    onResponderGrant({ nativeEvent }) {
      motion.stop();
      motion.interact();
      motion.findCorner((found) => {
        corner = found;
      });
      hold = take(nativeEvent);
      start = { ...hold.at, time: nativeEvent.timestamp };
      trail = [start];
      moved = false;
      // Keeps a scrolling parent on the phone from taking the touch.
      return true;
    },

    onResponderMove({ nativeEvent }) {
      const now = take(nativeEvent);
      if (now.fingers !== hold.fingers) {
        hold = now;
        trail = [];
      }
      if (now.fingers === 2) {
        moved = true;
        const from = minus(hold.at, corner);
        const to = minus(now.at, corner);
        return motion.follow(hold.base, pinchDelta(from, to, now.distance / hold.distance, motion.center()));
      }
      trail = [...trail.slice(-MOMENTS), { ...now.at, time: nativeEvent.timestamp }];
      if (steps(minus(now.at, start)) > TAP_SLACK) moved = true;
      const way = minus(now.at, hold.at);
      motion.follow(hold.base, panDelta(way.x, way.y));
    },

    onResponderRelease({ nativeEvent }) {
      const time = nativeEvent.timestamp;
      if (!moved && time - start.time < TAP_MS) tap({ ...minus(page(nativeEvent), corner), time });
      else letGo(releaseSpeed(trail, time));
    },
    onResponderTerminate: () => motion.commit(),
  };
}
