import {
  type Check,
  type Checked,
  either,
  flag,
  list,
  matching,
  nullable,
  number,
  object,
  optional,
  text,
  whole,
} from '#/core/checks/check';

const maybe = optional(flag);
/** Shown as it comes, as a number or as digits. */
const shown = either(number(), text());
const cents = either(whole(), matching(/^-?\d{1,40}$/));

const stockContext = object({
  actorId: text(200, 1),
  merchants: optional(list(object({ id: text(), name: text() }))),
  merchantsTruncated: maybe,
  isAdmin: maybe,
  cardPaymentEnabled: maybe,
  /** The key of the next request or card payment. */
  requestKey: text(),
});

export type StockContext = Checked<typeof stockContext>;

const purchaseRequest = object({
  id: text(),
  /** "pending", "approved", "paid_card"; any other was refused. */
  status: text(),
  points: shown,
  totalMinor: cents,
  /** It belongs to a card payment, and nobody decides it by hand. */
  providerBound: maybe,
  providerPaymentStatus: optional(nullable(text())),
  decisionReceipt: optional(
    nullable(object({ offlinePaymentVerified: maybe, stockAfter: optional(nullable(shown)) })),
  ),
  isOwnRequest: maybe,
  requestKey: optional(nullable(text())),
});

/** A store's request to buy points for its stock. */
export type StockPurchaseRequest = Checked<typeof purchaseRequest>;

const stockOverview = object({
  merchant: object({ id: text(), name: text() }),
  stockPoints: shown,
  canRequest: maybe,
  canReview: maybe,
  /** The stock is what its movements come to. */
  stockReconciled: maybe,
  openOrders: shown,
  decay: object({ debitedPoints: shown }),
  manualPurchaseEnabled: maybe,
  stockDecayEnabled: maybe,
  requests: optional(list(purchaseRequest)),
  requestsTruncated: maybe,
  /** All that ever came into the stock, by where it came from. */
  sourceGroups: optional(list(object({ origin: text(), policy: text(), creditedPoints: shown }))),
});

export type StockOverview = Checked<typeof stockOverview>;

const paymentReply = object({ state: text() });

/** A reply in the form that the screens read; any other is a reading that failed. */
export function sound<T>(check: Check<T>, reply: unknown): T {
  if (!check(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

export const contextFrom = (reply: unknown) => sound(stockContext, reply);
export const overviewFrom = (reply: unknown) => sound(stockOverview, reply);

export function cardPaymentFrom(reply: unknown): { state: string; url?: unknown } {
  // A payment may be under way all the same.
  if (!paymentReply(reply)) throw new Error('RESULT_UNKNOWN');
  return reply;
}
