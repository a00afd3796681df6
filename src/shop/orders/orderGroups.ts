import type { ShopOrder } from '../service/shopOrder';
import { createdTime, isFinished, newestFirst } from './stages';

/** The periods of a customer's history; they roll back from now. */
export const customerOrderPeriods = [
  ['all', 'Tutti'],
  ['week', '7 giorni'],
  ['month', '30 giorni'],
] as const;

export type CustomerOrderPeriod = (typeof customerOrderPeriods)[number][0];
export type CustomerOrderView = 'active' | 'history';
/** What customers look at of their own orders. */
export type OwnOrdersState = {
  /** Chosen by the person, or else by the first list. */
  view?: CustomerOrderView;
  period: CustomerOrderPeriod;
  /** The order whose movements the person looks at in the wallet. */
  inWallet?: string;
};

export type EmptyOrdersKind = 'none' | 'active' | 'period';

const dayLength = 86_400_000;

/** The moment from which periods roll back: every ten minutes is often enough to draw a list of orders anew. */
export const periodMoment = ({ time }: { time: number }): number => time - (time % 600_000);

export function personalOrderGroups(
  orders: readonly ShopOrder[],
  view: CustomerOrderView,
  period: CustomerOrderPeriod,
  now: number = Date.now(),
) {
  const finished = orders.filter(isFinished);
  const active = orders.filter((order) => !isFinished(order));
  const cutOff = now - (period === 'week' ? 7 : 30) * dayLength;
  const history = period === 'all' ? finished : finished.filter((order) => createdTime(order) >= cutOff);
  return {
    activeCount: active.length,
    historyCount: finished.length,
    items: newestFirst(view === 'active' ? active : history),
  };
}

/** Why a customer's list is empty. */
export function customerOrdersEmptyKind(
  view: CustomerOrderView,
  activeCount: number,
  historyCount: number,
): EmptyOrdersKind {
  if (activeCount + historyCount === 0) return 'none';
  return view === 'active' ? 'active' : 'period';
}
