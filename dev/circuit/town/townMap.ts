/**
 * The tiles of a made-up town, the same at every zoom and without seams: streets, blocks with houses and parks,
 * and the Meuse in its true place through Liège.
 */
export const tileSize = 256;

export type Tile = { zoom: number; column: number; row: number };
type Colour = readonly [number, number, number];

const ground: Colour = [243, 240, 234];
const shade: Colour = [236, 232, 224];
const house: Colour = [221, 214, 203];
const park: Colour = [205, 230, 189];
const water: Colour = [165, 208, 232];
const kerb: Colour = [208, 201, 189];
const ink: Colour = [128, 120, 108];

type Street = {
  /** Such streets lie `2 ** -level` of the world apart, at uneven places. */
  level: number;
  metres: number;
  colour: Colour;
};

export const alleyLevel = 17;
export const roadLevel = 15;

const alley: Street = { level: alleyLevel, metres: 9, colour: [255, 255, 255] };
const roads: Street[] = [
  { level: roadLevel, metres: 15, colour: [253, 226, 156] },
  { level: 12, metres: 24, colour: [245, 178, 118] },
  { level: 7, metres: 0, colour: [245, 178, 118] },
  { level: 3, metres: 0, colour: [190, 172, 198] },
];
const houseLevel = 19;

/** Longitude and latitude of the river's course, from the south. */
const river = [
  [5.5236, 50.6003],
  [5.5462, 50.6097],
  [5.5671, 50.6166],
  [5.5757, 50.6262],
  [5.5742, 50.6351],
  [5.5799, 50.6431],
  [5.5941, 50.6496],
  [5.6118, 50.6572],
  [5.6385, 50.6731],
  [5.6702, 50.7019],
] as const;
const riverMetres = 130;

const worldSize = (zoom: number) => tileSize * 2 ** zoom;
export const spacing = (level: number, zoom: number) => worldSize(zoom) / 2 ** level;
/** At the latitude of Liège. */
const pixelsPerMetre = (zoom: number) => worldSize(zoom) / 25_420_000;

/** The tile's pixels row by row: red, green and blue. */
export function drawTile(tile: Tile): Uint8Array {
  const { zoom } = tile;
  const pixels = new Uint8Array(tileSize * tileSize * 3);
  const alleys = laidOut([alley], tile);
  const others = laidOut(roads, tile);
  const finest = alleys[0] ?? others[0];
  const houses = spacing(houseLevel, zoom) >= 32 ? lattice(tile, houseLevel) : null;
  const course = riverNear(tile);
  const riverReach = Math.max(1, (riverMetres * pixelsPerMetre(zoom)) / 2);

  function block(x: number, y: number): Colour {
    if (!finest) return ground;
    const kind = noise(finest.block(x, y));
    if (kind < 0.1) return park;
    if (kind > 0.9 && zoom < 12) return water;
    const built = houses && finest.distance(x, y) > finest.reach + 6 && houses.distance(x, y) > 3;
    if (built && noise(houses.block(x, y)) < 0.7) return house;
    return kind < 0.5 ? ground : shade;
  }

  for (let y = 0, at = 0; y < tileSize; y++) {
    for (let x = 0; x < tileSize; x++, at += 3) {
      paint(pixels, at, block(x, y), 1);
      for (const street of alleys) pave(pixels, at, street, x, y);
      if (course.length > 1) paint(pixels, at, water, riverReach - distanceTo(course, x, y) + 0.5);
      for (const street of others) pave(pixels, at, street, x, y);
    }
  }
  write(pixels, `${zoom}/${tile.column}/${tile.row}`);
  return pixels;
}

/** The kinds of street that have room at this zoom, each with half its width in pixels. */
function laidOut(kinds: Street[], tile: Tile) {
  return kinds
    .map((street) => ({ ...street, room: spacing(street.level, tile.zoom) }))
    .filter(({ room, metres }) => room >= 32 && (metres > 0 || room <= 2048))
    .map((street) => ({
      ...street,
      ...lattice(tile, street.level),
      reach: Math.max(1, (street.metres * pixelsPerMetre(tile.zoom)) / 2),
    }));
}

function pave(
  pixels: Uint8Array,
  at: number,
  street: ReturnType<typeof laidOut>[number],
  x: number,
  y: number,
) {
  const inside = street.reach - street.distance(x, y);
  if (inside < -2) return;
  if (street.reach > 2) paint(pixels, at, kerb, inside + 1.5);
  paint(pixels, at, street.colour, inside + 0.5);
}

const bendEvery = (level: number, zoom: number) => spacing(Math.min(level, 15) - 2, zoom);
const bendReach = 0.05;

/** How far a street lies beside its line, so many pixels along it. */
export function bendAt(along: number, level: number, zoom: number): number {
  const every = bendEvery(level, zoom);
  return Math.sin((along / every) * 2 * Math.PI) * every * bendReach;
}

/** The pixel at which a street's line crosses the world; the streets lie at uneven places. */
export function lineAt(line: number, seed: number, apart: number): number {
  return (line + 0.5 + (noise(line * 131 + seed) - 0.5) * 0.6) * apart;
}

/** Lines that cross the world both ways, a little bent. Tells the nearest one, and the block between them. */
function lattice({ zoom, column, row }: Tile, level: number) {
  const apart = spacing(level, zoom);
  const reach = bendEvery(level, zoom) * bendReach;
  const bend = (along: number) => bendAt(along, level, zoom);
  const across = crossings(column * tileSize, reach, apart, level);
  const down = crossings(row * tileSize, reach, apart, level + 100);
  const shiftX = Float64Array.from({ length: tileSize }, (_, y) => bend(row * tileSize + y));
  const shiftY = Float64Array.from({ length: tileSize }, (_, x) => bend(column * tileSize + x));
  return {
    distance: (x: number, y: number) =>
      Math.min(across.distance(x + (shiftX[y] as number)), down.distance(y + (shiftY[x] as number))),
    block: (x: number, y: number) =>
      across.index(x + (shiftX[y] as number)) * 7919 + down.index(y + (shiftY[x] as number)),
  };
}

/** The lines across one axis of a tile, with those up to `reach` outside it. */
function crossings(start: number, reach: number, apart: number, seed: number) {
  const first = Math.floor((start - reach) / apart) - 2;
  const count = Math.ceil((tileSize + 2 * reach) / apart) + 5;
  const lines = Float64Array.from(
    { length: count },
    (_, place) => lineAt(first + place, seed, apart) - start,
  );
  /** The last line before a pixel. */
  function before(at: number): number {
    const place = Math.floor((at + start) / apart) - first;
    return at < (lines[place] as number) ? place - 1 : place;
  }
  return {
    index: (at: number) => first + before(at),
    distance(at: number) {
      const place = before(at);
      return Math.min(at - (lines[place] as number), (lines[place + 1] as number) - at);
    },
  };
}

/** The same number from 0 to 1 for the same seed. */
function noise(seed: number): number {
  let mixed = Math.imul(seed ^ 0x9e3779b9, 0x85ebca6b);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 2 ** 32;
}

type Dot = { x: number; y: number };

/** The river's course in the tile's pixels, as far as it comes near. */
function riverNear({ zoom, column, row }: Tile): Dot[] {
  const size = worldSize(zoom);
  const points = river.map(([longitude, latitude]) => {
    const sine = Math.sin((latitude * Math.PI) / 180);
    return {
      x: ((longitude + 180) / 360) * size - column * tileSize,
      y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size - row * tileSize,
    };
  });
  const reach = riverMetres * pixelsPerMetre(zoom);
  const touches = (one: number, other: number) =>
    Math.min(one, other) < tileSize + reach && Math.max(one, other) > -reach;
  return points.filter((point, index) =>
    [points[index - 1], points[index + 1]].some(
      (next) => next && touches(point.x, next.x) && touches(point.y, next.y),
    ),
  );
}

function distanceTo(course: Dot[], x: number, y: number): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (let index = 1; index < course.length; index++) {
    const a = course[index - 1] as Dot;
    const b = course[index] as Dot;
    const along = ((x - a.x) * (b.x - a.x) + (y - a.y) * (b.y - a.y)) / ((b.x - a.x) ** 2 + (b.y - a.y) ** 2);
    const part = Math.min(1, Math.max(0, along));
    nearest = Math.min(nearest, Math.hypot(x - a.x - part * (b.x - a.x), y - a.y - part * (b.y - a.y)));
  }
  return nearest;
}

function paint(pixels: Uint8Array, at: number, [red, green, blue]: Colour, cover: number) {
  if (cover <= 0) return;
  const rest = Math.max(0, 1 - cover);
  pixels[at] = red + ((pixels[at] as number) - red) * rest;
  pixels[at + 1] = green + ((pixels[at + 1] as number) - green) * rest;
  pixels[at + 2] = blue + ((pixels[at + 2] as number) - blue) * rest;
}

/** Five rows of three dots, each row one octal digit. */
const letters: Record<string, string> = {
  '0': '75557',
  '1': '26227',
  '2': '71747',
  '3': '71717',
  '4': '55711',
  '5': '74717',
  '6': '74757',
  '7': '71122',
  '8': '75757',
  '9': '75717',
  '/': '11244',
};

function write(pixels: Uint8Array, text: string) {
  for (const [place, letter] of [...text].entries()) {
    for (const [row, dots] of [...(letters[letter] ?? '')].entries()) {
      for (let dot = 0; dot < 3; dot++) {
        const at = ((row + 5) * tileSize + place * 4 + dot + 5) * 3;
        if (Number(dots) & (4 >> dot)) paint(pixels, at, ink, 1);
      }
    }
  }
}
