import { flag, list, object, text } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { shopRequest } from '#/core/requests/shopRequest';

const followed = object({ storeIds: list(text()) });
const follows = object({ enabled: flag, storeIds: list(text()) });

/** The ids of the stores that somebody follows; null for whom following is not available. */
export type Follows = ReadonlySet<string> | null;

export async function readFollows(
  origin: string,
  getToken: GetToken,
  actorId: string,
  signal: AbortSignal,
): Promise<Follows> {
  const reply = await shopRequest(origin, getToken, { action: 'follows' }, actorId, signal);
  if (!follows(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return reply.enabled ? new Set(reply.storeIds) : null;
}

export async function setFollow(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
  follow: boolean,
): Promise<Follows> {
  const command = { action: 'setFollow', storeId, follow };
  const reply = await sentOnceMore(() => shopRequest(origin, getToken, command, actorId));
  if (!followed(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return new Set(reply.storeIds);
}
