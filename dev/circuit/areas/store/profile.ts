import { normalizeSpecialDays, normalizeWeek } from '#/merchant/editor/data/openingHours';
import type { StoreProfile, StoreProfilePatch } from '#/merchant/editor/data/storeProfile';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { isAdministrator, type Person } from '../../town/people';
import type { Store } from '../../town/stores';
import { managedShop, ownsShop, type Shop } from '../shop/shops';

/** What only a store's own page knows, and what its switches bring back. */
type Settings = {
  native: boolean;
  revision: number;
  email: string;
  slots: NonNullable<Shop['slots']>;
  delivery: NonNullable<Shop['delivery']>;
};

export function settingsOf({ id, name, slots, delivery }: Shop, circuit: Circuit): Settings {
  return circuit.state(`store settings ${id}`, () => ({
    native: true,
    revision: 1,
    email: `${name.toLowerCase().replace(/[^a-z]+/g, '.')}@zefo.test`,
    slots: slots ?? { minutes: 15, capacity: 5 },
    delivery: delivery ?? { feeMinor: 250, minimumMinor: 1_500, radiusKm: 5 },
  }));
}

export function mayEdit(person: Person, shop: Shop): boolean {
  return ownsShop(person, shop) || isAdministrator(person);
}

/** A store as whoever runs it sees it. */
export function profile({ person, body, circuit }: Command<{ storeId: string }>) {
  return profileOf(managedShop(person, body.storeId, circuit), circuit);
}

type Update = { storeId: string; expectedRevision: number };

export function updateProfile(command: Command<Update & { patch: StoreProfilePatch }>) {
  const { body, circuit } = command;
  return changeStore(command, (shop) => patchStore(shop, body.patch, circuit));
}

const hour = 3_600_000;
const lengths: Record<string, number> = { '1h': hour, '2h': 2 * hour, '1d': 24 * hour };

export function setPause(command: Command<Update & { scope: string; duration: string }>) {
  const { body, circuit } = command;
  const { scope, duration } = body;
  const length = lengths[duration];
  need(['orders', 'delivery'].includes(scope), 'INVALID_PAUSE');
  need(length !== undefined || ['indefinite', 'resume'].includes(duration), 'INVALID_PAUSE');
  return changeStore(command, (shop) => {
    const until = length === undefined ? '9999-12-31T12:00:00.000Z' : after(length, circuit);
    shop[scope === 'orders' ? 'ordersPausedUntil' : 'deliveryPausedUntil'] =
      duration === 'resume' ? null : until;
  });
}

const after = (length: number, circuit: Circuit) => new Date(circuit.now() + length).toISOString();

/** A change counts only on the state that the person saw. */
function changeStore({ person, body, circuit }: Command<Update>, change: (shop: Shop) => void) {
  const shop = managedShop(person, body.storeId, circuit);
  need(mayEdit(person, shop), 'SHOP_FORBIDDEN');
  const settings = settingsOf(shop, circuit);
  need(settings.native, 'PROFILE_NOT_MIGRATED');
  need(settings.revision === body.expectedRevision, 'PROFILE_CHANGED');
  change(shop);
  settings.revision += 1;
  return profileOf(shop, circuit);
}

function patchStore(shop: Shop, patch: StoreProfilePatch, circuit: Circuit) {
  const settings = settingsOf(shop, circuit);
  const store = placeOf(shop, circuit);
  if ('address' in patch) {
    const { address, city, postalCode, phone, email, ...numbers } = patch;
    const isSound =
      address?.trim() &&
      city?.trim() &&
      /^\d{4}$/.test(postalCode ?? '') &&
      Object.values(numbers).every((value) => typeof value === 'number' && value >= 0) &&
      numbers.slotDurationMinutes >= 5 &&
      numbers.slotCapacity >= 1;
    need(isSound, 'INVALID_PROFILE');
    Object.assign(store, { street: address, city, postalCode, phone });
    Object.assign(shop, { street: address, city });
    settings.email = email ?? '';
    settings.slots = { minutes: numbers.slotDurationMinutes, capacity: numbers.slotCapacity };
    settings.delivery = {
      feeMinor: numbers.deliveryFeeMinor,
      minimumMinor: numbers.minOrderMinor,
      radiusKm: numbers.deliveryRadiusKm,
    };
    if (shop.slots) shop.slots = settings.slots;
    if (shop.delivery) shop.delivery = settings.delivery;
  } else if ('latitude' in patch) {
    const { latitude, longitude } = patch;
    need(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180, 'INVALID_PROFILE');
    Object.assign(store, { latitude, longitude });
    Object.assign(shop, { latitude, longitude });
  } else if ('openingHours' in patch) {
    shop.hours = needSound(() => normalizeWeek(patch.openingHours));
    shop.specialHours = needSound(() => normalizeSpecialDays(patch.specialHours));
  } else if ('acceptsDelivery' in patch) shop.delivery = patch.acceptsDelivery ? settings.delivery : null;
  else if ('slotEnabled' in patch) shop.slots = patch.slotEnabled ? settings.slots : null;
  else shop.preorders = patch.acceptsPreorders;
}

/** The same store for everybody else in the town. */
function placeOf(
  { id, merchantId, street, city }: Shop,
  circuit: Circuit,
): Pick<Store, 'postalCode' | 'phone'> {
  const store = circuit.stores.find((one) => one.id === merchantId);
  // Nobody of the circuit's people runs the others.
  return (
    store ??
    circuit.state(`place of ${id}`, () => ({ street, city, postalCode: '4000', phone: '+32 4 222 00 10' }))
  );
}

function profileOf(shop: Shop, circuit: Circuit): StoreProfile & { storeId: string } {
  const { native, revision, email, slots, delivery } = settingsOf(shop, circuit);
  const { postalCode, phone } = placeOf(shop, circuit);
  return {
    storeId: shop.id,
    native,
    revision,
    business_name: shop.name,
    address: shop.street,
    postal_code: postalCode,
    city: shop.city,
    phone,
    email,
    accepts_delivery: shop.delivery !== null,
    delivery_radius_km: delivery.radiusKm,
    min_order_amount: delivery.minimumMinor / 100,
    delivery_fee: delivery.feeMinor / 100,
    latitude: shop.latitude,
    longitude: shop.longitude,
    orders_paused_until: shop.ordersPausedUntil,
    delivery_paused_until: shop.deliveryPausedUntil,
    schedule: {
      slot_enabled: shop.slots !== null,
      accepts_preorders: shop.preorders,
      slot_duration_minutes: slots.minutes,
      slot_capacity: slots.capacity,
      opening_hours_structured: shop.hours,
      special_hours: shop.specialHours,
    },
  };
}
