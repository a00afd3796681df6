import { useState } from 'react';

const least = 0.5;
const most = 2;
const step = 0.15;

/** How large something is drawn; no function where it gets no smaller or no larger. */
export function useZoom() {
  const [scale, setScale] = useState(1);
  function zoom(way: 1 | -1) {
    const next = Math.round((scale + way * step) * 100) / 100;
    setScale(Math.max(least, Math.min(most, next)));
  }
  return {
    scale,
    zoomOut: scale > least ? () => zoom(-1) : undefined,
    zoomIn: scale < most ? () => zoom(1) : undefined,
  };
}
