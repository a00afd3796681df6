import {
  also,
  type Checked,
  digest,
  distinct,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  text,
  whole,
  zonedInstant,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { employeeRevision } from '../lifecycle/employeeCommands';

const count = whole(0);
/** Cents as a text of digits, of any length. */
const minorDigits = matching(/^\d+$/);

const capabilities = object({
  personalClock: flag,
  rulesAcceptance: flag,
  history: flag,
  rewards: oneOf(false),
  moneyTransfer: oneOf(false),
  physicalPresenceProof: oneOf(false),
});

/** The stores and profiles under which the signed-in person may clock. */
export const attendanceContext = also(
  object({
    actorId: cashUuid,
    available: flag,
    writable: flag,
    reason: nullable(text()),
    capabilities,
    registrations: list(
      object({
        merchantId: cashUuid,
        profileId: cashUuid,
        merchantName: text(),
        displayName: text(),
        status: text(),
        expectedBinding: text(),
        active: flag,
      }),
    ),
  }),
  ({ registrations }) => distinct(registrations.map((registration) => registration.profileId)),
);

const session = object({
  sessionId: cashUuid,
  revision: employeeRevision,
  clockIn: zonedInstant,
  clockOut: nullable(zonedInstant),
  /** Cents an hour, fixed at clock-in. */
  rateMinor: count,
  breakMinutes: count,
  durationMinutes: nullable(count),
  earnedMinor: nullable(minorDigits),
  planId: nullable(cashUuid),
  sourceShiftId: nullable(cashUuid),
  evidence: nullable(
    object({
      policy: object({}),
      policyProvenance: text(),
      expectedStart: nullable(text()),
      expectedEnd: nullable(text()),
      scheduleProvenance: text(),
      lateMinutes: count,
      earlyMinutes: count,
      isPunctual: flag,
    }),
  ),
});

const plan = object({
  planId: cashUuid,
  revision: employeeRevision,
  startsAt: zonedInstant,
  endsAt: zonedInstant,
  provenance: oneOf('native', 'imported'),
  sourceShiftId: nullable(cashUuid),
});

const historyItem = also(
  object({
    id: text(),
    sessionId: nullable(cashUuid),
    provenance: oneOf('native', 'imported'),
    status: text(),
    clockIn: nullable(zonedInstant),
    clockOut: nullable(zonedInstant),
    durationMinutes: nullable(count),
    earnedMinor: nullable(minorDigits),
    session: nullable(session),
  }),
  ({ id, sessionId, session }) => {
    const prefix = sessionId === null ? 'imported:' : 'native:';
    return (
      id.startsWith(prefix) &&
      cashUuid(id.slice(prefix.length)) &&
      (session === null || session.sessionId === sessionId)
    );
  },
);

export const attendanceHistoryPage = also(
  object({
    actorId: cashUuid,
    merchantId: cashUuid,
    profileId: cashUuid,
    complete: flag,
    fingerprint: text(Number.POSITIVE_INFINITY, 1),
    nextCursor: nullable(text(Number.POSITIVE_INFINITY, 1)),
    items: list(historyItem),
  }),
  ({ complete, nextCursor }) => complete === (nextCursor === null),
);

/** Everything about one profile: its rules, the shift that runs, the plans, the latest history. */
export const attendanceState = also(
  object({
    actorId: cashUuid,
    merchantId: cashUuid,
    profileId: cashUuid,
    merchantName: text(),
    displayName: text(),
    status: text(),
    expectedBinding: text(),
    requestKey: cashUuid,
    serverNow: zonedInstant,
    timeZone: oneOf('Europe/Brussels'),
    writable: flag,
    capabilities,
    allowedActions: list(oneOf('acceptRules', 'clockIn', 'clockOut')),
    reasons: list(text()),
    document: nullable(
      object({
        documentId: text(),
        version: text(),
        language: text(),
        body: text(Number.POSITIVE_INFINITY, 1),
        digest,
      }),
    ),
    acceptance: nullable(
      object({ acceptanceId: cashUuid, acceptedAt: zonedInstant, digest, language: text() }),
    ),
    legacyAcceptance: object({
      accepted: flag,
      acceptedAt: nullable(zonedInstant),
      versionAttested: oneOf(false),
    }),
    policy: object({
      payBasis: nullable(text()),
      legacyAcceptancePolicy: nullable(text()),
      valid: flag,
      currentRateMinor: nullable(count),
      values: object({}),
    }),
    activeSession: nullable(also(session, ({ clockOut }) => clockOut === null)),
    plans: list(plan),
    chosenPlan: nullable(plan),
    supervision: object({
      registerId: nullable(cashUuid),
      status: nullable(text()),
      required: flag,
      sourceVerified: flag,
    }),
    history: attendanceHistoryPage,
  }),
  ({ chosenPlan, plans }) =>
    chosenPlan === null || plans.some((plan) => JSON.stringify(plan) === JSON.stringify(chosenPlan)),
);

export type AttendanceContext = Checked<typeof attendanceContext>;
export type AttendanceSession = Checked<typeof session>;
export type ShiftPlan = Checked<typeof plan>;
export type AttendanceHistoryPage = Checked<typeof attendanceHistoryPage>;
export type AttendanceState = Checked<typeof attendanceState>;
