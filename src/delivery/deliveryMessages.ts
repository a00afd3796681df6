/*
 * Turns whatever a delivery action threw into one sentence for the person. The caller says whether
 * a draft was being sent, which picks the table of texts; the text found there is translated and,
 * where the failure has a request id, followed by a reference for support.
 */
import { notKept } from '#/core/requests/apiError';
import { CashRequestError } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import { named, type Translate } from '#/i18n/filled';

const texts = {
  TICKET_AI_DISABLED: 'Lettura AI non ancora attivata.',
  TICKET_AI_UNAVAILABLE: 'Lettura AI non riuscita. Foto conservata: riprova o completa i dati.',
  PHOTO_NOT_FOUND: 'Nessuna foto condivisa per questa consegna.',
  PHOTO_CONFLICT: 'Questa consegna contiene già una foto diversa.',
  INVALID_PHOTO: 'Formato foto non valido.',
  IDEMPOTENCY_CONFLICT:
    'La bozza non corrisponde alla richiesta originale. Mantieni i dati e contatta assistenza.',
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  STORAGE_UNAVAILABLE: notKept,
  DUPLICATE_TICKET: 'Ticket già presente. Controlla la coda prima di creare una nuova consegna.',
  DELIVERY_PAYMENT_REQUIRED: 'Registra prima l’incasso.',
  DELIVERY_DISTANCE_REQUIRED: 'Distanza non verificata: il compenso a km non può essere chiuso.',
  GPS_REQUIRED:
    'Con la tariffa a km il GPS è obbligatorio: dichiarati online, attiva la posizione e riprova.',
  DRIVER_NOT_READY: 'Driver non abilitato o tariffa non configurata.',
  INVALID_DELIVERY: 'Controlla via, numero civico e importo.',
  INVALID_AMOUNT: 'Controlla il totale.',
  FORBIDDEN: 'Operazione non autorizzata per questo account.',
};

/** Of a run that was to be created: the phone keeps it. */
const draftTexts = {
  ...texts,
  UNAUTHENTICATED: 'Accesso scaduto. La bozza è conservata: accedi di nuovo per riprenderla.',
  DELIVERY_UNAVAILABLE:
    'Servizio consegne temporaneamente non disponibile. Bozza conservata: usa Riprendi invio.',
  RESULT_UNKNOWN: 'Invio non confermato dopo il recupero. Bozza conservata: usa Riprendi invio.',
};

/** What to say of a failed action, whichever it was, in the app's language. */
export function deliveryMessage(failure: unknown, t: Translate, isOfDraft = false): string {
  // The draft table spreads the common one first, so its own entries win: UNAUTHENTICATED then
  // says that the draft is kept, while FORBIDDEN reads the same in both.
  const known = isOfDraft ? draftTexts : texts;
  // The Italian sentence itself is handed to `t`, so rewording an entry also changes what is given
  // for translation.
  const text = t(errorText(failure, known, 'Risposta non confermata. Riprova la stessa operazione.'));
  // Stays falsy for other kinds of error and for an empty request id; the text then stands alone.
  const reference = failure instanceof CashRequestError && failure.requestId;
  return reference ? `${text} ${named(t, 'Riferimento assistenza', reference)}` : text;
}
