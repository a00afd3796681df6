import { anyUuid, type Check } from '#/core/checks/check';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { viewText } from '#/core/requests/viewRequest';
import { type MemberView, memberView, type WalletPage, walletPage } from './memberFormat';
import { type NetworkCounts, type NetworkDashboard, networkCounts, networkDashboard } from './networkFormat';

type MemberViews = {
  me: MemberView;
  wallet: WalletPage;
  'network-dashboard': NetworkDashboard;
  network: NetworkCounts;
};

const formats: { [V in keyof MemberViews]: Check<MemberViews[V]> } = {
  me: memberView,
  wallet: walletPage,
  'network-dashboard': networkDashboard,
  network: networkCounts,
};

/** Gives the reply itself when every rule of its view holds; else it is refused whole. */
export function validateData<V extends keyof MemberViews>(view: V, body: unknown): MemberViews[V] {
  const accepts: Check<MemberViews[V]> | undefined = Object.hasOwn(formats, view) ? formats[view] : undefined;
  if (!accepts?.(body)) throw new ApiError(502);
  return body;
}

/**
 * Reads a member view. `beforeId` continues the wallet's movements or the network's personal list,
 * `commissionBeforeId` the network's commissions; `orderId` asks for one order's movements only.
 */
export async function readMember<V extends keyof MemberViews>(
  origin: string,
  view: V,
  getToken: GetToken,
  signal: AbortSignal,
  beforeId?: string | null,
  request?: HttpClient,
  commissionBeforeId?: string,
  presentation = false,
  orderId?: string,
): Promise<MemberViews[V]> {
  const isWallet = view === 'wallet';
  const isNetwork = view === 'network-dashboard';
  const sound =
    (orderId === undefined || (isWallet && anyUuid(orderId))) &&
    (commissionBeforeId === undefined || (isNetwork && anyUuid(commissionBeforeId))) &&
    (!beforeId || ((isWallet || isNetwork) && anyUuid(beforeId))) &&
    (!presentation || isNetwork);
  if (!sound) throw new ApiError(400);

  const parameters = {
    orderId,
    view: presentation ? 'presentation' : undefined,
    beforeId: beforeId || undefined,
    commissionBeforeId,
  };
  const text = await viewText({ origin, path: view, parameters, getToken, signal, request });
  const data = validateData(view, JSON.parse(text));
  if (orderId !== undefined && !(data as WalletPage).items.every((item) => item.orderId === orderId)) {
    throw new ApiError(502);
  }
  return data;
}

/** The member's network with how each person shows in it, and what the member may do. */
export function readNetworkPresentation(origin: string, getToken: GetToken, signal: AbortSignal) {
  return readMember(origin, 'network-dashboard', getToken, signal, null, undefined, undefined, true);
}
