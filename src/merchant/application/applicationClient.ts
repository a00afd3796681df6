import { type Checked, maybeText, object, oneOf, readableDate, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { createAdminApi } from '#/core/requests/adminApi';
import { unread } from '#/core/requests/apiError';
import { errorText, readingText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import type { PvApplicationForm } from './applicationForm';
import { PV_CONTRACT_VERSION } from './contractVersion';

const application = object({
  id: text(),
  status: oneOf('pending', 'approved', 'rejected'),
  store_name: text(),
  business_name: text(),
  vat_number: text(),
  company_number: maybeText,
  owner_name: maybeText,
  address: text(),
  city: text(),
  phone: maybeText,
  email: maybeText,
  /** Of the applicant's own account; only who decides sees it. */
  applicant_email: maybeText,
  category: text(),
  rejection_reason: maybeText,
  created_at: readableDate,
  contract_version: text(),
  /** The store that came of it. */
  merchant_id: maybeText,
});

/** A member's wish to open a store, and what became of it. */
export type PvApplication = Checked<typeof application>;

/** The applications of a reply that can be shown. */
export function applicationsIn(reply: unknown): PvApplication[] {
  return soundRows((reply as { applications?: unknown } | null)?.applications, application);
}

export type PvDecision = 'approve' | 'reject';

/** The service where members apply with a store, and administrators decide. Gives its replies unchecked. */
export function createPvApplicationApi(origin: string, getToken: GetToken) {
  const api = createAdminApi(origin, getToken, '/api/mobile/v1/pv-applications');
  return {
    mine: () => api.call({ action: 'mine' }),
    pending: () => api.call({ action: 'pending' }),
    /** Sent again under the same key, it stays one application. */
    submit: (requestKey: string, form: PvApplicationForm, consents: string[], userAgent: string) =>
      api.call({
        action: 'submit',
        requestKey,
        form,
        contractVersion: PV_CONTRACT_VERSION,
        consents,
        userAgent,
      }),
    review: (applicationId: string, decision: PvDecision, reason: string) =>
      api.call({ action: 'review', applicationId, decision, reason }),
    close: api.close,
  };
}

const texts: Record<string, string> = {
  PV_APPLICATION_UNAVAILABLE: 'Le candidature non sono ancora disponibili. Riprova più tardi.',
  PV_CONSENT_REQUIRED: 'Devi accettare tutte le clausole obbligatorie.',
  PV_OWNER_NOT_MEMBER:
    'Il richiedente non è ancora un giocatore della rete: non si può creare il punto vendita.',
  INVALID_PV_APPLICATION: 'Controlla i dati: alcuni campi non sono validi.',
  PV_APPLICATION_LIMIT: 'Hai troppe candidature in revisione.',
  PV_REASON_REQUIRED: 'Inserisci un motivo di almeno 5 caratteri.',
  PV_APPLICATION_APPROVED: 'Candidatura già approvata: non si può rifiutare.',
  PV_APPLICATION_NOT_FOUND: 'Candidatura non trovata.',
  FORBIDDEN: 'Questo account non ha i permessi necessari.',
  UNAUTHENTICATED: 'Sessione scaduta. Accedi di nuovo.',
  RESULT_UNKNOWN: 'Connessione interrotta: l’invio potrebbe essere arrivato. Riprova: non verrà duplicato.',
};

export function pvApplicationMessage(error: unknown): string {
  return errorText(error, texts, 'Operazione non riuscita. Riprova.');
}

/** The same for a reading: it sends nothing that may have arrived, or that was not done. */
export function pvReadMessage(error: unknown): string {
  return readingText(error, texts, unread);
}
