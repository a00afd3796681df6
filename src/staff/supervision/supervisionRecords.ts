/*
 * Describes the data that the supervision service returns, as runtime checks from which the types
 * are derived. Small checks for items, answers, registers, issues and events are combined into
 * pages, and these into the dashboard of a store and the detail of one register. The checks for
 * replies leave most texts without a limit of their own, whereas `writtenItem` sets limits for
 * what a manager writes. `answerWith` serves both directions, with the limits passed in by its
 * caller.
 */
import {
  also,
  type Check,
  type Checked,
  exactObject,
  flag,
  holding,
  list,
  matching,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';

/** Up to 15 digits, so that it compares as a number. */
export const supervisionRevision = matching(/^(0|[1-9]\d{0,14})$/);

/** What this service never does, whatever else its replies allow. */
export const supervisionCapabilities = {
  personalClock: false,
  rulesAcceptance: false,
  photos: false,
  rewards: false,
  importedMutation: false,
} as const;

/**
 * Shared by the context, the dashboard and the detail, so that all three hold the service to the
 * same list.
 */
const capabilities = holding(supervisionCapabilities);

/** The stores that the person manages, and their own staff profiles. */
export const supervisionContext = object({
  actorId: cashUuid,
  available: flag,
  writable: flag,
  reason: nullable(text()),
  capabilities,
  merchants: list(object({ merchantId: cashUuid, displayName: text(), canNominate: flag })),
  registrations: list(
    object({
      merchantId: cashUuid,
      profileId: cashUuid,
      merchantName: text(),
      displayName: text(),
      enabled: flag,
    }),
  ),
});

/**
 * An item as it is read. It has the same fields as `writtenItem` but no bounds, so the limits for
 * writing don't apply to checklists that come from the service.
 */
const item = object({
  id: text(),
  title: text(),
  description: text(),
  required: flag,
  allow_na: flag,
  archived: flag,
});

/** An answer to one item, with texts and photos as the place that checks it allows them. */
export const answerWith = (words: Check<string>, recipient: Check<string>, photos: Check<string[]>) => ({
  value: oneOf('', 'done', 'not_done', 'na'),
  problem: words,
  action_note: words,
  /** A colleague's profile, or "PV" for the store's manager. */
  recipient,
  reason: words,
  photos,
});

/**
 * The reading side accepts ids of photos, while the check for commands allows an empty list alone.
 * An answer with photos therefore can't be sent back as it was read.
 */
const answer = object(answerWith(text(), text(), list(cashUuid)));

/** An object in which every value passes, whatever its name. */
function everyValue<T>(check: Check<T>): Check<Record<string, T>> {
  // `object({})` guards `Object.values` against null. An object without entries passes, which is
  // how a register without answers looks.
  return (value): value is Record<string, T> => object({})(value) && Object.values(value).every(check);
}

/**
 * `revision` belongs to the register and becomes the `expectedRevision` of its commands; `version`
 * belongs to its checklist. One unknown status or allowed action makes the whole register fail.
 */
const register = object({
  registerId: cashUuid,
  merchantId: cashUuid,
  profileId: cashUuid,
  sessionId: cashUuid,
  displayName: text(),
  status: oneOf('expected', 'draft', 'submitted', 'submitted_anomalies', 'cancelled'),
  revision: supervisionRevision,
  /** Of the checklist that it follows. */
  version: supervisionRevision,
  items: list(item),
  guide: text(),
  declaration: text(),
  /** By the id of the item. */
  answers: everyValue(answer),
  guideAcceptedAt: nullable(text()),
  guideAcceptedBy: nullable(cashUuid),
  submittedAt: nullable(text()),
  signedBy: nullable(cashUuid),
  signatureName: nullable(text()),
  assignedAt: text(),
  clockIn: text(),
  clockOut: nullable(text()),
  allowedActions: list(oneOf('acceptGuide', 'saveDraft', 'submit', 'amend', 'exceptionalCheckout')),
});

/**
 * Issues have a revision of their own, apart from the register's. `allowedActions` is either empty
 * or names `updateIssue`.
 */
const issue = object({
  issueId: cashUuid,
  registerId: cashUuid,
  itemId: text(),
  title: text(),
  problem: text(),
  actionNote: text(),
  recipient: text(),
  /** Null for the store's manager. */
  responsibleProfileId: nullable(cashUuid),
  status: oneOf('open', 'in_progress', 'resolved'),
  revision: supervisionRevision,
  allowedActions: list(oneOf('updateIssue')),
});

/**
 * `details` must be an object, but its values are left unchecked and typed as unknown, so whoever
 * reads one has to narrow it first.
 */
const event = object({
  eventId: cashUuid,
  profileId: nullable(cashUuid),
  registerId: nullable(cashUuid),
  issueId: nullable(cashUuid),
  actorId: cashUuid,
  type: text(),
  note: text(),
  createdAt: text(),
  details: everyValue((_value): _value is unknown => true),
});

/**
 * The flag and the cursor must agree: `complete` with a cursor of "a1" fails, and so does an
 * incomplete page with a null cursor, which would leave no way to go on. An empty cursor fails
 * through the least length of 1.
 */
const pageOf = <T>(record: Check<T>) =>
  also(
    object({
      items: list(record),
      fingerprint: text(),
      complete: flag,
      nextCursor: nullable(text(Number.POSITIVE_INFINITY, 1)),
    }),
    ({ complete, nextCursor }) => complete === (nextCursor === null),
  );

/**
 * The keys double as the kinds of page that can be requested. The same checks are spread into the
 * dashboard, so its first pages and the later ones follow one rule.
 */
export const supervisionPages = {
  registers: pageOf(register),
  issues: pageOf(issue),
  events: pageOf(event),
};

/** A store as its manager sees it, or one worker's part of it. */
export const supervisionDashboard = object({
  actorId: cashUuid,
  merchantId: cashUuid,
  view: oneOf('manager', 'self'),
  profileId: nullable(cashUuid),
  writable: flag,
  canNominate: flag,
  requestKey: cashUuid,
  capabilities,
  config: object({
    version: supervisionRevision,
    revision: supervisionRevision,
    items: list(item),
    guide: text(),
    declaration: text(),
  }),
  profiles: list(
    object({
      profileId: cashUuid,
      displayName: text(),
      status: text(),
      expectedBinding: text(),
      enabled: flag,
      revision: supervisionRevision,
      canNominate: flag,
    }),
  ),
  sessions: list(
    object({
      sessionId: cashUuid,
      profileId: cashUuid,
      displayName: text(),
      clockIn: text(),
      expectedBinding: text(),
      assignable: flag,
      reason: nullable(text()),
    }),
  ),
  ...supervisionPages,
  counts: object({ missing: whole(0), openIssues: whole(0) }),
  expectedOpenRegisters: list(cashUuid),
});

/**
 * Events come as a page that may need completing, issues as a plain list without a cursor.
 */
export const supervisionDetail = object({
  actorId: cashUuid,
  merchantId: cashUuid,
  requestKey: cashUuid,
  register,
  events: supervisionPages.events,
  issues: list(issue),
  recipients: list(object({ profileId: cashUuid, displayName: text() })),
  signatureName: text(),
  manager: flag,
  capabilities,
});

/** An item as a manager writes it. */
export const writtenItem = exactObject({
  id: text(80, 1),
  title: text(300, 1),
  description: text(3000),
  required: flag,
  allow_na: flag,
  archived: flag,
});

/**
 * The types follow from the checks above, so a field is added or changed there and not here.
 */
export type SupervisionContext = Checked<typeof supervisionContext>;
export type SupervisionItem = Checked<typeof item>;
export type SupervisionAnswer = Checked<typeof answer>;
export type SupervisionRegister = Checked<typeof register>;
export type SupervisionIssue = Checked<typeof issue>;
export type SupervisionEvent = Checked<typeof event>;
export type SupervisionDashboard = Checked<typeof supervisionDashboard>;
export type SupervisionDetail = Checked<typeof supervisionDetail>;
export type SupervisionChecklist = SupervisionDashboard['config'];
export type SupervisionProfile = SupervisionDashboard['profiles'][number];
export type SupervisionSession = SupervisionDashboard['sessions'][number];
export type SupervisionKind = keyof typeof supervisionPages;
/**
 * Ties a kind to its record: a page of `issues` holds issues and can't be taken for one of
 * registers.
 */
export type SupervisionPage<Kind extends SupervisionKind> = Checked<(typeof supervisionPages)[Kind]>;
