/*
 * Reads which stores an administrator may edit and narrows them down for a search. readAdminStores
 * asks for the person first and then for the stores, whose entries parseAdminStores checks one by
 * one. filterStores works on that result without another request.
 */
import { folded } from '#/core/formats/folded';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

export type AdminStore = {
  storeId: string;
  name: string;
  city: string;
  /** Has a place on the map. */
  located: boolean;
};

/**
 * Keeps what can be used instead of failing as a whole. An entry without a store id or a textual
 * name is dropped; a city of 7 becomes an empty string, and `located` is true for the boolean
 * alone, not for 'true'.
 */
export function parseAdminStores(reply: unknown): AdminStore[] {
  const stores = (reply as { stores?: unknown } | null)?.stores;
  if (!Array.isArray(stores)) return [];
  return stores.flatMap((entry) => {
    const { storeId, name, city, located } = (entry ?? {}) as Record<string, unknown>;
    if (typeof storeId !== 'string' || !storeId || typeof name !== 'string') return [];
    return [{ storeId, name, city: typeof city === 'string' ? city : '', located: located === true }];
  });
}

/** By name or town, whatever the accents. */
export function filterStores(
  stores: readonly AdminStore[],
  query: string,
  unlocatedOnly = false,
): AdminStore[] {
  // An empty search is contained in any text, so it lets all stores through, subject to
  // `unlocatedOnly`.
  const sought = folded(query.trim());
  return stores.filter(
    ({ name, city, located }) =>
      !(unlocatedOnly && located) && (folded(name).includes(sought) || folded(city).includes(sought)),
  );
}

/** The stores that an administrator may edit, and as whom. */
export async function readAdminStores(origin: string, getToken: GetToken) {
  // Must come first, because the second request is made with the actor id from this reply. If
  // either request fails, the caller gets the failure.
  const context = (await shopRequest(origin, getToken, { action: 'context' })) as {
    actorId?: unknown;
  } | null;
  const actorId = String(context?.actorId ?? '');
  const reply = await shopRequest(origin, getToken, { action: 'adminStores' }, actorId);
  return { actorId, stores: parseAdminStores(reply) };
}
