import { Text } from '#/ui/kit';
import { prose } from '#/ui/theme';
import { distanceLabel, distanceMeters } from '../distance';
import type { RoadRoute } from '../roadRoute';
import type { bothPoints } from './useRoadRoute';

type Props = { points: ReturnType<typeof bothPoints>; road: RoadRoute | null };

/** How far the two of a meet-up are from each other. */
export function DistanceLine({ points, road }: Props) {
  if (!points) {
    return <Text message="In attesa che entrambi condividano la posizione dal profilo…" style={prose} />;
  }
  return road ? (
    <Text
      message="Distanza su strada: {distance}"
      style={prose}
      values={{ distance: distanceLabel(road.meters) }}
    />
  ) : (
    <Text
      message="Distanza in linea d’aria: {distance}"
      style={prose}
      values={{ distance: distanceLabel(distanceMeters(points.mine, points.other)) }}
    />
  );
}
