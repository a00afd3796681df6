import {
  also,
  type Checked,
  either,
  exactObject,
  holding,
  nullable,
  object,
  oneOf,
  onlyFields,
  whole,
} from '#/core/checks/check';
import { uuid } from '#/core/checks/personalChecks';
import { jpegBase64, jpegUri } from '#/core/pictures/jpeg';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { readAccountView } from '#/member/accountViews';
import { dataState } from '#/member/dataState';

/** The most characters that a member's photo may have as text. */
export const AVATAR_MAX_BASE64 = 342_000;

export const isJpegBase64 = jpegBase64(AVATAR_MAX_BASE64);

const photoFields = { revision: whole(1), base64: isJpegBase64 };

const viewFields = {
  accountId: uuid,
  state: dataState,
  /** Null in a ready view: no photo yet. */
  avatar: nullable(object(photoFields)),
};

const view = also(object(viewFields), ({ state, avatar }) => avatar === null || state === 'ready');

export type AvatarView = Checked<typeof view>;

export function validateAvatarView(value: unknown): AvatarView {
  if (!view(value)) throw new Error('INVALID_AVATAR_RESPONSE');
  return { ...onlyFields(viewFields, value), avatar: value.avatar && onlyFields(photoFields, value.avatar) };
}

/** The address under which an image view shows a member's photo. */
export function avatarDataUri({ base64 }: NonNullable<AvatarView['avatar']>): string {
  return jpegUri(base64);
}

export class AvatarError extends CommandFailure {
  override name = 'AvatarError';
}

// A photo fills most of its view.
const viewLimit = 400_000;

/** The signed-in member's own photo. */
export function readAvatar(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<AvatarView> {
  return readAccountView(
    origin,
    getToken,
    signal,
    { view: 'avatar' },
    validateAvatarView,
    request,
    viewLimit,
  );
}

export async function readPeerAvatar(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  memberId: string,
  request?: HttpClient,
): Promise<AvatarView> {
  if (!uuid(memberId)) throw new AvatarError('INVALID_AVATAR');
  const parameters = { view: 'peerAvatar', memberId };
  return readAccountView(origin, getToken, signal, parameters, validateAvatarView, request, viewLimit);
}

const command = either(
  exactObject({ action: oneOf('set'), base64: isJpegBase64, requestKey: uuid }),
  exactObject({ action: oneOf('remove'), requestKey: uuid }),
);

export type AvatarCommand = Checked<typeof command>;

export function avatarCommand(value: unknown): AvatarCommand {
  if (!command(value)) throw new AvatarError('INVALID_SAVED_COMMAND');
  return value;
}

/** Sets or removes the member's own photo. */
export async function sendAvatarCommand(
  origin: string,
  getToken: GetToken,
  value: AvatarCommand,
  request?: HttpClient,
): Promise<{ action: AvatarCommand['action'] }> {
  const body = avatarCommand(value);
  return ownCommand({
    origin,
    path: '/api/mobile/v1/personal-avatar',
    getToken,
    body,
    request,
    ms: 30_000,
    confirmation: holding({ action: body.action }),
    unavailable: 'PERSONAL_AVATAR_UNAVAILABLE',
    Failure: AvatarError,
  });
}

const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INVALID_AVATAR: 'Foto non valida o troppo grande. Scegline un’altra.',
  NETWORK_PROFILE_REQUIRED: 'Serve un profilo rete collegato al tuo account.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Riprova: l’operazione non verrà ripetuta due volte.',
  PERSONAL_AVATAR_UNAVAILABLE: 'La foto profilo non è ancora attiva su questo servizio.',
};

export function avatarMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}
