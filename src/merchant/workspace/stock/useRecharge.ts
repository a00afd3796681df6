import { useState } from 'react';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { isRegistered } from './listedOutcomes';
import { quantityOf } from './quantity';
import { useCardPayment } from './useCardPayment';
import { useManualRequest } from './useManualRequest';
import type { Stock } from './useStock';

export type Recharge = ReturnType<typeof useRecharge>;

/** Buys points for a store: credited after a payment outside the app, or at once by card. */
export function useRecharge(stock: Stock) {
  const { overview, pending, busy, refuse, tell } = stock;
  const { t } = useAppPreferences();
  const [quantity, setQuantity] = useState('100');
  const [prefilled, setPrefilled] = useState(0);
  // Sent, it leaves nothing behind that a second tap could send again.
  const empty = () => setQuantity('');
  const payCard = useCardPayment(stock, empty);
  const manual = useManualRequest(stock, empty);

  const [held, setHeld] = useState<typeof pending>();
  if (pending !== held) {
    setHeld(pending);
    if (pending) setQuantity(String(pending.points));
    // The store's list has it: the same button would now ask for as many points again.
    else if (held && overview && isRegistered(held, overview)) empty();
  }

  const buying = (buy: (points: number) => void) => () => {
    if (busy) return;
    const points = quantityOf(quantity);
    if (points === null) refuse('Inserisci da 100 a 10.000.000 punti interi.');
    else buy(points);
  };

  function prefill(points: number) {
    setQuantity(String(points));
    setPrefilled((times) => times + 1);
    refuse('');
    const message =
      'Quantità precompilata: {points} punti. Controlla e conferma con uno dei pulsanti di ricarica qui sotto.';
    tell({ kind: 'info', message: filled(t(message), { points }) });
  }

  return {
    quantity,
    setQuantity,
    prefill,
    /** Goes up whenever a quantity was filled in. */
    prefilled,
    request: buying(manual.request),
    payCard: buying(payCard),
    isHeld: manual.isHeld,
    mayDiscard: manual.mayDiscard,
    discard: manual.discard,
  };
}
