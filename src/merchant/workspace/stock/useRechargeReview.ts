import { useState } from 'react';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { stockMessage } from './stockClient';
import { confirmed, questionAbout } from './stockQuestions';
import { overviewFrom, type StockPurchaseRequest } from './stockRecords';
import type { Stock } from './useStock';

type Word = 'approve' | 'reject';

const outcomes: Record<Word, string> = {
  approve: 'Pagamento offline verificato e stock accreditato.',
  reject: 'Richiesta rifiutata.',
};

/** An administrator's word on a payment that was made outside the app. */
export function useRechargeReview(stock: Stock) {
  const { getToken, merchantId, call, act, refuse, tell, load, refresh } = stock;
  const { t } = useAppPreferences();
  const [reason, setReason] = useState('');

  /** Whether the store's list shows the word that was given: only its answer may have got lost. */
  async function isDecided({ id }: StockPurchaseRequest, action: Word): Promise<boolean> {
    const now = await call?.({ action: 'overview', merchantId }).then(overviewFrom, () => undefined);
    const status = now?.requests.find((request) => request.id === id)?.status ?? 'pending';
    // Paid by card meanwhile it was not rejected either.
    return action === 'approve'
      ? status === 'approved'
      : !['pending', 'approved', 'paid_card'].includes(status);
  }

  function review(purchase: StockPurchaseRequest, action: Word) {
    const why = reason.trim();
    if (!call) return;
    if (why.length < 5) {
      // "Credited" was said of the request before.
      tell(undefined);
      return refuse('Inserisci il motivo della verifica, almeno 5 caratteri.');
    }
    act(async (leaving) => {
      if (!(await confirmed(questionAbout(purchase, action, t))) || leaving.aborted) return;
      try {
        // Confirmed, it is sent whatever the person looks at next.
        await call({ action, purchaseId: purchase.id, reason: why });
      } catch (failure) {
        if (!mayBeDone(failure) || !(await isDecided(purchase, action))) {
          if (leaving.aborted) tellElsewhere(getToken, t, 'Stock PV', stockMessage(failure));
          else void refresh();
          throw failure;
        }
      }
      if (leaving.aborted) return;
      setReason((now) => (now === reason ? '' : now));
      tell({ kind: 'good', message: outcomes[action] });
      await load();
    });
  }

  return { reason, setReason, review };
}
