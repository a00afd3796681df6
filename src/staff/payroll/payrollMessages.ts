/*
 * Puts payroll failures into Italian words and tells final refusals from failures after which the
 * same command may be repeated. Both answers go by the error's code, but from two separate lists:
 * a text says nothing about whether a refusal is final. The codes come from the service and also
 * from the app's own checks, such as those on a kept batch.
 */
import { cashRequestMessage } from '#/core/requests/commands';
import { codeOf, errorText } from '#/core/requests/errorText';

const changed = 'Questo turno è cambiato. Aggiorna prima di confermare una nuova operazione.';
/**
 * Also the words for PAYROLL_CHANGED, thrown in the app when a further page has another
 * fingerprint or repeats a row already shown.
 */
const listChanged = 'I turni sono cambiati. Aggiorna e verifica di nuovo la selezione.';

const texts = {
  PAYROLL_NOT_FOUND: changed,
  PAYROLL_BASE_CHANGED: changed,
  PAYROLL_STATE_CONFLICT: changed,
  PAYROLL_SOURCE_CONFLICT: changed,
  PAYROLL_TARGET_INVALID: changed,
  PAYROLL_PAID_IMMUTABLE: changed,
  PAYROLL_PAID_BASE_IMMUTABLE: changed,
  IDEMPOTENCY_CONFLICT: changed,
  PAYROLL_CONFLICT: changed,
  PAYROLL_NOT_READY: 'Il registro compensi non è ancora disponibile per questo punto vendita.',
  PAYROLL_FORBIDDEN: 'Il permesso per gestire i compensi non è più disponibile.',
  PAYROLL_CHANGED: listChanged,
  PAYROLL_CURSOR_CHANGED: listChanged,
  PAYROLL_ALREADY_PAID: 'Questo compenso è già registrato come pagato. La valutazione PV è bloccata.',
  PAYROLL_AMOUNT_UNKNOWN: 'L’importo non è disponibile: non può essere registrato come zero.',
  PAYROLL_INVALID_SHIFT: 'I dati del turno non consentono questa operazione.',
  PAYROLL_LIMIT: 'Il registro supera il limite di lettura. Nessun totale parziale viene mostrato.',
  PAYROLL_INVALID_RESPONSE: 'Risposta del registro non verificabile. Aggiorna prima di continuare.',
  PAYROLL_INVALID_RECEIPT: 'Conferma non verificabile. Riprendi la stessa richiesta.',
  INVALID_SAVED_COMMAND:
    'Il recupero sul dispositivo non è leggibile. Nessuna nuova richiesta è stata inviata.',
  PAYROLL_PENDING_EXISTS: 'Esiste già una registrazione da recuperare per questo punto vendita.',
  PAYROLL_BATCH_TOO_LARGE: 'Seleziona meno compensi per questa registrazione.',
  STORAGE_UNAVAILABLE:
    'Il recupero sul dispositivo non è aggiornato. Verifica le richieste conservate prima di un nuovo invio.',
};

/**
 * Passing undefined for the last argument brings in the default too. The run relies on that: it
 * hands over its own words only when the request may have been carried out.
 */
export function payrollError(error: unknown, otherwise = cashRequestMessage(error)): string {
  return errorText(error, texts, otherwise);
}

/** Refusals for good. After any other failure the command may go again, under the same key. */
const refusals = new Set([
  'FORBIDDEN',
  'PAYROLL_FORBIDDEN',
  'PAYROLL_CONFLICT',
  'PAYROLL_NOT_FOUND',
  'PAYROLL_BASE_CHANGED',
  'PAYROLL_STATE_CONFLICT',
  'PAYROLL_SOURCE_CONFLICT',
  'PAYROLL_TARGET_INVALID',
  'PAYROLL_PAID_IMMUTABLE',
  'PAYROLL_PAID_BASE_IMMUTABLE',
  'PAYROLL_ALREADY_PAID',
  'PAYROLL_AMOUNT_UNKNOWN',
  'PAYROLL_INVALID_SHIFT',
  'INVALID_REQUEST',
  'INVALID_PAYROLL_COMMAND',
  'IDEMPOTENCY_CONFLICT',
]);

/**
 * The run stores this answer as refused, and only then can the rest of a readable batch be
 * discarded. A code left out of the set keeps the batch for another try.
 */
export const payrollRejected = (error: unknown): boolean => refusals.has(codeOf(error));
