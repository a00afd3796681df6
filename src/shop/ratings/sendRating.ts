import { anyUuid, object, text } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import {
  answersRating,
  type RatingDraft,
  type RatingResult,
  type RatingTarget,
  validCommand,
  validDraft,
} from './rating';
import { forgetRating, keepRating, type SavedReview } from './savedRating';

type Sending = {
  target: RatingTarget;
  getToken: GetToken;
  /** Ends when the customer leaves: nothing further is done then. */
  signal: AbortSignal;
};

/** Sends one action to the shop. Whoever leaves before its answer doesn't learn the outcome. */
async function call(
  { target: { origin }, getToken, signal }: Sending,
  body: ShopRequestBody,
  actorId?: string,
): Promise<unknown> {
  try {
    return await shopRequest(origin, getToken, body, actorId, signal);
  } finally {
    goOn(signal);
  }
}

function goOn(signal: AbortSignal): void {
  if (signal.aborted) throw new Error('RESULT_UNKNOWN');
}

const context = object({ actorId: text(), requestKey: anyUuid });

/** Makes the command of a new rating, and keeps it before anything is sent. */
export async function prepareRating(sending: Sending, draft: RatingDraft): Promise<SavedReview> {
  const { target, signal } = sending;
  if (!validDraft(draft)) throw new Error('INVALID_REVIEW_COMMAND');
  const shop = await call(sending, { action: 'context' });
  if (!context(shop) || shop.actorId.toLowerCase() !== target.actorId) throw new Error('SHOP_FORBIDDEN');
  const { storeId, orderId } = target;
  const { rating, comment } = draft;
  const saved = await keepRating(target, {
    storeId,
    ...(orderId !== undefined && { orderId }),
    requestKey: shop.requestKey.toLowerCase(),
    rating,
    comment,
    assetIds: [],
  }).catch(() => {
    throw new Error('STORAGE_UNAVAILABLE');
  });
  goOn(signal);
  return saved;
}

/** Sends a kept rating as it is, the first time and every other; only its receipt ends it. */
export async function sendRating(sending: Sending, { command }: SavedReview): Promise<RatingResult> {
  const { target, signal } = sending;
  if (!validCommand(command, target)) throw new Error('INVALID_SAVED_REVIEW');
  const reply = await call(sending, { action: 'submitNativeReview', ...command }, target.actorId);
  if (!answersRating(reply, command, target)) throw new Error('RESULT_UNKNOWN');
  // Sent again, it would be known by its key.
  await forgetRating(target).catch(() => {});
  goOn(signal);
  return reply;
}
