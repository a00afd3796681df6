import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { stockMessage } from './stockClient';
import { confirmed, questionAbout } from './stockQuestions';
import type { StockPurchaseRequest } from './stockRecords';
import type { Stock } from './useStock';

/** An administrator's word on a payment that was made outside the app. */
export function useRechargeReview({ getToken, call, act, refuse, tell, load, refresh }: Stock) {
  const { t } = useAppPreferences();
  const [reason, setReason] = useState('');

  function review(purchase: StockPurchaseRequest, action: 'approve' | 'reject') {
    const why = reason.trim();
    if (!call) return;
    if (why.length < 5) return refuse('Inserisci il motivo della verifica, almeno 5 caratteri.');
    act(async (leaving) => {
      if (!(await confirmed(questionAbout(purchase, action, t))) || leaving.aborted) return;
      try {
        // Confirmed, it is sent whatever the person looks at next.
        await call({ action, purchaseId: purchase.id, reason: why });
      } catch (failure) {
        if (leaving.aborted) tellElsewhere(getToken, t, 'Stock PV', stockMessage(failure));
        // Somebody else may have decided it meanwhile.
        else void refresh();
        throw failure;
      }
      if (leaving.aborted) return;
      setReason('');
      tell({
        kind: 'good',
        message:
          action === 'approve' ? 'Pagamento offline verificato e stock accreditato.' : 'Richiesta rifiutata.',
      });
      await load();
    });
  }

  return { reason, setReason, review };
}
