import type { StoreImageKind } from '#/merchant/workspace/settings/storeImages';
import type { CatalogItem } from '#/shop/service/pricing';
import { deliverySettings, referenceStores, storeSchedules } from '#/shop/service/reference/stores';
import type { ShopStore } from '#/shop/service/shopContext';
import type { OpeningWeek, SpecialDay } from '#/shop/service/shopTime';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { circuitOrigin } from '../../machine/wire';
import { isAdministrator, type Person } from '../../town/people';
import { managedStores } from '../../town/staff';
import { alwaysOpen } from './hours';
import { liveMenu } from './menus';
import { neighbours } from './neighbours';
import type { PointsPolicy } from './points';

/** A store as the shop service keeps it. Whoever edits stores changes these records. */
export type Shop = {
  id: string;
  /** The same store in every other area of the circuit. */
  merchantId: string;
  name: string;
  category: string;
  city: string;
  street: string;
  latitude: number;
  longitude: number;
  hours: OpeningWeek | null;
  specialHours: SpecialDay[];
  /** Customers choose a time when the store works in slots. */
  slots: { minutes: number; capacity: number } | null;
  /** While closed, takes orders for its next opening. */
  preorders: boolean;
  delivery: { feeMinor: number; minimumMinor: number; radiusKm: number } | null;
  /** Takes orders through the app, and online payments. */
  enabled: boolean;
  online: boolean;
  ordersPausedUntil: string | null;
  deliveryPausedUntil: string | null;
  policy: PointsPolicy;
  /** Doubles the cashback of carts from its mark on. */
  campaign: { name: string; baseMinor: number; targetMinor: number } | null;
  menu: CatalogItem[];
  /** Extra toppings for whatever on the menu brings none of its own. */
  toppings: string[];
  /** What its owner put in place of the drawn front, or took away. */
  pictures: Partial<Record<StoreImageKind, { revision: number; base64: string | null }>>;
};

const minute = 60_000;
const cents = (euros: number) => Math.round(euros * 100);

export function shopsOf(circuit: Circuit): Shop[] {
  return circuit.state('shops', () => [...runByPeople(circuit), ...neighbours(circuit.now())]);
}

export function shopOf(circuit: Circuit, id: unknown): Shop {
  const shop = shopsOf(circuit).find((candidate) => candidate.id === id);
  need(shop, 'SHOP_NOT_ACTIVE');
  return shop;
}

/** The shops whose order desk somebody runs. */
export function managedShops(person: Person, circuit: Circuit): Shop[] {
  const merchants = managedStores(person, circuit).map(({ id }) => id);
  return shopsOf(circuit).filter(({ merchantId }) => merchants.includes(merchantId));
}

/** A shop for whoever runs it, and for those who run the circuit. The app asks by either of its ids. */
export function managedShop(person: Person, storeId: unknown, circuit: Circuit): Shop {
  const shops = isAdministrator(person) ? shopsOf(circuit) : managedShops(person, circuit);
  const shop = shops.find(({ id, merchantId }) => [id, merchantId].includes(storeId as string));
  need(shop, 'SHOP_FORBIDDEN');
  return shop;
}

export function ownsShop({ roles }: Person, { merchantId }: Shop): boolean {
  return roles.some((role) => role.kind === 'owner' && role.stores.includes(merchantId));
}

/** A pause that is still in force. */
export function isPaused(until: string | null, now: number): boolean {
  return until !== null && Date.parse(until) > now;
}

/** The stores of the circuit's own people, with the menus that the app knows them by. */
function runByPeople(circuit: Circuit): Shop[] {
  return referenceStores.map(({ id, name, category, city, settings }, place) => {
    const store = circuit.stores.find((candidate) => candidate.name === name);
    const schedule = storeSchedules[place];
    const delivery = deliverySettings[place];
    if (!store || !schedule || !delivery) throw new Error(`The circuit has no store called ${name}.`);
    const isPizzeria = place === 0;
    const isCafe = place === 2;
    return {
      id,
      merchantId: store.id,
      name,
      category,
      city,
      street: settings.address,
      latitude: store.latitude,
      longitude: store.longitude,
      hours: isPizzeria ? alwaysOpen : settings.opening_hours_structured,
      specialHours: [],
      slots: settings.slot_enabled
        ? { minutes: schedule.slot_duration_minutes, capacity: schedule.slot_capacity }
        : null,
      preorders: true,
      delivery: {
        feeMinor: cents(delivery.delivery_fee),
        minimumMinor: cents(delivery.min_order_amount),
        radiusKm: delivery.delivery_radius_km,
      },
      enabled: true,
      online: !isCafe,
      ordersPausedUntil: null,
      deliveryPausedUntil: isCafe ? new Date(circuit.now() + 90 * minute).toISOString() : null,
      policy: { issuanceBps: 2_500, minimumSpendMinor: 1_000, maximumSpendBps: 5_000 },
      campaign: isPizzeria ? { name: 'Festa della pizza', baseMinor: 2_500, targetMinor: 3_500 } : null,
      menu: liveMenu(id, circuit.now()),
      toppings: settings.global_toppings,
      pictures: {},
    };
  });
}

/** A store as the directory shows it. */
export function directoryEntry(shop: Shop): ShopStore {
  return {
    id: shop.id,
    name: shop.name,
    city: shop.city,
    category: shop.category,
    address: shop.street,
    imageUrl: coverOf(shop),
    latitude: shop.latitude,
    longitude: shop.longitude,
    openingHours: shop.hours,
    specialHours: shop.specialHours,
    acceptsDelivery: shop.delivery !== null,
    cashbackRateBps: shop.policy.issuanceBps / 5,
    maxPointsPercent: shop.policy.maximumSpendBps / 100,
    ordersPausedUntil: shop.ordersPausedUntil,
    deliveryPausedUntil: shop.deliveryPausedUntil,
  };
}

export function coverOf(shop: Shop): string | null {
  return shop.pictures.cover ? ownPicture(shop, 'cover') : `${circuitOrigin}/pictures/stores/${shop.id}.jpg`;
}

export function logoOf(shop: Shop): string | null {
  return ownPicture(shop, 'logo');
}

/** Each new picture has an address of its own, since phones keep what they have shown. */
function ownPicture({ id, pictures }: Shop, kind: StoreImageKind): string | null {
  const { base64, revision } = pictures[kind] ?? {};
  return base64 ? `${circuitOrigin}/pictures/stores/${id}-${kind}-${revision}.jpg` : null;
}

export function publishedPicture(name: string, circuit: Circuit): Uint8Array | null {
  const [, id, kind] = /^(\w+)-(logo|cover)-\d+$/.exec(name) ?? [];
  const shop = shopsOf(circuit).find((candidate) => candidate.id === id);
  const { base64 } = shop?.pictures[kind as StoreImageKind] ?? {};
  return base64 ? Buffer.from(base64, 'base64') : null;
}
