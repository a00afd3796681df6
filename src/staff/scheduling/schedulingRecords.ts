import {
  also,
  type Check,
  type Checked,
  distinct,
  flag,
  holding,
  list,
  matching,
  nullable,
  object,
  oneOf,
  optional,
  text,
  timeOfDay,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import {
  employeeSchedulingCapabilities,
  hourlyRate,
  shiftCapacity,
  shiftRole,
  shiftUrgency,
} from './schedulingCommands';
import { schedulingDate } from './shiftTimes';

const capabilities = holding(employeeSchedulingCapabilities);
const instant = also(
  matching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?(Z|[+-]\d\d:\d\d)$/),
  (written) => !Number.isNaN(Date.parse(written)),
);
const words = nullable(text());
const identifier = nullable(cashUuid);

/** A digit text of any length: it is compared as a big integer. */
export const schedulingRevision = matching(/^(0|[1-9]\d*)$/);

function listBy<T>(item: Check<T>, idOf: (entry: T) => string): Check<T[]> {
  return also(list(item), (items) => distinct(items.map(idOf)));
}

const profile = {
  profileId: cashUuid,
  displayName: text(),
  status: text(),
  /** The person's link to the store, handed back as it is in every command about them. */
  expectedBinding: text(),
};
const schedulingProfile = object(profile);

export const schedulingContext = object({
  actorId: cashUuid,
  schedulingAvailable: flag,
  schedulingWritable: flag,
  reason: oneOf(null, 'SCHEDULING_UNAVAILABLE'),
  schedulingMerchants: listBy(
    object({ id: cashUuid, public_name: text(), canManageScheduling: oneOf(true) }),
    ({ id }) => id,
  ),
  registrations: listBy(
    object({ ...profile, merchantId: cashUuid, merchantName: text(), canScheduleSelf: flag }),
    ({ profileId }) => profileId,
  ),
  capabilities,
});

const shiftPlan = also(
  object({
    planId: cashUuid,
    profileId: cashUuid,
    displayName: text(),
    expectedBinding: text(),
    date: words,
    start: words,
    end: words,
    startsAt: words,
    endsAt: words,
    notes: words,
    revision: schedulingRevision,
    status: oneOf('scheduled', 'cancelled', 'in_progress', 'completed'),
    provenance: oneOf('native', 'imported'),
    sourceShiftId: identifier,
    /** Its source was never verified: it can't be changed, and its times may be anything. */
    needsReview: flag,
    needsReviewReason: optional(oneOf(null, 'SUPERVISION_NOT_VERIFIED', 'INVALID_IMPORTED_INTERVAL')),
    allowedActions: list(oneOf('cancelPlan', 'requestSwap')),
  }),
  (plan) =>
    (plan.needsReview || isTimed(plan)) &&
    (plan.allowedActions.length === 0 || (!plan.needsReview && plan.status === 'scheduled')),
);

type Timed = Record<'date' | 'start' | 'end' | 'startsAt' | 'endsAt', string | null> & { status: string };

function isTimed({ date, start, end, startsAt, endsAt, status }: Timed): boolean {
  const isRunning = status === 'in_progress' && end === null && endsAt === null;
  const hasEnd = isRunning || (timeOfDay(end) && instant(endsAt));
  return schedulingDate(date) && timeOfDay(start) && instant(startsAt) && hasEnd;
}

const openShift = also(
  object({
    openShiftId: cashUuid,
    date: schedulingDate,
    start: timeOfDay,
    end: timeOfDay,
    startsAt: instant,
    endsAt: instant,
    description: text(),
    role: shiftRole,
    urgency: shiftUrgency,
    /** Cents an hour, as published. */
    offeredRateMinor: hourlyRate,
    capacity: shiftCapacity,
    remaining: whole(0),
    status: oneOf('open', 'filled', 'cancelled'),
    revision: schedulingRevision,
    allowedActions: list(oneOf('cancelOpenShift', 'applyOpenShift')),
  }),
  ({ remaining, capacity }) => remaining <= capacity,
);

const swapOption = object({
  profileId: cashUuid,
  displayName: text(),
  expectedBinding: text(),
  planId: cashUuid,
  date: schedulingDate,
  start: timeOfDay,
  end: timeOfDay,
  startsAt: instant,
  endsAt: instant,
  revision: schedulingRevision,
  eligible: flag,
  reason: words,
});

const schedulingRequest = object({
  requestId: cashUuid,
  profileId: cashUuid,
  displayName: text(),
  /** Availability for a day, an application to an open shift, or an exchange of two plans. */
  type: oneOf('calendar', 'open', 'swap'),
  status: oneOf('pending', 'approved', 'rejected', 'withdrawn'),
  revision: schedulingRevision,
  date: words,
  start: words,
  end: words,
  notes: words,
  reason: words,
  reviewedAt: words,
  requestedAt: text(),
  openShiftId: identifier,
  originalPlanId: identifier,
  targetPlanId: identifier,
  originalPlan: nullable(swapOption),
  targetPlan: nullable(swapOption),
  /** Handed back as it is when the request is reviewed. */
  expectedTargets: object({}),
  allowedActions: list(oneOf('approve', 'reject', 'withdrawRequest')),
});

/** From the earlier system: nothing can be done with it. */
const legacyRequest = object({
  requestId: cashUuid,
  profileId: identifier,
  displayName: text(),
  type: text(),
  status: text(),
  notes: text(),
  date: words,
  start: words,
  end: words,
  reason: words,
  provenance: oneOf('imported'),
  needsReviewReason: oneOf('LEGACY_REQUEST_READ_ONLY'),
  allowedActions: list(text(), 0),
});

const requests = listBy(schedulingRequest, ({ requestId }) => requestId);
const legacyRequests = listBy(legacyRequest, ({ requestId }) => requestId);

export const scheduleSnapshot = object({
  actorId: cashUuid,
  merchantId: cashUuid,
  view: oneOf('manager', 'self'),
  profileId: identifier,
  fromDate: text(),
  toDate: text(),
  timeZone: oneOf('Europe/Brussels'),
  snapshotAt: text(),
  writable: flag,
  /** For the next command that is built on this reading. */
  requestKey: cashUuid,
  complete: oneOf(true),
  profiles: listBy(schedulingProfile, ({ profileId }) => profileId),
  plans: listBy(shiftPlan, ({ planId }) => planId),
  openShifts: listBy(openShift, ({ openShiftId }) => openShiftId),
  requests,
  legacyRequests,
  capabilities,
});

const page = {
  actorId: cashUuid,
  merchantId: cashUuid,
  complete: flag,
  nextCursor: nullable(text(Number.POSITIVE_INFINITY, 1)),
  snapshotAt: text(),
};

function asPage<T extends { complete: boolean; nextCursor: string | null }>(check: Check<T>): Check<T> {
  return also(check, ({ complete, nextCursor }) => complete === (nextCursor === null));
}

export const schedulingRequestsPage = asPage(object({ ...page, requests, legacyRequests, writable: flag }));
export const swapOptionsPage = asPage(
  object({ ...page, profileId: cashUuid, plans: listBy(swapOption, ({ planId }) => planId) }),
);

export type SchedulingContext = Checked<typeof schedulingContext>;
export type SchedulingMerchant = SchedulingContext['schedulingMerchants'][number];
export type SchedulingRegistration = SchedulingContext['registrations'][number];
export type SchedulingProfile = Checked<typeof schedulingProfile>;
export type ScheduleSnapshot = Checked<typeof scheduleSnapshot>;
export type ShiftPlan = Checked<typeof shiftPlan>;
export type OpenShift = Checked<typeof openShift>;
export type SchedulingRequest = Checked<typeof schedulingRequest>;
export type LegacySchedulingRequest = Checked<typeof legacyRequest>;
export type SwapOption = Checked<typeof swapOption>;
export type SchedulingRequestsPage = Checked<typeof schedulingRequestsPage>;
export type SwapOptionsPage = Checked<typeof swapOptionsPage>;
