import {
  type DriverPreferences,
  type DriverVehicle,
  defaultDriverPreferences,
} from '#/drivers/lifecycle/driverCommands';
import type { Circuit } from '../machine/call';
import type { Place } from './addresses';
import { type Person, people } from './people';
import { sha256 } from './staff';
import { cafe, pizzeria, restaurant, type Store } from './stores';

/** What a driver gets: so much for a kilometre, there and back, or for each delivery. */
export type DriverPay = { mode: 'per_km' | 'per_delivery'; rateMinor: number };

/** Who drives, or asked to drive, for which store. */
export type Driver = {
  merchantId: string;
  userId: string | null;
  /** Of the member who drives; the store's records name the profile. */
  memberId: string | null;
  profileId: string;
  name: string;
  phone: string | null;
  vehicleType: DriverVehicle | null;
  status: 'none' | 'pending' | 'approved' | 'rejected' | 'removed' | 'blocked';
  identityOrigin: 'native' | 'imported';
  revision: number;
  requestKey: string;
  declaredOnline: boolean;
  preferencesReviewRequired: boolean;
  preferences: DriverPreferences | null;
  pay: DriverPay;
  /** Where their phone was last, while they are online. */
  position: (Place & { at: number }) | null;
  /** When they last looked at the store's deliveries. */
  lookedAt: number;
};

export function driversOf(circuit: Circuit): Driver[] {
  return circuit.state('drivers', () => firstDrivers(circuit));
}

/** Who drives for a store at present. */
export function activeDrivers(merchantId: string, circuit: Circuit): Driver[] {
  return driversOf(circuit).filter(
    (driver) => driver.merchantId === merchantId && driver.status === 'approved',
  );
}

/** Somebody's place among the drivers of a store, if they have one at present. */
export function activeDriver(
  userId: string | null,
  merchantId: string,
  circuit: Circuit,
): Driver | undefined {
  return activeDrivers(merchantId, circuit).find(
    (driver) => driver.userId !== null && driver.userId === userId,
  );
}

/** The stores whose deliveries somebody drives. */
export function drivenStores({ userId }: Person, circuit: Circuit): Store[] {
  const approved = driversOf(circuit).filter(
    (driver) => driver.userId === userId && driver.status === 'approved',
  );
  return circuit.stores.filter((store) => approved.some((driver) => driver.merchantId === store.id));
}

export function newDriver(merchantId: string, known: Partial<Driver>): Driver {
  const digits = sha256(['driver', merchantId, known.userId ?? known.name]);
  return {
    merchantId,
    userId: null,
    memberId: null,
    profileId: digits.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12}).*$/, '$1-$2-$3-$4-$5'),
    name: '',
    phone: null,
    vehicleType: null,
    status: 'none',
    identityOrigin: 'native',
    revision: 0,
    requestKey: crypto.randomUUID(),
    declaredOnline: false,
    preferencesReviewRequired: false,
    preferences: null,
    pay: { mode: 'per_km', rateMinor: 30 },
    position: null,
    lookedAt: 0,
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

/** Two who have no account to sign in with here: they drive by the clock. */
const paolo = {
  userId: 'be90f314-7d5a-42c6-8b1e-53fa6d07c922',
  memberId: '5d17e0b9-83fa-4c62-a91d-0e7b46f2c822',
  name: 'Paolo Rinaldi',
  phone: '+32 472 63 08 15',
  vehicleType: 'auto',
  pay: { mode: 'per_km', rateMinor: 45 },
} as const;

const ines = {
  userId: 'c1a85d40-2e97-4b3f-b608-94d7f15e3a23',
  memberId: '6e28f1ca-94ab-4d73-8a2e-1f8c57a3d923',
  name: 'Inès Claessens',
  phone: '+32 487 29 51 70',
  vehicleType: 'bici',
  pay: { mode: 'per_delivery', rateMinor: 300 },
} as const;

/** The drivers of each store who have brought its orders so far. */
export const regularDrivers = [
  ...people.flatMap(({ userId, roles }) =>
    roles.flatMap((role) => (role.kind === 'driver' ? { userId, stores: role.stores } : [])),
  ),
  { userId: paolo.userId, stores: [pizzeria.id, cafe.id, restaurant.id] },
  { userId: ines.userId, stores: [pizzeria.id, restaurant.id] },
];

function onTheRoad(merchantId: string, known: Partial<Driver>): Driver {
  const preferences = defaultDriverPreferences();
  return newDriver(merchantId, {
    ...known,
    status: 'approved',
    revision: 2,
    declaredOnline: true,
    preferences,
  });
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
    ...[pizzeria, cafe, restaurant].map(({ id }) => onTheRoad(id, paolo)),
    ...[pizzeria, restaurant].map(({ id }) => onTheRoad(id, ines)),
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
    memberId: person.memberId,
    name: person.name,
    phone: person.phone,
    vehicleType: 'scooter',
    status: 'approved',
    pay: payAt(merchantId),
    identityOrigin: imported ? 'imported' : 'native',
    revision: 4,
    preferencesReviewRequired: imported,
    preferences: defaultDriverPreferences(),
  });
}

/** The restaurant pays by the way, and the others by the delivery. */
export function payAt(merchantId: string): DriverPay {
  return merchantId === restaurant.id
    ? { mode: 'per_km', rateMinor: 60 }
    : { mode: 'per_delivery', rateMinor: 350 };
}
