/*
 * Checks changes to a member's profile and sends them to the service. One table of rules yields
 * the field names, their types and the checks at run time, so a new field is added in one place. A
 * command is checked again just before sending, because it may come from the phone's storage, and
 * the rest of the app is told of the change after the service confirms it. Failures carry a code
 * as their message, which is turned into Italian text at the end.
 */
import {
  also,
  anything,
  type Check,
  type Checked,
  exactObject,
  flag,
  list,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import {
  date,
  genders,
  orderTimes,
  profileLanguages,
  record,
  unwritable,
  uuid,
} from '#/core/checks/personalChecks';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { emitProfileSaved } from './profileSaved';

/**
 * Limits the length and refuses the characters that unwritable matches. As the tests show, line
 * breaks and tabs pass while U+0001 doesn't.
 */
function words(most: number): Check<string> {
  return also(text(most), (value) => !unwritable.test(value));
}

/**
 * The current day in UTC as "YYYY-MM-DD". In that form plain text order is also date order, which
 * is why the birth date rule can compare with <=. It is worked out anew at each check, so it stays
 * right while the app runs past midnight.
 */
function today(): string {
  return new Date().toISOString().slice(0, 10);
}

/** What may be changed, and to what. Null clears a field, where it may be cleared. */
const rules = {
  full_name: also(words(100), (name) => name.trim() !== ''),
  phone: nullable(words(40)),
  birth_date: nullable(also(date, (day) => day <= today())),
  gender: nullable(oneOf(...genders)),
  household_size: nullable(whole(1, 30)),
  dietary_preferences: nullable(list(words(80), 30)),
  favorite_cuisines: nullable(list(words(80), 30)),
  preferred_order_time: nullable(oneOf(...orderTimes)),
  address: nullable(words(500)),
  city: nullable(words(100)),
  postal_code: nullable(words(30)),
  country: nullable(words(100)),
  avatar_url: nullable(also(words(2048), (url) => /^https:\/\/[^/@\s]+(?:\/\S*)?$/.test(url))),
  preferred_language: nullable(oneOf(...profileLanguages)),
  marketing_consent: flag,
  allow_jackpot_public_display: flag,
};

export type PersonalProfileField = keyof typeof rules;
/**
 * Each type follows from the field's rule. All fields are optional: one left out is not part of
 * the change, which differs from null.
 */
export type PersonalProfileChanges = { [F in PersonalProfileField]?: Checked<(typeof rules)[F]> };

/**
 * Object.keys is typed as plain strings, hence the cast. The order is that of the rules.
 */
export const personalProfileFields = Object.keys(rules) as PersonalProfileField[];

export type PersonalProfileCommand = {
  /**
   * Identifies this one change, so sending it again must reuse the key. The same key with
   * different data is a conflict, for which there is a text below.
   */
  requestKey: string;
  /** The revision that the change was built on, 0 when there is none. */
  expectedRevision: number;
  changes: PersonalProfileChanges;
};

/**
 * Handed to ownCommand as the class for its failures, so callers can tell them from other errors
 * by class or name.
 */
export class PersonalProfileError extends CommandFailure {
  override name = 'PersonalProfileError';
}

/**
 * Accepts a change as a whole or not at all: one unknown field or one bad value refuses the rest
 * too, and so does an empty object.
 */
function allowed(changes: unknown): changes is PersonalProfileChanges {
  if (!record(changes)) return false;
  const entries = Object.entries(changes);
  // hasOwn must come before the lookup. Without it "constructor" would find the inherited Object
  // function, and calling that with "x" returns something truthy, so the field would pass.
  return (
    entries.length > 0 &&
    entries.every(
      ([field, value]) => Object.hasOwn(rules, field) && rules[field as PersonalProfileField](value),
    )
  );
}

/**
 * For changes that are not yet a command; it throws a plain Error rather than a
 * PersonalProfileError. The copy is shallow, so lists inside it are still shared with the input.
 */
export function validatePersonalProfileChanges(changes: unknown): PersonalProfileChanges {
  if (!allowed(changes)) throw new Error('INVALID_PERSONAL_PROFILE');
  return { ...changes };
}

/**
 * Refuses additional keys and a negative revision. The changes pass unchecked here because allowed
 * judges them by field.
 */
const command = exactObject({ requestKey: uuid, expectedRevision: whole(0), changes: anything });

/** The command as it may be sent, from one just made or one kept on the phone. */
export function personalProfileCommand(value: unknown): PersonalProfileCommand {
  // The shape is checked first, so that value.changes can be read without failing on null or on
  // something that is no object.
  if (!command(value) || !allowed(value.changes)) throw new PersonalProfileError('INVALID_SAVED_COMMAND');
  const { requestKey, expectedRevision, changes } = value;
  return { requestKey, expectedRevision, changes: { ...changes } };
}

/** Changes the member's own profile and gives its new revision. */
export async function sendPersonalProfile(
  origin: string,
  getToken: GetToken,
  value: PersonalProfileCommand,
  request?: HttpClient,
): Promise<number> {
  // Checked before anything is sent, so an invalid command rejects without asking for a token or
  // reaching the service.
  const body = personalProfileCommand(value);
  // A reply counts as success when applied is true and the revision is at least 1; anything less
  // ends as RESULT_UNKNOWN. The 15 seconds include the wait for the token.
  const { revision } = await ownCommand({
    origin,
    path: '/api/mobile/v1/personal-profile',
    getToken,
    body,
    request,
    ms: 15_000,
    confirmation: object({ applied: oneOf(true), revision: whole(1) }),
    unavailable: 'PERSONAL_PROFILE_UNAVAILABLE',
    Failure: PersonalProfileError,
  });
  // Reached after a confirmed reply, since every failure has thrown by now. Listeners are thus not
  // told of a change whose outcome is open.
  emitProfileSaved();
  return revision;
}

/**
 * The keys are the codes that failures carry as messages. Some texts make promises that the caller
 * must keep: RESULT_UNKNOWN says the change is saved on the phone, so the command has to be stored
 * before sending, and PERSONAL_PROFILE_CHANGED says the data were reloaded. sendPersonalProfile
 * does neither.
 */
const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INSUFFICIENT_SCOPE: 'Questo accesso non permette di modificare il profilo.',
  NETWORK_PROFILE_REQUIRED: 'Il profilo del circuito non è ancora collegato a questo account.',
  INVALID_PERSONAL_PROFILE: 'Alcuni dati non sono validi. Controllali e riprova.',
  PERSONAL_PROFILE_CHANGED:
    'Il profilo è cambiato da un altro dispositivo. Ho ricaricato i dati: ripeti la modifica.',
  IDEMPOTENCY_CONFLICT: 'Questa richiesta è già stata usata con dati diversi. Ripeti la modifica.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. La modifica è salvata sul telefono: riprova l’invio.',
  PERSONAL_PROFILE_UNAVAILABLE:
    'La modifica del profilo non è ancora attiva su questo servizio. La modifica è salvata sul telefono.',
};

/**
 * Accepts any thrown value; the last text is the general one for failures without an entry above.
 */
export function personalProfileMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}
