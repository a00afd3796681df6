import { type Checked, flag, maybeText, number, object, readableDate, text } from '#/core/checks/check';
import { listedRows } from '#/core/checks/soundRows';
import { unread } from '#/core/requests/apiError';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore, withOutcome } from '#/core/requests/mayBeDone';

type ChatScope = { origin: string; getToken: GetToken; actorId: string };

/** "pv" is the store's side of its conversation with one driver. */
type ChatSide = 'driver' | 'pv';

const merchant = object({ merchantId: text(), unread: number(), phone: maybeText });
const thread = object({ userId: text(), name: text(), unread: number(), phone: maybeText });

const message = object({
  id: text(),
  /** Sent by the side that reads. */
  mine: flag,
  /** "driver", or else the store. */
  sender: text(),
  /** "pv_hours" for the store's notices about its hours, or else an ordinary message. */
  kind: text(),
  body: text(),
  hasPhoto: flag,
  createdAt: readableDate,
  /** Null until the other side has read it. */
  readAt: maybeText,
});

export type DriverChatMerchant = Checked<typeof merchant>;
export type DriverChatThread = Checked<typeof thread>;
export type DriverChatMessage = Checked<typeof message>;

type BroadcastKind = 'message' | 'pv_hours';
type BroadcastPriority = 'low' | 'normal' | 'high' | 'urgent';

async function send(scope: ChatScope, command: ApiCommand): Promise<Record<string, unknown>> {
  const reply = await cashRequest(scope.origin, scope.getToken, command, scope.actorId, 'driver-chat');
  return (reply ?? {}) as Record<string, unknown>;
}

/** The store names the driver it talks with; a driver's own side names nobody. */
function otherSide(side: ChatSide, driverUserId: string | null | undefined): string | null {
  return side === 'pv' ? (driverUserId ?? null) : null;
}

export async function chatMerchants(scope: ChatScope): Promise<DriverChatMerchant[]> {
  return listedRows((await send(scope, { action: 'merchants' })).merchants, merchant);
}

export async function chatThreads(scope: ChatScope, merchantId: string): Promise<DriverChatThread[]> {
  return listedRows((await send(scope, { action: 'threads', merchantId })).drivers, thread);
}

export async function chatList(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  driverUserId?: string | null,
): Promise<DriverChatMessage[]> {
  const command = { action: 'list', merchantId, side, driverUserId: otherSide(side, driverUserId) };
  return listedRows((await send(scope, command)).messages, message);
}

export function chatSend(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  body: string,
  requestKey: string,
  driverUserId?: string | null,
) {
  const to = otherSide(side, driverUserId);
  const command = { action: 'send', merchantId, side, body, requestKey, driverUserId: to };
  return withOutcome(sentOnceMore(() => send(scope, command)));
}

/** `photo` is the base64 text of a JPEG image. */
export function chatSendPhoto(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  body: string,
  photo: string,
  requestKey: string,
  driverUserId?: string | null,
) {
  const to = otherSide(side, driverUserId);
  return withOutcome(
    sentOnceMore(() =>
      send(scope, { action: 'sendPhoto', merchantId, side, body, photo, requestKey, driverUserId: to }),
    ),
  );
}

/** The photo of a message, as the base64 text of a JPEG image. */
export async function chatPhoto(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  messageId: string,
  driverUserId?: string | null,
): Promise<string> {
  const to = otherSide(side, driverUserId);
  const { base64 } = await send(scope, { action: 'photo', merchantId, side, messageId, driverUserId: to });
  if (typeof base64 !== 'string') throw new Error('INVALID_RESPONSE');
  return base64;
}

export function chatMarkRead(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  driverUserId?: string | null,
) {
  return send(scope, { action: 'markRead', merchantId, side, driverUserId: otherSide(side, driverUserId) });
}

/** Writes to every driver of the store; `sent` of the reply tells how many that were. */
export async function chatBroadcast(
  scope: ChatScope,
  merchantId: string,
  body: string,
  kind: BroadcastKind,
  priority: BroadcastPriority,
  requestKey: string,
): Promise<{ sent: number }> {
  const reply = await withOutcome(
    sentOnceMore(() => send(scope, { action: 'broadcast', merchantId, body, kind, priority, requestKey })),
  );
  return reply as { sent: number };
}

const texts = {
  DRIVER_CHAT_UNAVAILABLE: 'La chat non è ancora attiva sul servizio.',
  FORBIDDEN: 'Non hai accesso a questa conversazione.',
  REQUEST_KEY_CONFLICT: 'Messaggio già inviato con un testo diverso. Riprova.',
  INVALID_REQUEST: 'Messaggio non valido.',
  OUTCOME_OPEN: 'Esito non ricevuto. Controlla la conversazione prima di ripetere.',
};

export function chatError(error: unknown): string {
  return errorText(error, texts, 'Operazione non riuscita. Riprova.');
}

/** Why messages could not be read: beside one that has arrived it must not call for another. */
export function chatReadError(error: unknown): string {
  return errorText(error, texts, unread);
}
