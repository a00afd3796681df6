import {
  MAX_ZOOM,
  type MapViewport,
  mapCoordinate,
  mapPoint,
  type Place,
  TILE_SIZE,
} from '#/ui/maps/projection';

const WORLD = TILE_SIZE * 2 ** MAX_ZOOM;
/** On both sides together. */
const MARGIN = 60;

/** The closest view of all points. Those on both sides of the 180th meridian stay together. */
export function networkMapFit(points: readonly Place[], width: number, height = 400): MapViewport | null {
  if (!(Number.isFinite(width) && Number.isFinite(height) && width >= 100 && height >= 100)) {
    throw new Error('INVALID_MAP_VIEWPORT');
  }
  const [first] = points;
  if (!first) return null;
  if (!points.every(isOnEarth)) throw new Error('INVALID_MAP_COORDINATES');
  if (points.length === 1)
    return { center: { latitude: first.latitude, longitude: first.longitude }, zoom: 13 };

  const drawn = points.map(({ latitude, longitude }) => mapPoint(latitude, longitude, MAX_ZOOM));
  const across = shortestArc(drawn.map(({ x }) => ((x % WORLD) + WORLD) % WORLD));
  const north = drawn.reduce((least, { y }) => Math.min(least, y), Number.POSITIVE_INFINITY);
  const south = drawn.reduce((most, { y }) => Math.max(most, y), Number.NEGATIVE_INFINITY);
  const fits = (zoom: number) =>
    across.span / 2 ** (MAX_ZOOM - zoom) <= width - MARGIN &&
    (south - north) / 2 ** (MAX_ZOOM - zoom) <= height - MARGIN;
  let zoom = MAX_ZOOM;
  while (zoom > 0 && !fits(zoom)) zoom--;
  return {
    center: mapCoordinate((across.start + across.span / 2) % WORLD, (north + south) / 2, MAX_ZOOM),
    zoom,
  };
}

function isOnEarth({ latitude, longitude }: Place): boolean {
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
}

/** What is left of the circle of the world without the widest gap between two neighbours. */
function shortestArc(places: number[]): { start: number; span: number } {
  const sorted = places.sort((one, other) => one - other);
  let widest = -1;
  let start = 0;
  for (const [index, place] of sorted.entries()) {
    const next = sorted[index + 1] ?? (sorted[0] as number) + WORLD;
    if (next - place <= widest) continue;
    widest = next - place;
    start = next % WORLD;
  }
  return { start, span: WORLD - widest };
}
