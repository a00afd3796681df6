import {
  anything,
  anyUuid,
  type Check,
  type Checked,
  digest,
  either,
  exactObject,
  matching,
  nullable,
  object,
  oneOf,
  text,
} from '#/core/checks/check';
import { CashRequestError, cashRequest, cashUuid, withCanonicalIds } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { employeeRevision } from '../lifecycle/employeeCommands';
import { parseStoreClockQr } from '../lifecycle/employeeQr';
import { type AttendanceScope, isOf } from './attendance';
import { type ClockPosition, readClockPosition } from './clockPosition';

const about = {
  merchantId: anyUuid,
  profileId: anyUuid,
  requestKey: anyUuid,
  expectedBinding: text(100),
};

/** The code that the store shows; what it must look like is told apart, since people scan other codes too. */
const qr = text();
const clocking = object({ ...about, action: oneOf('clockIn', 'clockOut'), qr: anything });
const clockIn = { ...about, action: oneOf('clockIn'), qr, expectedRulesDigest: digest };

const attendanceCommand = either(
  exactObject({
    ...about,
    action: oneOf('acceptRules'),
    documentId: text(100, 1),
    documentVersion: text(100, 1),
    documentDigest: digest,
    language: oneOf('it', 'fr', 'en', 'es'),
    confirmed: oneOf(true),
  }),
  exactObject({ ...clockIn, expectedPlanId: oneOf(null), expectedPlanRevision: oneOf(null) }),
  exactObject({ ...clockIn, expectedPlanId: anyUuid, expectedPlanRevision: matching(/^[1-9]\d{0,17}$/) }),
  exactObject({
    ...about,
    action: oneOf('clockOut'),
    qr,
    sessionId: anyUuid,
    expectedSessionRevision: oneOf('0'),
  }),
);

export type AttendanceCommand = Checked<typeof attendanceCommand>;

const identifiers = ['merchantId', 'profileId', 'requestKey', 'sessionId', 'expectedPlanId'];

/** Gives the command in the form in which it is kept and sent: its identifiers in lower case. */
export function validateAttendanceCommand(command: unknown): AttendanceCommand {
  if (clocking(command)) parseStoreClockQr(command.qr);
  if (!attendanceCommand(command)) throw new Error('INVALID_ATTENDANCE_COMMAND');
  return withCanonicalIds(command, identifiers);
}

/** The command as it may be sent in this scope, and in no other. */
export function attendancePendingCommand(command: unknown, scope: AttendanceScope): AttendanceCommand {
  const valid = validateAttendanceCommand(command);
  if (valid.merchantId !== scope.merchantId || valid.profileId !== scope.profileId) {
    throw new Error('INVALID_SAVED_COMMAND');
  }
  return valid;
}

const attendanceReceipt = object({
  saved: oneOf(true),
  actorId: cashUuid,
  merchantId: cashUuid,
  profileId: cashUuid,
  action: text(),
  requestKey: cashUuid,
  sessionId: nullable(cashUuid),
  acceptanceId: nullable(cashUuid),
  revision: employeeRevision,
  status: text(),
});

export type AttendanceReceipt = Checked<typeof attendanceReceipt>;

const outcomes = { acceptRules: 'accepted', clockIn: 'in_progress', clockOut: 'completed' };

function confirms(receipt: AttendanceReceipt, command: AttendanceCommand): boolean {
  const { action, requestKey, status, sessionId, acceptanceId } = receipt;
  if (action !== command.action || requestKey !== command.requestKey) return false;
  if (status !== outcomes[command.action]) return false;
  switch (command.action) {
    case 'acceptRules':
      return sessionId === null && acceptanceId !== null;
    case 'clockIn':
      return sessionId !== null;
    case 'clockOut':
      return sessionId === command.sessionId;
  }
}

export async function sendAttendanceCommand(
  scope: AttendanceScope,
  getToken: GetToken,
  command: AttendanceCommand,
): Promise<AttendanceReceipt> {
  const valid = attendancePendingCommand(command, scope);
  const post = (geo?: ClockPosition) =>
    cashRequest(
      scope.origin,
      getToken,
      { ...valid, ...(geo && { geo }) },
      scope.actorId,
      'employee-attendance',
    );
  const reply = await (valid.action === 'acceptRules' ? post() : clock(post));
  const receipt: Check<AttendanceReceipt> = attendanceReceipt;
  if (!receipt(reply) || !isOf(scope, reply) || !confirms(reply, valid)) {
    throw new Error('INVALID_ATTENDANCE_RECEIPT');
  }
  return reply;
}

/** Nobody is asked for their position until the store wants it, and then once. */
async function clock(post: (geo?: ClockPosition) => Promise<unknown>): Promise<unknown> {
  const known = await readClockPosition(false);
  try {
    return await post(known);
  } catch (refusal) {
    const isAsked = refusal instanceof CashRequestError && refusal.message === 'GEOFENCE_POSITION_REQUIRED';
    const position = isAsked ? await readClockPosition(true) : undefined;
    if (!position) throw refusal;
    return post(position);
  }
}
