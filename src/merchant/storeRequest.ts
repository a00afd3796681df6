import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

/** A store as the shop service knows it, and who acts for it. */
export type StoreAccess = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/** Asks the shop service for something about the store, or to change it. */
export function storeRequest(
  { origin, getToken, actorId, storeId }: StoreAccess,
  action: string,
  fields: Record<string, unknown> = {},
  signal?: AbortSignal,
  timeoutMs?: number,
): Promise<unknown> {
  return shopRequest(origin, getToken, { action, storeId, ...fields }, actorId, signal, timeoutMs);
}
