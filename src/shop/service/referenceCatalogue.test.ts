/*
 * Checks the built catalogue against fixed counts, against the circuit's list of stores and
 * against the two tables beside it, so that a dish lost or a store edited in one place only makes
 * a test fail.
 */
import { stores as circuitStores } from '#dev/circuit/town/stores';
import { deliverySettings, storeSchedules } from './reference/stores';
import { catalogSnapshot } from './referenceCatalogue';

const { stores, items } = catalogSnapshot;
const categories = (storeId: string) => {
  const counts: Record<string, number> = {};
  for (const { punto_vendita_id, category } of items) {
    if (punto_vendita_id === storeId) counts[category] = (counts[category] ?? 0) + 1;
  }
  return counts;
};

test('holds three whole menus', () => {
  // The outer order is that of `referenceStores`, so this also catches menus paired with the wrong
  // store.
  expect(stores.map(({ id }) => categories(id))).toEqual([
    { pizza: 26, bevanda: 8, altro: 6, dolce: 4 },
    { pizza: 28, altro: 14, bevanda: 8 },
    { gelato: 10, sorbetto: 6 },
  ]);
  // 44, 50 and 16 dishes: ids must differ across stores too, not just within a menu.
  expect(new Set(items.map(({ id }) => id)).size).toBe(110);
  expect(new Set(stores[1]?.settings.global_toppings).size).toBe(128);
});

const weekdays = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'] as const;

test('knows the stores as the circuit does', () => {
  for (const { name, city, category, settings } of stores) {
    const store = circuitStores.find((known) => known.name === name);
    expect(store).toMatchObject({
      name,
      city,
      kind: category,
      street: settings.address,
      phone: settings.phone,
    });
    expect(store?.delivers).toBe(settings.accepts_delivery);
    const week = settings.opening_hours_structured;
    const hours = weekdays.map((day) =>
      week?.[day].shifts.map(({ open, close }) => ({ from: open, to: close })),
    );
    // A store without a structured week would give seven times undefined here, so its hours are
    // not compared.
    if (week) expect(hours).toEqual(store?.hours);
  }
});

test('its tables speak of the same stores', () => {
  const ids = stores.map(({ id }) => id);
  expect(storeSchedules.map((row) => row.punto_vendita_id)).toEqual(ids);
  expect(deliverySettings.map((row) => row.punto_vendita_id)).toEqual(ids);
});
