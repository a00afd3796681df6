/*
 * Describes the records that the staff service sends and checks them before the app uses them.
 * Profiles and activations are the building blocks; a registration joins them for one person at
 * one store, and the context, roster and previews are built on top. Beyond the shape of each
 * field, the larger records must agree within themselves: the same store throughout, no identifier
 * twice in a list, and the signed-in person's own data where it is personal. One entry that breaks
 * a rule refuses the whole reply.
 */
import {
  also,
  type Checked,
  digest,
  distinct,
  either,
  flag,
  holding,
  list,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { employeeRevision } from './employeeCommands';

/** What the service of people and activations does not do; a reply that says otherwise is not for this app. */
export const employeeLifecycleCapabilities = {
  personalClock: false,
  rulesAcceptance: false,
  scheduling: false,
  rewards: false,
  moneyTransfer: false,
  notificationDelivery: false,
} as const;

const capabilities = holding(employeeLifecycleCapabilities);

/**
 * These are the states of a person, also used to check the receipt of an update. "approved" is
 * missing because only an activation has it, and "none" is added just for a registration.
 */
export const employeeStatus = oneOf(
  'pending_approval',
  'active',
  'inactive',
  'on_leave',
  'terminated',
  'rejected',
);

/** One member of a store's staff. */
export const validEmployeeProfile = object({
  profileId: cashUuid,
  merchantId: cashUuid,
  userId: nullable(cashUuid),
  displayName: text(),
  email: text(),
  phone: text(),
  status: employeeStatus,
  provenance: oneOf('native', 'imported'),
  rateMinor: nullable(whole(0)),
  expectedStart: nullable(text()),
  expectedEnd: nullable(text()),
  revision: employeeRevision,
  base: digest,
  expectedBinding: text(100),
  requestKey: cashUuid,
  roleEnabled: flag,
  present: flag,
  openWork: flag,
  lastActivityAt: nullable(text()),
  allowedActions: list(oneOf('updateEmployee', 'bindEmployee', 'archiveEmployee', 'reviewImportedEmployee')),
});

/** A person's request to join a store's staff. */
const employeeActivation = object({
  activationId: cashUuid,
  merchantId: cashUuid,
  accountId: cashUuid,
  displayName: text(),
  profileId: nullable(cashUuid),
  status: oneOf('pending_approval', 'approved', 'rejected'),
  revision: employeeRevision,
  requestedAt: text(),
  reviewedAt: nullable(text()),
  rejectionReason: nullable(text()),
  requestKey: cashUuid,
  allowedActions: list(oneOf('approve', 'reject')),
});

/** The signed-in person's own standing at one store. */
const employeeRegistration = also(
  object({
    merchantId: cashUuid,
    merchantName: text(),
    profile: nullable(validEmployeeProfile),
    activation: nullable(employeeActivation),
    status: either(oneOf('none'), employeeStatus),
    canApply: flag,
    expectedRevision: employeeRevision,
    expectedBase: either(oneOf(''), digest),
    expectedBinding: text(100),
    requestKey: cashUuid,
  }),
  ({ merchantId, profile, activation }) =>
    (profile === null || profile.merchantId === merchantId) &&
    (activation === null || activation.merchantId === merchantId),
);

/**
 * While people are not available, the list of stores to manage must be empty: one store in it
 * refuses the reply. Only stores that the person may manage pass at all, since `canManagePeople`
 * must be true. Registrations have to belong to the person named by `actorId`.
 */
export const employeeContext = also(
  object({
    actorId: cashUuid,
    peopleAvailable: flag,
    peopleWritable: flag,
    reason: nullable(oneOf('EMPLOYEE_LIFECYCLE_UNAVAILABLE')),
    peopleMerchants: list(object({ id: cashUuid, public_name: text(), canManagePeople: oneOf(true) })),
    registrations: list(employeeRegistration),
    capabilities,
  }),
  ({ actorId, peopleAvailable, peopleMerchants, registrations }) =>
    (peopleAvailable || peopleMerchants.length === 0) &&
    distinct(peopleMerchants.map((merchant) => merchant.id)) &&
    registrations.every((registration) => isAbout(actorId, registration)),
);

/**
 * A roster that does not call itself complete is refused, so nobody mistakes part of the staff for
 * all of it. Staff are other people than the reader, so entries are compared with the store and
 * not with `actorId`. Identifiers are unique within each list, not across the two.
 */
export const employeeRoster = also(
  object({
    actorId: cashUuid,
    merchantId: cashUuid,
    merchantName: text(),
    writable: flag,
    complete: oneOf(true),
    profiles: list(validEmployeeProfile),
    activations: list(employeeActivation),
    activationQr: nullable(text()),
    requestKey: cashUuid,
    capabilities,
  }),
  ({ merchantId, profiles, activations }) =>
    [...profiles, ...activations].every((person) => person.merchantId === merchantId) &&
    distinct(profiles.map((profile) => profile.profileId)) &&
    distinct(activations.map((activation) => activation.activationId)),
);

/** The store that a scanned activation code names, as the service verified it. */
export const employeeQrPreview = also(
  object({
    actorId: cashUuid,
    merchantId: cashUuid,
    storeId: text(),
    merchantName: text(),
    registration: employeeRegistration,
    capabilities,
  }),
  ({ actorId, merchantId, registration }) =>
    registration.merchantId === merchantId && isAbout(actorId, registration),
);

/**
 * Nothing here ties the record to the question. The client does that after this check, by
 * comparing all three identifiers with the ones it asked for.
 */
export const employeeAccountPreview = object({
  actorId: cashUuid,
  merchantId: cashUuid,
  accountId: cashUuid,
  displayName: text(),
});

/**
 * These types follow the checks above; to change a record, change its check.
 */
export type EmployeeProfile = Checked<typeof validEmployeeProfile>;
export type EmployeeActivation = Checked<typeof employeeActivation>;
export type EmployeeRegistration = Checked<typeof employeeRegistration>;
export type EmployeeContext = Checked<typeof employeeContext>;
export type EmployeeRoster = Checked<typeof employeeRoster>;
export type EmployeeQrPreview = Checked<typeof employeeQrPreview>;
export type EmployeeAccountPreview = Checked<typeof employeeAccountPreview>;

/**
 * The account is called `userId` in a profile and `accountId` in an activation. A profile with no
 * account fails, as null is not the person's identifier, while a registration with neither profile
 * nor activation passes: that person has no standing at the store yet.
 */
function isAbout(actorId: string, { profile, activation }: EmployeeRegistration): boolean {
  return (
    (profile === null || profile.userId === actorId) &&
    (activation === null || activation.accountId === actorId)
  );
}
