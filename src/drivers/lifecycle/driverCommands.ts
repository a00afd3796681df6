/*
 * Defines what a driver or a store's manager may send, as checks from which the types are derived.
 * `driverLifecycleCommand` picks the side's check and then looks into the preferences separately,
 * so that they can fail with a code of their own. `validateDriverPreferences` can also be called
 * alone and gives a rebuilt copy. The objects are exact: an extra field is refused just as a
 * missing one is.
 */
import {
  also,
  anyUuid,
  type Check,
  type Checked,
  either,
  exactObject,
  flag,
  list,
  number,
  oneOf,
  text,
  timeOfDay,
  whole,
} from '#/core/checks/check';

export const driverUuid = anyUuid;

export const driverVehicles = ['scooter', 'auto', 'bici', 'piedi'] as const;

/**
 * The order sets that of the keys in `availabilityHours`. A place in this list is not a number of
 * `workingDays`, where Monday is 1.
 */
export const driverWeekdays = [
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
  'Sunday',
] as const;

export type DriverVehicle = (typeof driverVehicles)[number];
type DriverWeekday = (typeof driverWeekdays)[number];

/**
 * Start and end are compared as text, and hours can't run past midnight: 23:00 to 09:00 fails.
 * This holds for days that aren't enabled too.
 */
const hours = also(
  exactObject({ enabled: flag, start: timeOfDay, end: timeOfDay }),
  (day) => day.start < day.end,
);

type DriverHours = Checked<typeof hours>;

function everyWeekday<T>(value: (day: DriverWeekday) => T): Record<DriverWeekday, T> {
  return Object.fromEntries(driverWeekdays.map((day) => [day, value(day)])) as Record<DriverWeekday, T>;
}

const kilometres = number(0, 100);

const preferences = also(
  exactObject({
    /** 0 is Sunday. */
    workingDays: list(whole(0, 6), 7),
    availabilityHours: exactObject(everyWeekday(() => hours)),
    minDeliveryDistanceKm: kilometres,
    maxDeliveryDistanceKm: kilometres,
    autoAcceptDeliveries: flag,
    pushNotificationsEnabled: flag,
    notificationSoundEnabled: flag,
  }),
  ({ minDeliveryDistanceKm, maxDeliveryDistanceKm }) => minDeliveryDistanceKm <= maxDeliveryDistanceKm,
);

export type DriverPreferences = Checked<typeof preferences>;

/** Gives the preferences in the form in which they are saved: days sorted, each once, keys in a fixed order. */
export function validateDriverPreferences(value: unknown): DriverPreferences {
  if (!preferences(value)) throw new Error('INVALID_DRIVER_PREFERENCES');
  // Built key by key, so the order given doesn't matter. The plain `sort` compares as text, which
  // is right for the single digits 0 to 6.
  return {
    workingDays: [...new Set(value.workingDays)].sort(),
    availabilityHours: everyWeekday((day): DriverHours => {
      const { enabled, start, end } = value.availabilityHours[day];
      return { enabled, start, end };
    }),
    minDeliveryDistanceKm: value.minDeliveryDistanceKm,
    maxDeliveryDistanceKm: value.maxDeliveryDistanceKm,
    autoAcceptDeliveries: value.autoAcceptDeliveries,
    pushNotificationsEnabled: value.pushNotificationsEnabled,
    notificationSoundEnabled: value.notificationSoundEnabled,
  };
}

/**
 * Makes a new object on each call, so one caller's changes don't reach another. The days are
 * Monday to Saturday.
 */
export function defaultDriverPreferences(): DriverPreferences {
  return {
    workingDays: [1, 2, 3, 4, 5, 6],
    availabilityHours: everyWeekday(() => ({ enabled: true, start: '09:00', end: '23:00' })),
    minDeliveryDistanceKm: 0,
    maxDeliveryDistanceKm: 10,
    autoAcceptDeliveries: false,
    pushNotificationsEnabled: true,
    notificationSoundEnabled: true,
  };
}

const command = { merchantId: anyUuid, requestKey: anyUuid, expectedRevision: whole(0, 2_147_483_646) };

/** Preferences have a failure of their own: here they must only be there. */
const present: Check<DriverPreferences> = (value): value is DriverPreferences => value !== undefined;

/**
 * The action decides which other fields belong: a vehicle sent with `setOnline` fails.
 */
const driversOwn = either(
  exactObject({ ...command, action: oneOf('apply'), vehicleType: oneOf(...driverVehicles) }),
  exactObject({ ...command, action: oneOf('preferences'), preferences: present }),
  exactObject({ ...command, action: oneOf('setOnline'), declaredOnline: flag }),
);

const managers = exactObject({
  ...command,
  action: oneOf('driverLifecycle'),
  decision: oneOf('approve', 'reject', 'remove'),
  driverUserId: anyUuid,
  expectedBinding: text(220, 1),
});

export type DriverDecision = Checked<typeof managers>;
export type DriverCommand = Checked<typeof driversOwn> | DriverDecision;

/** Fails unless this is a valid command of a driver, or of a store's manager. */
export function driverLifecycleCommand(command: unknown, manager = false): asserts command is DriverCommand {
  const valid: Check<DriverCommand> = manager ? managers : driversOwn;
  if (!valid(command)) throw new Error('INVALID_DRIVER_LIFECYCLE');
  // Called only for its failure: the rebuilt copy is dropped, and the command keeps its
  // preferences as they came.
  if (command.action === 'preferences') validateDriverPreferences(command.preferences);
}
