import type { StockOverview } from './stockRecords';

/** The payment for which the person was last sent to the browser: its key, and how many points it buys. */
export type CardPayment = { requestKey: string; points: number };

export const noCard: CardPayment = { requestKey: '', points: 0 };

export const cardOutcome = (isPaid: boolean) =>
  isPaid
    ? 'Pagamento confermato: lo stock è stato accreditato.'
    : 'Il pagamento è scaduto o non è andato a buon fine. Puoi riprovare.';

/** What the store's list says of it, or undefined while it is still open. */
export function listedOutcome({ requestKey }: CardPayment, { requests }: StockOverview): string | undefined {
  const payment = requests.find((listed) => listed.isOwnRequest && listed.requestKey === requestKey);
  if (!payment || payment.status === 'pending') return undefined;
  return cardOutcome(payment.status === 'paid_card');
}
