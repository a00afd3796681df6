import { codeOf } from '#/core/requests/errorText';
import type { Panel, PanelState } from '../panel/panel';
import { type CheckoutQuote, validCheckout } from '../service/checkoutMoney';
import { orderPhone } from '../service/orderPhone';
import {
  type CartProgressRecord,
  type OrderEarnings,
  validCartProgress,
  validEarnings,
} from '../service/orderPoints';
import type { CheckoutRequest } from '../service/rules';
import type { CartDraft, PaymentMethod } from './cartDraft';

/** What the shop says about a cart while it is being filled. */
export type QuotePreview = {
  /** What of the cart decides which points and tip may be chosen. */
  basis: string;
  actorId: string;
  storeId: string;
  value: CheckoutQuote;
  progress: CartProgressRecord | null;
  earnings: OrderEarnings | null;
};

/** A reply to "quote", unchecked: each caller looks at what it needs of it. */
export type ShopQuote = {
  totalMinor?: unknown;
  checkout?: unknown;
  cartProgress?: CartProgressRecord | null;
  earnings?: OrderEarnings | null;
};

export const checkoutChoice = ({ checkout }: CartDraft): CheckoutRequest =>
  checkout ?? { pointsSpent: 0, tipMinor: 0 };

export const isDelivery = ({ delivery }: CartDraft) => delivery?.fulfilment === 'delivery';

export function paymentMethod({ pending, paymentMethod }: CartDraft): PaymentMethod {
  return pending?.body.paymentMethod ?? paymentMethod ?? 'cash';
}

/** The phone field as it shows: a store's order begins with the number that its customer gave. */
export function typedPhone(panel: Panel, { cart, context }: PanelState): string {
  if (cart.pending) return cart.pending.body.customerPhone ?? '';
  return cart.customerPhone ?? (context?.orderPhoneEnabled ? panel.phoneCustomer?.phone : '') ?? '';
}

export const deliveryFee = (cart: CartDraft): number | undefined =>
  isDelivery(cart) ? cart.delivery?.quote?.feeMinor : 0;

/** All that a person decided about an order, as one text. What was quoted holds for that very text only. */
export function intentOf(panel: Panel, state: PanelState): string {
  const { storeId, lines, notes, delivery, pickupAt, checkout } = state.cart;
  return JSON.stringify([
    storeId,
    lines,
    notes,
    delivery,
    pickupAt,
    checkout,
    typedPhone(panel, state),
    paymentMethod(state.cart),
  ]);
}

/**
 * The last word of the shop on this store's cart. It stays until the next one is there, so that nothing
 * vanishes and comes back at each change; what is ordered is quoted afresh in the review.
 */
export function lastPreview({ quote: { preview, error }, cart, context }: PanelState) {
  const isOurs = preview?.actorId === context?.actorId && preview?.storeId === cart.storeId;
  return isOurs && error === '' ? preview : undefined;
}

const basisOf = ({ storeId, lines, delivery }: CartDraft) => JSON.stringify([storeId, lines, delivery]);

/** What points and tip may be chosen. It holds while they change: nobody types a number between two quotes. */
export function currentLimits(state: PanelState) {
  const preview = lastPreview(state);
  return preview?.basis === basisOf(state.cart) ? preview.value : undefined;
}

export async function askQuote(
  panel: Panel,
  cart: CartDraft,
  actorId: string,
  signal?: AbortSignal,
): Promise<ShopQuote> {
  const { storeId, lines, delivery } = cart;
  const extras = panel.mode !== 'phone' && {
    checkout: checkoutChoice(cart),
    ...(isDelivery(cart) && { deliveryQuoteId: delivery?.quote?.id }),
  };
  const reply = await panel.ask({ action: 'quote', storeId, lines, ...extras }, actorId, signal);
  return (reply ?? {}) as ShopQuote;
}

/** Whether the rewards of a quote hold, and speak of goods of that worth. */
export function hasSoundRewards({ earnings, cartProgress }: ShopQuote, goodsMinor: unknown): boolean {
  return (
    (earnings === undefined || earnings === null || validEarnings(earnings)) &&
    (cartProgress === undefined || validCartProgress(cartProgress)) &&
    (!cartProgress || cartProgress.goodsMinor === goodsMinor)
  );
}

export function previewOf(quote: ShopQuote, cart: CartDraft, actorId: string): QuotePreview {
  const { checkout, cartProgress = null, earnings = null } = quote;
  if (!validCheckout(checkout) || !hasSoundRewards(quote, checkout.goodsMinor)) {
    throw new Error('SERVICE_UNAVAILABLE');
  }
  const { storeId } = cart;
  return { basis: basisOf(cart), actorId, storeId, value: checkout, progress: cartProgress, earnings };
}

/** Whether a quote was made with the points and the tip that the cart asks for. */
export function isAsChosen({ checkout }: ShopQuote, cart: CartDraft): boolean {
  const { pointsSpent, tipMinor } = checkoutChoice(cart);
  return validCheckout(checkout) && checkout.pointsSpent === pointsSpent && checkout.tipMinor === tipMinor;
}

/** With these the shop says that something in the cart is no longer on its menu as the phone has it. */
export const goodsRefusals = [
  'PRODUCT_UNAVAILABLE',
  'PROMOTION_UNAVAILABLE',
  'INVALID_OPTIONS',
  'INVALID_CART',
  'PRICE_CHANGED',
];

/** Reads the menu again after such a refusal: the lines that it was about are marked then. */
export async function followGoods(panel: Panel, refusal: unknown): Promise<void> {
  if (goodsRefusals.includes(codeOf(refusal))) await panel.host.reloadMenu();
}

/** The phone of an order, in the form in which it is sent. */
export const sentPhone = (panel: Panel) => orderPhone(typedPhone(panel, panel.now)) ?? undefined;
