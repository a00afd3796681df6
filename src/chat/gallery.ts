import { asWritten, filled, type Translate } from '#/i18n/filled';

/** The arithmetic of the photo viewer: the next photo, the pinch, and how far a zoomed photo can be dragged. */

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(most, value));

export function galleryLabel(index: number, count: number, t: Translate = asWritten): string {
  return filled(t('{place} di {count}'), { place: index + 1, count });
}

export function galleryStep(index: number, count: number, step: number): number {
  return between(0, index + step, Math.max(0, count - 1));
}

/** The photos to load ahead. */
export function galleryNeighbors(index: number, count: number): number[] {
  return [index - 1, index + 1].filter((neighbour) => neighbour >= 0 && neighbour < count);
}

/** 1 for the next photo, -1 for the one before, 0 for a move that is no swipe. */
export function swipeDirection(horizontal: number, vertical: number, scale: number): -1 | 0 | 1 {
  const length = Math.abs(horizontal);
  if (scale > 1.02 || length < 60 || length < 1.5 * Math.abs(vertical)) return 0;
  return horizontal < 0 ? 1 : -1;
}

export function zoomScale(startScale: number, startDistance: number, distance: number): number {
  return startDistance > 0 ? between(1, (startScale * distance) / startDistance, 4) : startScale;
}

/** The offset of a zoomed photo, which can't be dragged beyond its edges. */
export function zoomPan(offset: number, scale: number, size: number): number {
  const most = Math.max(0, ((scale - 1) * size) / 2);
  return between(-most, offset, most);
}
