import { mapCoordinate, mapPoint, type Place, type Point } from '#/ui/maps/projection';
import { alleyLevel, bendAt, lineAt, roadLevel, spacing } from './townMap';

/** The zoom at which ways are worked out. */
const zoom = 18;

/** The number of a street that runs north and south, and of one that runs east and west. */
type Corner = { column: number; row: number };

/** A way along the town's streets: alleys to the next road, and roads, which have the bridges, for what is far. */
export function wayThrough(from: Place, to: Place): Place[] {
  const [start, end] = [from, to].map(({ latitude, longitude }) => mapPoint(latitude, longitude, zoom));
  return wayBetween(start as Point, end as Point).map(({ x, y }) => mapCoordinate(x, y, zoom));
}

function wayBetween(start: Point, end: Point): Point[] {
  const distance = apart(start, end);
  if (distance < spacing(alleyLevel, zoom) / 2) return [start, end];
  if (distance < spacing(roadLevel, zoom)) {
    const corners = along(alleyLevel, start, end);
    return [start, ...withoutDetour(end, withoutDetour(start, corners).reverse()).reverse(), end];
  }
  const roads = along(roadLevel, start, end);
  const [first, last] = [roads[0] as Point, roads.at(-1) as Point];
  return [start, ...along(alleyLevel, start, first), ...roads, ...along(alleyLevel, last, end), end];
}

/** Nobody walks past their own door to the corner behind it. */
function withoutDetour(from: Point, [first, second, ...rest]: Point[]): Point[] {
  if (!first || !second) return first ? [first] : [];
  const isDetour = apart(from, second) < apart(first, second);
  return isDetour ? [second, ...rest] : [first, second, ...rest];
}

const apart = (one: Point, other: Point) => Math.hypot(other.x - one.x, other.y - one.y);

/** From the corner next to one point to the corner next to another, turning as seldom as the direction allows. */
function along(level: number, from: Point, to: Point): Point[] {
  const end = nearest(level, to);
  const corner = nearest(level, from);
  const corners = [placeOf(level, corner)];
  while (corner.column !== end.column || corner.row !== end.row) {
    const [east, south] = [end.column - corner.column, end.row - corner.row];
    if (Math.abs(east) > Math.abs(south)) corner.column += Math.sign(east);
    else corner.row += Math.sign(south);
    corners.push(placeOf(level, corner));
  }
  return corners;
}

function nearest(level: number, { x, y }: Point): Corner {
  return {
    column: nearestLine(x + bendAt(y, level, zoom), level, level),
    row: nearestLine(y + bendAt(x, level, zoom), level, level + 100),
  };
}

function nearestLine(at: number, level: number, seed: number): number {
  const about = Math.floor(at / spacing(level, zoom));
  const away = (line: number) => Math.abs(lineAt(line, seed, spacing(level, zoom)) - at);
  return [about - 1, about, about + 1].reduce((best, line) => (away(line) < away(best) ? line : best));
}

/** Where two streets cross: each bends a little with the other's course. */
function placeOf(level: number, { column, row }: Corner): Point {
  const room = spacing(level, zoom);
  const [east, south] = [lineAt(column, level, room), lineAt(row, level + 100, room)];
  let place = { x: east, y: south };
  for (let step = 0; step < 4; step++) {
    place = { x: east - bendAt(place.y, level, zoom), y: south - bendAt(place.x, level, zoom) };
  }
  return place;
}
