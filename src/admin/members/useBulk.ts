import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { createAdminApi } from '#/core/requests/adminApi';
import { codeOf } from '#/core/requests/errorText';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { counted, filled } from '#/i18n/filled';
import { shareTable } from '#/platform/shareTable';
import { useAppPreferences } from '#/ui/AppPreferences';
import { membersPath, useMembersApi } from '../network/membersApi';
import { type OutcomeText, outcomeOf } from '../outcome';
import { useConfirmed } from '../useAdminCommand';
import type { Account } from '../useToolReading';
import { type BulkLookup, bulkMessage, duplicatesIn, lookupIn, parseEmails } from './bulk';
import { cutShort } from './cutShort';
import { bulkCSV, exportIn } from './memberCsv';
import { type OpenKeys, type Suspended, suspendMany, suspensionsDone } from './suspensions';

/** What an administrator does with many members at once. */
export function useBulk(account: Account) {
  const { origin, getToken } = account;
  const { t } = useAppPreferences();
  const api = useMembersApi(account);
  const [outcome, setOutcome] = useState<OutcomeText>();
  const [lookup, setLookup] = useState<BulkLookup>();
  const keys = useRef<OpenKeys>(new Map());
  const errand = useOneAction();
  const duplicates = useReading({
    about: [origin, getToken],
    read: async () => asListed(duplicatesIn(await api().call({ action: 'duplicates' }))),
    onReturn: 60_000,
  });
  // What a run came to is written already.
  const suspension = useConfirmed({
    getToken,
    tool: 'suspension',
    message: codeOf,
    success: (result) => ['Operazioni multiple', String(result)],
  });

  /** To suspend whoever stands in a list as it is now is another command, even for the same reason. */
  function asListed<List>(list: List): List {
    keys.current.clear();
    return list;
  }

  const recall = useEffectEvent(async () => {
    const kept = cutShort(origin, getToken.subject ?? '');
    const progress = await kept.read();
    if (!progress) return;
    setOutcome({ kind: 'error', message: filled(t(leftAmid), progress) });
    await kept.clear();
  });
  useEffect(() => void recall().catch(() => {}), []);

  async function suspendAll(members: readonly Suspended[], reason: string): Promise<string> {
    // By a client of its own: the run goes on when the tool is left.
    const own = createAdminApi(origin, getToken, membersPath);
    const failed = await suspendMany(own, members, reason, keys.current);
    own.close();
    if (failed.length > 0 && getToken.hasLeft?.()) {
      const total = members.length;
      await cutShort(origin, getToken.subject ?? '').write({ done: total - failed.length, total });
    }
    const result = suspensionsDone(t, members.length, failed);
    if (failed.length > 0) throw new Error(result);
    return result;
  }

  /** `succeeded` follows only if every member was suspended. */
  function suspend(members: readonly Suspended[], reason: string, succeeded: () => void) {
    setOutcome(undefined);
    void suspension.confirm(
      () => suspendAll(members, reason.trim()),
      (refusal, result) => {
        setOutcome(outcomeOf(refusal, String(result)));
        if (!refusal) succeeded();
      },
    );
  }

  const attempt = (work: () => Promise<void>) =>
    errand.run(async () => {
      setOutcome(undefined);
      await work().catch((failure) => setOutcome({ kind: 'error', message: bulkMessage(failure) }));
    });

  function lookUp(text: string) {
    const { valid, invalid, tooMany } = parseEmails(text);
    const refusal = refusalOf(valid, invalid, tooMany);
    if (refusal) return setOutcome({ kind: 'error', message: refusal });
    return attempt(async () => {
      const answer = await api().call({ action: 'lookup', emails: valid });
      setLookup(asListed(lookupIn(answer)));
    });
  }

  function refusalOf(valid: string[], invalid: string[], tooMany: boolean): string {
    if (invalid.length > 0) return `${t('Indirizzi non validi:')} ${invalid.join(', ')}`;
    if (tooMany) return 'Massimo 50 indirizzi per volta.';
    return valid.length === 0 ? 'Inserisci almeno un indirizzo.' : '';
  }

  const exportMembers = () =>
    attempt(async () => {
      const { rows, truncated } = exportIn(await api().call({ action: 'export' }));
      await shareTable(`ZEFO network ${new Date().toISOString().slice(0, 10)}`, bulkCSV(rows));
      const message = counted(t, truncated ? cutExport : wholeExport, rows.length);
      setOutcome({ kind: 'good', message });
    });

  return {
    outcome,
    clearOutcome: () => setOutcome(undefined),
    busy: duplicates.loading || errand.busy || suspension.busy,
    duplicates,
    suspend,
    isSuspending: suspension.busy,
    lookup,
    lookUp,
    dropLookup: () => setLookup(undefined),
    exportMembers,
  };
}

export type Bulk = ReturnType<typeof useBulk>;

const leftAmid =
  'Sei uscito dall’account durante la sospensione multipla: {done} di {total} sospesi. Cerca gli altri e ripeti.';
const wholeExport = '{count} Player esportati.';
const cutExport = '{count} Player esportati (limite 5.000: elenco troncato).';
