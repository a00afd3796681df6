import { coordinates, object } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import type { Place } from '#/ui/maps/projection';

const placed = object(coordinates);

/** Where a store is, or null when the shop service doesn't tell; it never fails. */
export async function pvLocation(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
): Promise<Place | null> {
  try {
    const profile = await shopRequest(origin, getToken, { action: 'profile', storeId }, actorId);
    return placed(profile) ? { latitude: profile.latitude, longitude: profile.longitude } : null;
  } catch {
    return null;
  }
}
