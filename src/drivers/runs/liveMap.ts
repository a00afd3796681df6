import type { MapMarker } from '#/ui/maps/Marker';
import type { MapPath } from '#/ui/maps/Route';
import { colours } from '#/ui/theme';
import {
  type DriverLiveTrack,
  type DriverLocationScope,
  type LiveDriver,
  liveDrivers,
  liveTracks,
} from '../driverPositions';
import type { Delivery } from './deliveries';

/** The map reads again so often, and its markers take as long to a new place. */
export const everyMs = 5_000;
const returnMs = 90 * 60_000;
const staleSeconds = 180;
const mostPoints = 150;

/** Where a store's drivers are, and which way they went. Without the ways that can't be read: the drivers count. */
export async function readOnTheRoad(scope: DriverLocationScope, merchantId: string) {
  const [drivers, trips] = await Promise.all([
    liveDrivers(scope, merchantId),
    liveTracks(scope, merchantId).catch(() => []),
  ]);
  return { drivers, trips };
}

/** The runs whose drivers are out: with an order, or on the way back from one. */
export function runsOnTheRoad(deliveries: readonly Delivery[], now: number): Delivery[] {
  return deliveries.filter(({ driver_user_id, state, delivered_at, return_closed_at }) => {
    if (!driver_user_id) return false;
    if (state === 'in_transit') return true;
    const isBack = !delivered_at || Boolean(return_closed_at);
    return state === 'delivered' && !isBack && now - Date.parse(delivered_at) < returnMs;
  });
}

export function markersOf(drivers: readonly LiveDriver[], followed: readonly string[]): MapMarker[] {
  return drivers.flatMap(({ userId, name, position }) => {
    if (!position || !followed.includes(userId)) return [];
    const { latitude, longitude, ageSeconds } = position;
    const isStale = ageSeconds > staleSeconds;
    return {
      id: userId,
      name: name || 'Driver',
      latitude,
      longitude,
      icon: 'Bike',
      size: 30,
      border: '#fff',
      borderWidth: 2,
      background: isStale ? '#7f8796' : colours.brand,
      dim: isStale,
      glideMs: everyMs,
    };
  });
}

export function pathsOf(trips: readonly DriverLiveTrack[]): MapPath[] {
  return trips.flatMap(({ deliveryId, points }) =>
    legs.flatMap(({ leg, color }) => {
      const way = thinned(points.filter((point) => point.leg === leg));
      return way.length < 2 ? [] : { id: `${deliveryId}:${leg}`, color, width: 4, points: way };
    }),
  );
}

const legs = [
  { leg: 'out', color: colours.brand },
  { leg: 'return', color: '#22d3ee' },
] as const;

/** Points of a long way at even steps, and always its last. */
function thinned<T>(points: readonly T[]): T[] {
  const step = Math.max(1, Math.ceil(points.length / mostPoints));
  return points.filter((_, place) => place % step === 0 || place === points.length - 1);
}
