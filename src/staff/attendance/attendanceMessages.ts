import { unanswered } from '#/core/requests/apiError';
import { CashRequestError } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';

const refusals = new Set([
  'CLOCK_QR_EXPIRED',
  'GEOFENCE_POSITION_REQUIRED',
  'GEOFENCE_LOW_ACCURACY',
  'GEOFENCE_OUTSIDE',
  'EMPLOYEE_STORE_NOT_AVAILABLE',
  'EMPLOYEE_HAS_IMPORTED_OPEN_WORK',
  'SCHEDULING_BINDING_CHANGED',
  'ATTENDANCE_DOCUMENT_UNAVAILABLE',
  'ATTENDANCE_LEGACY_POLICY_UNDECIDED',
  'ATTENDANCE_LEGACY_SESSION_UNAVAILABLE',
  'ATTENDANCE_POLICY_INVALID',
  'ATTENDANCE_POLICY_UNDECIDED',
  'ATTENDANCE_PROFILE_INACTIVE',
  'ATTENDANCE_STATE_CONFLICT',
  'ATTENDANCE_FORBIDDEN',
  'ATTENDANCE_DISABLED',
  'ATTENDANCE_POLICY_REQUIRED',
  'ATTENDANCE_RULES_REQUIRED',
  'ATTENDANCE_RULES_CHANGED',
  'ATTENDANCE_BINDING_CHANGED',
  'ATTENDANCE_PLAN_CHANGED',
  'ATTENDANCE_SESSION_CHANGED',
  'ATTENDANCE_SESSION_NOT_FOUND',
  'ATTENDANCE_LEGACY_DECISION_REQUIRED',
  'ATTENDANCE_SOURCE_NEEDS_REVIEW',
  'ATTENDANCE_DOCUMENT_CHANGED',
  'INVALID_ATTENDANCE_COMMAND',
  'INVALID_EMPLOYEE_QR',
  'EMPLOYEE_QR_MISMATCH',
  'EMPLOYEE_FORBIDDEN',
  'INSUFFICIENT_SCOPE',
  'IDENTITY_NOT_LINKED',
  'FORBIDDEN',
  'IDEMPOTENCY_CONFLICT',
  'SUPERVISION_REQUIRED',
  'SUPERVISION_SOURCE_NEEDS_REVIEW',
  'SHIFT_REQUIRES_RECONCILIATION',
  'PAYROLL_ALREADY_PAID',
  'PAYROLL_PAID_BASE_IMMUTABLE',
]);

/** The service itself refused the command for good: after any other failure it may have been carried out. */
export function attendanceRefused(error: unknown): boolean {
  return error instanceof CashRequestError && refusals.has(error.message);
}

const texts: Record<string, string> = {
  INVALID_ATTENDANCE_RESPONSE: 'Risposta non verificabile. Aggiorna prima di continuare.',
  INVALID_ATTENDANCE_RECEIPT: 'Conferma non verificabile. Riprendi la stessa richiesta.',
  INVALID_SAVED_COMMAND: 'Il recupero sul dispositivo non è leggibile. Nessun nuovo invio è consentito.',
  STORAGE_UNAVAILABLE: 'Il recupero sul dispositivo non è aggiornato. Riprendi la stessa richiesta.',
  ATTENDANCE_PENDING_EXISTS: 'Esiste una timbratura o accettazione da recuperare per questo profilo.',
  ACTOR_MISMATCH: 'L’account è cambiato. Chiudi e riapri questo percorso.',
  ATTENDANCE_HISTORY_CHANGED:
    'Lo storico è cambiato durante la lettura. Aggiorna per consultarlo interamente.',
  INVALID_CLOCK_QR: 'Questo non è il QR di timbratura. Inquadra il QR mostrato nel locale.',
  CLOCK_QR_EXPIRED: 'QR scaduto. Inquadra il QR mostrato ora nel locale: uno screenshot non vale.',
  GEOFENCE_POSITION_REQUIRED:
    'Per timbrare serve la posizione: attiva il GPS, consenti la posizione a ZEFO e riprova.',
  GEOFENCE_LOW_ACCURACY: 'Posizione poco precisa. Attendi qualche secondo, meglio all’aperto, e riprova.',
  GEOFENCE_OUTSIDE: 'Sei fuori dal locale: si timbra solo dentro il raggio del punto vendita.',
  INVALID_ATTENDANCE_COMMAND: 'Controlla i dati prima di confermare.',
  SUPERVISION_REQUIRED: 'Completa la missione di questa sessione prima dell’uscita.',
  SHIFT_REQUIRES_RECONCILIATION: 'Questa presenza richiede la verifica del responsabile.',
  ATTENDANCE_UNAVAILABLE: 'La timbratura personale non è disponibile sul servizio.',
};

/** Of a command. For a reading `otherwise` is `unread`. */
export function attendanceMessage(
  error: unknown,
  otherwise = attendanceRefused(error)
    ? 'Operazione rifiutata. Aggiorna i dati e verifica i campi prima di una nuova conferma.'
    : unanswered,
): string {
  return errorText(error, texts, otherwise);
}
