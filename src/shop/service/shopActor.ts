import type { GetToken } from '#/core/requests/exchange';
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { shopContext } from './shopContext';

/** Sends an action as whoever the shop says is signed in: it is asked anew each time. */
export async function requestAsActor(
  origin: string,
  getToken: GetToken,
  body: ShopRequestBody,
): Promise<unknown> {
  const { actorId } = shopContext(await shopRequest(origin, getToken, { action: 'context' }));
  return shopRequest(origin, getToken, body, actorId);
}
