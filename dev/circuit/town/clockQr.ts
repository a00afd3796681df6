import { distanceKm } from '#/shop/directory/search';
import type { Circuit } from '../machine/call';
import { need } from '../machine/refusal';
import { sha256 } from './staff';
import { pizzeria, type Store } from './stores';

const turn = 20_000;
/** A code still counts for so many turns, so that its reader has time to confirm. */
const turnsValid = 6;

/** The code that a store shows its staff for clocking. It changes all the time. */
export function clockQr({ id }: Store, now: number): { storeQr: string; storeQrExpiresAt: string } {
  const shown = Math.floor(now / turn);
  const content = { type: 'employee_clock', punto_vendita_id: id, code: codeAt(id, shown) };
  return {
    storeQr: JSON.stringify(content),
    storeQrExpiresAt: new Date((shown + turnsValid) * turn).toISOString(),
  };
}

export function isShownNow(storeId: string, code: string, now: number): boolean {
  const shown = Math.floor(now / turn);
  return Array.from({ length: turnsValid }, (_, ago) => codeAt(storeId, shown - ago)).includes(code);
}

function codeAt(storeId: string, shown: number): string {
  return sha256(['clock', storeId, shown]).slice(0, 12);
}

type Place = { latitude: number; longitude: number };

/** Whether somebody must stand in the store to clock, and where that is. */
export type ClockFence = { enabled: boolean; radiusM: number; position: Place | null };

export function clockFenceOf({ id, latitude, longitude }: Store, circuit: Circuit): ClockFence {
  return circuit.state(`clock fence ${id}`, () => ({
    enabled: false,
    radiusM: 100,
    position: id === pizzeria.id ? { latitude, longitude } : null,
  }));
}

const worstAccuracy = 100;

export function needInside({ enabled, radiusM, position }: ClockFence, geo?: Place & { accuracy: number }) {
  if (!enabled || !position) return;
  need(geo, 'GEOFENCE_POSITION_REQUIRED');
  need(geo.accuracy <= worstAccuracy, 'GEOFENCE_LOW_ACCURACY');
  need((distanceKm(geo, position) ?? 0) * 1000 <= radiusM, 'GEOFENCE_OUTSIDE');
}
