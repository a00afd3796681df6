const least = 0.5;
const most = 2;
const step = 0.15;

/** The ways to draw something smaller and larger; there is none where it gets no further. */
export function zooming(scale: number, change: (scale: number) => void) {
  function zoom(way: 1 | -1) {
    const next = Math.round((scale + way * step) * 100) / 100;
    change(Math.max(least, Math.min(most, next)));
  }
  return {
    zoomOut: scale > least ? () => zoom(-1) : undefined,
    zoomIn: scale < most ? () => zoom(1) : undefined,
  };
}
