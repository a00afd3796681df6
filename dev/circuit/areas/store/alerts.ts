/*
 * Keeps each store's alert settings in the circuit's state, and lets those who manage the store
 * read them and its owner change them. A change carries one field and the version it was based on;
 * once it passes the checks the version goes up, so a second change made on the same view is
 * refused.
 */
import { timeOfDay } from '#/core/checks/check';
import type { OrderSoundPreferences } from '#/shop/desk/orderSound';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { managedShop, ownsShop, type Shop } from '../shop/shops';

type Alerts = { version: number; enabled: boolean; preferences: OrderSoundPreferences };

/** How a store's alerts reach its staff. */
export function pvNotificationSettings({ person, body, circuit }: Command<{ storeId: string }>) {
  return view(person, managedShop(person, body.storeId, circuit), circuit);
}

const isFlag = (value: unknown) => typeof value === 'boolean';

/**
 * The fields that can be changed, each with the test for its value. A preference without an entry,
 * such as `timezone`, can't be changed by a command.
 */
const fields: Record<string, (value: unknown) => boolean> = {
  soundEnabled: isFlag,
  vibrationEnabled: isFlag,
  quietHoursEnabled: isFlag,
  quietHoursStart: timeOfDay,
  quietHoursEnd: timeOfDay,
  // An empty list passes and mutes nothing.
  mutedTypes: (value) => Array.isArray(value) && value.every((kind) => typeof kind === 'string'),
};

type Change = { storeId: string; expectedVersion: number; action: string };

/** One field at a time, on the version that the person saw. */
export function savePvNotificationSettings({ person, body, circuit }: Command<Change>) {
  const { action: _, storeId, expectedVersion, ...change } = body;
  const shop = managedShop(person, storeId, circuit);
  need(ownsShop(person, shop), 'SHOP_FORBIDDEN');
  const alerts = alertsOf(shop, circuit);
  need(alerts.enabled, 'PV_NOTIFICATIONS_NOT_READY');
  need(alerts.version === expectedVersion, 'PV_NOTIFICATIONS_CHANGED');
  // Whatever is left of the body is the change. With nothing left, the default pair finds no test
  // in `fields` and is refused, as are two fields at once.
  const [[field, value] = ['', undefined], ...others] = Object.entries(change);
  need(others.length === 0 && fields[field]?.(value), 'INVALID_PV_NOTIFICATIONS');
  // Replaces the object instead of writing into it, since `view` copies only the outer level and
  // earlier answers still hold the old preferences.
  alerts.preferences = { ...alerts.preferences, [field]: value };
  alerts.version += 1;
  return view(person, shop, circuit);
}

function view(person: Person, shop: Shop, circuit: Circuit) {
  return { ...alertsOf(shop, circuit), canEdit: ownsShop(person, shop) };
}

function alertsOf({ id }: Shop, circuit: Circuit): Alerts {
  return circuit.state(`store alerts ${id}`, () => ({
    version: 1,
    enabled: true,
    preferences: {
      soundEnabled: true,
      vibrationEnabled: true,
      quietHoursEnabled: false,
      quietHoursStart: '23:30',
      quietHoursEnd: '07:00',
      mutedTypes: [],
      timezone: 'Europe/Brussels',
    },
  }));
}
