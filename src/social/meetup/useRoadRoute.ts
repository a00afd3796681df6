import { useReading } from '#/core/screen/useReading';
import type { Meetup } from '../meetups';
import { fetchRoute, type RoadRoute } from '../roadRoute';

/** Where the two of a meet-up under way are, once both are known. */
export function bothPoints(meetup: Meetup | null | undefined) {
  if (meetup?.status !== 'active' || !meetup.myPoint || !meetup.otherPoint) return null;
  return { mine: meetup.myPoint, other: meetup.otherPoint };
}

/** The way by road between the two; asked for again once one of them has moved about a hundred metres. */
export function useRoadRoute(points: ReturnType<typeof bothPoints>): RoadRoute | null {
  const corners = points
    ? [points.mine.latitude, points.mine.longitude, points.other.latitude, points.other.longitude]
    : [];
  const { value } = useReading<RoadRoute | null>({
    about: [points !== null],
    again: [corners.map((degrees) => degrees.toFixed(3)).join()],
    read: points ? (signal) => fetchRoute(points.mine, points.other, signal) : undefined,
  });
  return (points && value) ?? null;
}
