import type { MapMarker } from '#/ui/maps/Marker';
import type { Place } from '#/ui/maps/projection';
import type { DriverLiveTrack, DriverLocationScope, LiveDriver } from '../driverPositions';
import { readOnTheRoad } from '../runs/liveMap';
import { vehicleGlyph } from '../storeDrivers';

/** `seenAt` is the moment of the last position. */
export type DriverOnMap = LiveDriver & { seenAt?: number };

type OnMap = { drivers: DriverOnMap[]; trips: DriverLiveTrack[] };

export async function readDriversOnMap(scope: DriverLocationScope, merchantId: string): Promise<OnMap> {
  const { drivers, trips } = await readOnTheRoad(scope, merchantId);
  const now = Date.now();
  return {
    drivers: drivers.map((driver) => {
      const { position } = driver;
      return position ? { ...driver, seenAt: now - position.ageSeconds * 1000 } : driver;
    }),
    trips,
  };
}

type OwnStore = Place & { name: string };

export function driverMarkers(store: OwnStore | null, drivers: readonly DriverOnMap[]): MapMarker[] {
  const own = store && { ...store, id: 'pv', glyph: '📍', background: '#e21d41', size: 36 };
  const theirs = drivers.flatMap(({ userId, name, vehicleType, position }) =>
    position
      ? {
          id: userId,
          name: name || 'Driver',
          glyph: vehicleGlyph(vehicleType),
          latitude: position.latitude,
          longitude: position.longitude,
        }
      : [],
  );
  return own ? [own, ...theirs] : theirs;
}

const brussels = { latitude: 50.8503, longitude: 4.3517 };

export function centreOf(store: Place | null, drivers: readonly DriverOnMap[]): Place {
  return store ?? drivers.find(({ position }) => position)?.position ?? brussels;
}

/** How many minutes ago it was; a minute and a half still counts as now. */
export function minutesOld(seconds: number): number {
  return seconds < 90 ? 0 : Math.round(seconds / 60);
}
