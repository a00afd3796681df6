import { codeOf } from '#/core/requests/errorText';
import { isTurnedAway, mayBeDone } from '#/core/requests/mayBeDone';
import { ShopRequestError } from '#/core/requests/shopRequest';
import { PROFILE_INCOMPLETE } from '#/onboarding/profileGate';
import type { Cart } from '../cart/cart';
import { emptyCart, forgetOrder, type OrderSubmission, type PendingOrder } from '../cart/cartDraft';
import { unsentTitle } from '../cart/cartNotice';
import {
  askQuote,
  checkoutChoice,
  followGoods,
  goodsRefusals,
  intentOf,
  isAsChosen,
  isDelivery,
  paymentMethod,
  type ShopQuote,
  sentPhone,
} from '../cart/quote';
import type { Loads } from '../orders/orderLoads';
import { isFinished, stageFor } from '../orders/stages';
import { type Panel, storeOf } from '../panel/panel';
import { validCheckout } from '../service/checkoutMoney';
import { validEarnings } from '../service/orderPoints';
import { insist } from '../service/outcome';
import { catalogSnapshot } from '../service/referenceCatalogue';
import type { ShopContext } from '../service/shopContext';
import { orderOpen } from '../service/shopMessage';
import { type ShopOrder, validOrder } from '../service/shopOrder';
import { pauseNotice, storePause } from '../service/storePause';
import type { Review } from './orderReview';

const slotRefusals = ['SLOT_FULL', 'INVALID_SLOT', 'SLOT_REQUIRED'];

/**
 * With these the shop says for good that it didn't take an order. After any other failure it may have, or may
 * still take the very same.
 */
const finalRefusals = [
  ...slotRefusals,
  ...goodsRefusals,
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
  'REWARD_CHANGED',
  PROFILE_INCOMPLETE,
];

/**
 * Sends the order under review, or once more the one whose answer never came. Its body is on the phone
 * before it leaves, and stays there until the shop has answered it: so it is never lost, and sent again it
 * is known by its key and never doubled. It goes on though nobody looks at the panel any more.
 */
export async function submitOrder(panel: Panel, loads: Loads, cart: Cart): Promise<ShopOrder | undefined> {
  const { now } = panel;
  if (now.working || !now.restored) return;
  loads.cancel();
  panel.change({ working: true, error: '', notice: '' });
  try {
    // Should the app end before the order is ready to be sent, its customer is told when they are back.
    if (!now.cart.pending) await cart.put({ ...now.cart, confirmed: true });
    const context = await panel.readContext();
    panel.setContext(context);
    // Only now: the store may have begun its pause, or ended it early, since it was last asked.
    insist(!pauseInTheWay(panel), 'SHOP_PAUSED');
    const pending =
      panel.now.cart.pending ?? (await prepareOrder(panel, cart, context, now.context?.actorId));
    insist(pending.actorId === context.actorId, 'SHOP_FORBIDDEN');
    const wasOpen = now.cart.pending !== undefined && !now.cart.pending.refusal;
    const order = await send(panel, cart, pending, wasOpen);
    // Sent again, it would be known by its key.
    await forgetOrder(cart.key, pending.body).catch(() => {});
    showOrder(panel, order);
    return order;
  } catch (error) {
    await backToCart(panel, cart, error);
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
  const { review } = panel.now;
  insist(review?.intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
  insist(actorId !== '' && actorId === heldActor, 'SHOP_FORBIDDEN');
  // Without a key of its own an order sent twice would be two orders.
  insist(requestKey !== '', 'SERVICE_UNAVAILABLE');
  const quote = await askQuote(panel, panel.now.cart, actorId);
  checkQuote(panel, quote, review);
  // Nothing may wait between this and the order's place in the cart, which closes the cart for changes.
  insist(review.intent === intentOf(panel, panel.now), 'PRICE_CHANGED');
  const { confirmed: _, ...draft } = panel.now.cart;
  const pending = { actorId, body: orderBody(panel, quote, requestKey), price: review.price };
  try {
    await cart.put({ ...draft, pending });
  } catch (error) {
    cart.putAnyhow(draft);
    throw error;
  }
  return pending;
}

function checkQuote(panel: Panel, quote: ShopQuote, { price, earnings: promised }: Review) {
  const { totalMinor, earnings } = quote;
  insist(Number.isSafeInteger(totalMinor) && Number(totalMinor) > 0, 'RESULT_UNKNOWN');
  insist(totalMinor === price.totalMinor, 'PRICE_CHANGED');
  const isCustomer = panel.mode !== 'phone';
  insist(!isCustomer || isAsChosen(quote, panel.now.cart), 'PRICE_CHANGED');
  insist(!earnings || validEarnings(earnings), 'SERVICE_UNAVAILABLE');
  insist(!isCustomer || earnings?.totalCustomerPoints === promised?.totalCustomerPoints, 'REWARD_CHANGED');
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

async function send(panel: Panel, cart: Cart, pending: PendingOrder, wasOpen: boolean): Promise<ShopOrder> {
  try {
    const reply = await panel.ask(pending.body, pending.actorId);
    const order = (reply as { order?: unknown } | null)?.order;
    insist(validOrder(order), 'RESULT_UNKNOWN');
    return order;
  } catch (error) {
    // Only the shop's answer to the order itself ends it: another request's refusal says nothing about it.
    const code = error instanceof ShopRequestError ? error.message : undefined;
    const isOver = finalRefusals.includes(code ?? '');
    const isOpen = !isOver && mayBeDone(error);
    const isOfPerson = error instanceof ShopRequestError && isTurnedAway(error);
    const refusal = isOpen || (wasOpen && isOfPerson) ? undefined : code;
    cart.putAnyhow({ ...panel.now.cart, pending: isOver ? undefined : { ...pending, refusal } });
    throw isOpen ? new Error('RESULT_UNKNOWN') : error;
  }
}

/** Nothing was ordered, or nobody knows: says so, and opens the cart again unless the same order may be sent again. */
async function backToCart(panel: Panel, cart: Cart, error: unknown) {
  const { pending } = panel.now.cart;
  const code = codeOf(error);
  if (!pending && finalRefusals.includes(code)) panel.change({ reviewing: false });
  if (!pending && slotRefusals.includes(code)) cart.putAnyhow({ ...panel.now.cart, pickupAt: null });
  const pause = code === 'SHOP_PAUSED' ? pauseInTheWay(panel) : null;
  // An order that was sent before may have arrived, whatever became of this try.
  const open = code === 'RESULT_UNKNOWN' ? orderOpen : panel.messageOf(error, orderOpen);
  const text = pause ?? (pending && !pending.refusal ? open : undefined);
  const isTold = panel.reportFailure(error, text, unsentTitle(panel.now.cart));
  const { confirmed, ...cartAsTold } = panel.now.cart;
  if (isTold && confirmed) cart.putAnyhow(cartAsTold);
  await followGoods(panel, error);
}

/** Announces a new order. One that was sent before may have come a long way meanwhile: it says where it is. */
function showOrder(panel: Panel, order: ShopOrder) {
  const isNew = order.status === 'received';
  panel.change({ cart: emptyCart, sheetOpen: false, reviewing: false, review: undefined });
  if (panel.mode !== 'phone') {
    panel.change({
      page: 'orders',
      view: isFinished(order) ? 'history' : 'active',
      period: 'all',
      orders: [order],
      areOrdersKnown: false,
      created: isNew ? order : undefined,
    });
  }
  const { message } = stageFor(order);
  if (order.status === 'cancelled') panel.reportError(message);
  else if (!isNew) panel.showToast({ notice: message });
}
