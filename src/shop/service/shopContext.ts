import { also, type Check, list, maybe, object, text } from '#/core/checks/check';
import type { OpeningWeek, SpecialDay } from './shopTime';

/** A store of the live directory. */
export type ShopStore = {
  id: string;
  name: string;
  city: string;
  category: string;
  address?: string | null;
  imageUrl?: string | null;
  latitude?: number | null;
  longitude?: number | null;
  openingHours: OpeningWeek | null;
  specialHours: SpecialDay[] | null;
  acceptsDelivery: boolean;
  cashbackRateBps?: number | null;
  maxPointsPercent?: number | null;
  ordersPausedUntil?: string | null;
  deliveryPausedUntil?: string | null;
};

/** Who acts in the shop, and what the stores offer them. */
export type ShopContext = {
  /** Empty when the service named nobody. */
  actorId: string;
  /** The key of the next order or review. */
  requestKey: string;
  stores: ShopStore[];
  /** Stores that take orders through the app. */
  enabledStores: string[];
  /** Stores that can be paid online. */
  onlineStores: string[];
  /** Stores whose order desk the actor may run. */
  managedStores: string[];
  managedStoreLinks: { storeId: string; merchantId: string }[];
  posCollectionEnabled: boolean;
  deliveryPosCollectionEnabled: boolean;
  orderPhoneEnabled: boolean;
};

const named = object({ id: text(), name: text(), city: text(), category: text() }) as Check<ShopStore>;
const link = object({ storeId: text(), merchantId: text() });

const shifts = maybe(list(object({ open: text(), close: text() })));
const openingDay = maybe(object({ shifts }));
const specialDay = object({ date: text(), shifts }) as Check<SpecialDay>;
const openingWeek = also(
  object({}),
  (week) => !Array.isArray(week) && Object.values(week).every(openingDay),
) as Check<OpeningWeek>;

/** Hours that can’t be read count as not known: they must not keep the directory from being drawn. */
const withHours = (store: ShopStore): ShopStore => ({
  ...store,
  openingHours: openingWeek(store.openingHours) ? store.openingHours : null,
  specialHours: entries(store.specialHours, specialDay),
});

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const entries = <T>(value: unknown, entry: Check<T>): T[] =>
  Array.isArray(value) ? value.filter(entry) : [];

/** The reply of "context" as the screens can rely on it: what it lacks is empty, or off. */
export function shopContext(reply: unknown): ShopContext {
  const given = (reply ?? {}) as Record<string, unknown>;
  return {
    actorId: textOf(given.actorId),
    requestKey: textOf(given.requestKey),
    stores: entries(given.stores, named).map(withHours),
    enabledStores: entries(given.enabledStores, text()),
    onlineStores: entries(given.onlineStores, text()),
    managedStores: entries(given.managedStores, text()),
    managedStoreLinks: entries(given.managedStoreLinks, link),
    posCollectionEnabled: given.posCollectionEnabled === true,
    deliveryPosCollectionEnabled: given.deliveryPosCollectionEnabled === true,
    orderPhoneEnabled: given.orderPhoneEnabled === true,
  };
}
