import { useState } from 'react';
import { openLink } from '#/platform/links';
import { checkoutUrl } from '#/shop/service/onlinePayment';
import { cardOutcome, listedCard, noCard } from './listedOutcomes';
import { StockRefusal } from './stockClient';
import { cardPaymentFrom } from './stockRecords';
import type { Stock } from './useStock';

/** Pays for points on the provider's page. Nothing of it is kept: the store's list says how it ended. */
export function useCardPayment(stock: Stock, onPaid: () => void) {
  const { context, merchantId = '', overview, call, act, freeKey, tell, load } = stock;
  const [last, setLast] = useState(noCard);
  // Whoever was sent to the browser to pay learns here how that ended.
  const outcome = overview && listedCard(last, overview);
  if (outcome) {
    setLast(noCard);
    tell(outcome);
  }

  function pay(points: number) {
    if (!context || !overview || !call) return;
    act(async (leaving) => {
      // Pressed again for as many points, it is the same payment until that has ended: it may be paid by now.
      const isSame = last.merchantId === merchantId && last.points === points;
      const requestKey = isSame ? last.requestKey : await freeKey(context, leaving);
      setLast({ requestKey, merchantId, points });
      const reply = await call({ action: 'card', merchantId, points, requestKey }, leaving).catch(
        (failure) => {
          if (failure instanceof StockRefusal && failure.isFinal) setLast(noCard);
          throw failure;
        },
      );
      const { state, url } = cardPaymentFrom(reply);
      if (leaving.aborted) return;
      if (state === 'open') return goToPay(url);
      setLast(noCard);
      tell(cardOutcome(state === 'complete'));
      if (state === 'complete') onPaid();
      await load();
    });
  }

  async function goToPay(url: unknown) {
    const address = checkoutUrl(url);
    if (!address) throw new Error('RESULT_UNKNOWN');
    await openLink(address);
    tell({
      kind: 'info',
      message:
        'Completa il pagamento con carta nel browser, poi torna qui e premi Aggiorna. Lo stock cambia solo quando il pagamento è confermato.',
    });
  }

  return pay;
}
