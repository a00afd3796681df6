import type { Resource } from '../machine/call';
import { png } from '../machine/png';
import { drawTile, tileSize } from '../town/townMap';

/** Drawn once, whichever circuit is asked. */
const drawn = new Map<string, Uint8Array>();

export const tiles: Resource = {
  paths: ['/api/tiles/*'],
  open: true,
  answer({ path }) {
    const [, zoom = 99, column = 0, row = 0] =
      /^\/api\/tiles\/(\d{1,2})\/(\d{1,7})\/(\d{1,7})\.png$/.exec(path)?.map(Number) ?? [];
    if (zoom > 18 || Math.max(column, row) >= 2 ** zoom) return null;
    let bytes = drawn.get(path);
    if (!bytes) {
      bytes = png(tileSize, tileSize, drawTile({ zoom, column, row }));
      drawn.set(path, bytes);
    }
    return { bytes, type: 'image/png', headers: { 'cache-control': 'max-age=86400' } };
  },
};
