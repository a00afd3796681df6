import { codeOf } from '#/core/requests/errorText';
import type { Cart } from '../cart/cart';
import { emptyCart, forgetOrder, type OrderSubmission, type PendingOrder } from '../cart/cartDraft';
import { cartPrice } from '../cart/cartPrice';
import { catalogSnapshot } from '../menu/referenceCatalogue';
import type { Loads } from '../orders/orderLoads';
import { showFailure } from '../panel/failures';
import { type Panel, storeOf } from '../panel/panel';
import { insist, leavesOutcomeOpen } from '../service/outcome';
import {
  type ShopContext,
  type ShopOrder,
  validCheckout,
  validEarnings,
  validOrder,
} from '../service/shopRecords';
import { ShopRequestError } from '../service/shopRequest';
import { pauseNotice, storePause } from '../service/storePause';
import {
  askQuote,
  checkoutChoice,
  intentOf,
  isAsChosen,
  isDelivery,
  paymentMethod,
  type ShopQuote,
  sentPhone,
} from './quote';

const slotRefusals = ['SLOT_FULL', 'INVALID_SLOT', 'SLOT_REQUIRED'];

/** With these the shop says for good that it didn't take an order. After any other failure it may have. */
const finalRefusals = [
  ...slotRefusals,
  'ONLINE_NOT_READY',
  'POS_NOT_READY',
  'POS_TAKEAWAY_ONLY',
  'INVALID_CUSTOMER_PHONE',
  'ORDER_CONTACT_NOT_READY',
  'INVALID_CHECKOUT',
  'TIP_LIMIT',
  'INSUFFICIENT_WALLET',
  'POINT_SPEND_LIMIT',
  'MINIMUM_SPEND_NOT_MET',
  'DELIVERY_QUOTE_EXPIRED',
  'MINIMUM_DELIVERY_ORDER',
  'DELIVERY_NOT_AVAILABLE',
  'SHOP_CLOSED',
  'INVALID_CART',
  'INVALID_OPTIONS',
  'PRICE_CHANGED',
  'REWARD_CHANGED',
  'PRODUCT_UNAVAILABLE',
];

/**
 * Sends the order under review, or once more the one whose answer never came. Its body is on the phone
 * before it leaves, and stays there until the shop has answered it: so it is never lost, and sent again it
 * is known by its key and never doubled.
 */
export async function submitOrder(panel: Panel, loads: Loads, cart: Cart): Promise<ShopOrder | undefined> {
  const { now } = panel;
  if (now.working || !now.restored) return;
  const pause = pauseInTheWay(panel);
  if (pause) return void panel.change({ error: pause });

  loads.cancel();
  panel.change({ working: true, error: '', notice: '' });
  try {
    const context = await panel.readContext();
    if (!panel.closed) panel.know(context);
    const pending =
      panel.now.cart.pending ?? (await prepareOrder(panel, cart, context, now.context?.actorId));
    insist(pending.actorId === context.actorId, 'SHOP_FORBIDDEN');
    const order = await send(panel, cart, pending);
    await forgetOrder(cart.key, pending.body);
    showCreated(panel, order);
    return order;
  } catch (error) {
    if (finalRefusals.includes(codeOf(error))) backToCart(panel, cart, codeOf(error));
    showFailure(panel, error);
  } finally {
    panel.change({ working: false });
  }
}

function pauseInTheWay({ now, host }: Panel): string | null {
  const pause = storePause(storeOf(now, now.cart.storeId));
  if (!pause.orders && !(pause.delivery && isDelivery(now.cart))) return null;
  return pauseNotice(pause, Date.now(), host.t);
}

/** Checks the reviewed cart against a fresh quote and puts the order on the phone, ready to be sent. */
async function prepareOrder(
  panel: Panel,
  cart: Cart,
  { actorId, requestKey }: ShopContext,
  heldActor?: string,
): Promise<PendingOrder> {
  const { review, cart: draft } = panel.now;
  insist(review?.intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
  insist(actorId !== '' && actorId === heldActor, 'SHOP_FORBIDDEN');
  // Without a key of its own an order sent twice would be two orders.
  insist(requestKey !== '', 'SERVICE_UNAVAILABLE');
  const quote = await askQuote(panel, draft, actorId);
  checkQuote(panel, quote);
  // Nothing may wait between this and the order's place in the cart, which closes the cart for changes.
  insist(!panel.closed && review.intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
  const pending = { actorId, body: orderBody(panel, quote, requestKey) };
  try {
    await cart.put({ ...draft, pending });
  } catch (error) {
    cart.putAnyhow(draft);
    throw error;
  }
  return pending;
}

function checkQuote(panel: Panel, quote: ShopQuote) {
  const { totalMinor, earnings } = quote;
  insist(Number.isSafeInteger(totalMinor) && Number(totalMinor) > 0, 'RESULT_UNKNOWN');
  if (totalMinor !== cartPrice(panel.now)?.whole?.totalMinor) {
    panel.host.reloadMenu();
    throw new Error('PRICE_CHANGED');
  }
  const isCustomer = panel.mode !== 'phone';
  insist(!isCustomer || isAsChosen(quote, panel.now.cart), 'PRICE_CHANGED');
  insist(!earnings || validEarnings(earnings), 'SERVICE_UNAVAILABLE');
  const promised = panel.now.review?.earnings?.totalCustomerPoints;
  insist(!isCustomer || earnings?.totalCustomerPoints === promised, 'REWARD_CHANGED');
}

function orderBody(panel: Panel, quote: ShopQuote, requestKey: string): OrderSubmission {
  const { cart, review } = panel.now;
  const { storeId, lines, notes, delivery, pickupAt } = cart;
  const customerPhone = sentPhone(panel);
  const isPhoneOrder = panel.mode === 'phone';
  const deliveryQuote = isDelivery(cart) ? delivery?.quote : undefined;
  const points = review?.earnings?.totalCustomerPoints;
  return {
    action: isPhoneOrder ? 'phoneOrder' : 'create',
    ...(isPhoneOrder && { customerMemberId: panel.phoneCustomer?.memberId }),
    storeId,
    lines,
    notes,
    ...(customerPhone && { customerPhone }),
    ...(!isPhoneOrder && { checkout: checkoutChoice(cart) }),
    expectedTotalMinor:
      validCheckout(quote.checkout) && !isPhoneOrder
        ? quote.checkout.grossMinor
        : Number(quote.totalMinor) + (deliveryQuote?.feeMinor ?? 0),
    catalogVersion: catalogSnapshot.version,
    requestKey,
    fulfilment: delivery?.fulfilment ?? 'takeaway',
    ...(deliveryQuote && { deliveryQuoteId: deliveryQuote.id }),
    paymentMethod: paymentMethod(cart),
    ...(points !== undefined && { expectedCustomerPoints: points }),
    ...(pickupAt && { pickupAt }),
  };
}

async function send(panel: Panel, cart: Cart, { actorId, body }: PendingOrder): Promise<ShopOrder> {
  try {
    const reply = await panel.ask(body, actorId);
    const order = (reply as { order?: unknown } | null)?.order;
    insist(validOrder(order), 'RESULT_UNKNOWN');
    return order;
  } catch (error) {
    // Only the shop's answer to the order itself ends it: another request's refusal says nothing about it.
    if (error instanceof ShopRequestError && finalRefusals.includes(error.message) && !panel.closed) {
      cart.putAnyhow({ ...panel.now.cart, pending: undefined });
    }
    throw leavesOutcomeOpen(error) ? new Error('RESULT_UNKNOWN') : error;
  }
}

function backToCart(panel: Panel, cart: Cart, code: string) {
  if (panel.closed || panel.now.cart.pending) return;
  if (slotRefusals.includes(code)) cart.edit({ pickupAt: null });
  panel.change({ reviewing: false });
}

function showCreated(panel: Panel, order: ShopOrder) {
  panel.change({ cart: emptyCart, sheetOpen: false, reviewing: false, review: undefined });
  if (panel.mode === 'phone') return;
  panel.change({ page: 'orders', view: 'active', orders: [order], areOrdersKnown: true, created: order });
}
