import { type DriverPreferences, type DriverVehicle, defaultDriverPreferences } from '#/roles/driverCommands';
import type { Circuit } from '../machine/call';
import type { Person } from './people';
import { pizzeria, restaurant, type Store } from './stores';

/** Who drives, or asked to drive, for which store. */
export type Driver = {
  merchantId: string;
  userId: string | null;
  name: string;
  vehicleType: DriverVehicle | null;
  status: 'none' | 'pending' | 'approved' | 'rejected' | 'removed' | 'blocked';
  identityOrigin: 'native' | 'imported';
  revision: number;
  requestKey: string;
  declaredOnline: boolean;
  preferencesReviewRequired: boolean;
  preferences: DriverPreferences | null;
};

export function driversOf(circuit: Circuit): Driver[] {
  return circuit.state('drivers', () => firstDrivers(circuit));
}

/** The stores whose deliveries somebody drives. */
export function drivenStores({ userId }: Person, circuit: Circuit): Store[] {
  const approved = driversOf(circuit).filter(
    (driver) => driver.userId === userId && driver.status === 'approved',
  );
  return circuit.stores.filter((store) => approved.some((driver) => driver.merchantId === store.id));
}

export function newDriver(merchantId: string, known: Partial<Driver>): Driver {
  return {
    merchantId,
    userId: null,
    name: '',
    vehicleType: null,
    status: 'none',
    identityOrigin: 'native',
    revision: 0,
    requestKey: crypto.randomUUID(),
    declaredOnline: false,
    preferencesReviewRequired: false,
    preferences: null,
    ...known,
  };
}

/** A registration as both its driver and the store's manager read it. */
export function driverView(driver: Driver, allowedActions: string[]) {
  return {
    requestKey: driver.requestKey,
    merchantId: driver.merchantId,
    userId: driver.userId,
    profileId: null,
    name: driver.name,
    vehicleType: driver.vehicleType,
    status: driver.status,
    revision: driver.revision,
    identityOrigin: driver.identityOrigin,
    expectedBinding: bindingOf(driver),
    bindingRequired: driver.userId === null,
    roleEnabled: driver.status === 'approved',
    declaredOnline: driver.declaredOnline,
    liveLocationFresh: false,
    effectiveOnline: false,
    preferencesReviewRequired: driver.preferencesReviewRequired,
    allowedActions,
    capabilities: driverCapabilities,
    preferences: driver.preferences,
  };
}

export const driverCapabilities = {
  preferencesSaved: true,
  scheduleFiltering: false,
  automaticDispatch: false,
  gpsTracking: false,
  notificationExecution: false,
  ownerNotification: false,
};

export function bindingOf({ userId }: Driver): string {
  return userId ? `account:${userId}` : 'none';
}

/** Notes a change: the next command needs the new revision and the new key. */
export function changed(driver: Driver, changes: Partial<Driver>) {
  Object.assign(driver, changes, { revision: driver.revision + 1, requestKey: crypto.randomUUID() });
}

function firstDrivers(circuit: Circuit): Driver[] {
  const approved = circuit.people.flatMap((person) =>
    person.roles.flatMap((role) =>
      role.kind === 'driver' ? role.stores.map((store) => approvedDriver(person, store)) : [],
    ),
  );
  return [
    ...approved,
    newDriver(pizzeria.id, {
      userId: 'ad27c5e0-6b49-4813-9f7d-e01c84b35a21',
      name: 'Yanis Leroy',
      vehicleType: 'bici',
      status: 'pending',
      revision: 1,
    }),
    newDriver(pizzeria.id, {
      userId: 'be90f314-7d5a-42c6-8b1e-53fa6d07c922',
      name: 'Paolo Rinaldi',
      vehicleType: 'auto',
      status: 'approved',
      revision: 2,
      preferences: defaultDriverPreferences(),
    }),
    newDriver(restaurant.id, {
      name: 'Maxime Girard',
      vehicleType: 'scooter',
      status: 'approved',
      identityOrigin: 'imported',
      revision: 1,
    }),
  ];
}

/** At the restaurant the driver's preferences come from earlier records, and wait to be looked through. */
function approvedDriver(person: Person, merchantId: string): Driver {
  const imported = merchantId === restaurant.id;
  return newDriver(merchantId, {
    userId: person.userId,
    name: person.name,
    vehicleType: 'scooter',
    status: 'approved',
    identityOrigin: imported ? 'imported' : 'native',
    revision: 4,
    preferencesReviewRequired: imported,
    preferences: defaultDriverPreferences(),
  });
}
