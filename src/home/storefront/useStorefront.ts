import { list } from '#/core/checks/check';
import type { ShellDestination } from '#/core/destination';
import { cashRequest } from '#/core/requests/commands';
import { type GetToken, within } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { useReading } from '#/core/screen/useReading';
import { readNotifications, readShopContext } from '#/member/contexts';
import { onOrdersChanged } from '#/shop/service/orderChanges';
import { type ShopStore, shopContext } from '#/shop/service/shopContext';
import { type ShopOrder, validOrder } from '#/shop/service/shopOrder';
import type { HomeSettings } from '../homeContent';
import { type HomeNotice, homeNotificationDestination, homeOrders, latestUnread, showsFeed } from './feed';

type StorefrontAccount = {
  origin: string;
  getToken: GetToken;
  /** Whom the shop is asked for. */
  actorId: string;
};

type Shop = { stores: ShopStore[]; orders: ShopOrder[]; failure: 'stores' | 'orders' | null };
type News = { notice: HomeNotice | null; actorId: string; failed: boolean };
type Storefront = {
  shop: Shop;
  news?: News;
  /** What came after the stores would have pushed them down: it shows once they are read again. */
  late?: News;
  /** A part could not be read, though an older one may show in its place. */
  isUnread: boolean;
};
type Opening = {
  onNotifications?: () => void;
  onOpenDestination?: (destination: ShellDestination) => void;
};

/** How long the stores wait for the latest notice, which stands above them: less than the home waits for both. */
const patience = 1_500;

/** The stores, the member's recent orders and the latest notice: they come together, so that none pushes another. */
export function useStorefront(account: StorefrontAccount, settings?: HomeSettings | null) {
  const { origin, getToken, actorId } = account;
  const hasFeed = showsFeed(settings);
  const hasReorder = settings?.show_reorder !== false;
  const reading = useReading<Storefront>({
    about: [origin, getToken, actorId],
    again: [hasFeed, hasReorder],
    read: async (signal, held): Promise<Storefront> => {
      const began = Date.now();
      const asked = hasFeed ? readNews(account) : undefined;
      const shop = await readShop(account, hasFeed || hasReorder);
      const limit = { ms: began + patience - Date.now(), failure: () => new Error('RESULT_UNKNOWN') };
      const before = held?.late ?? held?.news;
      const news = await within(limit, async () => asked).catch(() => {
        void asked?.then((late) => signal.aborted || takeLate(late));
        return before;
      });
      return {
        shop: held ? newerShop(held.shop, shop) : shop,
        news: newer(before, news),
        isUnread: shop.failure !== null || news?.failed === true,
      };
    },
    on: onOrdersChanged,
    onReturn: 0,
  });

  /** Beside an order there is room for a notice at once. */
  function takeLate(late: News) {
    reading.change((value) => {
      const hasRoom = !value.news && !late.failed && homeOrders(value.shop.orders).activeOrder !== null;
      return hasRoom ? { ...value, news: late } : { ...value, late: newer(value.news, late) };
    });
  }

  /** Opens what a notice is about, or the inbox when it leads nowhere in particular. */
  function openNotice(notice: HomeNotice, { onNotifications, onOpenDestination }: Opening) {
    const destination = homeNotificationDestination(notice);
    if (!destination || !onOpenDestination) return onNotifications?.();
    const actor = reading.value?.news?.actorId;
    const command = { action: 'read', notificationId: notice.id };
    // A notice that stays unread is only shown again.
    if (actor) cashRequest(origin, getToken, command, actor, 'notifications').catch(() => {});
    reading.change(({ late, ...value }) => ({
      ...value,
      news: value.news && { ...value.news, notice: null },
    }));
    onOpenDestination(destination);
  }

  return { ...reading.value, hasFeed, hasReorder, openNotice, refresh: reading.refresh };
}

/** A later reading that fails takes nothing away. */
const newer = (held?: News, news?: News) => (held && news?.failed ? held : news);

/** The same of the shop, part by part. */
function newerShop(held: Shop, shop: Shop): Shop {
  if (shop.failure === 'stores') return held;
  return shop.failure ? { ...shop, orders: held.orders, failure: held.failure && 'orders' } : shop;
}

async function readShop({ origin, getToken }: StorefrontAccount, withOrders: boolean) {
  const shop: Shop = { stores: [], orders: [], failure: 'stores' };
  try {
    const context = shopContext(await readShopContext(origin, getToken));
    shop.stores = context.stores;
    shop.failure = 'orders';
    if (withOrders) {
      const reply = await shopRequest(origin, getToken, { action: 'orders' }, context.actorId);
      const { orders } = (reply ?? {}) as { orders?: unknown };
      if (!list(validOrder)(orders)) throw new Error('INVALID_ORDERS');
      shop.orders = orders;
    }
    shop.failure = null;
  } catch {
    // What has failed stands in the record, beside what was read.
  }
  return shop;
}

const noNews: News = { notice: null, actorId: '', failed: true };

async function readNews({ origin, getToken }: StorefrontAccount): Promise<News> {
  try {
    const { actorId, notifications } = await readNotifications(origin, getToken);
    return { notice: latestUnread(notifications), actorId, failed: false };
  } catch {
    return noNews;
  }
}
