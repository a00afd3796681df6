import { anyUuid, type Checked, flag, object, text, whole } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import type { Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import { leastPoints, mostPoints } from './quantity';

const pendingRequest = object({
  /** It may have reached the server. */
  uncertain: flag,
  actorId: text(),
  origin: text(),
  merchantId: anyUuid,
  points: whole(leastPoints, mostPoints),
  requestKey: anyUuid,
});

/** A manual request that the phone keeps until its outcome is known. */
export type PendingStockRequest = Checked<typeof pendingRequest>;

/** One for each account. What can't be read holds no key that could be sent again, so it goes. */
export function keptRequest(origin: string, actorId: string): Kept<PendingStockRequest> {
  return keptValue(`zefo.stock.${actorId}.${hexadecimal(origin)}`, {
    unreadable: 'goes',
    parse(stored) {
      const value: unknown = JSON.parse(stored);
      if (!pendingRequest(value) || value.actorId !== actorId || value.origin !== origin) {
        throw new Error('INVALID_SAVED_REQUEST');
      }
      return value;
    },
  });
}

/** The server's word that a request will never be: it was not registered. */
export const refusedForGood = [
  'MANUAL_STOCK_DISABLED',
  'STOCK_MERCHANT_UNAVAILABLE',
  'STOCK_POLICY_COUNTRY_UNSUPPORTED',
  'INVALID_STOCK_REQUEST',
  'INVALID_STOCK_POINTS',
  'INVALID_REQUEST',
  // Another phone has asked for something else under its key.
  'STOCK_REQUEST_CONFLICT',
];
