/*
 * Checks which tiles cover a frame and from which address each one is loaded.
 */
import { mapTileSource, tileGrid } from './tileGrid';

const equator = { latitude: 0, longitude: 0 };

test('a narrow world shows its one tile five times, each under a key of its own', () => {
  const tiles = tileGrid({ center: equator, zoom: 0 }, 320, 400);
  expect(tiles.map(({ key }) => key)).toEqual(['0:-2:0', '0:-1:0', '0:0:0', '0:1:0', '0:2:0']);
  // The middle tile starts at 160 - 128 = 32 and the copies follow 256 apart. Each is drawn 0.75
  // wider than that, so neighbours overlap slightly.
  expect(tiles.map(({ left }) => left)).toEqual([-480, -224, 32, 288, 544]);
  expect(new Set(tiles.map(({ url }) => url))).toEqual(new Set(['https://tile.openstreetmap.org/0/0/0.png']));
  expect(tiles[0]).toMatchObject({ size: 256.75, top: expect.closeTo(72) });
});

// Zoom 14.5 rounds up to level 15, drawn smaller; two levels coarser is 13, drawn larger. From
// zoom 1 the shift would lead below zero, and level 0 is expected instead.
test.each([
  [14.5, 0, 15, 2 ** -0.5],
  [14.5, 2, 13, 2 ** 1.5],
  [1, 2, 0, 2],
])('zoom %d, %d levels coarser, draws level %d', (zoom, levelShift, level, scale) => {
  const [tile] = tileGrid({ center: equator, zoom }, 320, 400, { levelShift });
  expect(tile?.key.split(':')[0]).toBe(String(level));
  expect(tile?.size).toBeCloseTo(256 * scale + 0.75);
});

const osm = 'https://tile.openstreetmap.org';

// Only a plain tile address with an https origin is rerouted, and spaces around the origin are
// ignored. A trailing slash, http, no origin, a three-digit zoom, a query or another host each
// leave the address as it was. The User-Agent header is expected in every case.
test.each([
  [`${osm}/12/2111/1378.png`, ' https://api.zefo.test ', 'https://api.zefo.test/api/tiles/12/2111/1378.png'],
  [`${osm}/12/2111/1378.png`, 'https://api.zefo.test/', `${osm}/12/2111/1378.png`],
  [`${osm}/12/2111/1378.png`, 'http://api.zefo.test', `${osm}/12/2111/1378.png`],
  [`${osm}/12/2111/1378.png`, null, `${osm}/12/2111/1378.png`],
  [`${osm}/123/1/1.png`, 'https://api.zefo.test', `${osm}/123/1/1.png`],
  [`${osm}/12/1/1.png?x`, 'https://api.zefo.test', `${osm}/12/1/1.png?x`],
  ['https://elsewhere.test/1/1/1.png', 'https://api.zefo.test', 'https://elsewhere.test/1/1/1.png'],
])('%s through %s', (url, origin, uri) => {
  const source = mapTileSource(url, origin);
  expect(source.uri).toBe(uri);
  expect(source.headers).toEqual({ 'User-Agent': expect.stringMatching(/^ZEFO-Android\/1\.0 \(\+.*\)$/) });
});
