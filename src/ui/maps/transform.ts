import {
  clamp,
  MAX_ZOOM,
  type MapViewport,
  MIN_ZOOM,
  mapCoordinate,
  mapPoint,
  type Point,
} from './projection';

/** How a drawn map is displaced from the view it was laid out for: scaled about the centre, then shifted. */
export type MapTransform = { tx: number; ty: number; s: number };

export const IDENTITY: MapTransform = { tx: 0, ty: 0, s: 1 };

/** One transform followed by another. */
export function compose(first: MapTransform, then: MapTransform): MapTransform {
  return {
    s: then.s * first.s,
    tx: then.s * first.tx + then.tx,
    ty: then.s * first.ty + then.ty,
  };
}

export const panDelta = (tx: number, ty: number): MapTransform => ({ s: 1, tx, ty });

/** Scales by `s` and carries the point `from` onto `to`; `origin` is the centre of the frame. */
export function pinchDelta(from: Point, to: Point, s: number, origin: Point): MapTransform {
  return {
    s,
    tx: to.x - origin.x - s * (from.x - origin.x),
    ty: to.y - origin.y - s * (from.y - origin.y),
  };
}

/** Keeps the scale within the zoom bounds; the shift stays. */
export function limitScale(
  transform: MapTransform,
  zoom: number,
  minZoom = MIN_ZOOM,
  maxZoom = MAX_ZOOM,
): MapTransform {
  if (!(transform.s > 0 && Number.isFinite(transform.s))) return IDENTITY;
  return { ...transform, s: clamp(transform.s, 2 ** (minZoom - zoom), 2 ** (maxZoom - zoom)) };
}

/** The view that shows, undisplaced, what the displaced one shows now. */
export function commitView(
  view: MapViewport,
  transform: MapTransform,
  minZoom = MIN_ZOOM,
  maxZoom = MAX_ZOOM,
): MapViewport {
  const { tx, ty, s } = limitScale(transform, view.zoom, minZoom, maxZoom);
  const { x, y } = mapPoint(view.center.latitude, view.center.longitude, view.zoom);
  return {
    center: mapCoordinate(x - tx / s, y - ty / s, view.zoom),
    zoom: clamp(view.zoom + Math.log2(s), minZoom, maxZoom),
  };
}
