import { useRef, useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import { openLink } from '#/platform/links';
import { checkoutUrl } from '#/shop/service/onlinePayment';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { cardOutcome, listedOutcome, noCard } from './cardPayment';
import { isListed, keptRequest, type PendingStockRequest, refusedForGood } from './pendingRequest';
import { quantityOf } from './quantity';
import { type StockCall, type StockCommand, StockRefusal, stockMessage, stockRequest } from './stockClient';
import { confirmed, questionAbout } from './stockQuestions';
import {
  cardPaymentFrom,
  contextFrom,
  overviewFrom,
  type StockContext,
  type StockOverview,
  type StockPurchaseRequest,
} from './stockRecords';

export type StockSubject = { origin: string; getToken: GetToken; initialMerchant?: string };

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

const manualRefusal = 'Inserisci da 100 a 10.000.000 punti interi.';

/** One store's points, and what somebody does about them. */
export function useStock({ origin, getToken, initialMerchant }: StockSubject) {
  const { t } = useAppPreferences();
  const [quantity, setQuantity] = useState('100');
  const [reason, setReason] = useState('');
  const [error, setError] = useState('');
  const [notice, setNotice] = useState('');
  const [prefilled, setPrefilled] = useState(0);
  // Sent again as it is, the kept request was refused: only then may it be let go.
  const [isRefused, setRefused] = useState(false);
  const wanted = useRef(initialMerchant);
  const lastCard = useRef(noCard);
  const { busy: acting, run } = useOneAction();
  async function readStore(signal: AbortSignal, held?: Shown): Promise<Shown> {
    const context = contextFrom(await stockRequest({ origin, getToken, signal }, { action: 'context' }));
    const { actorId, merchants } = context;
    const kept = keptRequest(origin, actorId);
    const pending = await kept.read();
    if (signal.aborted) throw new Error('RESULT_UNKNOWN');
    if (pending) setQuantity(String(pending.points));
    const merchantId = pending?.merchantId || wanted.current || merchants[0]?.id || '';
    wanted.current = merchantId;
    const store = { context, merchantId, pending };
    if (!merchantId) return store;
    const sender = { origin, getToken, actorId, signal };
    // Another store's figures would pass for this one's.
    const known = held?.merchantId === merchantId ? held.overview : undefined;
    try {
      const read = await readOverview(sender, merchantId, pending);
      if (read.pending !== pending) setNotice('La richiesta precedente risulta già registrata.');
      if (!signal.aborted) tellOfCard(read.overview);
      return { ...store, ...read };
    } catch (failure) {
      return { ...store, overview: known, failure };
    }
  }

  /** Whoever was sent to the browser to pay learns here how that ended. */
  function tellOfCard(overview: StockOverview) {
    const outcome = listedOutcome(lastCard.current, overview);
    if (!outcome) return;
    lastCard.current = noCard;
    setNotice(outcome);
  }

  const reading = useReading<Shown>({ about: [origin, getToken], read: readStore });
  const { value: shown, loading } = reading;
  const busy = loading || acting;

  function load(merchantId?: string) {
    if (merchantId) wanted.current = merchantId;
    setError('');
    return reading.read();
  }

  const sendFor =
    (actorId: string): StockCall =>
    (body, signal) =>
      stockRequest({ origin, getToken, actorId, signal }, body);

  /** Does one thing at a time, and says why it failed as long as the screen is there. */
  function act(action: (leaving: AbortSignal) => Promise<void>) {
    if (busy) return;
    void run(async (leaving) => {
      setError('');
      await action(leaving).catch((failure) => {
        if (!leaving.aborted) setError(stockMessage(failure));
      });
    });
  }

  /** A key names what it was first sent with: whatever differs from that needs its own. */
  async function freeKey({ requestKey }: StockContext, isTaken: boolean, leaving: AbortSignal) {
    if (!isTaken) return requestKey;
    const sender = { origin, getToken, signal: leaving };
    const context = contextFrom(await stockRequest(sender, { action: 'context' }));
    reading.change((now) => ({ ...now, context }));
    return context.requestKey;
  }

  async function letGo(kept: ReturnType<typeof keptRequest>) {
    await kept.clear().catch(() => undefined);
    setRefused(false);
    reading.change((now) => ({ ...now, pending: null }));
  }

  async function sendRequest(command: PendingStockRequest, isFirst: boolean, leaving: AbortSignal) {
    const { actorId, merchantId, points, requestKey } = command;
    const kept = keptRequest(origin, actorId);
    try {
      await sendFor(actorId)({ action: 'request', merchantId, points, requestKey }, leaving);
    } catch (failure) {
      if (isFirst && refusedForGood.includes(codeOf(failure))) await letGo(kept);
      else if (failure instanceof StockRefusal && failure.isFinal) setRefused(true);
      throw failure;
    }
    // A copy that stays by mistake is found in the store's list, and goes then.
    await letGo(kept);
    if (leaving.aborted) return;
    setNotice('Richiesta registrata. Lo stock cambia solo dopo la verifica amministrativa.');
    await load(merchantId);
  }

  function request() {
    if (!shown?.overview || busy) return;
    const { context, merchantId, pending } = shown;
    const { actorId } = context;
    const points = quantityOf(quantity);
    if (points === null) return setError(manualRefusal);
    const isSame = !pending || (pending.merchantId === merchantId && pending.points === points);
    if (!isSame) return setError('Prima risolvi la richiesta in corso con lo stesso account e quantità.');
    act(async (leaving) => {
      const isTaken = context.requestKey === lastCard.current.requestKey;
      const requestKey = pending?.requestKey ?? (await freeKey(context, isTaken, leaving));
      const command = { uncertain: true, actorId, origin, merchantId, points, requestKey };
      await keptRequest(origin, actorId).write(command);
      if (leaving.aborted) return;
      reading.change((now) => ({ ...now, pending: command }));
      await sendRequest(command, pending === null, leaving);
    });
  }

  function discard() {
    if (!shown?.pending) return;
    const { actorId } = shown.context;
    act(async (leaving) => {
      const isSure = await confirmed({
        title: t('Scartare la richiesta?'),
        message: t('Se era già registrata resta nell’elenco del punto vendita e non viene annullata.'),
        cancel: t('Annulla'),
        confirm: t('Scarta'),
        isHarmful: true,
      });
      if (!isSure || leaving.aborted) return;
      await keptRequest(origin, actorId).clear();
      setRefused(false);
      // It may have been for a store that the person can't open any more.
      wanted.current = initialMerchant;
      await load();
    });
  }

  function payCard() {
    if (!shown?.overview || busy) return;
    const { context, merchantId, pending } = shown;
    const { actorId } = context;
    const points = quantityOf(quantity);
    if (points === null) return setError(manualRefusal);
    act(async (leaving) => {
      setNotice('');
      // Pressed again for as many points, it is the same payment.
      const { current: last } = lastCard;
      const isTaken =
        context.requestKey === last.requestKey
          ? points !== last.points
          : context.requestKey === pending?.requestKey;
      const requestKey = await freeKey(context, isTaken, leaving);
      lastCard.current = { requestKey, points };
      const reply = await sendFor(actorId)({ action: 'card', merchantId, points, requestKey }, leaving);
      const { state, url } = cardPaymentFrom(reply);
      if (leaving.aborted) return;
      if (state === 'open') {
        const address = checkoutUrl(url);
        if (!address) throw new Error('RESULT_UNKNOWN');
        await openLink(address);
        return setNotice(
          'Completa il pagamento con carta nel browser, poi torna qui e premi Aggiorna. Lo stock cambia solo quando il pagamento è confermato.',
        );
      }
      setNotice(cardOutcome(state === 'complete'));
      await load();
    });
  }

  /** An administrator's word on a payment that was made outside the app. */
  function review(purchase: StockPurchaseRequest, action: 'approve' | 'reject') {
    if (!shown || busy) return;
    const { actorId } = shown.context;
    const why = reason.trim();
    if (why.length < 5) return setError('Inserisci il motivo della verifica, almeno 5 caratteri.');
    act(async (leaving) => {
      if (!(await confirmed(questionAbout(purchase, action, t))) || leaving.aborted) return;
      const decision: StockCommand = { action, purchaseId: purchase.id, reason: why };
      try {
        // Confirmed, it is sent whatever the person looks at next.
        await sendFor(actorId)(decision);
      } catch (failure) {
        if (leaving.aborted) tellElsewhere(getToken, t, 'Stock PV', stockMessage(failure));
        // Somebody else may have decided it meanwhile.
        else void reading.refresh();
        throw failure;
      }
      if (leaving.aborted) return;
      setReason('');
      setNotice(
        action === 'approve' ? 'Pagamento offline verificato e stock accreditato.' : 'Richiesta rifiutata.',
      );
      await load();
    });
  }

  function prefill(points: number) {
    setQuantity(String(points));
    setPrefilled((times) => times + 1);
    setNotice(
      filled(
        t(
          'Quantità precompilata: {points} punti. Controlla e conferma con uno dei pulsanti di ricarica qui sotto.',
        ),
        { points },
      ),
    );
  }

  function hideOutcome() {
    setError('');
    setNotice('');
  }

  const failure = reading.failure ?? shown?.failure;
  const wasRefused = failure instanceof StockRefusal && failure.isFinal;
  return {
    ...shown,
    busy,
    /** Why the store could not be read. */
    unread: failure && !loading ? stockMessage(failure) : '',
    /** Why the last action failed, or what it did. */
    error,
    notice,
    hideOutcome,
    /** Goes up whenever a quantity was filled in. */
    prefilled,
    quantity,
    reason,
    mayDiscard: Boolean(shown?.pending) && (isRefused || wasRefused),
    call: shown && sendFor(shown.context.actorId),
    load,
    request,
    discard,
    payCard,
    review,
    prefill,
    setQuantity,
    setReason,
  };
}

export type Stock = ReturnType<typeof useStock>;

type Reader = { origin: string; getToken: GetToken; actorId: string; signal: AbortSignal };

/** A kept request that stands in the store's list is settled, and goes. */
async function readOverview(sender: Reader, merchantId: string, pending: Shown['pending']) {
  const overview = overviewFrom(await stockRequest(sender, { action: 'overview', merchantId }));
  if (sender.signal.aborted || !pending || !isListed(pending, overview)) return { overview, pending };
  await keptRequest(sender.origin, sender.actorId).clear();
  return { overview, pending: null };
}
