import { cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

type Asked = { at: number; reply: Promise<unknown> };

/** What is being asked for each person right now. */
const asked = new WeakMap<GetToken, Map<string, Asked>>();
const moment = 1_000;

/** The screens of the start ask the same, one after the other: they share an answer that is still on its way. */
function together(getToken: GetToken, what: string, read: () => Promise<unknown>): Promise<unknown> {
  const known = asked.get(getToken)?.get(what);
  return known && Date.now() - known.at < moment ? known.reply : anew(getToken, what, read);
}

function anew(getToken: GetToken, what: string, read: () => Promise<unknown>): Promise<unknown> {
  const running = asked.get(getToken) ?? new Map<string, Asked>();
  const mine = { at: Date.now(), reply: read() };
  asked.set(getToken, running.set(what, mine));
  const end = () => {
    if (running.get(what) === mine) running.delete(what);
  };
  mine.reply.then(end, end);
  return mine.reply;
}

/**
 * What the shop knows of the signed-in person, unchecked. Its request key may be anybody's by now. Whoever asks
 * because something has changed wants it `fresh`.
 */
export function readShopContext(origin: string, getToken: GetToken, fresh = false): Promise<unknown> {
  const read = () => shopRequest(origin, getToken, { action: 'context' });
  return (fresh ? anew : together)(getToken, `shop ${origin}`, read);
}

/** The account for which the signed-in person gets notifications. */
export async function notificationsActor(origin: string, getToken: GetToken): Promise<string> {
  const context = await together(getToken, `notifications ${origin}`, () =>
    cashRequest(origin, getToken, { action: 'context' }, undefined, 'notifications'),
  );
  const { actorId } = (context ?? {}) as { actorId?: unknown };
  if (!cashUuid(actorId)) throw new Error('INVALID_NOTIFICATIONS_RESPONSE');
  return actorId;
}

/** The latest notifications, unchecked, and the account that gets them. */
export async function readNotifications(origin: string, getToken: GetToken) {
  const actorId = await notificationsActor(origin, getToken);
  const command = { action: 'list', limit: 100 };
  const reply = await cashRequest(origin, getToken, command, actorId, 'notifications');
  const { notifications } = (reply ?? {}) as { notifications?: unknown };
  return { actorId, notifications };
}
