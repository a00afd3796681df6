import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { isRegistered, type StockNotice } from './listedOutcomes';
import { keptRequest, type PendingStockRequest } from './pendingRequest';
import { type StockCall, StockRefusal, stockMessage, stockRequest } from './stockClient';
import { contextFrom, overviewFrom, type StockContext, type StockOverview } from './stockRecords';

export type StockSubject = {
  origin: string;
  getToken: GetToken;
  initialMerchant?: string;
  /** Another store shows from now on. */
  onStore?(merchantId: string): void;
};

type Shown = {
  context: StockContext;
  /** The chosen store. */
  merchantId: string;
  overview?: StockOverview;
  /** The request that the phone keeps until its outcome is known. */
  pending: PendingStockRequest | null;
  /** Why the store could not be read. */
  failure?: unknown;
};

export type Stock = ReturnType<typeof useStock>;

/** One store's points, and the one thing at a time that somebody does about them. */
export function useStock({ origin, getToken, initialMerchant, onStore }: StockSubject) {
  const [error, setError] = useState('');
  const [notice, tell] = useState<StockNotice>();
  const wanted = useRef(initialMerchant);
  const takenKeys = useRef(new Set<string>());
  const { busy: acting, run } = useOneAction();

  const sendFor =
    (actorId: string): StockCall =>
    (body, signal) =>
      stockRequest({ origin, getToken, actorId, signal }, body);

  const readContext = async (signal: AbortSignal) =>
    contextFrom(await stockRequest({ origin, getToken, signal }, { action: 'context' }));

  async function readStore(signal: AbortSignal, held?: Shown): Promise<Shown> {
    const context = await readContext(signal);
    const { actorId, merchants } = context;
    const pending = await keptRequest(origin, actorId).read();
    if (signal.aborted) throw new Error('RESULT_UNKNOWN');
    if (pending) takenKeys.current.add(pending.requestKey);
    const merchantId = pending?.merchantId || wanted.current || merchants[0]?.id || '';
    wanted.current = merchantId;
    const store = { context, merchantId, pending };
    if (!merchantId) return store;
    // Another store's figures would pass for this one's.
    const known = held?.merchantId === merchantId ? held.overview : undefined;
    try {
      const reply = await sendFor(actorId)({ action: 'overview', merchantId }, signal);
      const overview = overviewFrom(reply);
      return { ...store, overview, pending: await stillOpen(pending, overview, signal) };
    } catch (failure) {
      return { ...store, overview: known, failure };
    }
  }

  /** The kept request, unless the store's list says what became of it: then it goes. */
  async function stillOpen(pending: Shown['pending'], overview: StockOverview, signal: AbortSignal) {
    const registered = pending && !signal.aborted ? isRegistered(pending, overview) : undefined;
    if (!pending || registered === undefined) return pending;
    // It held the screen at its own store, where the person goes on now.
    onStore?.(pending.merchantId);
    await keptRequest(origin, pending.actorId).clear();
    if (registered) {
      setError('');
      tell({ kind: 'info', message: 'La richiesta precedente risulta già registrata.' });
    } else setError('La richiesta manuale precedente non è arrivata. Se serve ancora, inviala di nuovo.');
    return null;
  }

  const reading = useReading<Shown>({
    about: [origin, getToken],
    read: readStore,
    onReturn: 60_000,
    whenSilent: 'tell',
  });
  const { value: shown, loading } = reading;
  const busy = loading || acting;
  const failure = reading.failure ?? shown?.failure;

  function load(merchantId?: string) {
    if (merchantId) {
      wanted.current = merchantId;
      onStore?.(merchantId);
    }
    setError('');
    if (merchantId && merchantId !== shown?.merchantId) tell(undefined);
    return reading.read();
  }

  /** Does one thing at a time, and says why it failed as long as the screen is there. */
  function act(action: (leaving: AbortSignal) => Promise<void>) {
    if (busy) return;
    void run(async (leaving) => {
      setError('');
      tell(undefined);
      await action(leaving).catch((obstacle) => {
        if (!leaving.aborted) setError(stockMessage(obstacle));
      });
    });
  }

  /** A key names what it was first sent with, also once that is done: it is given out only once. */
  async function freeKey(context: StockContext, leaving: AbortSignal) {
    let { requestKey } = context;
    if (takenKeys.current.has(requestKey)) {
      const newest = await readContext(leaving);
      reading.change((now) => ({ ...now, context: newest }));
      requestKey = newest.requestKey;
    }
    takenKeys.current.add(requestKey);
    return requestKey;
  }

  return {
    ...shown,
    origin,
    getToken,
    busy,
    /** Why the store could not be read. */
    unread: failure && !loading ? stockMessage(failure) : '',
    /** Sent again as it is, what was asked for would be refused again. */
    isBarred: failure instanceof StockRefusal && failure.isFinal,
    call: shown && sendFor(shown.context.actorId),
    load,
    /** Reads again without a word. */
    refresh: reading.refresh,
    /** Begins again with the store that the screen was opened for. */
    restart() {
      wanted.current = initialMerchant;
      return load();
    },
    act,
    freeKey,
    hold: (pending: PendingStockRequest | null) => reading.change((now) => ({ ...now, pending })),
    /** Why the last action failed, and what became of one. */
    error,
    refuse: setError,
    notice,
    tell,
  };
}
