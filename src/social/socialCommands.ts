/*
 * Checks commands about friends and the shared position, sends them and puts failures into words.
 * A command must pass its check before a request is made; an unsound one throws a SocialError. The
 * request itself is left to ownCommand, which is told to expect an answer with the same action.
 * The codes that failures carry are the keys by which socialMessage finds its text.
 */
import {
  also,
  type Checked,
  coordinates,
  either,
  exactObject,
  flag,
  holding,
  oneOf,
  optional,
  whole,
} from '#/core/checks/check';
import { uuid } from '#/core/checks/personalChecks';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { visibilities } from './socialView';

/** What went wrong with friends or with the position; its message is the code. */
export class SocialError extends CommandFailure {
  override name = 'SocialError';
}

const friendRequest = exactObject({
  action: oneOf('sendFriendRequest'),
  requestKey: uuid,
  receiverMemberId: uuid,
});
const friendAnswer = exactObject({
  action: oneOf('respondFriendRequest'),
  requestKey: uuid,
  requestId: uuid,
  accept: flag,
});
const friendCommand = either(friendRequest, friendAnswer);

/**
 * Latitude and longitude come together or not at all, and not while isSharing is false. Sharing
 * without a place passes.
 */
const location = also(
  exactObject({
    action: oneOf('setLocation'),
    requestKey: uuid,
    isSharing: flag,
    expectedRevision: whole(0),
    visibility: optional(oneOf(...visibilities)),
    latitude: optional(coordinates.latitude),
    longitude: optional(coordinates.longitude),
  }),
  ({ isSharing, latitude, longitude }) =>
    (latitude === undefined) === (longitude === undefined) && (isSharing || latitude === undefined),
);

export type FriendCommand = Checked<typeof friendCommand>;
export type SocialCommand = FriendCommand | Checked<typeof location>;

const anyCommand = either(friendCommand, location);

/** What is asked of others is kept until it is answered; a position never is, since the next takes its place. */
export function keptFriendCommand(value: unknown): FriendCommand {
  // A setLocation command is refused here, however sound, because friendCommand knows just the two
  // friend actions.
  if (!friendCommand(value)) throw new SocialError('INVALID_SAVED_COMMAND');
  return value;
}

/** The value itself when it is a sound command. */
export function socialCommand(value: unknown): SocialCommand {
  if (!anyCommand(value)) throw new SocialError('INVALID_SAVED_COMMAND');
  return value;
}

/**
 * Gives SocialAnswer its type. The check of a real answer is narrower: it asks for the one action
 * that was sent.
 */
const revised = { action: oneOf('sendFriendRequest', 'respondFriendRequest', 'setLocation') };

/** The answer to a change of the sharing carries its new revision. */
export type SocialAnswer = { action: Checked<(typeof revised)['action']>; revision?: unknown };

export async function sendSocialCommand(
  origin: string,
  getToken: GetToken,
  command: SocialCommand,
  request?: HttpClient,
): Promise<SocialAnswer> {
  // The type proves nothing about a value that was stored or cast, so it is checked again. In an
  // async function the refusal arrives as a rejected promise, not as a throw at the call.
  const body = socialCommand(command);
  return ownCommand({
    origin,
    path: '/api/mobile/v1/personal-social',
    body,
    getToken,
    request,
    ms: 15_000,
    confirmation: holding({ action: body.action }),
    unavailable: 'PERSONAL_SOCIAL_UNAVAILABLE',
    Failure: SocialError,
  });
}

const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INVALID_SOCIAL: 'Operazione non valida.',
  SOCIAL_NOT_FOUND: 'Persona o richiesta non trovata.',
  SOCIAL_CHANGED: 'La condivisione è cambiata su un altro dispositivo: aggiorna e riprova.',
  SOCIAL_LIMIT: 'Hai troppe richieste in attesa.',
  NETWORK_PROFILE_REQUIRED: 'Il profilo non è ancora collegato a questo account.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Ripeti l’operazione.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Riprova.',
  PERSONAL_SOCIAL_UNAVAILABLE: 'Amici e posizione non sono ancora attivi su questo servizio.',
};

/**
 * The last argument is the general sentence for an error whose code has no text.
 */
export function socialMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}
