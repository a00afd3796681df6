import { hexadecimal } from '#/core/kept/hexadecimal';
import { keptValue } from '#/core/kept/keptValue';
import { type RatingTarget, type ReviewCommand, validCommand } from './rating';

/** A rating kept on the phone from before its first sending until its receipt is there. */
export type SavedReview = {
  origin: string;
  actorId: string;
  storeId: string;
  orderId: string | null;
  command: ReviewCommand;
};

export function ratingKey({ origin, actorId, storeId, orderId = 'none' }: RatingTarget): string {
  const spelled = [origin, actorId, storeId, orderId].map((id) => hexadecimal(id.split(''), 4));
  return `zefo.review.${spelled.join('.')}`;
}

function kept(target: RatingTarget) {
  return keptValue(ratingKey(target), {
    parse: (text) => savedRating(JSON.parse(text), target),
    unreadable: 'stays',
  });
}

function savedRating(value: unknown, target: RatingTarget): SavedReview {
  const saved = value as Partial<SavedReview> | null;
  const isOfTarget =
    saved?.origin === target.origin &&
    saved.actorId === target.actorId &&
    saved.storeId === target.storeId &&
    saved.orderId === (target.orderId ?? null);
  if (!isOfTarget || !validCommand(saved.command, target)) throw new Error('INVALID_SAVED_REVIEW');
  return saved as SavedReview;
}

/** The rating that still waits for its receipt. Fails when what is kept can't be read; it is never touched. */
export async function readRating(target: RatingTarget): Promise<SavedReview | undefined> {
  return (await kept(target).read()) ?? undefined;
}

export async function keepRating(target: RatingTarget, command: ReviewCommand): Promise<SavedReview> {
  const { origin, actorId, storeId, orderId = null } = target;
  const saved = { origin, actorId, storeId, orderId, command };
  await kept(target).write(saved);
  return saved;
}

export function forgetRating(target: RatingTarget): Promise<void> {
  return kept(target).clear();
}
