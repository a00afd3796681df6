import { forgetChats } from '#/chat/forgetChats';
import { inOrder } from '#/core/kept/inOrder';
import { personalCommandKeys } from '#/core/kept/personalCommands';
import type { GetToken } from '#/core/requests/exchange';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { readPersonalProfile } from '#/member/accountViews';
import { readNetworkSection } from '#/member/sections';
import { linkStore } from '#/network/referral/trackedLinks';
import { linkedKey } from '#/onboarding/useFirstRun';
import { deleteItem } from '#/platform/secureStorage';
import { cartKey } from '#/shop/cart/cartDraft';
import { addressBookKey } from '#/shop/checkout/addressBook';
import { readOrders } from '#/shop/orders/orderReader';
import type { RatingTarget } from '#/shop/ratings/rating';
import { ratingKey } from '#/shop/ratings/savedRating';
import { lastBalanceKey } from '#/wallet/balance/lastBalance';
import { pendingTransferKey } from '#/wallet/transfers/pendingTransfer';
import { serviceDraftKey } from '../imported/supportDraft';

/**
 * By whose names the phone keeps what a person writes; only their account can tell them all. Each is there once it was
 * read, and undefined if it could not be: what is slow holds up no other.
 */
export type Traces = {
  account: Promise<{ accountId: string; memberId: string | null } | undefined>;
  conversationIds: Promise<string[] | undefined>;
  /** What they may have rated: stores, and their orders there. */
  rated: Promise<Pick<RatingTarget, 'storeId' | 'orderId'>[] | undefined>;
};

/** Waits for all of them, and tells whether each could be read. */
export const areKnown = async (traces: Traces) => (await Promise.all(Object.values(traces))).every(Boolean);

/** What can't be read now stays as it was found `before`: an erased account tells nothing any more. */
export function findTraces(origin: string, getToken: GetToken, signal: AbortSignal, before?: Traces): Traces {
  const account = readPersonalProfile(origin, getToken, signal);
  const ask = (body: ShopRequestBody, actorId?: string) =>
    shopRequest(origin, getToken, body, actorId, signal);
  return {
    account: account.catch(() => before?.account),
    conversationIds: readNetworkSection(origin, getToken, 'chat', signal).then(
      ({ items }) => items.map(({ id }) => id),
      () => before?.conversationIds,
    ),
    rated: account
      .then(({ accountId }) => readOrders(ask, accountId))
      .then(
        (orders) => orders.flatMap(({ id: orderId, storeId }) => [{ storeId }, { storeId, orderId }]),
        () => before?.rated,
      ),
  };
}

/**
 * Deletes what an erased account has on this phone: addresses, the cart, drafts, and whatever waits to be sent. The
 * keystore tells nobody what lies in it, so nothing would find it later. What the phone doesn't delete stays.
 */
export async function eraseTraces(origin: string, { subject }: GetToken, traces?: Traces): Promise<void> {
  if (subject) await erase([addressBookKey(origin, subject), cartKey(subject), linkedKey(origin, subject)]);
  const account = await traces?.account;
  if (!traces || !account) return;
  const { accountId, memberId } = account;
  await erase([serviceDraftKey(origin, accountId, 'support'), ...personalCommandKeys(origin, accountId)]);
  if (memberId) {
    await erase([
      linkStore(origin, memberId).key,
      pendingTransferKey(origin, memberId),
      lastBalanceKey(memberId),
    ]);
    await forgetChats({ origin, actorId: accountId, memberId }, (await traces.conversationIds) ?? []);
  }
  const rated = (await traces.rated) ?? [];
  await erase(rated.map((target) => ratingKey({ ...target, origin, actorId: accountId })));
}

const erase = (keys: string[]) => Promise.allSettled(keys.map((key) => inOrder(key, () => deleteItem(key))));
