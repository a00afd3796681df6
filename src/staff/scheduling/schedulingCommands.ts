import {
  also,
  anyUuid,
  type Check,
  type Checked,
  either,
  exactObject,
  object,
  oneOf,
  optional,
  printable,
  text,
  whole,
} from '#/core/checks/check';
import { withCanonicalIds } from '#/core/requests/commands';
import { employeeRevision } from '../lifecycle/employeeCommands';
import { schedulingInterval } from './shiftTimes';

/** What the scheduling service does and does not do; a reply that says otherwise is not for this app. */
export const employeeSchedulingCapabilities = {
  scheduling: true,
  personalClock: false,
  supervision: false,
  rewards: false,
  moneyTransfer: false,
  notificationDelivery: false,
} as const;

export const shiftRole = oneOf('cameriere', 'cuoco', 'pizzaiolo', 'cassiere', 'altro');
export const shiftUrgency = oneOf('low', 'normal', 'high', 'urgent');
export const shiftCapacity = whole(1, 50);
export const hourlyRate = whole(1, 50_000);

type Shift = { date: string; start: string; end: string };

/** With a day and times that the stores' clocks show once, which says more than the fields' forms. */
function inStoreTime<T extends Shift>(check: Check<T>): Check<T> {
  return also(check, ({ date, start, end }) => {
    try {
      schedulingInterval(date, start, end);
      return true;
    } catch {
      return false;
    }
  });
}

const writtenLine = (most: number) => also(text(most), printable);
const said = also(writtenLine(500), (reason) => reason.trim() !== '');
const notes = writtenLine(500);
const binding = text(100);
const shift = { date: text(), start: text(), end: text() };

const openShiftOffer = inStoreTime(
  exactObject({
    ...shift,
    role: shiftRole,
    urgency: shiftUrgency,
    capacity: shiftCapacity,
    offeredRateMinor: hourlyRate,
    description: writtenLine(1000),
  }),
);

const changing = { merchantId: anyUuid, requestKey: anyUuid, expectedRevision: employeeRevision };
const creating = { ...changing, expectedRevision: oneOf('0') };

const review = {
  ...changing,
  action: oneOf('reviewRequest'),
  requestId: anyUuid,
  expectedTargets: also(object({}), (targets) => JSON.stringify(targets).length <= 2048),
};

const personsShift = { ...creating, ...shift, profileId: anyUuid, notes, expectedBinding: binding };

const schedulingCommand = either(
  inStoreTime(exactObject({ ...personsShift, action: oneOf('planShift') })),
  inStoreTime(exactObject({ ...personsShift, action: oneOf('applyCalendar') })),
  exactObject({
    ...changing,
    action: oneOf('cancelPlan'),
    planId: anyUuid,
    confirmed: oneOf(true),
    reason: said,
  }),
  exactObject({ ...creating, action: oneOf('createOpenShift'), fields: openShiftOffer }),
  exactObject({
    ...changing,
    action: oneOf('cancelOpenShift'),
    openShiftId: anyUuid,
    confirmed: oneOf(true),
  }),
  exactObject({
    ...creating,
    action: oneOf('applyOpenShift'),
    profileId: anyUuid,
    openShiftId: anyUuid,
    expectedOpenShiftRevision: employeeRevision,
    notes,
    expectedBinding: binding,
  }),
  also(
    exactObject({
      ...creating,
      action: oneOf('requestSwap'),
      profileId: anyUuid,
      originalPlanId: anyUuid,
      targetPlanId: anyUuid,
      expectedOriginalRevision: employeeRevision,
      expectedTargetRevision: employeeRevision,
      expectedBindings: exactObject({ original: binding, target: binding }),
      notes,
    }),
    ({ originalPlanId, targetPlanId }) => originalPlanId !== targetPlanId,
  ),
  exactObject({ ...changing, action: oneOf('withdrawRequest'), profileId: anyUuid, requestId: anyUuid }),
  exactObject({ ...review, decision: oneOf('approve'), reason: optional(notes) }),
  exactObject({ ...review, decision: oneOf('reject'), reason: said }),
);

export type OpenShiftOffer = Checked<typeof openShiftOffer>;
export type SchedulingCommand = Checked<typeof schedulingCommand>;
export type SchedulingAction = SchedulingCommand['action'];

const identifiers = [
  'merchantId',
  'requestKey',
  'profileId',
  'planId',
  'openShiftId',
  'originalPlanId',
  'targetPlanId',
  'requestId',
];

/** Gives a command in the form in which it is kept and sent: identifiers in lower case, all else as it stands. */
export function validateSchedulingCommand(command: unknown): SchedulingCommand {
  if (!schedulingCommand(command)) throw new Error('INVALID_SCHEDULING_COMMAND');
  return withCanonicalIds(command, identifiers);
}
