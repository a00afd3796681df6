import type { PendingStockRequest } from './pendingRequest';
import type { StockOverview, StockPurchaseRequest } from './stockRecords';

// What the store's list says of something that was sent. A card payment may carry the key of a manual request.

export type StockNotice = { kind: 'good' | 'error' | 'info'; message: string };

/** The payment for which the person was last sent to the browser: its key, and how many points it buys for whom. */
export type CardPayment = { requestKey: string; merchantId: string; points: number };

export const noCard: CardPayment = { requestKey: '', merchantId: '', points: 0 };

const listed = ({ requests }: StockOverview, key: string): StockPurchaseRequest | undefined =>
  requests.find(({ isOwnRequest, requestKey }) => isOwnRequest === true && requestKey === key);

export function cardOutcome(isPaid: boolean): StockNotice {
  return isPaid
    ? { kind: 'good', message: 'Pagamento confermato: lo stock è stato accreditato.' }
    : { kind: 'error', message: 'Il pagamento è scaduto o non è andato a buon fine. Puoi riprovare.' };
}

/** Undefined while the payment is still open. */
export function listedCard({ requestKey }: CardPayment, overview: StockOverview): StockNotice | undefined {
  const payment = listed(overview, requestKey);
  if (!payment?.providerBound || payment.status === 'pending') return undefined;
  return cardOutcome(payment.status === 'paid_card');
}

/** Whether a manual request was registered; undefined as long as it may still arrive. */
export function isRegistered(
  { requestKey, points }: PendingStockRequest,
  overview: StockOverview,
): boolean | undefined {
  const request = listed(overview, requestKey);
  // Its key went to a card payment, so it never got there itself.
  if (request?.providerBound) return false;
  // The same key for another quantity would be another request.
  return String(request?.points) === String(points) || undefined;
}
