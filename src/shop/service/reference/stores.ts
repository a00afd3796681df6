/*
 * Describes each store once, in a record of its own, and maps those records into three exported
 * tables: the catalogue's stores, their pickup schedules and their delivery settings. Values that
 * more than one table carries, such as `slot_enabled`, the opening week or the delivery fee, come
 * from the same `settings`, so a change to a record reaches each table that shows it. The three
 * tables keep the order of `known`.
 */
import type { OpeningShift, OpeningWeek, PickupSchedule } from '../shopTime';
import { sullaMosaToppings } from './toppings';

export type CatalogStore = {
  id: string;
  name: string;
  city: string;
  category: string;
  image: string;
  settings: {
    punto_vendita_id: string;
    address: string;
    city: string;
    postal_code: string;
    phone: string;
    accepts_delivery: boolean;
    /** In euros, as the minimum. */
    delivery_fee: number;
    min_order_amount: number;
    /** Extra toppings for everything on the menu that doesn't bring its own. */
    global_toppings: string[];
    opening_hours_structured: OpeningWeek | null;
    slot_enabled: boolean;
    id: string;
  };
};

type DeliverySettings = Pick<
  CatalogStore['settings'],
  'punto_vendita_id' | 'accepts_delivery' | 'min_order_amount' | 'delivery_fee' | 'id'
> & { delivery_radius_km: number; latitude: number | null; longitude: number | null };

/** What the app knows of a store without asking; the three tables below are drawn from it. */
type KnownStore = Omit<CatalogStore, 'image' | 'settings'> & {
  /**
   * Both fields are left out because `referenceStores` fills them from the record's own `id` and
   * `city`; written here too, they could disagree.
   */
  settings: Omit<CatalogStore['settings'], 'punto_vendita_id' | 'city'>;
  slots: Pick<PickupSchedule, 'slot_duration_minutes' | 'slot_capacity'>;
  delivery: Pick<DeliverySettings, 'delivery_radius_km' | 'latitude' | 'longitude'>;
};

/**
 * Takes a day's shifts in the order given: `open(noon, evening)` yields two, 11:45 to 14:30 and
 * 17:30 to 22:30. The days share the `noon` and `evening` objects themselves, so changing one in
 * place would change every day that uses it.
 */
const open = (...shifts: OpeningShift[]) => ({ closed: false, shifts });
const noon = { open: '11:45', close: '14:30' };
const evening = { open: '17:30', close: '22:30' };

const vesuvio: KnownStore = {
  id: '66a0f3c15b2e4d7f81c90a01',
  name: 'Pizzeria Vesuvio',
  city: 'Liège',
  category: 'pizzeria',
  settings: {
    address: 'Rue Saint-Gilles 112',
    postal_code: '4000',
    phone: '+32 4 222 18 40',
    accepts_delivery: true,
    delivery_fee: 2.5,
    min_order_amount: 15,
    global_toppings: [],
    opening_hours_structured: null,
    slot_enabled: false,
    id: '66a0f3e97d1c4b20a6f58e11',
  },
  slots: { slot_duration_minutes: 15, slot_capacity: 5 },
  delivery: { delivery_radius_km: 6, latitude: 50.63871, longitude: 5.56214 },
};

const sullaMosa: KnownStore = {
  id: '66a0f3d28c417be05fd30b02',
  name: 'Trattoria sulla Mosa',
  city: 'Liège',
  category: 'pizzeria',
  settings: {
    address: 'Quai de la Dérivation 28',
    postal_code: '4020',
    phone: '+32 4 341 76 22',
    accepts_delivery: true,
    delivery_fee: 3,
    min_order_amount: 20,
    global_toppings: sullaMosaToppings,
    opening_hours_structured: {
      monday: open(evening),
      tuesday: open(evening),
      wednesday: open(noon, evening),
      thursday: open(noon, evening),
      friday: open(noon, evening),
      saturday: open(noon, evening),
      sunday: open({ open: '12:00', close: '15:00' }),
    },
    slot_enabled: true,
    id: '66a0f3f4b80e5c96d2a17f12',
  },
  slots: { slot_duration_minutes: 10, slot_capacity: 1 },
  delivery: { delivery_radius_km: 5, latitude: 50.63926, longitude: 5.58673 },
};

const cattedrale: KnownStore = {
  id: '66b7194e30a5c2d86e1f0c03',
  name: 'Caffè della Cattedrale',
  city: 'Liège',
  category: 'gelateria',
  settings: {
    address: 'Place de la Cathédrale 9',
    postal_code: '4000',
    phone: '+32 4 223 51 07',
    accepts_delivery: true,
    delivery_fee: 3.5,
    min_order_amount: 12.5,
    global_toppings: [],
    opening_hours_structured: null,
    slot_enabled: false,
    id: '66b719a2c64f0e3b97d58a13',
  },
  slots: { slot_duration_minutes: 15, slot_capacity: 5 },
  delivery: { delivery_radius_km: 3, latitude: 50.64052, longitude: 5.57188 },
};

/**
 * The order matters: `catalogSnapshot` pairs each store with a menu by its position here. A store
 * put just before `cattedrale` would take the gelateria's menu, and one added at the end would get
 * an empty menu until its own joins `menus`.
 */
const known = [vesuvio, sullaMosa, cattedrale];

/**
 * The spread is shallow, so the opening week here is the same object as in `storeSchedules`.
 */
export const referenceStores: CatalogStore[] = known.map(({ id, name, city, category, settings }) => ({
  id,
  name,
  city,
  category,
  image: `https://immagini.zefo.test/negozi/${id}.jpg`,
  settings: { punto_vendita_id: id, city, ...settings },
}));

export const storeSchedules: PickupSchedule[] = known.map(({ id, settings, slots }) => ({
  punto_vendita_id: id,
  slot_enabled: settings.slot_enabled,
  ...slots,
  opening_hours_structured: settings.opening_hours_structured,
  special_hours: [],
  accepts_preorders: true,
  preorder_max_hours: 4,
}));

/**
 * `id` is that of the settings, not of the store, which stands in `punto_vendita_id`: for Vesuvio
 * they end in 8e11 and 0a01.
 */
export const deliverySettings: DeliverySettings[] = known.map(({ id, settings, delivery }) => ({
  punto_vendita_id: id,
  accepts_delivery: settings.accepts_delivery,
  min_order_amount: settings.min_order_amount,
  delivery_fee: settings.delivery_fee,
  ...delivery,
  id: settings.id,
}));
