import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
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

/**
 * Why a change was not made. Without an answer nobody knows whether it was, unless the store was read again since and
 * shows that it wasn't.
 */
export function changeFailure(
  failure: unknown,
  texts: Record<string, string>,
  { wasLookedUp = false, otherwise = 'Salvataggio non riuscito. Riprova.' } = {},
): string {
  const isKnown = wasLookedUp || !mayBeDone(failure);
  return errorText(
    failure,
    texts,
    isKnown ? otherwise : 'Esito non ricevuto. Controlla i dati prima di riprovare.',
  );
}
