/*
 * Sorts the errors of supervision requests and turns them into Italian text. `supervisionRefused`
 * decides whether the server turned a command down for good, which is what ends a kept command.
 * `supervisionMessage` builds on it: refusals that have a useful explanation keep their own text,
 * other refusals share one general sentence, and whatever isn't a refusal goes to `errorText` with
 * the table below.
 */
import { unanswered } from '#/core/requests/apiError';
import { CashRequestError } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';

/** Refusals after which the same command can't succeed, and which its own text explains. */
const explained = [
  'FORBIDDEN',
  'IDEMPOTENCY_CONFLICT',
  'SUPERVISION_REVISION_CONFLICT',
  'SUPERVISION_BINDING_CHANGED',
  'SUPERVISION_STATE_CONFLICT',
  'SUPERVISION_GUIDE_REQUIRED',
  'INVALID_SUPERVISION_COMMAND',
];

/**
 * The codes that end a command. One missing from this set leaves the outcome open even when the
 * server sent it, so a new final refusal has to be added here, and to `explained` as well if it
 * should keep its own text.
 */
const refusals = new Set([
  ...explained,
  'PAYROLL_ALREADY_PAID',
  'PAYROLL_PAID_BASE_IMMUTABLE',
  'SHIFT_REQUIRES_RECONCILIATION',
  'SUPERVISION_FORBIDDEN',
  'EMPLOYEE_FORBIDDEN',
  'INSUFFICIENT_SCOPE',
  'IDENTITY_NOT_LINKED',
  'SUPERVISION_NOT_FOUND',
  'SUPERVISION_INVALID_ANSWERS',
  'SUPERVISION_IMMUTABLE',
  'INVALID_SHIFT_TIME',
  'SUPERVISION_PHOTOS_UNAVAILABLE',
  'INVALID_SUPERVISION_ANSWER',
  'INVALID_SUPERVISION_RECIPIENT',
  'SUPERVISION_ANSWER_REQUIRED',
  'SUPERVISION_SIGNATURE_REQUIRED',
  'SUPERVISION_NOT_ENABLED',
  'SUPERVISION_PENDING',
  'SUPERVISION_BINDING_REQUIRED',
  'SUPERVISION_ALREADY_ASSIGNED',
  'SUPERVISION_HISTORY_IMMUTABLE',
  'SUPERVISION_PRESERVE_SHIFT',
  'SUPERVISION_REPLACEMENT_REASON_REQUIRED',
  'SUPERVISION_REQUIRED',
  'SUPERVISION_SOURCE_NEEDS_REVIEW',
  'SUPERVISION_REPLACEMENT_REQUIRED',
  'SUPERVISION_CONFIRMATION_REQUIRED',
  'SUPERVISION_ANSWERS_REQUIRED',
  'SUPERVISION_NOT_VERIFIED',
]);

/**
 * Looked up by error code. A refusal by the server reaches its entry just when `explained` lists
 * it; errors raised on the phone, such as `INVALID_SAVED_COMMAND`, don't need that.
 */
const texts: Record<string, string> = {
  SUPERVISION_UNAVAILABLE: 'La supervisione non è disponibile sul servizio.',
  SUPERVISION_REVISION_CONFLICT: 'Il registro è cambiato. Aggiorna e verifica di nuovo.',
  SUPERVISION_BINDING_CHANGED: 'Il collegamento della persona è cambiato. Aggiorna prima di continuare.',
  SUPERVISION_STATE_CONFLICT: 'La missione o la sessione sono cambiate. Aggiorna prima di continuare.',
  SUPERVISION_REPLACEMENT_REQUIRED: 'Indica il motivo della sostituzione.',
  SUPERVISION_GUIDE_REQUIRED: 'Leggi e conferma la guida prima dell’invio.',
  SUPERVISION_ANSWERS_REQUIRED: 'Completa le risposte e i dettagli richiesti.',
  FORBIDDEN: 'Non sei più autorizzato a questa operazione.',
  IDEMPOTENCY_CONFLICT: 'La richiesta conservata non corrisponde al server. Verifica prima di continuare.',
  INVALID_SUPERVISION_COMMAND: 'Controlla i campi obbligatori.',
  INVALID_SUPERVISION_RESPONSE: 'Risposta non verificabile. Aggiorna prima di continuare.',
  INVALID_SUPERVISION_RECEIPT: 'Conferma non verificabile. Riprendi la stessa richiesta.',
  INVALID_SAVED_COMMAND: 'Il recupero sul dispositivo non è leggibile. Nessun nuovo invio è consentito.',
  STORAGE_UNAVAILABLE: 'Il recupero sul dispositivo non è aggiornato. Riprendi la stessa richiesta.',
  SUPERVISION_PENDING_EXISTS: 'Esiste un invio da recuperare per questo registro.',
  ACTOR_MISMATCH: 'L’account è cambiato. Chiudi e riapri questo percorso.',
};

/** The server refused a command for good. The same code raised on the phone leaves the outcome open. */
export function supervisionRefused(error: unknown): boolean {
  // The class matters as much as the code: `INVALID_SUPERVISION_COMMAND` thrown by the local
  // validator is a plain `Error` and gives false, while the same code in a `CashRequestError`
  // gives true.
  return error instanceof CashRequestError && refusals.has(error.message);
}

/** Of a command. For a reading `otherwise` is `unread`. */
export function supervisionMessage(error: unknown, otherwise = unanswered): string {
  // `PAYROLL_ALREADY_PAID` from the server ends here with the general sentence, while `FORBIDDEN`
  // goes on to its own text. The cast holds because `supervisionRefused` has already established
  // the class.
  if (supervisionRefused(error) && !explained.includes((error as Error).message)) {
    return 'Operazione rifiutata. Aggiorna i dati e verifica i campi prima di una nuova conferma.';
  }
  return errorText(error, texts, otherwise);
}
