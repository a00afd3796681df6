import { settings } from '#/core/settings';
import { clamp, MAX_ZOOM, type MapViewport, MIN_ZOOM, mapPoint, TILE_SIZE } from './projection';

export type MapTile = {
  /** Unique within a grid: a narrow world shows the same tile several times. */
  key: string;
  url: string;
  left: number;
  top: number;
  size: number;
};

const standardServer = 'https://tile.openstreetmap.org';
const tileAddress = /^https:\/\/tile\.openstreetmap\.org(\/\d{1,2}\/\d{1,7}\/\d{1,7}\.png)$/;

/** Neighbours overlap a little, so that no seam shows between them. */
const OVERLAP = 0.75;

type GridOptions = {
  /** Spare tiles on each side. */
  margin?: number;
  /** How many levels coarser than the view. */
  levelShift?: number;
  /** How many times the frame's width and height to cover. */
  extent?: number;
};

/** The tiles that cover a view, column by column from the west. */
export function tileGrid(
  { center, zoom }: MapViewport,
  width: number,
  height: number,
  { margin = 1, levelShift = 0, extent = 1 }: GridOptions = {},
): MapTile[] {
  const level = clamp(Math.round(zoom) - levelShift, MIN_ZOOM, MAX_ZOOM);
  const scale = 2 ** (zoom - level);
  const perSide = 2 ** level;
  const middle = mapPoint(center.latitude, center.longitude, level);
  const reachX = (width * extent) / 2 / scale;
  const reachY = (height * extent) / 2 / scale;
  const lastColumn = Math.floor((middle.x + reachX) / TILE_SIZE) + margin;
  const firstRow = Math.max(0, Math.floor((middle.y - reachY) / TILE_SIZE) - margin);
  const lastRow = Math.min(perSide - 1, Math.floor((middle.y + reachY) / TILE_SIZE) + margin);

  const tiles: MapTile[] = [];
  for (let x = Math.floor((middle.x - reachX) / TILE_SIZE) - margin; x <= lastColumn; x++) {
    const column = ((x % perSide) + perSide) % perSide;
    for (let y = firstRow; y <= lastRow; y++) {
      tiles.push({
        key: `${level}:${x}:${y}`,
        url: `${standardServer}/${level}/${column}/${y}.png`,
        left: width / 2 + scale * (TILE_SIZE * x - middle.x),
        top: height / 2 + scale * (TILE_SIZE * y - middle.y),
        size: TILE_SIZE * scale + OVERLAP,
      });
    }
  }
  return tiles;
}

const headers = { 'User-Agent': `ZEFO-Android/1.0 (+${settings.website})` };

/** Where a tile comes from: this app's own server, when the build has one. */
export function mapTileSource(url: string, origin: string | null = settings.origin) {
  const path = tileAddress.exec(url)?.[1];
  const server = origin?.trim() ?? '';
  const own = path !== undefined && /^https:\/\/[^/\s]+$/.test(server);
  return { uri: own ? `${server}/api/tiles${path}` : url, headers };
}
