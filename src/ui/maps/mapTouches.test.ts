import type { GestureResponderEvent } from 'react-native';
import { mapMotion } from './mapMotion';
import { mapTouches } from './mapTouches';
import { type MapViewport, mapPoint, type Point } from './projection';
import { IDENTITY, type MapTransform } from './transform';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const center = { latitude: 50.6405, longitude: 5.5719 };

/** A map of 300 by 300 pixels whose frame begins at (10, 100) on the page. */
function mapUnderFingers(zoom = 12) {
  let drawn: MapTransform = IDENTITY;
  // One entry for each commit, so its length tells whether a gesture laid the map out once, or not
  // at all.
  const views: MapViewport[] = [];
  const motion = mapMotion({ center, zoom });
  motion.attach({
    displace: (transform) => {
      drawn = transform;
    },
    layOut: (view) => {
      // A new layout starts undisplaced, as mapMotion resets its own live transform.
      drawn = IDENTITY;
      views.push(view);
    },
    interact: () => {},
    findCorner: (found) => found({ x: 10, y: 100 }),
  });
  // Replaces the default frame of 320 by 320, which puts the centre at (150, 150).
  motion.resize({ width: 300, height: 300, minZoom: 2, maxZoom: 18 });
  const touches = mapTouches(motion);

  // Takes spots in frame pixels and adds the frame's corner, as real events count from the page.
  // With no finger left, the touches are empty and the last spot still gives the position.
  const event = (spots: Point[], last = spots[0]) =>
    ({
      nativeEvent: {
        touches: spots.map(({ x, y }) => ({ pageX: x + 10, pageY: y + 100 })),
        pageX: (last?.x ?? 0) + 10,
        pageY: (last?.y ?? 0) + 100,
        timestamp: Date.now(),
      },
    }) as GestureResponderEvent;

  // A release names no fingers, so the last known place of the first one is kept for it.
  let last: Point;
  const put = (...spots: Point[]) => {
    last = spots[0] as Point;
    touches.onResponderGrant?.(event(spots));
  };
  const move = (...spots: Point[]) => {
    last = spots[0] as Point;
    touches.onResponderMove?.(event(spots));
  };
  const lift = () => touches.onResponderRelease?.(event([], last));

  return {
    motion,
    views,
    put,
    move,
    lift,
    drawn: () => drawn,
    tap(x: number, y: number) {
      put({ x, y });
      jest.advanceTimersByTime(50);
      lift();
    },
    /** Moves one finger to the right at a steady speed, in pixels per millisecond. */
    swipe(speed: number) {
      put({ x: 0, y: 150 });
      for (let step = 1; step <= 10; step++) {
        jest.advanceTimersByTime(10);
        move({ x: step * 10 * speed, y: 150 });
      }
    },
    /** How far the map's ground moved to the right, in pixels of the first view. */
    travelled() {
      // Reads the committed view, not the live transform, so a glide has to end before its way
      // counts. The centre goes left when the ground goes right, hence first minus now.
      const now = motion.view().center;
      return (
        mapPoint(center.latitude, center.longitude, zoom).x - mapPoint(now.latitude, now.longitude, zoom).x
      );
    },
  };
}

// The first speed is under the fling limit of 0.25, so only the dragged 20 pixels count. At 1 the
// fling adds 260 pixels; at 3 it would add 780 but is capped at 420.
test.each([
  [0.2, 20],
  [1, 100 + 260],
  [3, 300 + 420],
])('a finger that leaves at %d pixels a millisecond moves the map %d pixels', (speed, way) => {
  const map = mapUnderFingers();
  map.swipe(speed);
  map.lift();
  jest.advanceTimersByTime(600);
  expect(map.travelled()).toBeCloseTo(way, 3);
  expect(map.views).toHaveLength(1);
});

test('a finger that rests before it leaves does not fling the map', () => {
  const map = mapUnderFingers();
  map.swipe(1);
  // The last movement is now 150 ms old, outside the 100 ms that count for the speed, so the
  // release commits at once.
  jest.advanceTimersByTime(150);
  map.lift();
  expect(map.travelled()).toBeCloseTo(100, 3);
});

test('a touch stops a fling, and the next commit includes the way it went', () => {
  const map = mapUnderFingers();
  map.swipe(1);
  map.lift();
  jest.advanceTimersByTime(200);
  const glided = map.drawn().tx;
  expect(glided).toBeGreaterThan(200);
  map.put({ x: 0, y: 0 });
  // Time passes without a frame moving the map, since the touch cancelled the glide. The new hold
  // starts from the displacement reached so far.
  jest.advanceTimersByTime(500);
  map.move({ x: 30, y: 0 });
  jest.advanceTimersByTime(300);
  map.lift();
  expect(map.travelled()).toBeCloseTo(glided + 30, 3);
});

test('a finger more or less goes on from where the map is', () => {
  const map = mapUnderFingers();
  map.put({ x: 100, y: 150 });
  map.move({ x: 120, y: 150 });
  // The second finger starts a new hold, so this event itself moves nothing.
  map.move({ x: 120, y: 150 }, { x: 180, y: 150 });
  expect(map.drawn()).toEqual({ tx: 20, ty: 0, s: 1 });
  // The distance grows from 60 to 120 around the frame's centre: the scale doubles, and so does
  // the earlier displacement of 20.
  map.move({ x: 90, y: 150 }, { x: 210, y: 150 });
  expect(map.drawn()).toEqual({ tx: 40, ty: 0, s: 2 });
  map.move({ x: 210, y: 150 });
  expect(map.drawn()).toEqual({ tx: 40, ty: 0, s: 2 });
  map.move({ x: 210, y: 160 });
  expect(map.drawn()).toEqual({ tx: 40, ty: 10, s: 2 });
});

test('a pinch commits where it stands, in either direction', () => {
  const map = mapUnderFingers();
  map.put({ x: 50, y: 150 }, { x: 250, y: 150 });
  // Half the distance is one zoom level less, and a hold of two fingers commits without a fling.
  map.move({ x: 100, y: 150 }, { x: 200, y: 150 });
  map.lift();
  expect(map.views).toEqual([expect.objectContaining({ zoom: 11 })]);
});

test('two taps zoom in about the point, a tap alone changes nothing', () => {
  const map = mapUnderFingers();
  map.tap(100, 150);
  jest.advanceTimersByTime(1000);
  // Comes 1050 ms after the first tap, past the 320 ms limit, so it counts as a new first tap.
  map.tap(100, 150);
  expect(map.views).toEqual([]);
  jest.advanceTimersByTime(200);
  map.tap(110, 150);
  jest.advanceTimersByTime(300);
  expect(map.views).toEqual([expect.objectContaining({ zoom: 13 })]);
  // The tapped point lies 40 pixels left of the centre and stays in place while the scale doubles,
  // which takes the centre 20 pixels towards it.
  expect(map.travelled()).toBeCloseTo(20, 3);
  map.tap(110, 150);
  jest.advanceTimersByTime(300);
  expect(map.views).toHaveLength(1);
});

test('at the closest zoom the scale stops: the button does nothing, a double tap moves the point to the centre', () => {
  const map = mapUnderFingers(18);
  map.motion.zoomAbout(map.motion.center(), 2);
  jest.advanceTimersByTime(300);
  // The limited transform is no change at all, and commit skips such a one.
  expect(map.views).toEqual([]);
  map.tap(100, 150);
  map.tap(100, 150);
  jest.advanceTimersByTime(300);
  expect(map.motion.view().zoom).toBe(18);
  // The scale is held at 1 but the shift remains, so the point goes from 100 to 150.
  expect(map.travelled()).toBeCloseTo(50, 2);
});

test('a touch that began on a marker moves the map after some pixels, or with a second finger', () => {
  const map = mapUnderFingers();
  // A second set of handlers, because these checks need page positions as they are and no
  // timestamp.
  const touches = mapTouches(map.motion);
  const event = (...spots: [number, number][]) =>
    ({
      nativeEvent: {
        touches: spots.map(([pageX, pageY]) => ({ pageX, pageY })),
        pageX: spots[0]?.[0],
        pageY: spots[0]?.[1],
      },
    }) as GestureResponderEvent;
  expect(touches.onStartShouldSetResponderCapture?.(event([50, 50]))).toBe(false);
  // The way is the sum of both directions: 4 + 4 is exactly 8 and not yet enough, while 5 + 4 is.
  expect(touches.onMoveShouldSetResponder?.(event([54, 46]))).toBe(false);
  expect(touches.onMoveShouldSetResponder?.(event([55, 46]))).toBe(true);
  expect(touches.onMoveShouldSetResponder?.(event([50, 50], [90, 90]))).toBe(true);
});
