import { type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { Animated, Easing, Pressable, StyleSheet } from '../kit';
import { ShellIcon } from '../ShellIcon';
import { Text } from './FixedText';
import type { Place, Point } from './projection';

export type MapMarker = Place & {
  id: string;
  /** What a screen reader calls it; its id unless told. */
  name?: string;
  /** The diameter. */
  size?: number;
  background?: string;
  border?: string;
  borderWidth?: number;
  dim?: boolean;
  /** A letter or an emoji at the centre. */
  glyph?: string;
  /** Or one of the app's own icons, which look alike on every phone. */
  icon?: string;
  /** How long the marker takes to move to new coordinates; without it, it jumps. */
  glideMs?: number;
};

type Props = { marker: MapMarker; at: Point; onPress?(id: string): void };

/** A disc with its middle on a point of the map. */
export function Marker({ marker, at, onPress }: Props) {
  const { from, layout } = useStand(marker, at);
  const reach = (marker.size ?? 36) / 2;
  const corner = { left: from.x - reach, top: from.y - reach };
  // Apart from its place, because a map that was moved draws hundreds of discs again with nothing new in them.
  const disc = <Disc marker={marker} onPress={onPress} />;
  if (!marker.glideMs) return <View style={[styles.placed, corner]}>{disc}</View>;
  return (
    <Gliding corner={corner} key={layout} ms={marker.glideMs} x={at.x - from.x} y={at.y - from.y}>
      {disc}
    </Gliding>
  );
}

function Disc({ marker, onPress }: Omit<Props, 'at'>) {
  const {
    id,
    name = id,
    size = 36,
    background = '#3b82f6',
    border = '#fff',
    borderWidth = 3,
    dim,
    glyph,
  } = marker;
  const look = {
    backgroundColor: background,
    borderColor: border,
    borderRadius: size / 2,
    borderWidth,
    height: size,
    opacity: dim ? 0.7 : 1,
    width: size,
  };
  return (
    <Pressable
      accessibilityLabel={name}
      accessibilityRole="button"
      onPress={() => onPress?.(id)}
      style={[styles.disc, look]}
    >
      {glyph ? <Text style={[styles.glyph, { fontSize: Math.round(size / 2) }]}>{glyph}</Text> : null}
      {marker.icon ? <ShellIcon color="#fff" name={marker.icon} size={Math.round(size * 0.6)} /> : null}
    </Pressable>
  );
}

type Stand = {
  at: Point;
  /** Where the marker was laid out last; what it has glided since comes on top. */
  from: Point;
  place: Place;
  glideMs: number;
  /** It has glided since it was laid out, even if back to where it began. */
  glided: boolean;
  /** Another one stands for a marker that is laid out anew. */
  layout: number;
};

/** New coordinates make a marker glide; a map that was moved or zoomed lays it out at its new point. */
function useStand({ latitude, longitude, glideMs = 0 }: MapMarker, at: Point): Stand {
  const place = { latitude, longitude };
  const [stand, setStand] = useState<Stand>({ at, from: at, place, glideMs, glided: false, layout: 0 });
  const stays = latitude === stand.place.latitude && longitude === stand.place.longitude;
  if (stays && same(at, stand.at) && glideMs === stand.glideMs) return stand;

  const glides = glideMs > 0 && !stays;
  const next = {
    at,
    from: glides ? stand.from : at,
    place,
    glideMs,
    glided: glides,
    layout: !glides && stand.glided ? stand.layout + 1 : stand.layout,
  };
  setStand(next);
  return next;
}

const same = (one: Point, other: Point) => one.x === other.x && one.y === other.y;

type GlidingProps = Point & { corner: { left: number; top: number }; ms: number; children: ReactNode };

/** Moves its content evenly to a distance from its corner. */
function Gliding({ corner, x, y, ms, children }: GlidingProps) {
  const [way] = useState(() => new Animated.ValueXY());
  const left = useRef(false);
  useEffect(() => {
    if (!left.current && x === 0 && y === 0) return;
    left.current = true;
    const glide = Animated.timing(way, {
      toValue: { x, y },
      duration: ms,
      easing: Easing.linear,
      useNativeDriver: true,
    });
    glide.start();
    return () => glide.stop();
  }, [way, x, y, ms]);
  return (
    <Animated.View style={[styles.placed, corner, { transform: way.getTranslateTransform() }]}>
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  disc: { alignItems: 'center', elevation: 4, justifyContent: 'center' },
  glyph: { color: '#fff', fontWeight: '700', textAlign: 'center' },
});
