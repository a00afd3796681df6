import { notKept, unread } from '#/core/requests/apiError';
import { errorText, readingText } from '#/core/requests/errorText';
import { availabilityUnread, type ReviewAvailability } from './rating';

const texts: Record<string, string> = {
  SHOP_NOT_ACTIVE: 'L’assegnazione punti non è attiva. Le richieste salvate restano conservate.',
  REVIEW_REQUEST_CONFLICT:
    'La chiave di invio è già associata a un testo diverso. Riprendi la richiesta originale.',
  REVIEW_REWARD_RECONCILIATION_REQUIRED: 'La ricevuta esistente deve essere riconciliata prima di procedere.',
  REVIEW_FORBIDDEN: 'Questo account non può registrare questa recensione.',
  REVIEW_STORE_UNAVAILABLE: 'Le recensioni di questo punto vendita non sono disponibili.',
  REVIEW_ELIGIBILITY_UNSELECTED: 'Il requisito di acquisto per le recensioni deve ancora essere confermato.',
  REVIEW_CAMPAIGN_SELECTION_REQUIRED: 'Serve verificare quale campagna si applica alla recensione.',
  REVIEW_BINDING_CONFLICT:
    'La richiesta è già legata a una recensione differente. Riprendi quella originale.',
  REVIEW_BALANCE_UNRECONCILED: 'I punti devono essere riconciliati prima di registrare la recensione.',
  INVALID_REVIEW_COMMAND: 'Scegli un voto da 1 a 5 e un testo di massimo 2000 caratteri.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Riprendi la stessa recensione: testo, voto e chiave sono conservati.',
  SHOP_FORBIDDEN: 'L’account corrente non può completare questa richiesta.',
  REVIEW_REWARD_DISABLED: 'Le recensioni con punti non sono attive. La richiesta in corso resta conservata.',
  REVIEW_HISTORY_PROOF_REQUIRED:
    'La storia delle recensioni deve essere verificata prima di assegnare punti.',
  REVIEW_CAMPAIGN_UNREVIEWED: 'Il bonus della campagna deve essere verificato.',
  REVIEW_SUBJECT_SELECTION_REQUIRED:
    'Sono presenti più recensioni precedenti. Serve una verifica prima di scegliere la ricevuta.',
  REVIEW_ASSET_PROOF_REQUIRED: 'Gli allegati non sono ancora disponibili.',
  STORAGE_UNAVAILABLE: notKept,
  REVIEW_PAID_ORDER_REQUIRED: 'Il server non ha confermato l’acquisto richiesto per questa recensione.',
};

/** Why a rating wasn't confirmed. */
export function ratingMessage(error: unknown): string {
  return errorText(
    error,
    texts,
    'Recensione non confermata. La richiesta salvata resta disponibile per riprovare.',
  );
}

/** Why a rating was not even made: nothing is kept of it, and nothing was sent. */
export function notRatedMessage(error: unknown): string {
  return readingText(error, texts, unread);
}

/** What the shop says of ratings before one is written. */
export function availabilityMessage({ enabled, reason }: ReviewAvailability): string {
  if (enabled) {
    return 'Invia una recensione testuale. Il server verifica i requisiti e restituisce la ricevuta dei punti effettivamente contabilizzati.';
  }
  if (reason === availabilityUnread) return reason;
  return errorText(
    new Error(reason ?? ''),
    texts,
    'Recensioni con punti non ancora disponibili per questo punto vendita.',
  );
}
