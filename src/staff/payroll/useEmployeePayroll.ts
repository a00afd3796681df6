import { useEffect, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useStore } from '#/core/screen/store';
import { useLatest } from '#/core/screen/useLatest';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { readEmployeePayroll } from './payroll';
import { batchFor, type PayrollBatch } from './payrollBatch';
import { payrollError } from './payrollMessages';
import type { PaymentStatus, PayrollPage, PayrollRow, PayrollScope, Provenance } from './payrollRecords';
import { createPayrollRun, isPayment, restOf } from './payrollRun';

/** A shift as the long list of the register wants it. */
export type ListedRow = PayrollRow & { id: string };
type Register = Omit<PayrollPage, 'rows'> & { rows: ListedRow[] };

/** Asked before it is done: the payments of a batch, or the closing of what was refused. */
type Question = PayrollBatch | 'discard';

/** One store's register for one person: whoever shows it for another one mounts it anew. */
export function useEmployeePayroll(scope: PayrollScope, getToken: GetToken) {
  const { t } = useAppPreferences();
  const [run] = useState(() => createPayrollRun(scope, getToken));
  const state = useStore(run.state, (now) => now);
  const tell = useLatest((text: string) => tellElsewhere(getToken, t, 'Gestione compensi', text));
  useEffect(() => run.open((text) => tell.current(text)), [run, tell]);

  const [filter, setFilter] = useState<PaymentStatus>('unpaid');
  const [source, setSource] = useState<Provenance>('all');
  const [question, ask] = useState<Question | null>(null);
  const isFurther = useRef(false);
  const { value, failure, loading, read } = useReading<Register>({
    about: [scope.origin, scope.actorId, scope.merchantId, getToken, filter, source],
    async read(signal, held) {
      const shown = isFurther.current ? held : undefined;
      isFurther.current = false;
      await run.idle();
      const answer = await readEmployeePayroll(scope, getToken, filter, source, shown?.nextCursor);
      const page = { ...answer, rows: answer.rows.map((row) => ({ ...row, id: row.key })) };
      const register = shown ? joined(shown, page) : page;
      if (!signal.aborted) run.state.change({ outdated: false });
      return register;
    },
  });

  const { kept, running, restored } = state;
  const stale = loading || failure !== undefined || state.outdated;
  const locked = running || stale || !restored || kept !== null || question !== null;
  const payable = value?.rows.filter(({ canMarkPaid, paid }) => canMarkPaid && !paid) ?? [];
  const chosen = payable.filter(({ key }) => state.chosen.has(key));
  const choose = (keys: Iterable<string>) => run.state.change({ chosen: new Set(keys) });

  function readAnew(): Promise<unknown> {
    ask(null);
    return read();
  }

  function show(list: () => void) {
    list();
    ask(null);
    run.state.change({ chosen: new Set(), error: '' });
  }

  async function send(batch?: PayrollBatch) {
    ask(null);
    if (await run.send(batch)) await readAnew();
  }

  async function discard() {
    await run.discard();
    ask(null);
  }

  return {
    ...state,
    page: value,
    filter,
    source,
    loading,
    stale,
    // Whoever lets it go looks up first what may have come of it.
    damaged: state.damaged && !stale,
    locked,
    question,
    /** Why the list could not be read. What became of the last operation stays beside it. */
    unread: failure === undefined ? '' : payrollError(failure),
    payable,
    /** The shifts that are chosen and can be paid. */
    selected: chosen,
    /** What the next payment is about: the rest of a kept one, or else the chosen shifts. */
    due: kept && isPayment(kept.batch) ? restOf(kept) : chosen,
    showFilter: (next: PaymentStatus) => next !== filter && show(() => setFilter(next)),
    showSource: (next: Provenance) => next !== source && show(() => setSource(next)),
    toggle(key: string) {
      const others = new Set(state.chosen);
      if (!others.delete(key)) others.add(key);
      choose(others);
    },
    toggleAll: () => choose(chosen.length === payable.length ? [] : payable.map(({ key }) => key)),
    refresh() {
      run.state.change({ error: '' });
      return readAnew();
    },
    readMore() {
      isFurther.current = true;
      return read();
    },
    async restore() {
      await run.restore();
      if (run.state.now.restored) await readAnew();
    },
    discardDamaged: run.discardDamaged,
    askToPay(rows: readonly PayrollRow[]) {
      if (locked || rows.length === 0) return;
      run.state.change({ notice: null, error: '' });
      ask(batchFor(rows, scope, t('Dipendente')));
    },
    askToDiscard: () => ask('discard'),
    drop: () => ask(null),
    confirm: () => (question === 'discard' ? discard() : question && !stale && send(question)),
    rate: (row: PayrollRow, stars: number) =>
      locked ? undefined : send(batchFor([row], scope, t('Dipendente'), stars)),
    resume: () => send(),
    stop: run.stop,
  };
}

export type EmployeePayroll = ReturnType<typeof useEmployeePayroll>;

/** The rows shown and the next ones: all of one state of the register. */
function joined(shown: Register, page: Register): Register {
  const keys = new Set(shown.rows.map(({ key }) => key));
  if (page.fingerprint !== shown.fingerprint || page.rows.some(({ key }) => keys.has(key))) {
    throw new Error('PAYROLL_CHANGED');
  }
  return { ...page, rows: [...shown.rows, ...page.rows] };
}
