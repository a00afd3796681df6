import { ApiError } from '#/core/requests/apiError';
import { readPersonalProfile } from '#/member/accountViews';
import { PROFILE_INCOMPLETE, profileGate } from '#/onboarding/profileGate';
import { cartPrice } from '../cart/cartPrice';
import { showFailure } from '../panel/failures';
import { isBusy, type Panel, type PanelState } from '../panel/panel';
import { insist } from '../service/outcome';
import {
  askQuote,
  hasSoundRewards,
  intentOf,
  isAsChosen,
  isDelivery,
  paymentMethod,
  previewOf,
  sentPhone,
} from './quote';

/** Whether this order may be paid by card when it is handed over. */
export function takesCard({ context, cart }: PanelState): boolean {
  if (!context?.posCollectionEnabled) return false;
  return (
    !isDelivery(cart) || (context.deliveryPosCollectionEnabled && context.onlineStores.includes(cart.storeId))
  );
}

/** Shows the order as it will be sent, once the shop has quoted exactly what the phone worked out. */
export async function prepareReview(panel: Panel): Promise<void> {
  const { now } = panel;
  const goodsMinor = cartPrice(now)?.whole?.totalMinor;
  if (isBusy(now) || !goodsMinor || !now.context?.enabledStores.includes(now.cart.storeId)) return;

  const intent = intentOf(panel, now);
  panel.change({ working: true, error: '', notice: '' });
  try {
    sentPhone(panel);
    checkPayment(panel);
    insist(!(await lacksProfile(panel)), PROFILE_INCOMPLETE);
    const { actorId } = await panel.readContext();
    insist(actorId === now.context.actorId, 'SHOP_FORBIDDEN');
    const quote = await askQuote(panel, now.cart, actorId);
    if (panel.closed) return;

    insist(intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
    insist(hasSoundRewards(quote, quote.totalMinor), 'SERVICE_UNAVAILABLE');
    if (quote.totalMinor !== goodsMinor) {
      panel.host.reloadMenu();
      throw new Error('PRICE_CHANGED');
    }
    if (panel.mode !== 'phone') {
      const preview = previewOf(quote, now.cart, actorId);
      insist(isAsChosen(quote, now.cart), 'PRICE_CHANGED');
      panel.change({ quote: { loading: false, error: '', preview } });
    }
    const earnings = (panel.mode !== 'phone' && quote.earnings) || null;
    panel.change({ review: { intent, earnings }, reviewing: true });
  } catch (error) {
    showFailure(panel, error);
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

/** The hosted payment page wants to know whom it serves. */
async function lacksProfile(panel: Panel): Promise<boolean> {
  if (panel.mode === 'phone' || paymentMethod(panel.now.cart) !== 'online') return false;
  try {
    const { signal } = new AbortController();
    const { detailsState, details } = await readPersonalProfile(panel.origin, panel.getToken, signal);
    return detailsState === 'ready' && !profileGate(details?.fullName, details?.phone).complete;
  } catch (error) {
    // Its code would otherwise read as an expired sign-in, whatever went wrong.
    const isSignedOut = error instanceof ApiError && error.status === 401;
    throw isSignedOut ? error : new Error('SERVICE_UNAVAILABLE');
  }
}
