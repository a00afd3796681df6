import { dateFormatter } from '#/core/formats/formatter';
import { unread } from '#/core/requests/apiError';
import { errorText, readingText } from '#/core/requests/errorText';

export type ActivityRow = {
  memberId: string;
  name: string;
  email: string;
  /** "suspended", or anything else. */
  status: string;
  /** Until the activity lapses. */
  daysLeft: number;
  /** Days, "YYYY-MM-DD". */
  lastPurchaseOn?: string | null;
  /** The last day of an exception to the rule. */
  overrideUntil?: string | null;
};

export type ActivityReport = {
  stats: { eligible: number; atRisk: number; inactive: number };
  /** Lapse within ten days. Each list holds a hundred members at most. */
  atRisk: ActivityRow[];
  inactive: ActivityRow[];
  truncated: boolean;
};

export type ActivityAction = 'grantMonth' | 'suspend' | 'unsuspend';

/** Changes one member's activity. The reason has 5 to 1000 characters. */
export type ActivityCommand = {
  action: ActivityAction;
  memberId: string;
  reason: string;
  requestKey: string;
};

export const activityTitles: Record<ActivityAction, string> = {
  grantMonth: 'Concedi 1 mese di attività',
  suspend: 'Sospendi account',
  unsuspend: 'Riattiva account',
};

const texts = {
  MEMBERS_INTERFACE_DISABLED: 'Gestione attività non ancora disponibile.',
  ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  ACTIVITY_NOT_FOUND: 'Player non trovato.',
  ACTIVITY_TARGET_ADMIN: 'Non puoi sospendere un amministratore da questo strumento.',
  INVALID_ACTIVITY: 'Il motivo deve avere almeno 5 caratteri.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Riapri e riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Controlla l’elenco prima di riprovare.',
};

export const activityReadMessage = (failure: unknown) => readingText(failure, texts, unread);

export const activityCommandMessage = (failure: unknown) =>
  errorText(failure, texts, 'Operazione non eseguita. Riprova. (console)');

/** Writes calendar days, "YYYY-MM-DD": no time zone moves them. */
export function calendarDay(options: Intl.DateTimeFormatOptions) {
  const write = dateFormatter({ ...options, timeZone: 'UTC' });
  return (day: string) => (Number.isNaN(Date.parse(day)) ? day : write(Date.parse(day)));
}

export const fullDay = calendarDay({ day: '2-digit', month: 'short', year: 'numeric' });
