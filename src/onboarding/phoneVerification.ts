/*
 * Brings typed phone numbers to one international form and sends the start or check command of
 * their verification. A request passes its local checks first, then goes through
 * `confirmedCommand`, and its failures surface as `PhoneVerificationError`, whose code
 * `phoneVerificationMessage` turns into text for the screen. `normalizePhone` is the shared rule
 * for what counts as a number: the request refuses what it can't read, and `samePhone` compares by
 * its result.
 */
import { flag, object, text } from '#/core/checks/check';
import { CommandFailure, confirmedCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { apiOrigin } from '#/core/requests/origin';

export type PhoneVerificationCommand =
  { action: 'start'; phone: string } | { action: 'check'; phone: string; code: string };

/** With neither flag the number is free and no code was sent. */
export type PhoneVerificationResult = { phone: string; codeSent: boolean; verified: boolean };

export class PhoneVerificationError extends CommandFailure {
  override name = 'PhoneVerificationError';
}

/**
 * The origin and the number are checked before the token is asked for, so a bad one costs neither
 * a token nor a request. The number is checked but not rewritten: the body carries `command` as
 * given, so a caller that wants the international form sent must normalize first.
 */
export async function phoneVerificationRequest(
  origin: string,
  getToken: GetToken,
  command: PhoneVerificationCommand,
  signal?: AbortSignal,
  request?: HttpClient,
): Promise<PhoneVerificationResult> {
  if (apiOrigin(origin) !== origin) throw new PhoneVerificationError('INVALID_ORIGIN');
  if (normalizePhone(command.phone) === null) throw new PhoneVerificationError('INVALID_PHONE');
  const token = await getToken();
  if (!token) throw new PhoneVerificationError('UNAUTHENTICATED');
  const { phone, codeSent, verified } = await confirmedCommand({
    message: {
      url: `${origin}/api/mobile/v1/member-phone`,
      token,
      headers: { Accept: 'application/json' },
      body: command,
      request,
    },
    limit: { ms: 15_000, signal },
    confirmation: object({ phone: text(), codeSent: flag, verified: flag }),
    unavailable: 'PHONE_VERIFICATION_UNAVAILABLE',
    Failure: PhoneVerificationError,
  });
  // Builds the result from the three known fields, so extra ones in the reply don't travel on.
  return { phone, codeSent, verified };
}

const texts = {
  PHONE_ALREADY_USED:
    'Questo numero è già collegato a un’altra posizione ZEFO. Ogni persona può avere una sola posizione.',
  INVALID_PHONE: 'Numero non valido. Usa il formato internazionale, per esempio +32 470 00 00 00.',
  INVALID_CODE: 'Codice non corretto o scaduto. Controlla l’SMS o chiedine uno nuovo.',
  TOO_MANY_ATTEMPTS: 'Troppi tentativi. Attendi qualche minuto prima di riprovare.',
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INSUFFICIENT_SCOPE: 'Questo accesso non permette di verificare il numero.',
  IDENTITY_NOT_LINKED: 'Il tuo accesso non è ancora collegato a un profilo ZEFO.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Riprova.',
  PHONE_VERIFICATION_UNAVAILABLE: 'La verifica del numero non è ancora disponibile. Riprova più tardi.',
};

export function phoneVerificationMessage(failure: unknown): string {
  return errorText(failure, texts, 'Verifica del numero non riuscita. Riprova.');
}

/** Stands in place of the trunk zero of a national number. */
export const DEFAULT_COUNTRY_PREFIX = '+32';

/** A typed number as "+" and its digits, or null. Without "+", "00" or a trunk zero its country is unknown. */
export function normalizePhone(typed: unknown, prefix = DEFAULT_COUNTRY_PREFIX): string | null {
  // Length is measured before trimming, so padding counts towards the 40.
  if (typeof typed !== 'string' || typed.length > 40) return null;
  const number = typed.trim();
  // A plus may stand only in front, and at least one other character must follow. Letters end
  // here, before the digits are extracted.
  if (!/^\+?[\d\s./()-]+$/.test(number)) return null;
  // The plus is noted separately because stripping the non-digits removes it.
  const international = withCountry(number.startsWith('+'), number.replace(/\D/g, ''), prefix);
  // Applies to all three ways of writing a number: 8 to 15 digits after the plus, the first not
  // zero. So "+0470123456" gives null.
  return international && /^\+[1-9]\d{7,14}$/.test(international) ? international : null;
}

function withCountry(hasPlus: boolean, digits: string, prefix: string): string | null {
  if (hasPlus) return `+${digits}`;
  // Must come before the single zero: "0032470123456" gives "+32470123456" here, but the next rule
  // would make it "+32032470123456", whose 14 digits would still pass the final pattern.
  if (digits.startsWith('00')) return `+${digits.slice(2)}`;
  if (digits.startsWith('0')) return prefix + digits.slice(1);
  return null;
}

export function samePhone(a: string | null | undefined, b: string | null | undefined): boolean {
  const number = normalizePhone(a);
  // The null test keeps two missing or unreadable numbers from counting as the same phone.
  return number !== null && number === normalizePhone(b);
}
