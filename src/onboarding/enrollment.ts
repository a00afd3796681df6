/*
 * Speaks to the service about joining the network and checks each reply before its fields are
 * used. Requests pass through nativeRequest, which turns a refusal or a missing answer into an
 * Error whose message is a code. Replies then go through accepted, which throws INVALID_RESPONSE
 * for a wrong shape; enrollmentRequest leaves that step to its caller. At the end
 * enrollmentMessage turns those codes into Italian sentences. The last functions deal with the
 * phone field and the sponsor's label.
 */
import {
  type Check,
  type Checked,
  either,
  flag,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { uuid } from '#/core/checks/personalChecks';
import type { ApiCommand } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { post } from '#/core/requests/post';
import { refusalCode } from '#/core/requests/refusal';
import { emitProfileCreated } from './profileCreated';

const documentUrl: Check<string> = (value): value is string =>
  typeof value === 'string' && isHttpsUrl(value) && !value.includes('#');

/**
 * Null says that the person is not a member. Leaving memberId out is refused, so a reply can't
 * stay silent about it.
 */
const actor = { actorUserId: uuid, memberId: nullable(uuid) };

/**
 * The value of enabled decides which shape holds. Documents and versions are certain only when it
 * is true, so code has to test it before reading them.
 */
const enrollmentContext = either(
  object({
    enabled: oneOf(true),
    ...actor,
    privacyUrl: documentUrl,
    termsUrl: documentUrl,
    privacyVersion: text(undefined, 1),
    termsVersion: text(undefined, 1),
  }),
  object({ enabled: oneOf(false), ...actor }),
);

const enrollment = object({
  memberId: uuid,
  parentId: nullable(uuid),
  requestedSponsorId: nullable(uuid),
  slot: nullable(whole(1, 5)),
  spillover: flag,
  state: oneOf('pending', 'existing'),
});

/**
 * The u flag is needed for the \p classes. \p{M} admits accents stored as separate marks, so "é"
 * passes as one character or as "e" plus a mark.
 */
const enrollmentReferrer = either(
  object({ found: oneOf(false) }),
  object({
    found: oneOf(true),
    memberId: uuid,
    name: text(),
    username: maybe(matching(/^[\p{L}\p{M}\p{N}_.-]{1,64}$/u)),
  }),
);

const invite = object({ memberId: uuid, code: matching(/^[A-Z0-9]{24}$/) });

/** Who acts, whether they are a member already, and what enrolling asks them to accept. */
export type EnrollmentContext = Checked<typeof enrollmentContext>;
/** Where the new member stands; `spillover` when that is below somebody else than the sponsor. */
export type EnrollmentResult = Checked<typeof enrollment>;
/**
 * Name and member exist only when found is true; an unknown code is a proper reply here, not an
 * error.
 */
export type EnrollmentReferrer = Checked<typeof enrollmentReferrer>;

/**
 * Returns the same object, only with a narrower type; nothing is copied or filled in.
 */
function accepted<T>(check: Check<T>, reply: unknown): T {
  if (!check(reply)) throw new Error('INVALID_RESPONSE');
  return reply;
}

export function enrollmentContextData(reply: unknown): EnrollmentContext {
  return accepted(enrollmentContext, reply);
}

export function enrollmentResult(reply: unknown): EnrollmentResult {
  return accepted(enrollment, reply);
}

/**
 * A well-formed code is not enough: one that belongs to another member is refused as well, so that
 * nobody shares somebody else's invite.
 */
export function inviteCode(reply: unknown, memberId: string): string {
  const { memberId: owner, code } = accepted(invite, reply);
  if (owner !== memberId) throw new Error('INVALID_RESPONSE');
  return code;
}

type Sending = {
  path: string;
  body: object;
  actorId?: string;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  request?: HttpClient;
};

/** A caller that cancels by its own signal sets its own limit too. */
async function nativeRequest(origin: string, getToken: GetToken, sending: Sending): Promise<unknown> {
  // The spread comes first, so the settings after it hold. The limit of 15 seconds applies only
  // when no signal is given.
  const { ok, reply } = await post({
    ...sending,
    origin,
    getToken,
    ms: sending.signal ? undefined : 15_000,
    // RESULT_UNKNOWN becomes CANCELLED, as after an abort while the token is still being fetched.
    // Other reasons keep their own name as the message.
    unanswered: (why) => new Error(why === 'RESULT_UNKNOWN' ? 'CANCELLED' : why),
  });
  if (ok) return reply;
  // The code becomes the error's message, which is what enrollmentMessage later looks up.
  throw new Error(refusalCode(reply));
}

/** One action of the enrolment. Gives the reply unchecked. */
export function enrollmentRequest(
  origin: string,
  getToken: GetToken,
  action: 'context' | 'referrer' | 'invite' | 'enroll',
  actorUserId?: string,
  fields?: Record<string, unknown>,
  signal?: AbortSignal,
  request?: HttpClient,
): Promise<unknown> {
  // Fields are laid over the action, so they must not contain a key "action". With a referral code
  // the body reads {"action":"referrer","referralCode":"ANNA"}.
  const body: ApiCommand = { action, ...fields };
  const path = '/api/mobile/v1/network-enrollment';
  return nativeRequest(origin, getToken, { path, body, actorId: actorUserId, signal, request });
}

/** Ties the signed-in identity to a profile of the service, and gives that profile's user id. */
export async function identityEnrollmentRequest(
  origin: string,
  getToken: GetToken,
  displayName: string,
  subject: string,
  signal?: AbortSignal,
  request?: HttpClient,
): Promise<string> {
  const headers = { 'X-Zefo-Subject': subject };
  const sending = {
    path: '/api/mobile/v1/identity-enrollment',
    body: { displayName },
    headers,
    signal,
    request,
  };
  // A reply without a proper user id throws here, before anybody is told of a new profile.
  const { userId } = accepted(object({ userId: uuid }), await nativeRequest(origin, getToken, sending));
  emitProfileCreated();
  return userId;
}

/** Who stands behind an invite code. */
export async function enrollmentReferrerInfo(
  origin: string,
  getToken: GetToken,
  referralCode: string,
  signal?: AbortSignal,
): Promise<EnrollmentReferrer> {
  // Sent without an actor, and with the code just as the caller gives it. A reply with found false
  // passes the check and is returned.
  const reply = await enrollmentRequest(origin, getToken, 'referrer', undefined, { referralCode }, signal);
  return accepted(enrollmentReferrer, reply);
}

/** The code that the member shares; the server makes it when there is none yet. */
export async function ensureInviteCode(
  origin: string,
  getToken: GetToken,
  memberId: string,
  signal?: AbortSignal,
  request?: HttpClient,
): Promise<string> {
  // Both steps share one signal, so aborting it cancels whichever of them is running.
  const ask = (action: 'context' | 'invite', actorUserId?: string) =>
    enrollmentRequest(origin, getToken, action, actorUserId, undefined, signal, request);
  // Has to come first, because the invite request needs the actor's user id and only this reply
  // gives it.
  const context = enrollmentContextData(await ask('context'));
  // Also catches somebody who isn't a member, whose memberId is null. No invite is requested then.
  if (context.memberId !== memberId) throw new Error('ENROLLMENT_FORBIDDEN');
  return inviteCode(await ask('invite', context.actorUserId), memberId);
}

const checkReferral = 'Controlla il codice invito e i consensi. Nessuna iscrizione eseguita.';
const readAgain = 'I consensi vanno verificati. Aggiorna e rileggi i documenti prima di proseguire.';
const checkAccess = 'Verifica il tuo accesso e aggiorna questa sezione.';

/**
 * The keys are codes as they stand in an error's message. INVALID_RESPONSE, CANCELLED and
 * SERVICE_UNAVAILABLE are not among them and get the caller's fallback sentence.
 */
const texts = {
  INVALID_REFERRAL: checkReferral,
  INVALID_ENROLLMENT: checkReferral,
  CONSENT_VERSION_CHANGED: readAgain,
  CONSENT_WITHDRAWN: readAgain,
  ENROLLMENT_FORBIDDEN: checkAccess,
  UNAUTHENTICATED: checkAccess,
  INSUFFICIENT_SCOPE: checkAccess,
  IDENTITY_NOT_LINKED: checkAccess,
  PHONE_REQUIRED:
    'Prima verifica il tuo numero di telefono: serve per garantire una sola posizione per persona.',
  PHONE_NOT_VERIFIED: 'Conferma il codice ricevuto via SMS prima di entrare nel circuito.',
  ENROLLMENT_DISABLED: 'Iscrizione al circuito non ancora disponibile.',
};

/**
 * The fallback claims neither success nor failure: when no answer came, the service may still have
 * carried out the request.
 */
const open =
  'Esito da verificare. Aggiorna questa sezione: una richiesta già completata non viene duplicata.';

export function enrollmentMessage(failure: unknown, otherwise = open): string {
  return errorText(failure, texts, otherwise);
}

/** What a phone field holds: null when empty, false when it doesn't look like a number. Only hints rest on it. */
export function phoneInput(typed: string): string | null | false {
  const phone = typed.trim();
  if (phone === '') return null;
  // After an optional plus there must be a digit and 5 to 38 more digits, spaces or signs, so 6 to
  // 39 characters. The && gives the trimmed text on a match and false otherwise; the empty case
  // has already left above.
  return /^\+?\d[\d\s().-]{5,38}$/.test(phone) && phone;
}

export function sponsorLabel(referrer: EnrollmentReferrer | null | undefined, fallback: string): string {
  if (!referrer?.found) return fallback;
  const name = referrer.name || fallback;
  return referrer.username ? `${name} (@${referrer.username})` : name;
}
