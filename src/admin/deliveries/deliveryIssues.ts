import { type Checked, maybeText, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText, readingText } from '#/core/requests/errorText';
import type { Translate } from '#/i18n/filled';
import { translateUI } from '#/i18n/translate';

export const deliveryIssuesPath = '/api/mobile/v1/admin-delivery';

const entry = object({
  issueId: text(),
  issueType: text(),
  status: text(),
  deliveryRef: maybeText,
  merchantName: maybeText,
  driverName: maybeText,
  description: maybeText,
  resolutionNotes: maybeText,
  createdAt: maybeText,
});

/** What a driver told of a delivery that went wrong. */
export type DeliveryIssueEntry = Checked<typeof entry> & { id: string };

export type DeliveryIssueList = { issues: DeliveryIssueEntry[]; open: number; truncated: boolean };

export function issuesIn(reply: unknown): DeliveryIssueList {
  const { issues, open, truncated } = (reply ?? {}) as Partial<DeliveryIssueList>;
  return {
    issues: soundRows(issues, entry).map((issue) => ({ ...issue, id: issue.issueId })),
    open: Number(open) || 0,
    truncated: truncated === true,
  };
}

const issueTypes = new Map([
  ['wrong_address', 'Indirizzo errato'],
  ['customer_absent', 'Cliente assente'],
  ['access_problem', 'Problema di accesso'],
  ['payment_issue', 'Problema di pagamento'],
  ['damaged_order', 'Ordine danneggiato'],
  ['other', 'Altro (scelta)'],
]);

const statuses = new Map([
  ['open', 'Aperto'],
  ['escalated', 'Priorità'],
  ['resolved', 'Risolto'],
]);

export const typeLabel = ({ issueType }: DeliveryIssueEntry) => issueTypes.get(issueType) ?? issueType;
export const statusLabel = ({ status }: DeliveryIssueEntry) => statuses.get(status) ?? status;

/** Those that are still to handle, or all of them, as far as they hold what is looked for, in whatever language. */
export function shownIssues(
  issues: DeliveryIssueEntry[],
  search: string,
  withClosed: boolean,
  t: Translate,
): DeliveryIssueEntry[] {
  const sought = search.trim().toLowerCase();
  return issues.filter((issue) => {
    if (issue.status === 'resolved' && !withClosed) return false;
    const { deliveryRef, driverName, description, issueType, merchantName } = issue;
    const type = issueTypes.get(issueType) ?? '';
    const places = [deliveryRef, driverName, description, translateUI('it', type), t(type), merchantName];
    return places.some((place) => (place ?? '').toLowerCase().includes(sought));
  });
}

const texts = {
  DELIVERY_INTERFACE_DISABLED: 'Problemi consegna non ancora disponibili.',
  ISSUE_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  ISSUE_NOT_FOUND: 'Segnalazione non trovata.',
  ISSUE_STATE: 'La segnalazione è già stata aggiornata. Aggiorna l’elenco.',
  INVALID_ISSUE: 'La nota di risoluzione deve avere almeno 5 caratteri.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Riapri e riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Aggiorna l’elenco prima di riprovare.',
};

export const issuesMessage = (failure: unknown) =>
  readingText(failure, texts, 'Segnalazioni non disponibili. Controlla la connessione e riprova.');

export const issueActionMessage = (failure: unknown) =>
  errorText(failure, texts, 'Operazione non eseguita. Riprova. (console)');
