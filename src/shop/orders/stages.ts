/*
 * Turns the raw fields of an order into what people read: its stage, its payment text, a warning
 * about missing money, and a store's lists. Statuses and states come from the service as plain
 * values, so the lookups fall back to a default for those they don't know. Finished or not is
 * decided in one place, which the store's grouping builds on. Nothing here keeps state or changes
 * an order, and the current time can be passed in.
 */
import { localDay } from '#/core/formats/storeTime';
import type { OrderStatus, ShopOrder } from '../service/shopOrder';
import { isCollected, isSettled } from './orderFacts';

export type OrderStage = {
  label: string;
  message: string;
  /** "#" and six digits: the cards append an opacity to it. */
  color: string;
  /** The filled share of the progress bar, from 0 to 1. */
  progress: number;
};

export type MerchantOrderPeriod = 'today' | 'week' | 'month' | 'year' | 'review' | 'all';

const green = '#42cba2';

/**
 * The Record type demands an entry for each OrderStatus, so a new status won't compile until it
 * has a stage.
 */
export const orderStages: Record<OrderStatus, OrderStage> = {
  received: {
    label: 'In Attesa',
    message: 'In attesa di conferma dal negozio…',
    color: '#f2b93b',
    progress: 0.2,
  },
  accepted: {
    label: 'Confermato',
    message: 'Ordine confermato. La preparazione inizierà a breve.',
    color: '#51c8db',
    progress: 0.4,
  },
  preparing: {
    label: 'In Preparazione',
    message: 'Il tuo ordine è in preparazione.',
    color: '#ae85ff',
    progress: 0.6,
  },
  ready: { label: 'Pronto', message: 'Il tuo ordine è pronto per il ritiro.', color: green, progress: 0.8 },
  completed: { label: 'Consegnato', message: 'Ordine completato.', color: green, progress: 1 },
  cancelled: { label: 'Annullato', message: 'Ordine annullato.', color: '#fb7185', progress: 1 },
};

const inTransit: OrderStage = {
  label: 'In Arrivo',
  message: 'Il driver è in arrivo con il tuo ordine.',
  color: '#60a5fa',
  progress: 0.9,
};

export function stageFor({ status, deliveryState }: Pick<ShopOrder, 'status' | 'deliveryState'>): OrderStage {
  // Comes before the status, which may still be "ready" while the driver is on the way.
  if (deliveryState === 'in_transit') return inTransit;
  // hasOwn leaves out inherited names such as "constructor". An unknown status shows as received.
  return Object.hasOwn(orderStages, status) ? orderStages[status as OrderStatus] : orderStages.received;
}

/** The short code by which people name an order; screens put "#" before it. */
export function orderCode(id: string): string {
  return id.slice(0, 8).toUpperCase();
}

/**
 * An unknown status isn't finished, so such an order stays in the store's live queue rather than
 * vanishing into the history.
 */
export function isFinished({ status }: Pick<ShopOrder, 'status'>): boolean {
  return status === 'completed' || status === 'cancelled';
}

/** Delivered and paid, but the points are not assigned yet. */
export function needsPointsReview(order: Pick<ShopOrder, 'status' | 'cashState' | 'pointsReceipt'>): boolean {
  return order.status === 'completed' && isCollected(order) && !isSettled(order);
}

const collected: Record<string, string> = {
  pos: 'Carta al POS · incasso registrato',
  cash: 'Contanti · incasso registrato',
  online: 'Online · pagamento registrato',
};

/**
 * "paid" has no entry: until cashPaidAt is set, such an order reads "Pagamento online da
 * confermare".
 */
const awaited: Record<string, string> = {
  processing: 'Pagamento online in elaborazione',
  expired: 'Link pagamento scaduto',
  failed: 'Pagamento non riuscito',
  review: 'Pagamento da verificare',
};

export function orderPaymentLabel(
  order: Pick<
    ShopOrder,
    'cashPaidAt' | 'collectionMethod' | 'paymentPreference' | 'onlineState' | 'fulfilment'
  >,
): string {
  // The empty string stands in for a missing method and matches no key, which leads to the general
  // text.
  if (order.cashPaidAt) return collected[order.collectionMethod ?? ''] ?? 'Incasso registrato';
  if (order.paymentPreference === 'online') {
    return awaited[order.onlineState ?? ''] ?? 'Pagamento online da confermare';
  }
  // Cash is the default: whatever is neither online nor "pos" ends here.
  if (order.paymentPreference !== 'pos') return 'Contanti alla cassa';
  return order.fulfilment === 'delivery' ? 'Carta alla consegna · QR' : 'Carta al ritiro';
}

/** What a store should know about the money of an order that it delivers, or has delivered. */
export function unpaidWarning(
  order: Pick<ShopOrder, 'status' | 'paymentPreference' | 'cashState'>,
  nextStatus?: string,
): string | null {
  // Online payment is left out even when it is still open, because these texts speak of money that
  // the store collects itself.
  if (order.status === 'cancelled' || order.paymentPreference === 'online' || isCollected(order)) return null;
  // Asked before the order's own status, so a store about to deliver is told what will follow, not
  // what has happened.
  if (nextStatus === 'completed') {
    return 'Incasso non ancora registrato. Puoi segnare l’ordine come consegnato, ma i Nubix del cliente non verranno accreditati finché non registri l’incasso.';
  }
  if (order.status === 'completed') {
    return 'Consegnato, ma incasso non registrato: i Nubix previsti non sono ancora stati accreditati.';
  }
  return null;
}

type Created = Pick<ShopOrder, 'createdAt'>;

/** When an order was placed; one without a readable time counts as the oldest. */
export function createdTime({ createdAt }: Created): number {
  // Date.parse gives NaN for an unreadable time, and NaN in a sort's comparison would leave the
  // order undefined; 0 sorts it last among the newest first.
  return Date.parse(createdAt) || 0;
}

/** A new list; orders of the same moment keep their places. */
export function newestFirst<T extends Created>(orders: readonly T[]): T[] {
  return [...orders].sort((a, b) => createdTime(b) - createdTime(a));
}

const weekLength = 7 * 86_400_000;

/** A store's live queue, and its history in one period. */
export function merchantOrderGroups(
  orders: readonly ShopOrder[],
  period: MerchantOrderPeriod,
  now: Date = new Date(),
) {
  const active = orders.filter((order) => !isFinished(order));
  // Sorted before the period is applied, since filtering keeps the order. The counts below use
  // this full list, so they don't change with the period.
  const finished = newestFirst(orders.filter(isFinished));
  return {
    active,
    finished: finished.filter(isIn(period, now)),
    finishedCount: finished.length,
    reviewCount: finished.filter(needsPointsReview).length,
    newCount: active.filter(({ status }) => status === 'received').length,
  };
}

function isIn(period: MerchantOrderPeriod, now: Date): (order: ShopOrder) => boolean {
  const today = localDay(now);
  // Days are compared as text, which works because year, month and day stand in that order with
  // leading zeros. With today at 2026-04-01, "month" starts at 2026-04-01 and "year" at
  // 2026-01-01.
  const since = (day: string) => (order: ShopOrder) => localDay(new Date(order.createdAt)) >= day;
  switch (period) {
    case 'today':
      return since(today);
    case 'week':
      // Seven times 24 hours back from now, to the millisecond, where the other periods begin with
      // a calendar day in the stores.
      return (order) => createdTime(order) >= now.getTime() - weekLength;
    case 'month':
      return since(`${today.slice(0, 7)}-01`);
    case 'year':
      return since(`${today.slice(0, 4)}-01-01`);
    case 'review':
      return needsPointsReview;
    default:
      return () => true;
  }
}
