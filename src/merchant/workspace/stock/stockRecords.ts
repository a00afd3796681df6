import {
  amount,
  anything,
  type Check,
  type Checked,
  either,
  flag,
  maybe,
  maybeText,
  number,
  object,
  optional,
  text,
} from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';

const toldFlag = optional(flag);
/** Shown as it comes, as a number or as digits. */
const shown = either(number(), text());

const store = object({ id: text(), name: text() });

const stockContext = object({
  actorId: text(200, 1),
  merchants: anything,
  merchantsTruncated: toldFlag,
  isAdmin: toldFlag,
  cardPaymentEnabled: toldFlag,
  /** The key of the next request or card payment. */
  requestKey: text(),
});

export type StockContext = Checked<typeof stockContext> & { merchants: Checked<typeof store>[] };

const purchaseRequest = object({
  id: text(),
  /** "pending", "approved", "paid_card"; any other was refused. */
  status: text(),
  points: shown,
  totalMinor: amount,
  /** It belongs to a card payment, and nobody decides it by hand. */
  providerBound: toldFlag,
  providerPaymentStatus: maybeText,
  decisionReceipt: maybe(object({ offlinePaymentVerified: toldFlag, stockAfter: maybe(shown) })),
  isOwnRequest: toldFlag,
  requestKey: maybeText,
});

/** A store's request to buy points for its stock. */
export type StockPurchaseRequest = Checked<typeof purchaseRequest>;

/** What came into the stock from one place. */
const sourceGroup = object({ origin: text(), policy: text(), creditedPoints: shown });

export type StockSource = Checked<typeof sourceGroup>;

const stockOverview = object({
  merchant: store,
  stockPoints: shown,
  canRequest: toldFlag,
  canReview: toldFlag,
  /** The stock is what its movements come to. */
  stockReconciled: toldFlag,
  openOrders: shown,
  decay: object({ debitedPoints: shown }),
  manualPurchaseEnabled: toldFlag,
  stockDecayEnabled: toldFlag,
  requests: anything,
  requestsTruncated: toldFlag,
  sourceGroups: anything,
});

export type StockOverview = Checked<typeof stockOverview> & {
  requests: StockPurchaseRequest[];
  /** All that ever came into the stock, by where it came from. */
  sourceGroups: StockSource[];
};

const paymentReply = object({ state: text() });

/** A reply in the form that the screens read; any other is a reading that failed. */
export function sound<T>(check: Check<T>, reply: unknown): T {
  if (!check(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

export function contextFrom(reply: unknown): StockContext {
  const context = sound(stockContext, reply);
  return { ...context, merchants: soundRows(context.merchants, store) };
}

export function overviewFrom(reply: unknown): StockOverview {
  const overview = sound(stockOverview, reply);
  return {
    ...overview,
    requests: soundRows(overview.requests, purchaseRequest),
    sourceGroups: soundRows(overview.sourceGroups, sourceGroup),
  };
}

export function cardPaymentFrom(reply: unknown): { state: string; url?: unknown } {
  // A payment may be under way all the same.
  if (!paymentReply(reply)) throw new Error('RESULT_UNKNOWN');
  return reply;
}
