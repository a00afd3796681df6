import type { Unanswered } from './post';

/**
 * The failure of a read. `status` is 400 for arguments refused before sending, 401 without a token,
 * 408 when time ran out or the caller cancelled, 502 for a reply that can't be accepted, else the reply's own.
 */
export class ApiError extends Error {
  override name = 'ApiError';
  readonly status: number;
  readonly causeCode?: string;

  constructor(status: number, causeCode?: string) {
    super('MEMBER_API_ERROR');
    this.status = status;
    if (causeCode) this.causeCode = causeCode;
  }
}

const unansweredStatus = { INVALID_ORIGIN: 400, UNAUTHENTICATED: 401, RESULT_UNKNOWN: 408 };

export const unansweredRead = (why: Unanswered) => new ApiError(unansweredStatus[why]);

/** The phone could not renew its token just now, as without a network: nobody has to sign in again. */
export const tokenNotRenewed = 'TOKEN_NOT_RENEWED';

export const isUnrenewed = (error: unknown): boolean =>
  error instanceof ApiError && error.causeCode === tokenNotRenewed;

/** Said of a reading that failed: nothing was sent, so no outcome is open and nothing is kept. */
export const unread = 'Dati non disponibili. Controlla la connessione e riprova.';

/** Said of a reading that failed after a command was done: what shows is from before. */
export const doneButUnread = 'Operazione confermata. L’elenco non è aggiornato: premi Aggiorna.';

/** Said of a command that the phone couldn't keep, and that was not sent for that reason. */
export const notKept = 'Impossibile salvare la richiesta sul dispositivo. Nessun invio eseguito.';

/** Said at work of a command whose answer got lost. */
export const unanswered = 'Esito non confermato. Se un invio è conservato, riprendi la stessa richiesta.';

export function apiMessage(error: unknown): string {
  const status = error instanceof ApiError ? error.status : undefined;
  if (status === 401 && !isUnrenewed(error)) return 'Accesso scaduto. Esci e accedi di nuovo.';
  if (status === 403) return 'Il tuo account non è ancora abilitato a questi dati.';
  return unread;
}

/** A short technical suffix that some screens add, for whoever helps the person. */
export function apiDiagnostic(error: unknown): string {
  if (error instanceof ApiError) return ` [HTTP ${error.status}]`;
  if (error instanceof Error) return ` [${error.message.replace(/[^A-Za-z0-9_ .:-]/g, '').slice(0, 40)}]`;
  return '';
}
