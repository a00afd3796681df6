import { type Checked, flag, matching, maybe, maybeText, object, optional, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText, readingText } from '#/core/requests/errorText';

export const stockPath = '/api/mobile/v1/stock';

const digits = matching(/^-?\d{1,40}$/);

const request = object({
  id: text(),
  merchantName: text(),
  createdAt: text(),
  /** "pending" until somebody has decided; "approved" when an administrator has credited it. */
  status: text(),
  points: digits,
  netMinor: digits,
  totalMinor: digits,
  /** It hangs on an online payment: nobody credits it by hand. */
  providerBound: optional(flag),
  providerPaymentStatus: maybeText,
  decisionReceipt: maybe(object({ reason: maybeText })),
});

/** A store's wish to buy points. */
export type StockPurchaseRequest = Checked<typeof request>;

const stats = object({ pending: digits, soldPoints: digits, totalMinor: digits, netMinor: digits });

export type StockStats = Checked<typeof stats>;

export type StockAdminRequests = {
  stats?: StockStats;
  /** Administrators may credit by hand. */
  manualPurchaseEnabled: boolean;
  requests: StockPurchaseRequest[];
  requestsTruncated: boolean;
};

export function purchasesIn(reply: unknown): StockAdminRequests {
  const answer = (reply ?? {}) as Partial<StockAdminRequests>;
  return {
    stats: stats(answer.stats) ? answer.stats : undefined,
    manualPurchaseEnabled: answer.manualPurchaseEnabled === true,
    requests: soundRows(answer.requests, request),
    requestsTruncated: answer.requestsTruncated === true,
  };
}

/**
 * The requests with one of them where it stood. Once it is decided the service lists it further down, or no more:
 * another store's would come under the finger, and what was said of this one would be out of sight.
 */
export function keptInPlace(
  requests: StockPurchaseRequest[],
  { request, place }: { request: StockPurchaseRequest; place: number },
): StockPurchaseRequest[] {
  const now = requests.find(({ id }) => id === request.id) ?? request;
  const others = requests.filter((one) => one !== now);
  return [...others.slice(0, place), now, ...others.slice(place)];
}

const texts = {
  STOCK_INTERFACE_DISABLED: 'Stock non ancora disponibile.',
  STOCK_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  MANUAL_STOCK_DISABLED: 'Ricarica manuale non attiva.',
  STOCK_PROVIDER_PAYMENT_CONFLICT: 'Questa richiesta è collegata a un pagamento online.',
  STOCK_DECISION_CONFLICT: 'La richiesta è già stata conclusa con un esito diverso.',
  STOCK_MERCHANT_UNAVAILABLE: 'Il punto vendita non è disponibile.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Ricarica la lista prima di ripetere l’operazione.',
};
const otherwise = 'Richieste non disponibili. Controlla la connessione e riprova.';

export const stockMessage = (failure: unknown) => readingText(failure, texts, otherwise);
export const stockDecisionMessage = (failure: unknown) => errorText(failure, texts, otherwise);
