import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';

type ChatScope = { origin: string; getToken: GetToken; actorId: string };

/** "pv" is the store's side of its conversation with one driver. */
type ChatSide = 'driver' | 'pv';

export type DriverChatMerchant = { merchantId: string; unread: number; phone?: string | null };
export type DriverChatThread = { userId: string; name: string; unread: number; phone?: string | null };

export type DriverChatMessage = {
  id: string;
  /** Sent by the side that reads. */
  mine: boolean;
  /** "driver", or else the store. */
  sender: string;
  /** "pv_hours" for the store's notices about its hours, or else an ordinary message. */
  kind: string;
  body: string;
  hasPhoto: boolean;
  createdAt: string;
  /** Null until the other side has read it. */
  readAt: string | null;
};

type BroadcastKind = 'message' | 'pv_hours';
type BroadcastPriority = 'low' | 'normal' | 'high' | 'urgent';

async function send(scope: ChatScope, command: ApiCommand): Promise<Record<string, unknown>> {
  const reply = await cashRequest(scope.origin, scope.getToken, command, scope.actorId, 'driver-chat');
  return (reply ?? {}) as Record<string, unknown>;
}

/** The rows themselves are taken as they come. */
function rows<T>(value: unknown): T[] {
  if (!Array.isArray(value)) throw new Error('INVALID_RESPONSE');
  return value;
}

/** The store names the driver it talks with; a driver's own side names nobody. */
function otherSide(side: ChatSide, driverUserId: string | null | undefined): string | null {
  return side === 'pv' ? (driverUserId ?? null) : null;
}

export async function chatMerchants(scope: ChatScope): Promise<DriverChatMerchant[]> {
  return rows((await send(scope, { action: 'merchants' })).merchants);
}

export async function chatThreads(scope: ChatScope, merchantId: string): Promise<DriverChatThread[]> {
  return rows((await send(scope, { action: 'threads', merchantId })).drivers);
}

export async function chatList(
  scope: ChatScope,
  merchantId: string,
  side: ChatSide,
  driverUserId?: string | null,
): Promise<DriverChatMessage[]> {
  const command = { action: 'list', merchantId, side, driverUserId: otherSide(side, driverUserId) };
  return rows((await send(scope, command)).messages);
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
  return send(scope, { action: 'send', merchantId, side, body, requestKey, driverUserId: to });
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
  return send(scope, { action: 'sendPhoto', merchantId, side, body, photo, requestKey, driverUserId: to });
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
  const reply = await send(scope, { action: 'broadcast', merchantId, body, kind, priority, requestKey });
  return reply as { sent: number };
}

const texts = {
  DRIVER_CHAT_UNAVAILABLE: 'La chat non è ancora attiva sul servizio.',
  FORBIDDEN: 'Non hai accesso a questa conversazione.',
  REQUEST_KEY_CONFLICT: 'Messaggio già inviato con un testo diverso. Riprova.',
  INVALID_REQUEST: 'Messaggio non valido.',
};

export function chatError(error: unknown): string {
  return errorText(error, texts, 'Operazione non riuscita. Riprova.');
}
