/*
 * Sorts the errors of staff commands and readings in two independent ways: whether the service's
 * answer settles a kept command, and which Italian sentence the person reads. The first looks at
 * the kind of error and its code, the second hands the error on with a table of sentences by code.
 * A code can therefore have a sentence and still leave the command open, as UNAUTHENTICATED does.
 * A new refusal by the service needs an entry in both tables.
 */
import { unanswered } from '#/core/requests/apiError';
import { CashRequestError } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';

/** The service's refusals after which a command kept on the phone may be given up. */
const refusals = new Set([
  'EMPLOYEE_REVISION_CONFLICT',
  'EMPLOYEE_REQUEST_CONFLICT',
  'EMPLOYEE_STORE_NOT_AVAILABLE',
  'EMPLOYEE_ACCOUNT_UNAVAILABLE',
  'EMPLOYEE_IDENTITY_CONFLICT',
  'IDENTITY_CONFLICT',
  'EMPLOYEE_ACCESS_REVOKED',
  'PAYROLL_PAID_BASE_IMMUTABLE',
  'INVALID_EMPLOYEE_COMMAND',
  'EMPLOYEE_FORBIDDEN',
  'FORBIDDEN',
  'EMPLOYEE_CHANGED',
  'EMPLOYEE_BASE_CHANGED',
  'EMPLOYEE_BINDING_CHANGED',
  'EMPLOYEE_STATE_CONFLICT',
  'EMPLOYEE_NOT_FOUND',
  'EMPLOYEE_ACCOUNT_INVALID',
  'EMPLOYEE_ACCOUNT_DISABLED',
  'EMPLOYEE_ACCOUNT_CONFLICT',
  'EMPLOYEE_HAS_OPEN_WORK',
  'EMPLOYEE_HAS_IMPORTED_OPEN_WORK',
  'EMPLOYEE_ALREADY_BOUND',
  'EMPLOYEE_ACTIVATION_CHANGED',
  'EMPLOYEE_ACTIVATION_BLOCKED',
  'EMPLOYEE_STORE_UNAVAILABLE',
  'IDEMPOTENCY_CONFLICT',
]);

/** Whether the service refused for good. The same code raised on the phone says nothing about what was sent. */
export function employeeRefused(error: unknown): boolean {
  // Both conditions are needed. INVALID_EMPLOYEE_COMMAND is also thrown as a plain Error by the
  // validator, before anything is sent, and that must not count as the service's answer.
  // INVALID_EMPLOYEE_RECEIPT is a plain Error too: the command may have been carried out although
  // its confirmation could not be read, so the result is false. A CashRequestError with a code
  // outside the set, such as EMPLOYEE_LIFECYCLE_UNAVAILABLE, gives false as well.
  return error instanceof CashRequestError && refusals.has(error.message);
}

/**
 * Every code in `refusals` has a sentence here, and several share one: a changed revision, person
 * or base all ask for a refresh and a new look at the person. The sentences must agree with
 * `employeeRefused`. An unreadable receipt asks the person to resume the same request, because its
 * outcome is open, while an unreadable reading only asks for a refresh.
 */
const texts = {
  EMPLOYEE_LIFECYCLE_LIMIT: 'L’elenco supera il limite di lettura. Nessun elenco parziale viene mostrato.',
  EMPLOYEE_REVISION_CONFLICT: 'I dati sono cambiati. Aggiorna e verifica di nuovo la persona.',
  EMPLOYEE_REQUEST_CONFLICT: 'La richiesta è già cambiata. Aggiorna prima di decidere.',
  EMPLOYEE_STORE_NOT_AVAILABLE: 'Questo punto vendita non è disponibile per l’attivazione.',
  EMPLOYEE_ACCOUNT_UNAVAILABLE: 'L’account selezionato non è disponibile.',
  EMPLOYEE_IDENTITY_CONFLICT: 'L’account è già associato a un altro profilo. Nessuna unione automatica.',
  IDENTITY_CONFLICT: 'L’account è già associato a un altro profilo. Nessuna unione automatica.',
  EMPLOYEE_ACCESS_REVOKED: 'Il permesso per gestire le persone non è più disponibile.',
  PAYROLL_PAID_BASE_IMMUTABLE: 'Il compenso registrato non può essere modificato.',
  EMPLOYEE_LIFECYCLE_UNAVAILABLE: 'Persone e attivazioni non sono ancora disponibili sul servizio.',
  INVALID_EMPLOYEE_QR: 'QR non valido per l’attivazione Team. Nessuna richiesta inviata.',
  EMPLOYEE_STORE_UNAVAILABLE: 'Questo punto vendita non è disponibile per l’attivazione.',
  EMPLOYEE_FORBIDDEN: 'Il permesso per gestire le persone non è più disponibile.',
  FORBIDDEN: 'Il permesso per gestire le persone non è più disponibile.',
  EMPLOYEE_CHANGED: 'I dati sono cambiati. Aggiorna e verifica di nuovo la persona.',
  EMPLOYEE_BASE_CHANGED: 'I dati sono cambiati. Aggiorna e verifica di nuovo la persona.',
  EMPLOYEE_BINDING_CHANGED: 'Il collegamento account è cambiato. Aggiorna e verifica di nuovo la persona.',
  EMPLOYEE_STATE_CONFLICT: 'Lo stato della persona non consente questa operazione.',
  EMPLOYEE_NOT_FOUND: 'La persona non è più disponibile. Aggiorna l’elenco.',
  EMPLOYEE_ACCOUNT_INVALID: 'Inserisci un UUID account ZEFO valido.',
  EMPLOYEE_ACCOUNT_DISABLED: 'L’account selezionato non è disponibile.',
  EMPLOYEE_ACCOUNT_CONFLICT: 'L’account è già associato a un altro profilo. Nessuna unione automatica.',
  EMPLOYEE_ALREADY_BOUND: 'Il profilo è già collegato a un account. Aggiorna e verifica.',
  EMPLOYEE_HAS_OPEN_WORK: 'La persona ha un turno aperto. Verifica le presenze prima di archiviarla.',
  EMPLOYEE_HAS_IMPORTED_OPEN_WORK:
    'Lo storico importato contiene un turno aperto. Verificalo prima di archiviare.',
  EMPLOYEE_ACTIVATION_CHANGED: 'La richiesta è già cambiata. Aggiorna prima di decidere.',
  EMPLOYEE_ACTIVATION_BLOCKED: 'Questa richiesta richiede l’intervento del responsabile del punto vendita.',
  EMPLOYEE_PENDING_EXISTS: 'Esiste un invio da recuperare per questo account e punto vendita.',
  INVALID_SAVED_COMMAND: 'Il recupero sul dispositivo non è leggibile. Nessun nuovo invio è consentito.',
  STORAGE_UNAVAILABLE: 'Il recupero sul dispositivo non è aggiornato. Riprendi la stessa richiesta.',
  INVALID_EMPLOYEE_RESPONSE: 'Risposta non verificabile. Aggiorna prima di continuare.',
  INVALID_EMPLOYEE_RECEIPT: 'Conferma non verificabile. Riprendi la stessa richiesta.',
  UNAUTHENTICATED: 'Accesso scaduto. Accedi di nuovo per recuperare la richiesta.',
  ACTOR_MISMATCH: 'L’account è cambiato. Chiudi e riapri questo percorso.',
  INVALID_EMPLOYEE_COMMAND: 'Controlla i dati della persona prima di riprovare.',
  IDEMPOTENCY_CONFLICT:
    'La richiesta conservata non corrisponde ai dati del server. Aggiorna prima di una nuova conferma.',
};

/** Of a command. For a reading `otherwise` is `unread`. */
export function employeeMessage(error: unknown, otherwise = unanswered): string {
  // Only chooses words. Whether the kept command may be dropped is for `employeeRefused` to say,
  // not for the sentence returned here.
  return errorText(error, texts, otherwise);
}
