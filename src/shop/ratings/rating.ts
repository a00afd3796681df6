import {
  also,
  anyUuid,
  type Check,
  type Checked,
  exactObject,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';

export const longestComment = 2_000;

const rating = whole(1, 5);
const comment = text(longestComment);
const noAssets = list(oneOf(), 0);

/**
 * What is rated, and by whom: a store, or one of the customer's orders there. The service calls a rating a review,
 * and so do its records here; elsewhere in the shop a review is the last look at an order before it is sent.
 */
export type RatingTarget = { origin: string; actorId: string; storeId: string; orderId?: string };

// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
const storeId = also(matching(/^[^\u0000-\u001f\u007f]{1,160}$/), (id) => id === id.trim());

export function validTarget(target: RatingTarget): boolean {
  const isOrderKnown = target.orderId === undefined || anyUuid(target.orderId);
  return anyUuid(target.actorId) && storeId(target.storeId) && isOrderKnown;
}

/** What the customer has written so far. */
const draft = object({ rating, comment });
export type RatingDraft = Checked<typeof draft>;
export const validDraft: Check<RatingDraft> = draft;

const storeCommand = { storeId: text(), requestKey: anyUuid, rating, comment, assetIds: noAssets };
const ratingOfStore = exactObject(storeCommand);
const ratingOfOrder = exactObject({ ...storeCommand, orderId: text() });

export type ReviewCommand = Checked<typeof ratingOfStore> & { orderId?: string };

export function validCommand(value: unknown, target: RatingTarget): value is ReviewCommand {
  const isCommand: Check<ReviewCommand> = target.orderId === undefined ? ratingOfStore : ratingOfOrder;
  return isCommand(value) && value.storeId === target.storeId && value.orderId === target.orderId;
}

/** From 1 to 38 digits. */
const points = matching(/^(0|[1-9]\d{0,37})$/);

/** Six digits of a second are more than a date can hold; up to the second it must be a real one. */
const instant = also(matching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{1,6}Z$/), (value) => {
  const toTheSecond = value.slice(0, 19);
  const time = Date.parse(`${toTheSecond}Z`);
  return !Number.isNaN(time) && new Date(time).toISOString().startsWith(toTheSecond);
});

const receipt = object({
  id: anyUuid,
  reviewId: anyUuid,
  memberId: anyUuid,
  walletId: anyUuid,
  merchantId: anyUuid,
  historyProofId: anyUuid,
  actorUserId: anyUuid,
  storeId: text(),
  orderId: nullable(anyUuid),
  purchaseOrderId: nullable(anyUuid),
  rating,
  comment,
  assetIds: noAssets,
  basePoints: oneOf('50'),
  campaignPolicyId: nullable(anyUuid),
  campaignBonusPoints: nullable(points),
  points,
  eligibility: oneOf('source_optional_order', 'paid_order_required'),
  rulesVersion: oneOf('nubo-review-text-v1'),
  paymentProof: object({}),
  createdAt: instant,
});

/** What the shop recorded of a rating, and the points that it paid for it. */
export type ReviewReceipt = Checked<typeof receipt>;

export function validReceipt(
  value: unknown,
  actorId: string,
  store: string,
  orderId?: string,
): value is ReviewReceipt {
  return (
    receipt(value) &&
    value.actorUserId.toLowerCase() === actorId.toLowerCase() &&
    value.storeId === store &&
    (orderId === undefined || value.orderId?.toLowerCase() === orderId.toLowerCase()) &&
    arePointsRight(value)
  );
}

/** A campaign pays more than the plain 50 points, or changes nothing. */
function arePointsRight({ campaignPolicyId, campaignBonusPoints, points: paid }: ReviewReceipt): boolean {
  if ((campaignPolicyId === null) !== (campaignBonusPoints === null)) return false;
  const bonus = BigInt(campaignBonusPoints ?? 0);
  return BigInt(paid) === (bonus > 50n ? bonus : 50n);
}

const answer = object({ replayed: flag, receipt });
export type RatingResult = Checked<typeof answer>;

/** Whether this answers the command. One that was recorded before may carry what was written then. */
export function answersRating(
  reply: unknown,
  command: ReviewCommand,
  { actorId, storeId: store, orderId }: RatingTarget,
): reply is RatingResult {
  if (!answer(reply) || !validReceipt(reply.receipt, actorId, store, orderId)) return false;
  const { replayed, receipt: recorded } = reply;
  return replayed || (recorded.rating === command.rating && recorded.comment === command.comment);
}

/** Whether a rating can be sent now, and if not, why. */
export type ReviewAvailability = {
  enabled: boolean;
  /** A code of the shop's, or `availabilityUnread`. */
  reason?: string | null;
  /** Of an earlier rating of the same; unchecked. */
  receipt?: unknown;
};

export const availabilityUnread =
  'Verifica delle recensioni non disponibile. Chiudi e riprova; eventuali invii salvati restano conservati.';
