import {
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { View as PlatformView, type StyleProp, type ViewStyle } from 'react-native';
import { mapFrameStyle, movingLayerStyle, onWheel } from '#/platform/mapFrame';
import { StyleSheet, View } from '../kit';
import { mapMotion } from './mapMotion';
import { mapTouches } from './mapTouches';
import { clamp, MAX_ZOOM, type MapViewport, MIN_ZOOM, type Point, project } from './projection';
import { Tiles } from './Tiles';
import { IDENTITY, type MapTransform, pinchDelta } from './transform';

export type MapView = MapViewport & { width: number };

/** What the caller's content in the moving layer is laid out with. */
export type MapProjection = {
  project(latitude: number, longitude: number): Point;
  zoom: number;
  width: number;
  height: number;
};

export type MapHandle = {
  setView(view: MapViewport): void;
  /** Zooms by some levels about the centre, as if the user had. */
  zoomBy(levels: number): void;
  getView(): MapView;
  /** Stops an animation where it is. */
  stop(): void;
};

type Props = {
  height: number;
  /** Read only when the map is created. */
  initial: MapViewport;
  minZoom?: number;
  maxZoom?: number;
  style?: StyleProp<ViewStyle>;
  /** `byUser` is false after a `setView`. */
  onViewChange?(view: MapView, byUser: boolean): void;
  onInteract?(): void;
  onWidth?(width: number): void;
  /** Content that moves with the map, above its tiles. */
  children?(projection: MapProjection): ReactNode;
  /** Content that stays in its place, above the map. */
  overlay?: ReactNode;
  /** The same below what moves with the map: no pin is hidden by it. */
  underlay?: ReactNode;
  handleRef?: Ref<MapHandle>;
};

type Shown = { view: MapViewport; changed: 'by user' | 'by caller' | null };

/**
 * A map of tiles that is moved by touch. While it moves, only the moving layer's transform changes; the tiles
 * and the caller's content are laid out once, when the gesture ends.
 */
export function GestureMap({
  height,
  initial,
  minZoom = MIN_ZOOM,
  maxZoom = MAX_ZOOM,
  style,
  onViewChange,
  onInteract,
  onWidth,
  children,
  overlay,
  underlay,
  handleRef,
}: Props) {
  const frame = useRef<PlatformView>(null);
  const ground = useRef<Displace>(null);
  const marks = useRef<Displace>(null);
  const [shown, setShown] = useState<Shown>({ view: initial, changed: null });
  const [width, setWidth] = useState(320);
  const { view } = shown;

  const [motion] = useState(() => mapMotion(initial));
  const [touches] = useState(() => mapTouches(motion));

  const interact = useEffectEvent(() => onInteract?.());
  useLayoutEffect(() => {
    function displace(transform: MapTransform) {
      ground.current?.(transform);
      marks.current?.(transform);
    }
    motion.attach({
      displace,
      // React draws both changes in one go, so the picture does not jump.
      layOut(next, byUser) {
        setShown({ view: next, changed: byUser ? 'by user' : 'by caller' });
        displace(IDENTITY);
      },
      interact: () => interact(),
      findCorner(found) {
        frame.current?.measure((_x, _y, _width, _height, x, y) => found({ x, y }));
      },
    });
  }, [motion]);

  useLayoutEffect(() => {
    motion.resize({ width, height, minZoom, maxZoom });
  }, [motion, width, height, minZoom, maxZoom]);

  useImperativeHandle(
    handleRef,
    () => ({
      setView: motion.setView,
      zoomBy: (levels) => motion.zoomAbout(motion.center(), 2 ** levels),
      getView: () => ({ ...motion.view(), width }),
      stop: motion.stop,
    }),
    [motion, width],
  );

  const tellChange = useEffectEvent(({ view: next, changed }: Shown) => {
    if (changed) onViewChange?.({ ...next, width }, changed === 'by user');
  });
  useLayoutEffect(() => tellChange(shown), [shown]);

  useEffect(() => motion.stop, [motion]);
  useEffect(
    () =>
      onWheel(frame.current, {
        turn(point, levels) {
          motion.stop();
          motion.follow(motion.live(), pinchDelta(point, point, 2 ** levels, motion.center()));
        },
        rest: motion.commit,
      }),
    [motion],
  );

  const projection: MapProjection = {
    project: (latitude, longitude) => project(view, width, height, latitude, longitude),
    zoom: view.zoom,
    width,
    height,
  };

  return (
    <View
      onLayout={({ nativeEvent }) => {
        const laidOut = clamp(nativeEvent.layout.width, 240, 900);
        setWidth(laidOut);
        onWidth?.(laidOut);
      }}
      style={[styles.frame, { height }, style]}
    >
      <PlatformView {...touches} ref={frame} style={[StyleSheet.absoluteFill, mapFrameStyle]}>
        <MovingLayer height={height} ref={ground} width={width}>
          <Tiles height={height} view={view} width={width} />
        </MovingLayer>
        {underlay}
        <MovingLayer height={height} ref={marks} width={width}>
          {children?.(projection)}
        </MovingLayer>
        {overlay}
      </PlatformView>
    </View>
  );
}

type Displace = (transform: MapTransform) => void;

type LayerProps = { width: number; height: number; children: ReactNode; ref: Ref<Displace> };

/**
 * Draws itself anew at every step of a gesture, its content never. The transform is state, not written past
 * React, because a marker that redraws itself in the meantime would bring the last rendered one back.
 */
function MovingLayer({ width, height, children, ref }: LayerProps) {
  const [{ tx, ty, s }, displace] = useState(IDENTITY);
  useImperativeHandle(ref, () => displace, []);
  const transform = [{ translateX: tx }, { translateY: ty }, { scale: s }];
  return (
    <PlatformView style={[styles.layer, movingLayerStyle, { width, height, transform }]}>
      {children}
    </PlatformView>
  );
}

const styles = StyleSheet.create({
  frame: { backgroundColor: '#1b2029', overflow: 'hidden' },
  layer: { left: 0, pointerEvents: 'box-none', position: 'absolute', top: 0 },
});
