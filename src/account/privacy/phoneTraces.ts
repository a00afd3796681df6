import { forgetChats } from '#/chat/forgetChats';
import { inOrder } from '#/core/kept/inOrder';
import { personalCommandKeys } from '#/core/kept/personalCommands';
import type { GetToken } from '#/core/requests/exchange';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { readPersonalProfile } from '#/member/accountViews';
import { readNetworkSection } from '#/member/sections';
import { linkStore } from '#/network/referral/trackedLinks';
import { deleteItem } from '#/platform/secureStorage';
import { cartKey } from '#/shop/cart/cartDraft';
import { addressBookKey } from '#/shop/checkout/addressBook';
import { readOrders } from '#/shop/orders/orderReader';
import type { RatingTarget } from '#/shop/ratings/rating';
import { ratingKey } from '#/shop/ratings/savedRating';
import { lastBalanceKey } from '#/wallet/balance/lastBalance';
import { pendingTransferKey } from '#/wallet/transfers/pendingTransfer';
import { serviceDraftKey } from '../imported/supportDraft';

/** By whose names the phone keeps what a person writes; only their account can tell them all. */
export type Traces = {
  accountId: string;
  memberId: string | null;
  conversationIds: string[];
  /** What they may have rated: stores, and their orders there. */
  rated: Pick<RatingTarget, 'storeId' | 'orderId'>[];
};

export async function findTraces(origin: string, getToken: GetToken, signal: AbortSignal): Promise<Traces> {
  const [{ accountId, memberId }, conversationIds] = await Promise.all([
    readPersonalProfile(origin, getToken, signal),
    readNetworkSection(origin, getToken, 'chat', signal).then(
      ({ items }) => items.map(({ id }) => id),
      () => [],
    ),
  ]);
  const ask = (body: ShopRequestBody, actorId?: string) =>
    shopRequest(origin, getToken, body, actorId, signal);
  const orders = await readOrders(ask, accountId).catch(() => []);
  const rated = orders.flatMap(({ id: orderId, storeId }) => [{ storeId }, { storeId, orderId }]);
  return { accountId, memberId, conversationIds, rated };
}

/**
 * Deletes what an erased account has on this phone: addresses, the cart, drafts, and whatever waits to be sent. The
 * keystore tells nobody what lies in it, so nothing would find it later. What the phone doesn't delete stays.
 */
export async function eraseTraces(origin: string, { subject }: GetToken, traces?: Traces): Promise<void> {
  const keys: string[] = [];
  if (subject) keys.push(addressBookKey(origin, subject), cartKey(subject));
  if (traces) {
    const { accountId, memberId, conversationIds, rated } = traces;
    keys.push(serviceDraftKey(origin, accountId, 'support'), ...personalCommandKeys(origin, accountId));
    keys.push(...rated.map((target) => ratingKey({ ...target, origin, actorId: accountId })));
    if (memberId) {
      keys.push(
        linkStore(origin, memberId).key,
        pendingTransferKey(origin, memberId),
        lastBalanceKey(memberId),
      );
      await forgetChats({ origin, actorId: accountId, memberId }, conversationIds);
    }
  }
  await Promise.allSettled(keys.map((key) => inOrder(key, () => deleteItem(key))));
}
