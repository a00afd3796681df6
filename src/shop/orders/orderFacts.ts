import { dateFormatter } from '#/core/formats/formatter';
import { localParts, shopTimeZone } from '#/core/formats/storeTime';
import type { ShopOrder } from '../service/shopOrder';

/** What several of the order cards work out from an order. */

/** The store has the money. */
export function isCollected({ cashState }: Pick<ShopOrder, 'cashState'>): boolean {
  return cashState === 'paid' || cashState === 'processing' || cashState === 'completed';
}

type Settlement = Pick<ShopOrder, 'cashState' | 'pointsReceipt' | 'awaitsReceipt'>;

/** The store has the money, and the points are assigned. */
export function isSettled({ cashState, pointsReceipt, awaitsReceipt }: Settlement): boolean {
  return cashState === 'completed' && Boolean(pointsReceipt || awaitsReceipt);
}

/** There is a receipt of the points, or there should be one. */
export function hasReceipt({ cashState, pointsReceipt, awaitsReceipt }: Settlement): boolean {
  return Boolean(pointsReceipt) || (cashState === 'completed' && !awaitsReceipt);
}

/** How far an order's money is. */
export function paymentStage(order: Settlement & Pick<ShopOrder, 'onlineState'>) {
  if (isSettled(order)) return 'settled';
  return isCollected(order) ? 'collected' : (order.onlineState ?? 'awaited');
}

/** The money comes, or came, through the hosted payment page. */
export function isOnline({
  paymentPreference,
  collectionMethod,
}: Pick<ShopOrder, 'paymentPreference' | 'collectionMethod'>): boolean {
  return paymentPreference === 'online' || collectionMethod === 'online';
}

export function amountOf({ checkout, totalMinor }: Pick<ShopOrder, 'checkout' | 'totalMinor'>): number {
  return checkout?.amountMinor ?? totalMinor;
}

export function unitCount({ lines }: Pick<ShopOrder, 'lines'>): number {
  return lines.reduce((count, { quantity }) => count + Number(quantity), 0);
}

const forms = {
  full: dateFormatter({
    timeZone: shopTimeZone,
    day: '2-digit',
    month: 'short',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  }),
  short: dateFormatter({ timeZone: shopTimeZone, dateStyle: 'short', timeStyle: 'short' }),
  /** In the phone's own time zone. */
  own: dateFormatter({
    day: 'numeric',
    month: 'numeric',
    year: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  }),
};

/** A date and time in the app's language; "" for one that can't be read, since nothing checks an order's dates. */
export function shownInstant(instant: string, form: keyof typeof forms): string {
  const time = Date.parse(instant);
  return Number.isNaN(time) ? '' : forms[form](time);
}

/** Hour and minute on the stores' clocks. */
export function shownTime(instant: string): string {
  return localParts(new Date(instant)).time;
}
