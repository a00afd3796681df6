import { inOrder } from '#/core/kept/inOrder';
import { isUnsound } from '#/core/kept/kept';
import { unanswered } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { createStore } from '#/core/screen/store';
import { sendEmployeePayroll } from './payroll';
import {
  advancePayrollPending,
  clearPayrollPending,
  discardPayrollPending,
  type KeptBatch,
  type PayrollBatch,
  payrollPendingKey,
  persistPayrollBatch,
  restorePayrollPending,
} from './payrollBatch';
import { payrollError, payrollRejected } from './payrollMessages';
import type { PayrollScope } from './payrollRecords';

export type PayrollNotice = { text: string; count?: number };

type State = {
  /** The batch that the phone keeps: while there is one, no other begins. */
  kept: KeptBatch | null;
  /** The phone has told what it keeps: before, nothing is sent. */
  restored: boolean;
  /** What it keeps can't be read. */
  damaged: boolean;
  running: boolean;
  /** The service refused the rest of the kept batch for good. */
  refused: boolean;
  /** The service has gone further than the list that shows. */
  outdated: boolean;
  error: string;
  notice: PayrollNotice | null;
  /** The keys of the shifts that are chosen for payment. */
  chosen: ReadonlySet<string>;
};

const nothing: ReadonlySet<string> = new Set();
const always = () => true;
const interrupted = 'Registrazione interrotta. Le richieste residue sono conservate.';
const notSent = 'Invio non avviato.';
const uncounted =
  'Il server ha confermato la richiesta, ma il recupero sul dispositivo non è aggiornato. Riprendi la stessa richiesta: non viene creata una seconda registrazione.';

/**
 * Sends what a manager confirmed, one shift after another. The whole batch is kept on the phone first, and each
 * confirmed shift is counted there: whatever happens, the same requests go on from the first open one.
 */
export function createPayrollRun(scope: PayrollScope, getToken: GetToken) {
  const state = createStore<State>({
    kept: null,
    restored: false,
    damaged: false,
    running: false,
    refused: false,
    outdated: false,
    error: '',
    notice: null,
    chosen: nothing,
  });
  let isOpen = false;
  let isStopping = false;
  /** How many items the service has confirmed by the end of this run, counted on the phone or not. */
  let confirmed = 0;
  let isDone = false;
  const isCurrent = () => isOpen;
  /** A register that has closed ends the request on its way: the next one waits before it looks at the phone. */
  const turn = `register ${payrollPendingKey(scope)}`;

  return { state, open, restore, idle, send, stop, discard, discardDamaged };

  /** A register shows the run until the returned function is called; `tell` then says what is left of it. */
  function open(tell: (text: string) => void): () => void {
    isOpen = true;
    void restore().then(() => {
      const { kept } = state.now;
      if (kept) state.change({ chosen: new Set(restOf(kept).map(({ key }) => key)) });
    });
    return () => {
      isOpen = false;
      isStopping = true;
      if (state.now.running) void ended().then(() => tellRest(tell));
    };
  }

  function ended(): Promise<void> {
    return new Promise((resolve) => {
      const end = state.subscribe(() => {
        if (state.now.running) return;
        end();
        resolve();
      });
    });
  }

  function tellRest(tell: (text: string) => void) {
    if (!isDone) tell(state.now.kept ? interrupted : notSent);
  }

  function restore(): Promise<void> {
    return inOrder(turn, readKept);
  }

  /** Ends once nothing is on its way, also from a register that was closed a moment ago. */
  function idle(): Promise<void> {
    return inOrder(turn, async () => {});
  }

  async function readKept(): Promise<void> {
    try {
      const kept = await restorePayrollPending(scope);
      if (isOpen) state.change({ kept, restored: true, damaged: false, error: '' });
    } catch (failure) {
      const damaged = isUnsound(failure);
      // The phone's own failures have no words, and the service has no part in them.
      const told = damaged ? failure : new Error('STORAGE_UNAVAILABLE');
      if (isOpen) state.change({ restored: false, damaged, error: payrollError(told) });
    }
  }

  /** Sends a new batch, or goes on with the kept one. True when the list is to be read again. */
  async function send(batch?: PayrollBatch): Promise<boolean> {
    const { running, restored, kept, outdated } = state.now;
    if (running || !restored || (batch ? kept || outdated : !kept)) return false;
    isStopping = false;
    const isRating = batch !== undefined && !isPayment(batch);
    // Between two ratings the notice keeps its place, and so does the list below it.
    state.change({
      running: true,
      refused: false,
      error: '',
      notice: isRating ? state.now.notice : null,
    });
    confirmed = 0;
    isDone = false;
    const isListOld = await inOrder(turn, () => carryOut(batch));
    state.change({ running: false });
    return isListOld;
  }

  async function carryOut(batch?: PayrollBatch): Promise<boolean> {
    try {
      const held = batch ? await persistPayrollBatch(scope, batch, isCurrent) : state.now.kept;
      if (!held) return false;
      state.change({ kept: held });
      await deliver(held);
      return isOpen;
    } catch (failure) {
      if (!isOpen) return false;
      await fail(failure);
      return state.now.refused;
    }
  }

  async function deliver({ batch, completed }: KeptBatch): Promise<void> {
    for (const [index, { key, command }] of batch.items.entries()) {
      if (index < completed) continue;
      if (isStopping && index > completed) return state.change({ notice: { text: interrupted } });
      await sendEmployeePayroll(scope, getToken, command);
      confirmed = index + 1;
      const kept = await advancePayrollPending(scope, batch, index, always);
      const chosen = new Set(state.now.chosen);
      chosen.delete(key);
      state.change({ kept, chosen, outdated: true });
    }
    await clearPayrollPending(scope, batch, always);
    isDone = true;
    state.change({ kept: null, chosen: nothing, notice: doneNotice(batch) });
  }

  async function fail(failure: unknown): Promise<void> {
    const { kept } = state.now;
    // What is left of a batch that was confirmed to its end lies on the phone alone.
    const isUncounted =
      kept !== null && (confirmed > kept.completed || kept.completed === kept.batch.items.length);
    const otherwise = kept && mayBeDone(failure) ? unanswered : undefined;
    const error = isUncounted ? uncounted : payrollError(failure, otherwise);
    state.change({
      error,
      outdated: true,
      refused: payrollRejected(failure),
      notice: kept
        ? {
            text: '{count} confermati dal server; richieste conservate per il recupero.',
            count: Math.max(confirmed, kept.completed),
          }
        : { text: notSent },
    });
    if (kept) return;
    // What the phone keeps is not what this run knew of.
    state.change({ restored: false });
    await readKept();
    state.change({ error });
  }

  /** Ends the run after the request that is on its way. */
  function stop(): void {
    isStopping = true;
  }

  /** Lets go of what can't be read. */
  async function discardDamaged(): Promise<void> {
    await discardPayrollPending(scope).catch(() => undefined);
    await restore();
  }

  /** Lets the refused rest go, once the list shows how things are. */
  async function discard(): Promise<void> {
    const { running, kept, refused, outdated } = state.now;
    if (running || !kept || !refused || outdated) return;
    state.change({ running: true });
    try {
      if (await clearPayrollPending(scope, kept.batch, isCurrent)) {
        const text =
          'Richieste residue chiuse sul dispositivo. Le registrazioni già confermate restano salvate.';
        state.change({ kept: null, refused: false, error: '', notice: { text } });
      }
    } catch (failure) {
      state.change({ error: payrollError(failure) });
    } finally {
      state.change({ running: false });
    }
  }
}

/** The items of a kept batch that nobody knows to be confirmed. */
export const restOf = ({ batch, completed }: KeptBatch) => batch.items.slice(completed);

export const isPayment = ({ items }: PayrollBatch) => items[0]?.command.action === 'markEmployeePayrollPaid';

function doneNotice(batch: PayrollBatch): PayrollNotice {
  if (!isPayment(batch)) return { text: 'Valutazione PV salvata. Nessun premio NB assegnato.' };
  const text = '{count} compensi registrati come già pagati. Nessun denaro inviato.';
  return { text, count: batch.items.length };
}
