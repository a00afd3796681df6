/*
 * Decides which staff commands may be kept or sent, and brings accepted ones into a single form.
 * Small field checks are combined into one exact shape per action and decision, and the types are
 * derived from these checks, so the two change together. A command passes through the union of
 * shapes first, and only then are its identifiers lower-cased and its name trimmed. Staff data can
 * also be checked alone, under the same rules and with the same error.
 */
import {
  also,
  anything,
  anyUuid,
  type Check,
  type Checked,
  digest,
  either,
  exactObject,
  matching,
  oneOf,
  optional,
  printable,
  text,
  timeOfDay,
  whole,
} from '#/core/checks/check';
import { withCanonicalIds } from '#/core/requests/commands';

/**
 * Takes capitals too; validateEmployeeCommand turns them into lower case afterwards.
 */
export const employeeUuid = anyUuid;
export const employeeTime = timeOfDay;

/** Revisions of the staff areas are digit texts, too long for exact numbers. */
export const employeeRevision = matching(/^(0|[1-9]\d{0,17})$/);

/** A store's own code, as its codes for staff name it. */
export const storeId = matching(/^[A-Za-z0-9_-]{1,100}$/);

/** Empty where none is known. */
export const employeeEmail = also(
  text(254),
  (email) => email === '' || (/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email) && printable(email)),
);

/**
 * Each field is optional here; `changedFields` and `allFields` add how many must be given. The
 * shift rule needs its test for undefined, or data without either time would fail as two equal
 * values. A change of one time alone passes, since it holds no second time to compare with.
 */
const someFields = also(
  exactObject({
    displayName: optional(also(text(150), (name) => name.trim() !== '' && printable(name))),
    email: optional(employeeEmail),
    phone: optional(also(text(80), printable)),
    rateMinor: optional(whole(0, 100_000)),
    expectedStart: optional(timeOfDay),
    expectedEnd: optional(timeOfDay),
  }),
  // A shift may end after midnight, but not at the minute when it starts.
  (fields) => fields.expectedStart === undefined || fields.expectedStart !== fields.expectedEnd,
);

export type EmployeeFields = Required<Checked<typeof someFields>>;

/**
 * A key that holds undefined does not count, but an empty text or a 0 does: { rateMinor: 0, email:
 * undefined } gives 1.
 */
function given(fields: Partial<EmployeeFields>): number {
  return Object.values(fields).filter((field) => field !== undefined).length;
}

const changedFields = also(someFields, (fields) => given(fields) > 0);
/**
 * The 6 is the number of fields in `someFields`. A field added there must raise it, or complete
 * data would be refused.
 */
const allFields: Check<EmployeeFields> = (value): value is EmployeeFields =>
  someFields(value) && given(value) === 6;

/**
 * Spread first into each shape, so that a shape can narrow a field after it, as createEmployee
 * does by allowing only revision "0".
 */
const command = { merchantId: anyUuid, requestKey: anyUuid, expectedRevision: employeeRevision };
/** The state of the profile that the command was built on. */
const seen = { expectedBase: digest, expectedBinding: text(100) };
const confirmed = oneOf(true);
const rejectionReason = also(text(500), (reason) => reason.trim() !== '');
/** A field that a decision does not look at. */
const unread = optional(anything);

/**
 * Shapes are exact, so a field that belongs to another decision refuses the command: a rejection
 * may not carry `confirmed`. For reviewEmployee the profile picks the shape of an approval. With
 * `profileId` the base and binding that were seen are required; without it they may be absent or
 * hold anything.
 */
const employeeCommand = either(
  exactObject({
    ...command,
    action: oneOf('createEmployee'),
    expectedRevision: oneOf('0'),
    fields: allFields,
  }),
  exactObject({
    ...command,
    ...seen,
    action: oneOf('updateEmployee'),
    profileId: anyUuid,
    fields: changedFields,
  }),
  exactObject({
    ...command,
    ...seen,
    action: oneOf('bindEmployee'),
    profileId: anyUuid,
    accountId: anyUuid,
    confirmed,
  }),
  exactObject({ ...command, ...seen, action: oneOf('archiveEmployee'), profileId: anyUuid, confirmed }),
  exactObject({
    ...command,
    action: oneOf('applyEmployee'),
    storeId,
    expectedBase: either(oneOf(''), digest),
    expectedBinding: seen.expectedBinding,
  }),
  exactObject({
    ...command,
    ...seen,
    action: oneOf('reviewImportedEmployee'),
    decision: oneOf('approve'),
    profileId: anyUuid,
    accountId: anyUuid,
    confirmed,
    rejectionReason: unread,
  }),
  exactObject({
    ...command,
    ...seen,
    action: oneOf('reviewImportedEmployee'),
    decision: oneOf('reject'),
    profileId: anyUuid,
    rejectionReason,
  }),
  // Approving without a profile makes a new person in the store's staff.
  exactObject({
    ...command,
    action: oneOf('reviewEmployee'),
    decision: oneOf('approve'),
    activationId: anyUuid,
    accountId: anyUuid,
    confirmed,
    rejectionReason: unread,
    expectedBase: unread,
    expectedBinding: unread,
  }),
  exactObject({
    ...command,
    ...seen,
    action: oneOf('reviewEmployee'),
    decision: oneOf('approve'),
    activationId: anyUuid,
    accountId: anyUuid,
    profileId: anyUuid,
    confirmed,
    rejectionReason: unread,
  }),
  exactObject({
    ...command,
    action: oneOf('reviewEmployee'),
    decision: oneOf('reject'),
    activationId: anyUuid,
    accountId: anyUuid,
    rejectionReason,
    expectedBase: unread,
    expectedBinding: unread,
  }),
);

export type EmployeeCommand = Checked<typeof employeeCommand>;

/**
 * A new identifier field must be listed here, or it keeps the case in which it was given.
 * `storeId` is not listed, so its capitals stay.
 */
const identifiers = ['merchantId', 'requestKey', 'profileId', 'accountId', 'activationId'];

/**
 * Gives a new object and leaves the caller's as it was. A change without a name stays without one.
 */
function trimmed<Fields extends Partial<EmployeeFields>>(fields: Fields): Fields {
  return fields.displayName === undefined
    ? { ...fields }
    : { ...fields, displayName: fields.displayName.trim() };
}

function invalid(): Error {
  return new Error('INVALID_EMPLOYEE_COMMAND');
}

/** Gives the command in the form in which it is kept and sent: identifiers in lower case, the name trimmed. */
export function validateEmployeeCommand(command: unknown): EmployeeCommand {
  // The check comes first because the steps below rely on its shapes. Running an accepted command
  // through again changes nothing, which matters since a command is validated once more just
  // before it is sent.
  if (!employeeCommand(command)) throw invalid();
  const sent = withCanonicalIds(command, identifiers);
  return 'fields' in sent ? ({ ...sent, fields: trimmed(sent.fields) } as EmployeeCommand) : sent;
}

export function validateEmployeeFields(fields: unknown, partial?: false): EmployeeFields;
export function validateEmployeeFields(fields: unknown, partial: true): Partial<EmployeeFields>;
export function validateEmployeeFields(fields: unknown, partial = false): Partial<EmployeeFields> {
  // A partial set needs at least one field, a full one all six; the overloads above give the
  // caller the matching type.
  const check = partial ? changedFields : allFields;
  if (!check(fields)) throw invalid();
  return trimmed(fields);
}
