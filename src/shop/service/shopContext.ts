import {
  also,
  anything,
  type Check,
  type Checked,
  flag,
  list,
  maybe,
  nullable,
  number,
  object,
  readable,
  text,
} from '#/core/checks/check';
import type { OpeningWeek, SpecialDay } from './shopTime';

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

const link = object({ storeId: text(), merchantId: text() });

const shifts = maybe(list(object({ open: text(), close: text() })));
const openingDay = maybe(object({ shifts }));
const specialDay = object({ date: text(), shifts }) as Check<SpecialDay>;
const openingWeek = also(object({}), (week) => Object.values(week).every(openingDay)) as Check<OpeningWeek>;

const named = object({ id: text(), name: text(), city: text(), category: text(), specialHours: anything });

/** What can’t be read of these counts as not known: it must not keep the directory from being drawn. */
const details = {
  address: nullable(text()),
  imageUrl: nullable(text()),
  latitude: nullable(number()),
  longitude: nullable(number()),
  openingHours: nullable(openingWeek),
  acceptsDelivery: flag,
  cashbackRateBps: nullable(number()),
  maxPointsPercent: nullable(number()),
  ordersPausedUntil: nullable(text()),
  deliveryPausedUntil: nullable(text()),
};

/** A store of the live directory. */
export type ShopStore = ReturnType<typeof storeFrom>;

function storeFrom({ id, name, city, category, specialHours, ...rest }: Checked<typeof named>) {
  const known = { id, name, city, category, specialHours: entries(specialHours, specialDay) };
  return { ...known, openingHours: null, acceptsDelivery: false, ...readable(details, rest) };
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const entries = <T>(value: unknown, entry: Check<T>): T[] =>
  Array.isArray(value) ? value.filter(entry) : [];

/** The reply of "context" as the screens can rely on it: what it lacks is empty, or off. */
export function shopContext(reply: unknown): ShopContext {
  const given = (reply ?? {}) as Record<string, unknown>;
  return {
    actorId: textOf(given.actorId),
    requestKey: textOf(given.requestKey),
    stores: entries(given.stores, named).map(storeFrom),
    enabledStores: entries(given.enabledStores, text()),
    onlineStores: entries(given.onlineStores, text()),
    managedStores: entries(given.managedStores, text()),
    managedStoreLinks: entries(given.managedStoreLinks, link),
    posCollectionEnabled: given.posCollectionEnabled === true,
    deliveryPosCollectionEnabled: given.deliveryPosCollectionEnabled === true,
    orderPhoneEnabled: given.orderPhoneEnabled === true,
  };
}
