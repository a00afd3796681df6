/*
 * Checks the map arithmetic on numbers that can be worked out by hand: the edges of the world, the
 * way from a place to a pixel and back, the fitting zoom, and the pieces of a route.
 */
import { fitView, mapCoordinate, mapPoint, pathSegments, project } from './projection';

const at = (latitude: number, longitude: number) => ({ latitude, longitude });

test('the world is a square that ends at 85 degrees and repeats east and west', () => {
  expect(mapPoint(0, 0, 0)).toEqual({ x: 128, y: expect.closeTo(128) });
  expect(mapPoint(90, 190, 18).y).toBeCloseTo(-0.48, 1);
  // The x of a place is not wrapped, so 190 degrees lies beyond the world's width.
  expect(mapPoint(90, 190, 18).x).toBeGreaterThan(256 * 2 ** 18);
  expect(mapCoordinate(0, -5, 3)).toEqual(at(expect.closeTo(85.0511, 4), -180));
  // The right edge comes back as -180, the same meridian as the left one.
  expect(mapCoordinate(256 * 8, 128 * 8, 3)).toEqual(at(expect.closeTo(0), -180));
  expect(mapCoordinate(-1, 0, 3).longitude).toBeCloseTo(179.82, 2);
});

test.each([
  [50.6405, 5.5719, 18],
  [-33.9, 151.2, 4.7],
])('a place comes back from its pixel: %d, %d at zoom %d', (latitude, longitude, zoom) => {
  const { x, y } = mapPoint(latitude, longitude, zoom);
  expect(mapCoordinate(x, y, zoom)).toEqual(at(expect.closeTo(latitude, 6), expect.closeTo(longitude, 6)));
});

// An inset of 24 leaves 272 of 320 pixels. One degree takes 182 pixels at zoom 8 and 364 at zoom
// 9, so 8 is the answer. A width of 40 leaves less than nothing, and even a single place falls
// back to 2.
test.each([
  ['one place', [at(50, 5)], 320, 13],
  ['one place and little room', [at(50, 5)], 40, 2],
  ['a degree apart', [at(51, 5), at(51, 6)], 320, 8],
  ['near each other', [at(51, 5), at(51, 5.0001)], 320, 15],
  ['no room', [at(51, 5), at(51, 6)], 40, 2],
])('the closest fitting view: %s', (_name, places, width, zoom) => {
  expect(fitView(places, width, 400)?.zoom).toBe(zoom);
});

test('no places give no view', () => expect(fitView([], 320, 400)).toBeNull());

test('a place shows on the nearest copy of the world', () => {
  const { x, y } = project({ center: at(0, -179), zoom: 5 }, 320, 400, 0, 179);
  // The raw way is 358 degrees east; less one world it is 2 degrees west.
  expect(x).toBeCloseTo(160 - (2 / 360) * 256 * 32);
  expect(y).toBeCloseTo(200);
});

test('a route loses only the pieces too short to see or too long to draw', () => {
  // The step of 0.4 and the one of 4999.6 drop out, and their neighbours are not joined.
  const points = [0, 100, 0, 0.4, 5000, 5010].map((x) => ({ x, y: 0 }));
  expect(pathSegments(points)).toEqual([
    { x: 50, y: 0, length: 100, angle: 0 },
    { x: 50, y: 0, length: 100, angle: Math.PI },
    { x: 5005, y: 0, length: 10, angle: 0 },
  ]);
});
