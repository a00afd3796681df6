import { errorText, readingText } from '#/core/requests/errorText';

export const matrixPath = '/api/mobile/v1/admin-members';

/** How the network's places stand; null is what could not be read. */
export type MatrixReport = {
  status: string;
  members: number | null;
  /** Those who stand under nobody. */
  roots: number | null;
  registrations5m: number | null;
  updatedAt: string;
  incomplete: boolean;
  /** Anomalies, all checks together. */
  issues: number;
  /** What each check is called, in the order in which they show. */
  labels: Record<string, string>;
  checks: Record<string, number | null>;
};

export function matrixReportIn(reply: unknown): MatrixReport {
  if (typeof reply !== 'object' || reply === null) throw new Error('SERVICE_UNAVAILABLE');
  const report = reply as MatrixReport;
  return { ...report, labels: report.labels ?? {}, checks: report.checks ?? {} };
}

const texts = {
  MEMBERS_INTERFACE_DISABLED: 'Manutenzione matrice non ancora disponibile.',
  ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  MATRIX_REPAIR_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  INVALID_MATRIX_REPAIR: 'Scrivi un motivo di almeno 5 caratteri.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con un motivo diverso. Riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Controlla di nuovo prima di ripetere.',
};

export const matrixMessage = (failure: unknown) =>
  readingText(failure, texts, 'Controllo non disponibile. Controlla la connessione e riprova.');

export const matrixRepairMessage = (failure: unknown) =>
  errorText(failure, texts, 'Correzione non eseguita. Riprova.');
