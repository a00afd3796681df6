import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from '../kit';
import { Text } from './FixedText';
import { GestureMap, type MapHandle, type MapProjection } from './GestureMap';
import { MapCredit } from './MapCredit';
import { type MapMarker, Marker } from './Marker';
import { fitView, type Place, type Point } from './projection';
import { type MapPath, Route } from './Route';

export type { MapMarker } from './Marker';
export type { MapPath } from './Route';

type Props = {
  height?: number;
  /** The place and the zoom at creation and at every focus. */
  center: Place;
  zoom?: number;
  /** Later ones lie on top. */
  markers?: readonly MapMarker[];
  paths?: readonly MapPath[];
  onMarkerPress?(id: string): void;
  /** Given, the map fits its markers, and does so again whenever this changes: never because they moved. */
  fitKey?: string | number;
  /** Given, the map returns to `center` and `zoom` whenever this changes. */
  focusKey?: string | number;
  /** Draws a pin that stays at the centre. */
  crosshair?: boolean;
  /** The new centre, after the user moved or zoomed the map. */
  onMoveEnd?(center: Place): void;
  /** Content above the map that stays in its place. */
  children?: ReactNode;
};

/** A map of markers and routes. */
export function NativeMapView({
  height = 400,
  center,
  zoom = 13,
  markers = [],
  paths = [],
  onMarkerPress,
  fitKey,
  focusKey,
  crosshair,
  onMoveEnd,
  children,
}: Props) {
  const map = useRef<MapHandle>(null);
  const [laidOut, setLaidOut] = useState<number | null>(null);
  const width = laidOut ?? 320;
  const measured = laidOut !== null;

  const showMarkers = useEffectEvent(() => {
    const view = fitKey === undefined ? null : fitView(markers, width, height);
    if (view) map.current?.setView(view);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: these alone make the map fit its markers again
  useLayoutEffect(() => showMarkers(), [fitKey, height, measured]);

  const returnToCenter = useEffectEvent(() => {
    if (focusKey !== undefined) map.current?.setView({ center, zoom });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new centre alone does not move the map
  useLayoutEffect(() => returnToCenter(), [focusKey]);

  return (
    <GestureMap
      handleRef={map}
      height={height}
      initial={{ center, zoom }}
      onViewChange={(view, byUser) => byUser && onMoveEnd?.(view.center)}
      onWidth={setLaidOut}
      overlay={
        <>
          {crosshair ? (
            <View style={[styles.pin, { left: width / 2 - 12, top: height / 2 - 28 }]}>
              <Text allowFontScaling={false} style={styles.pinGlyph}>
                📍
              </Text>
            </View>
          ) : null}
          {children}
          <ZoomButtons onZoom={(levels) => map.current?.zoomBy(levels)} />
          <MapCredit />
        </>
      }
    >
      {(projection) => (
        <>
          {paths.map((path) => (
            <Route key={path.id} path={path} projection={projection} />
          ))}
          {markers.map((marker) => {
            const at = projection.project(marker.latitude, marker.longitude);
            if (!shows(at, marker.size ?? 36, projection)) return null;
            return <Marker at={at} key={marker.id} marker={marker} onPress={onMarkerPress} />;
          })}
        </>
      )}
    </GestureMap>
  );
}

/** Whether a point lies on the map, or no more than `reach` beyond its edges. */
export function shows({ x, y }: Point, reach: number, { width, height }: MapProjection): boolean {
  return x >= -reach && x <= width + reach && y >= -reach && y <= height + reach;
}

function ZoomButtons({ onZoom }: { onZoom(levels: number): void }) {
  return (
    <View style={styles.buttons}>
      <Pressable
        accessibilityLabel="Ingrandisci"
        accessibilityRole="button"
        onPress={() => onZoom(1)}
        style={styles.button}
      >
        <Text style={styles.sign}>+</Text>
      </Pressable>
      <Pressable
        accessibilityLabel="Riduci"
        accessibilityRole="button"
        onPress={() => onZoom(-1)}
        style={styles.button}
      >
        <Text style={styles.sign}>−</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  pin: { alignItems: 'center', height: 28, pointerEvents: 'none', position: 'absolute', width: 24 },
  pinGlyph: { fontSize: 24, lineHeight: 28 },
  // Written as rgba: the light theme then knows the ground as black and leaves the signs white.
  buttons: {
    backgroundColor: 'rgba(0, 0, 0, 0.667)',
    borderRadius: 8,
    position: 'absolute',
    right: 10,
    top: 10,
  },
  button: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  sign: { color: '#fff', fontSize: 22 },
});
