import {
  also,
  anything,
  anyUuid,
  type Checked,
  flag,
  holding,
  list,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { driverVehicles, validateDriverPreferences } from './driverCommands';

/** What the service of drivers does with a registration; a reply that says otherwise is not for this app. */
export const driverLifecycleCapabilities = {
  preferencesSaved: true,
  scheduleFiltering: false,
  automaticDispatch: false,
  gpsTracking: false,
  notificationExecution: false,
  ownerNotification: false,
} as const;

const capabilities = holding(driverLifecycleCapabilities);

function preferences(value: unknown): value is ReturnType<typeof validateDriverPreferences> {
  try {
    validateDriverPreferences(value);
    return true;
  } catch {
    return false;
  }
}

/** One registration of a person as a driver of one store. */
export const validDriverView = object({
  requestKey: anyUuid,
  merchantId: anyUuid,
  userId: nullable(anyUuid),
  profileId: nullable(anyUuid),
  name: text(),
  vehicleType: nullable(oneOf(...driverVehicles)),
  status: oneOf('none', 'pending', 'approved', 'rejected', 'removed', 'blocked'),
  revision: whole(0),
  identityOrigin: oneOf('native', 'imported'),
  expectedBinding: text(),
  bindingRequired: flag,
  roleEnabled: flag,
  declaredOnline: flag,
  // Where drivers are and who is really on the road is told by the service of positions.
  liveLocationFresh: oneOf(false),
  effectiveOnline: oneOf(false),
  preferencesReviewRequired: flag,
  allowedActions: list(text()),
  capabilities,
  preferences: nullable(preferences),
  /** The store's name, when the service tells it. */
  merchantName: optional(anything),
});

export const driverContext = also(
  object({
    actorId: anyUuid,
    enabled: flag,
    canApply: flag,
    applyReason: nullable(oneOf('NETWORK_PROFILE_REQUIRED')),
    capabilities,
    stores: list(object({ merchantId: anyUuid, storeId: text(), name: text() })),
    registrations: list(validDriverView),
    /** Why the service is not enabled: a code for `driverMessage`. */
    reason: optional(anything),
  }),
  ({ actorId, registrations }) => registrations.every((registration) => registration.userId === actorId),
);

/** One page of a store's drivers. */
export const driverRoster = also(
  object({
    actorId: anyUuid,
    merchantId: anyUuid,
    enabled: flag,
    drivers: list(validDriverView),
    complete: flag,
    nextCursor: nullable(text()),
    /** Why the service is not enabled: a code for `driverMessage`. */
    reason: optional(anything),
  }),
  ({ merchantId, drivers }) => drivers.every((driver) => driver.merchantId === merchantId),
);

export const driverReceipt = object({
  merchantId: anyUuid,
  userId: anyUuid,
  requestKey: anyUuid,
  action: text(),
  revision: whole(0),
  declaredOnline: flag,
  applicationSubmitted: flag,
  status: oneOf('pending', 'approved', 'rejected', 'removed', 'blocked'),
});

export type DriverView = Checked<typeof validDriverView>;
export type DriverContext = Checked<typeof driverContext>;
export type DriverRoster = Checked<typeof driverRoster>;
export type DriverReceipt = Checked<typeof driverReceipt>;
