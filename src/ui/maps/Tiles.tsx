import { Image } from '../kit';
import type { MapViewport } from './projection';
import { type MapTile, mapTileSource, tileGrid } from './tileGrid';

type Props = { view: MapViewport; width: number; height: number };

/**
 * The ground of a map. Coarse tiles lie wide around and under the fine ones, and show wherever a fine one is
 * missing: while it loads, and past the edge of the fine grid.
 */
export function Tiles({ view, width, height }: Props) {
  const coarse =
    view.zoom >= 3 ? tileGrid(view, width, height, { levelShift: 2, extent: 2.6, margin: 0 }) : [];
  const fine = tileGrid(view, width, height, { margin: 1 });
  return (
    <>
      {coarse.map((tile) => drawn(tile, 0))}
      {fine.map((tile) => drawn(tile, 1))}
    </>
  );
}

function drawn({ key, url, left, top, size }: MapTile, layer: 0 | 1) {
  return (
    <Image
      accessible={false}
      fadeDuration={0}
      key={layer + key}
      source={mapTileSource(url)}
      style={{ position: 'absolute', left, top, width: size, height: size }}
    />
  );
}
