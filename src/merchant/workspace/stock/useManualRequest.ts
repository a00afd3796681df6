import { useState } from 'react';
import { letGo } from '#/core/kept/kept';
import { notKept } from '#/core/requests/apiError';
import { codeOf } from '#/core/requests/errorText';
import { useAppPreferences } from '#/ui/AppPreferences';
import { keptRequest, type PendingStockRequest, refusedForGood } from './pendingRequest';
import { StockRefusal } from './stockClient';
import { confirmed } from './stockQuestions';
import type { Stock } from './useStock';

/** Asks for points that an administrator credits. The phone keeps the request until its outcome is known. */
export function useManualRequest(stock: Stock, onSent: () => void) {
  const {
    origin,
    context,
    merchantId = '',
    overview,
    pending,
    call,
    act,
    freeKey,
    hold,
    refuse,
    tell,
  } = stock;
  const { t } = useAppPreferences();
  // Sent again as it is, the kept request was refused: only then may it be let go.
  const [isRefused, setRefused] = useState(false);
  // On its way for the first time, it is no earlier one that stands in the way.
  const [isFirst, setFirst] = useState(false);

  async function end(command: PendingStockRequest) {
    await letGo(keptRequest(origin, command.actorId), command);
    hold(null);
  }

  async function send(command: PendingStockRequest, isFirst: boolean, leaving: AbortSignal) {
    const { points, requestKey } = command;
    if (!call) return;
    setRefused(false);
    try {
      await call({ action: 'request', merchantId, points, requestKey }, leaving);
    } catch (failure) {
      if (isFirst && refusedForGood.includes(codeOf(failure))) await end(command);
      else if (failure instanceof StockRefusal && failure.isFinal) {
        setRefused(true);
        // The store's list may know better what became of it.
        void stock.refresh();
      }
      throw failure;
    }
    // A copy that stays by mistake is found in the store's list, and goes then.
    await end(command);
    if (leaving.aborted) return;
    onSent();
    tell({
      kind: 'good',
      message: 'Richiesta registrata. Lo stock cambia solo dopo la verifica amministrativa.',
    });
    await stock.load(merchantId);
  }

  function request(points: number) {
    if (!context || !overview) return;
    const { actorId } = context;
    const isSame = !pending || (pending.merchantId === merchantId && pending.points === points);
    if (!isSame) return refuse('Prima risolvi la richiesta in corso con lo stesso account e quantità.');
    act(async (leaving) => {
      const requestKey = pending?.requestKey ?? (await freeKey(context, leaving));
      const command = { uncertain: true, actorId, origin, merchantId, points, requestKey };
      try {
        await keptRequest(origin, actorId).write(command);
      } catch {
        return refuse(notKept);
      }
      if (leaving.aborted) return;
      hold(command);
      setFirst(pending === null);
      await send(command, pending === null, leaving).finally(() => setFirst(false));
    });
  }

  function discard() {
    if (!context || !pending) return;
    act(async (leaving) => {
      const isSure = await confirmed({
        title: t('Scartare la richiesta?'),
        message: t('Se era già registrata resta nell’elenco del punto vendita e non viene annullata.'),
        cancel: t('Annulla'),
        confirm: t('Scarta'),
        isHarmful: true,
      });
      if (!isSure || leaving.aborted) return;
      await keptRequest(origin, context.actorId).clear();
      setRefused(false);
      // It may have been for a store that the person can't open any more.
      await stock.restart();
    });
  }

  return {
    request,
    discard,
    /** An earlier request whose outcome nobody knows holds back every other one. */
    isHeld: Boolean(pending) && !isFirst,
    mayDiscard: Boolean(pending) && (isRefused || stock.isBarred),
  };
}
