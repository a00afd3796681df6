import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { MapHandle } from '#/ui/maps/GestureMap';
import type { MapViewport, Place } from '#/ui/maps/projection';
import { networkMapFit } from './networkMapFit';

/** Where the map stands while there is nothing to show: the circuit's own town. */
export const home: Place = { latitude: 50.6403, longitude: 5.5718 };

/** The map shows all its points, new ones too, until somebody has moved it. */
export function useMapView(points: readonly Place[], height: number) {
  const map = useRef<MapHandle>(null);
  const isMoved = useRef(false);
  const [width, setWidth] = useState<number | null>(null);
  const isMeasured = width !== null;

  function stay() {
    isMoved.current = true;
  }

  function showPoints() {
    const view = networkMapFit(points, width ?? 320, height);
    if (view) map.current?.setView(view);
  }

  const follow = useEffectEvent(() => {
    if (points.length === 0) {
      isMoved.current = false;
      map.current?.setView({ center: home, zoom: 11 });
    } else if (!isMoved.current) showPoints();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the map has to show, and on how wide a frame
  useLayoutEffect(() => follow(), [points, isMeasured]);

  return {
    map,
    setWidth,
    stay,
    showAll() {
      stay();
      showPoints();
    },
    show(view: MapViewport) {
      stay();
      map.current?.setView(view);
    },
  };
}
