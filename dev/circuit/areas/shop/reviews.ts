/*
 * Takes ratings for a shop from customers who hold a paid order there, and credits points for
 * them. Both entry points lean on paidOrderFor: reviewAvailability turns its refusal into a
 * reason, while submitReview lets the refusal out. Written reviews sit in the circuit's state
 * under one key, and submitReview searches that list twice, by request key and then by subject,
 * before it records anything.
 */
import type { Circuit } from '../../machine/call';
import { type Command, spendKey } from '../../machine/commandArea';
import { need, Refusal } from '../../machine/refusal';
import { bookEntry } from '../../town/ledger';
import { memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { isPaid } from './order';
import { ordersOf } from './orders';
import { type Shop, shopOf } from './shops';

type Subject = { storeId: string; orderId?: string };
type Review = Subject & { requestKey: string; rating: number; comment: string; assetIds: string[] };
type Written = { userId: string; command: Review; receipt: ReturnType<typeof receiptFor> };

export const reviewsOf = (circuit: Circuit) => circuit.state('reviews', () => [] as Written[]);

/**
 * The order is compared strictly, so a review sent without an orderId matches only one that was
 * also sent without it.
 */
function earlier({ userId }: Person, { storeId, orderId }: Subject, circuit: Circuit): Written | undefined {
  return reviewsOf(circuit).find(
    (review) =>
      review.userId === userId && review.command.storeId === storeId && review.command.orderId === orderId,
  );
}

export function reviewAvailability({ person, body: subject, circuit }: Command<Subject>) {
  try {
    paidOrderFor(person, subject, circuit);
    return { enabled: true, reason: null, receipt: earlier(person, subject, circuit)?.receipt };
  } catch (refusal) {
    // Only a Refusal becomes an answer; other errors go on to the caller.
    if (refusal instanceof Refusal) return { enabled: false, reason: refusal.message };
    throw refusal;
  }
}

/** Whoever reviews has bought there, and paid. */
function paidOrderFor(person: Person, { storeId, orderId }: Subject, circuit: Circuit) {
  const shop = shopOf(circuit, storeId);
  need(shop.enabled, 'REVIEW_STORE_UNAVAILABLE');
  // Without an orderId the first paid order of this member in the shop is enough.
  const order = ordersOf(circuit).find(
    (one) =>
      one.memberId === person.memberId &&
      one.storeId === storeId &&
      (orderId === undefined || one.id === orderId) &&
      isPaid(one),
  );
  need(order, 'REVIEW_PAID_ORDER_REQUIRED');
  return { shop, order };
}

/** Records a review once and pays for it once; whoever asks again gets the same receipt. */
export function submitReview({ person, body: command, circuit }: Command<Review>) {
  const { requestKey, rating, comment, storeId, orderId } = command;
  // Strict comparison leaves out 4.5 and '5'; a comment of exactly 2,000 characters still passes.
  const isSound = [1, 2, 3, 4, 5].includes(rating) && typeof comment === 'string' && comment.length <= 2_000;
  need(isSound, 'INVALID_REVIEW_COMMAND');
  const sent = reviewsOf(circuit).find(
    (review) => review.userId === person.userId && review.command.requestKey === requestKey,
  );
  // A known key is settled before the order is looked up, so a repeat gets its receipt without a
  // new check of shop or payment.
  if (sent) {
    need(sent.command.storeId === storeId && sent.command.orderId === orderId, 'REVIEW_BINDING_CONFLICT');
    // Compares the serialised text, so the same fields in another order count as a different
    // request.
    need(JSON.stringify(sent.command) === JSON.stringify(command), 'REVIEW_REQUEST_CONFLICT');
    return { replayed: true, receipt: sent.receipt };
  }
  const before = earlier(person, command, circuit);
  if (before) return { replayed: true, receipt: before.receipt };

  const { shop, order } = paidOrderFor(person, command, circuit);
  const receipt = receiptFor(person, shop, command, order.id, circuit.now());
  reviewsOf(circuit).push({ userId: person.userId, command, receipt });
  spendKey(circuit, requestKey);
  const member = memberOf(person, circuit);
  if (member) {
    // The amount is written again as '50' in receiptFor; change both together, or receipt and
    // ledger disagree.
    const reward = { kind: 'cashback', points: 50n, merchantName: shop.name, description: 'Recensione' };
    bookEntry(member, { direction: 'credit', ...reward }, circuit);
  }
  return { replayed: false, receipt };
}

function receiptFor(person: Person, shop: Shop, command: Review, paidOrderId: string, now: number) {
  return {
    id: crypto.randomUUID(),
    reviewId: crypto.randomUUID(),
    memberId: person.memberId,
    walletId: person.memberId,
    merchantId: shop.merchantId,
    historyProofId: crypto.randomUUID(),
    actorUserId: person.userId,
    storeId: shop.id,
    orderId: command.orderId ?? null,
    purchaseOrderId: paidOrderId,
    rating: command.rating,
    comment: command.comment,
    assetIds: [],
    basePoints: '50',
    campaignPolicyId: null,
    campaignBonusPoints: null,
    points: '50',
    eligibility: 'paid_order_required',
    rulesVersion: 'nubo-review-text-v1',
    paymentProof: { orderId: paidOrderId },
    createdAt: new Date(now).toISOString(),
  };
}
