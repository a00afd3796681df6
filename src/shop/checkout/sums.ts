import type { CartDraft } from '../cart/cartDraft';
import { checkoutChoice, deliveryFee } from '../cart/quote';
import type { PricedCart } from '../service/pricing';

/** What a cart's total is made of, in cents. */
export type Sums = {
  /** The goods. */
  subtotal: number;
  delivery: number;
  /** Each point pays one cent. */
  pointsSpent: number;
  tip: number;
};

/** A store that orders for a customer spends none of the customer's points. */
export function sumsOf(mode: string, cart: CartDraft, { totalMinor }: PricedCart): Sums {
  const { pointsSpent, tipMinor } = mode === 'phone' ? { pointsSpent: 0, tipMinor: 0 } : checkoutChoice(cart);
  return { subtotal: totalMinor, delivery: deliveryFee(cart) ?? 0, pointsSpent, tip: tipMinor };
}

/** Dishes may have gone since the points were chosen: a cart never costs less than nothing. */
export const totalOf = ({ subtotal, delivery, pointsSpent, tip }: Sums) =>
  Math.max(0, subtotal + delivery - pointsSpent + tip);
