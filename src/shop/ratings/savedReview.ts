import { hexadecimal } from '#/core/kept/hexadecimal';
import { inOrder } from '#/core/kept/inOrder';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { type ReviewCommand, type ReviewTarget, validCommand } from './review';

/** A review kept on the phone from before its first sending until its receipt is there. */
export type SavedReview = {
  origin: string;
  actorId: string;
  storeId: string;
  orderId: string | null;
  command: ReviewCommand;
};

const storage = inOrder();

function savedReviewKey({ origin, actorId, storeId, orderId = 'none' }: ReviewTarget): string {
  const spelled = [origin, actorId, storeId, orderId].map((id) => hexadecimal(id.split(''), 4));
  return `zefo.review.${spelled.join('.')}`;
}

/** The review that still waits for its receipt. Fails when what is kept can't be read; it is never touched. */
export async function readReview(target: ReviewTarget): Promise<SavedReview | undefined> {
  const stored = await storage(() => getItem(savedReviewKey(target)));
  if (stored === null) return undefined;
  const saved = JSON.parse(stored) as Partial<SavedReview> | null;
  const isOfTarget =
    saved?.origin === target.origin &&
    saved.actorId === target.actorId &&
    saved.storeId === target.storeId &&
    saved.orderId === (target.orderId ?? null);
  if (!isOfTarget || !validCommand(saved.command, target)) throw new Error('INVALID_SAVED_REVIEW');
  return saved as SavedReview;
}

export async function keepReview(target: ReviewTarget, command: ReviewCommand): Promise<SavedReview> {
  const { origin, actorId, storeId, orderId = null } = target;
  const saved = { origin, actorId, storeId, orderId, command };
  await storage(() => setItem(savedReviewKey(target), JSON.stringify(saved)));
  return saved;
}

export function forgetReview(target: ReviewTarget): Promise<void> {
  return storage(() => deleteItem(savedReviewKey(target)));
}
