import { ApiError } from '#/core/requests/apiError';
import { codeOf } from '#/core/requests/errorText';
import { cartPrice } from '../cart/cartPrice';
import {
  askQuote,
  followGoods,
  hasSoundRewards,
  intentOf,
  isAsChosen,
  isDelivery,
  paymentMethod,
  previewOf,
  type QuotePreview,
  sentPhone,
} from '../cart/quote';
import { isBusy, type Panel, type PanelState } from '../panel/panel';
import { type OrderGate, readOrderGate } from '../service/orderGate';
import { insist } from '../service/outcome';
import type { PricedCart } from '../service/pricing';
import type { ShopOrder } from '../service/shopOrder';
import { askAgain } from './useLiveQuote';

/** What a customer reviews before it is sent: the shop must still say the same then. */
export type Review = { intent: string; price: PricedCart; earnings: QuotePreview['earnings'] };

/** A cart on its way to becoming an order. */
export type CheckoutState = {
  quote: { loading: boolean; error: string; preview?: QuotePreview };
  quotesAsked: number;
  /** Whether the cart's store wants a pickup time, as far as it is known. */
  pickup?: { storeId: string; required: boolean };
  review?: Review;
  /** The sheet shows the review in place of the cart. */
  reviewing: boolean;
  /** The order that was made, until its customer has seen that. */
  created?: ShopOrder;
};

/** With these the shop says that it allows other points than it last said, which still shows. */
const limitRefusals = ['POINT_SPEND_LIMIT', 'MINIMUM_SPEND_NOT_MET', 'INSUFFICIENT_WALLET'];

/** Whether this order may be paid by card when it is handed over. */
export function takesCard({ context, cart }: PanelState): boolean {
  if (!context?.posCollectionEnabled) return false;
  return (
    !isDelivery(cart) || (context.deliveryPosCollectionEnabled && context.onlineStores.includes(cart.storeId))
  );
}

/** Shows the order as it will be sent, once the shop has quoted exactly what the phone worked out. */
export async function prepareReview(panel: Panel): Promise<void> {
  // What ended at midnight is marked now, if not before.
  panel.updateClock();
  const { now } = panel;
  const price = cartPrice(now)?.whole;
  if (isBusy(now) || !price?.totalMinor || !now.context?.enabledStores.includes(now.cart.storeId)) return;

  const intent = intentOf(panel, now);
  panel.change({ working: true, error: '', notice: '' });
  try {
    sentPhone(panel);
    checkPayment(panel);
    const [context, gate] = await Promise.all([panel.readContext(), gateOf(panel)]);
    if (gate !== 'open') return panel.isOnScreen ? panel.host.requireProfile(gate) : undefined;
    const { actorId } = context;
    insist(actorId === now.context.actorId, 'SHOP_FORBIDDEN');
    panel.setContext(context);
    const quote = await askQuote(panel, now.cart, actorId);

    insist(intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
    insist(hasSoundRewards(quote, quote.totalMinor), 'SERVICE_UNAVAILABLE');
    insist(quote.totalMinor === price.totalMinor, 'PRICE_CHANGED');
    if (panel.mode !== 'phone') {
      const preview = previewOf(quote, now.cart, actorId);
      insist(isAsChosen(quote, now.cart), 'PRICE_CHANGED');
      panel.change({ quote: { loading: false, error: '', preview } });
    }
    const earnings = (panel.mode !== 'phone' && quote.earnings) || null;
    panel.change({ review: { intent, price, earnings }, reviewing: true });
  } catch (error) {
    // Whoever has left was not going to order yet.
    if (panel.isOnScreen) panel.reportFailure(error);
    if (limitRefusals.includes(codeOf(error))) askAgain(panel);
    await followGoods(panel, error);
  } finally {
    panel.change({ working: false });
  }
}

function checkPayment(panel: Panel) {
  const { cart, context } = panel.now;
  const method = paymentMethod(cart);
  const isOnlineStore = context?.onlineStores.includes(cart.storeId) === true;
  insist(method !== 'online' || (panel.mode !== 'phone' && isOnlineStore), 'ONLINE_NOT_READY');
  insist(method !== 'pos' || takesCard(panel.now), 'POS_NOT_READY');
}

/**
 * Whoever can't order yet learns it here, before their order is made ready and the cart closes. Only the hosted
 * payment page has to know for certain whom it serves; for the others the shop says it in the end.
 */
async function gateOf(panel: Panel): Promise<OrderGate> {
  if (panel.mode === 'phone') return 'open';
  try {
    return await readOrderGate(panel.origin, panel.getToken);
  } catch (error) {
    if (paymentMethod(panel.now.cart) !== 'online') return 'open';
    // Its code would otherwise read as an expired sign-in, whatever went wrong.
    const isSignedOut = error instanceof ApiError && error.status === 401;
    throw isSignedOut ? error : new Error('SERVICE_UNAVAILABLE');
  }
}
