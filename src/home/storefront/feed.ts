import { type Checked, flag, list, object, text } from '#/core/checks/check';
import type { ShellDestination } from '#/core/destination';
import { notificationDestination } from '#/core/notificationDestination';
import type { ShopOrder } from '#/shop/service/shopOrder';
import type { HomePromo, HomeSettings } from '../homeContent';

/** Without settings everything shows. */
export function showsFeed(settings?: HomeSettings | null): boolean {
  if (!settings) return true;
  return settings.show_urgent_feed || settings.show_activity_risk || settings.show_daily_feed;
}

type HomeOrder = Pick<ShopOrder, 'storeId' | 'storeName' | 'status' | 'deliveryState'>;

const titles = new Map([
  ['received', 'Ordine ricevuto'],
  ['accepted', 'Il locale ha confermato il tuo ordine'],
  ['preparing', 'Stanno preparando il tuo ordine'],
  ['ready', 'Il tuo ordine è pronto'],
]);

const recentOrders = 30;

/** The order that is on its way, and the stores where the member has ordered lately. */
export function homeOrders<O extends HomeOrder>(orders: readonly O[]) {
  const recent = orders.slice(0, recentOrders);
  const activeOrder =
    recent.find(
      ({ status, deliveryState = '' }) =>
        titles.has(status) && !['delivered', 'cancelled'].includes(deliveryState),
    ) ?? null;
  return {
    reorderStoreIds: new Set(recent.map(({ storeId }) => storeId).filter(Boolean)),
    activeOrder,
    activeOrderTitle: activeOrder && titleOf(activeOrder),
  };
}

function titleOf({ status, deliveryState }: HomeOrder): string | null {
  return deliveryState === 'in_transit' ? 'Il tuo ordine è in arrivo' : (titles.get(status) ?? null);
}

const notices = list(object({ id: text(), title: text(), message: text(), isRead: flag }));

export type HomeNotice = Checked<typeof notices>[number] & {
  type?: unknown;
  link?: unknown;
  payload?: unknown;
};

export function latestUnread(notifications: unknown): HomeNotice | null {
  if (!notices(notifications)) throw new Error('INVALID_NOTIFICATIONS');
  return notifications.find(({ isRead }) => !isRead) ?? null;
}

export function homeNotificationDestination({ type, link, payload }: HomeNotice): ShellDestination | null {
  return notificationDestination({ type, link, data: typeof payload === 'object' ? payload : null });
}

/** The offers that have not ended yet. */
export function activePromos(promos: readonly HomePromo[] | null = [], now = Date.now()): HomePromo[] {
  return (promos ?? []).filter(({ storeId, endsAt }) => storeId && (!endsAt || Date.parse(endsAt) > now));
}
