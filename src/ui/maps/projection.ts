/** A place in decimal degrees. */
export type Place = { latitude: number; longitude: number };
export type Point = { x: number; y: number };

/** What a map shows: the place at the centre of its frame, and how close. */
export type MapViewport = { center: Place; zoom: number };

/** One straight piece of a drawn route: its midpoint, and its direction clockwise from the right. */
export type PathSegment = Point & { length: number; angle: number };

export const MIN_ZOOM = 0;
export const MAX_ZOOM = 18;
export const TILE_SIZE = 256;

/** The square world of the Mercator projection ends here, north and south. */
const LAST_LATITUDE = 85.051129;

const worldSize = (zoom: number) => TILE_SIZE * 2 ** zoom;

export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

export function mapPoint(latitude: number, longitude: number, zoom: number): Point {
  const size = worldSize(zoom);
  const angle = (clamp(latitude, -LAST_LATITUDE, LAST_LATITUDE) * Math.PI) / 180;
  return {
    x: ((longitude + 180) / 360) * size,
    y: ((1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2) * size,
  };
}

export function mapCoordinate(x: number, y: number, zoom: number): Place {
  const size = worldSize(zoom);
  const north = Math.PI * (1 - (2 * clamp(y, 0, size)) / size);
  const turned = ((x / size) * 360) % 360;
  return {
    latitude: (Math.atan(Math.sinh(north)) * 180) / Math.PI,
    longitude: ((turned + 360) % 360) - 180,
  };
}

const spread = (values: number[]) => Math.max(...values) - Math.min(...values);
const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;

/** The closest view in whole zooms that shows all places, `inset` pixels away from the edges. */
export function fitView(
  places: readonly Place[],
  width: number,
  height: number,
  inset = 24,
  closest = 15,
): MapViewport | null {
  if (places.length === 0) return null;
  const center = {
    latitude: middle(places.map(({ latitude }) => latitude)),
    longitude: middle(places.map(({ longitude }) => longitude)),
  };
  for (let zoom = closest; zoom >= 2; zoom--) {
    const points = places.map(({ latitude, longitude }) => mapPoint(latitude, longitude, zoom));
    const fits =
      spread(points.map(({ x }) => x)) <= width - 2 * inset &&
      spread(points.map(({ y }) => y)) <= height - 2 * inset;
    if (fits) return { center, zoom: places.length === 1 ? 13 : zoom };
  }
  return { center, zoom: 2 };
}

/** Where a place lies in the frame, on the copy of the world that is nearest to the centre. */
export function project(
  { center, zoom }: MapViewport,
  width: number,
  height: number,
  latitude: number,
  longitude: number,
): Point {
  const size = worldSize(zoom);
  const point = mapPoint(latitude, longitude, zoom);
  const middlePoint = mapPoint(center.latitude, center.longitude, zoom);
  let east = point.x - middlePoint.x;
  if (east > size / 2) east -= size;
  if (east < -size / 2) east += size;
  return { x: width / 2 + east, y: height / 2 + point.y - middlePoint.y };
}

/** Cuts a route on the screen into straight pieces, without those too short to see or too long to draw. */
export function pathSegments(points: readonly Point[], longest = 4000): PathSegment[] {
  return points.slice(1).flatMap((end, index) => {
    const start = points[index] as Point;
    const east = end.x - start.x;
    const south = end.y - start.y;
    const length = Math.hypot(east, south);
    if (!(length >= 0.5 && length <= longest)) return [];
    return [{ x: (start.x + end.x) / 2, y: (start.y + end.y) / 2, length, angle: Math.atan2(south, east) }];
  });
}
