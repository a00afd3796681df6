import { cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';

/** The account for which the signed-in person gets notifications. */
export async function notificationsActor(origin: string, getToken: GetToken): Promise<string> {
  const context = await cashRequest(origin, getToken, { action: 'context' }, undefined, 'notifications');
  const { actorId } = (context ?? {}) as { actorId?: unknown };
  if (!cashUuid(actorId)) throw new Error('INVALID_NOTIFICATIONS_RESPONSE');
  return actorId;
}
