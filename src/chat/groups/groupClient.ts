/*
 * Sends commands about groups and reads a group's details and photo, letting no answer through
 * that does not have the expected form. Reads go through ask and commands through sendGroup, while
 * photos have their own pair of functions. Where an answer can be tied to a conversation, it must
 * name the one that was asked about. An answer that fails these checks becomes an ApiError 502, so
 * callers handle it like any other failed request. The last part turns photo failures into words.
 */
import { also, holding, matching, object, readableDate, whole } from '#/core/checks/check';
import { jpegBase64, jpegUri } from '#/core/pictures/jpeg';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { chatId, chatRequest, newRequestKey } from '#/member/chatClient';
import { type GroupInfo, parseGroupInfo } from '../groupRules';

/** What is done in or about a group. Nothing of it is kept on the phone: what fails is told, and pressed again. */
export type GroupFields =
  | { op: 'create'; title: string; memberIds: string[] }
  | { op: 'join'; code: string }
  | { op: 'rename'; conversationId: string; title: string }
  | { op: 'add'; conversationId: string; memberIds: string[] }
  | { op: 'invite'; conversationId: string; rotate: boolean }
  | { op: 'role'; conversationId: string; memberId: string; role: 'admin' | 'member' }
  | { op: 'remove'; conversationId: string; memberId: string }
  | { op: 'leave'; conversationId: string };

/**
 * The key tells a repeated command from a new one, so a repetition must carry the same key.
 */
export type GroupCommand = GroupFields & { action: 'group'; requestKey: string };

export type GroupInvite = { code: string; expiresAt: string };

/** The answer to a command; an invitation comes with its code. */
export type GroupAnswer<Fields extends GroupFields = GroupFields> = {
  conversationId: string;
} & (Fields extends {
  op: 'invite';
}
  ? GroupInvite
  : unknown);

export async function readGroup(
  origin: string,
  getToken: GetToken,
  conversationId: string,
  signal: AbortSignal,
): Promise<GroupInfo> {
  const reply = await ask(origin, getToken, 'group', conversationId, signal);
  const group = parseGroupInfo(reply, conversationId);
  // An answer that cannot be read counts as a failed request, not as an empty group.
  if (!group) throw new ApiError(502);
  return group;
}

async function ask(
  origin: string,
  getToken: GetToken,
  about: 'group' | 'groupPhoto',
  conversationId: string,
  signal: AbortSignal,
): Promise<unknown> {
  // An id of the wrong form is refused here, before anything is sent.
  if (!chatId(conversationId)) throw new ApiError(400);
  const query = `${about}=${encodeURIComponent(conversationId)}`;
  // Without a body, as the question is wholly in the query: group=… or groupPhoto=….
  return chatRequest(origin, getToken, signal, null, undefined, query);
}

const answered = object({ conversationId: chatId });
/**
 * Eight capitals or digits without I, O, 0 and 1, which are easily confused: ABCD2345 passes,
 * ABCD1234 does not.
 */
const invite = object({ code: matching(/^[A-HJ-NP-Z2-9]{8}$/), expiresAt: readableDate });

/** Sends a command; with the same key it is done once, however often it is sent. */
export async function sendGroup<const Fields extends GroupFields>(
  origin: string,
  getToken: GetToken,
  fields: Fields,
  signal: AbortSignal,
  requestKey = newRequestKey(),
): Promise<GroupAnswer<Fields>> {
  const command = { action: 'group', requestKey, ...fields } as const;
  // The command is built once, outside this function, so a second sending carries the same key and
  // cannot do the thing twice.
  const send = () => chatRequest(origin, getToken, signal, null, command);
  // Whoever wanted to leave looks whether they are out.
  const reply = await (fields.op === 'leave' ? send() : sentOnceMore(send));
  // The answer must repeat the action, key and operation, so one that belongs to another command
  // is not accepted.
  const echo = holding({ action: 'group', requestKey, op: fields.op });
  // Creating and joining do not know their conversation beforehand; for them it is enough that the
  // answer holds a well-formed id.
  const isAsked = !('conversationId' in fields) || holding({ conversationId: fields.conversationId })(reply);
  if (!echo(reply) || !isAsked || !answered(reply) || (fields.op === 'invite' && !invite(reply)))
    throw new ApiError(502);
  // The checks above ran on values, which the compiler cannot link to the type chosen by Fields.
  return reply as unknown as GroupAnswer<Fields>;
}

/** In characters of base64: what the circuit takes, and what the phone makes of a photo at most. */
export const groupPhotoMaxBase64 = 270_000;
/**
 * Base64 takes four characters for three bytes: 250,000 are about 187 kB of picture, and the
 * 270,000 accepted above about 202 kB.
 */
export const groupPhotoUploadBase64 = 250_000;

export const isGroupPhotoBase64 = jpegBase64(groupPhotoMaxBase64);

const photo = object({ revision: whole(1), base64: isGroupPhotoBase64 });

export type GroupPhoto = { revision: number; base64: string };

/**
 * Null means that the group has no photo. Anything else must be a valid photo, or this throws.
 */
export function parseGroupPhotoRead(reply: unknown, conversationId: string): GroupPhoto | null {
  const isAsked = holding({ conversationId })(reply);
  // An answer about another group becomes undefined and so fails below, instead of passing for a
  // group without a photo.
  const read = isAsked ? (reply as { photo?: unknown }).photo : undefined;
  if (read === null) return null;
  if (!photo(read)) throw new Error('GROUP_PHOTO_INVALID');
  // Copied field by field, so further fields of the answer are dropped.
  return { revision: read.revision, base64: read.base64 };
}

export async function readGroupPhoto(
  origin: string,
  getToken: GetToken,
  conversationId: string,
  signal = new AbortController().signal,
): Promise<GroupPhoto | null> {
  try {
    const reply = await ask(origin, getToken, 'groupPhoto', conversationId, signal);
    return parseGroupPhotoRead(reply, conversationId);
  } catch (failure) {
    // The parser throws a plain Error, which becomes a 502 here; an ApiError keeps its own status.
    throw failure instanceof ApiError ? failure : new ApiError(502);
  }
}

const saved = also(object({ revision: whole(1) }), holding({ action: 'groupPhoto' }));

export async function sendGroupPhoto(
  origin: string,
  getToken: GetToken,
  conversationId: string,
  base64: string,
  signal: AbortSignal,
): Promise<{ revision: number }> {
  if (!chatId(conversationId) || !isGroupPhotoBase64(base64)) throw new ApiError(400);
  const body = { action: 'groupPhoto', conversationId, base64 };
  const reply = await chatRequest(origin, getToken, signal, null, body);
  // The answer must name the action and the conversation, and its revision counts from 1.
  if (!saved(reply) || !holding({ conversationId })(reply)) throw new ApiError(502);
  return { revision: reply.revision };
}

/** The address under which an image view shows the photo. */
export function groupPhotoUri(shown: GroupPhoto | null | undefined): string | undefined {
  return shown ? jpegUri(shown.base64) : undefined;
}

const photoCauses: Record<string, string> = {
  INVALID_PHOTO: "Questa foto non è valida. Scegline un'altra.",
  CHAT_FEATURE_UNAVAILABLE: 'La foto del gruppo non è ancora attiva su questo account.',
  CHAT_GROUP_ADMIN_REQUIRED: 'Solo chi amministra il gruppo può cambiare la foto.',
};

const photoStatuses: Record<number, string> = {
  403: 'Non fai più parte di questo gruppo.',
  401: 'Sessione scaduta. Accedi di nuovo.',
  408: 'Connessione lenta. Riprova.',
};

/** Why a group's photo could not be changed. */
export function groupPhotoNotice(status?: number | null, causeCode?: string | null): string {
  // The cause is more exact than the status and goes first: a missing administrator's right is
  // named as such even with a 403. Only own keys count, so a code like toString does not find an
  // inherited function.
  if (causeCode && Object.hasOwn(photoCauses, causeCode)) return photoCauses[causeCode] as string;
  // A missing status becomes 0, which has no entry and so gets the general sentence.
  return photoStatuses[status ?? 0] ?? 'Foto non salvata. Riprova.';
}
