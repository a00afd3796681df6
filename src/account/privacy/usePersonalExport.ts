/*
 * Reads a member's data afresh, collects its pages and saves them as a JSON file, with a count and
 * an outcome for the screen. useOneAction hands each run an abort signal, which goes along to the
 * readings, the collecting and the saving. A failure on the way becomes an error outcome with an
 * Italian text.
 */
import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { type PersonalPrivacyView, readPersonalExportPage, readPersonalPrivacy } from '#/member/accountViews';
import { collectPersonalExport, savePersonalExport } from './personalExport';

const inconsistent = 'Esportazione interrotta: i dati non sono coerenti. Riapri la pagina e riprova.';
const failures: Record<string, string> = {
  EXPORT_SAVE_FAILED: 'Impossibile salvare il file sul dispositivo. Riprova scegliendo una cartella.',
  EXPORT_TOO_LARGE:
    'I dati superano il limite di esportazione sul dispositivo. Nessun file parziale è stato creato.',
  EXPORT_IDENTITY_CHANGED: inconsistent,
  EXPORT_INVALID_PAGE: inconsistent,
};

/**
 * Keyed by what savePersonalExport answers. Cancelling is told as information, not as an error.
 */
const outcomes = {
  saved: { text: 'File JSON salvato nella cartella scelta.', kind: 'good' },
  cancelled: { text: 'Salvataggio annullato.', kind: 'info' },
} as const;

type ExportOutcome = { text: string; kind: 'good' | 'info' | 'error' };

/** The export of what the app can read of a member. Who leaves the screen ends it, and no file is left. */
export function usePersonalExport(origin: string, getToken: GetToken, shown?: PersonalPrivacyView) {
  const { busy, run } = useOneAction();
  const [count, setCount] = useState(0);
  const [outcome, setOutcome] = useState<ExportOutcome>();

  /** What the file holds is read anew, not taken from the screen. */
  async function collect(accountId: string, leaving: AbortSignal) {
    const privacy = await readPersonalPrivacy(origin, getToken, leaving);
    // The account may have changed since the screen was read; without this check the file could
    // hold another person's data.
    if (privacy.profile.accountId !== accountId) throw new Error('EXPORT_IDENTITY_CHANGED');
    return collectPersonalExport(
      privacy,
      leaving,
      (...page) => readPersonalExportPage(origin, getToken, leaving, ...page),
      setCount,
    );
  }

  async function exportData(accountId: string, leaving: AbortSignal) {
    // Count and outcome of an earlier export go first, so that they can't pass for those of this
    // one.
    setCount(0);
    setOutcome(undefined);
    try {
      const data = await collect(accountId, leaving);
      setOutcome(outcomes[await savePersonalExport(data, leaving)]);
    } catch (error) {
      setOutcome({ text: errorText(error, failures, apiMessage(error)), kind: 'error' });
    }
  }

  return {
    busy,
    count,
    outcome,
    clear: () => setOutcome(undefined),
    // Does nothing until the screen has its view, since the account to compare with comes from
    // there.
    exportData: () => shown && run((leaving) => exportData(shown.profile.accountId, leaving)),
  };
}
