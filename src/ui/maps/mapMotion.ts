import { clamp, MAX_ZOOM, type MapViewport, MIN_ZOOM, type Point } from './projection';
import { commitView, compose, IDENTITY, limitScale, type MapTransform, pinchDelta } from './transform';

type Frame = { width: number; height: number; minZoom: number; maxZoom: number };

/** The map as it is drawn, once it is. */
type Screen = {
  /** Moves the map as it is drawn. */
  displace(transform: MapTransform): void;
  /** Lays the map out for another view, undisplaced: both must reach the screen at once. */
  layOut(view: MapViewport, byUser: boolean): void;
  /** The user begins to move the map. */
  interact(): void;
  /** Tells where on the page the map's frame begins. */
  findCorner(found: (corner: Point) => void): void;
};

export type MapMotion = ReturnType<typeof mapMotion>;

const ZOOM_MS = 220;

/**
 * A map's place: the view it is laid out for, and the live transform that displaces it while fingers or an
 * animation move it. Moving changes the transform alone; a commit folds it into the view.
 */
export function mapMotion(initial: MapViewport) {
  let screen: Screen | undefined;
  let view = initial;
  let live = IDENTITY;
  let frame: Frame = { width: 320, height: 320, minZoom: MIN_ZOOM, maxZoom: MAX_ZOOM };
  let running = 0;

  const center = (): Point => ({ x: frame.width / 2, y: frame.height / 2 });

  function displace(transform: MapTransform) {
    live = transform;
    screen?.displace(transform);
  }

  /** What the animation displaced so far stays. */
  function stop() {
    cancelAnimationFrame(running);
  }

  function layOut(next: MapViewport, byUser: boolean) {
    stop();
    view = next;
    live = IDENTITY;
    screen?.layOut(next, byUser);
  }

  function commit() {
    if (live.s === 1 && live.tx === 0 && live.ty === 0) return;
    layOut(commitView(view, live, frame.minZoom, frame.maxZoom), true);
  }

  /** Moves towards a transform, ever slower, and commits there. */
  function glide(target: MapTransform, duration: number) {
    stop();
    const start = live;
    const began = performance.now();
    const step = () => {
      const progress = Math.min(1, (performance.now() - began) / duration);
      const eased = 1 - (1 - progress) ** 3;
      displace({
        tx: start.tx + (target.tx - start.tx) * eased,
        ty: start.ty + (target.ty - start.ty) * eased,
        s: start.s * (target.s / start.s) ** eased,
      });
      if (progress < 1) running = requestAnimationFrame(step);
      else commit();
    };
    running = requestAnimationFrame(step);
  }

  function limited(transform: MapTransform) {
    return limitScale(transform, view.zoom, frame.minZoom, frame.maxZoom);
  }

  return {
    center,
    stop,
    commit,
    glide,
    live: () => live,
    view: () => view,
    interact: () => screen?.interact(),
    findCorner: (found: (corner: Point) => void) => screen?.findCorner(found),
    /** Says what draws the map. */
    attach(drawn: Screen) {
      screen = drawn;
    },
    resize(next: Frame) {
      frame = next;
    },
    /** Shows a step of a gesture, taken from where the map stood when the step began. */
    follow(base: MapTransform, step: MapTransform) {
      displace(limited(compose(base, step)));
    },
    setView({ center: place, zoom }: MapViewport) {
      layOut({ center: place, zoom: clamp(zoom, frame.minZoom, frame.maxZoom) }, false);
    },
    zoomAbout(point: Point, factor: number) {
      screen?.interact();
      glide(limited(compose(live, pinchDelta(point, point, factor, center()))), ZOOM_MS);
    },
  };
}
