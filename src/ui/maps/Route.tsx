import { View } from 'react-native';
import { StyleSheet } from '../kit';
import type { MapProjection } from './GestureMap';
import { type Place, pathSegments } from './projection';

export type MapPath = { id: string; points: readonly Place[]; color: string; width?: number };

/** A route as straight bars. They keep their colour under both themes, as the tiles below them do. */
export function Route({ path, projection }: { path: MapPath; projection: MapProjection }) {
  const { id, points, color, width = 4 } = path;
  const drawn = points.map(({ latitude, longitude }) => projection.project(latitude, longitude));
  return (
    <>
      {pathSegments(drawn).map(({ x, y, length, angle }, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a segment is its place in the route
          key={`${id}:${index}`}
          style={[
            styles.bar,
            {
              backgroundColor: color,
              height: width,
              left: x - length / 2,
              top: y - width / 2,
              transform: [{ rotate: `${angle}rad` }],
              width: length,
            },
          ]}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { borderRadius: 2, pointerEvents: 'none', position: 'absolute' },
});
