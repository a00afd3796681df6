import { type Check, type Checked, nullable, object, oneOf, text } from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import type { SchedulingAction, SchedulingCommand } from './schedulingCommands';
import { schedulingRevision } from './schedulingRecords';

const receipt = object({
  saved: oneOf(true),
  actorId: cashUuid,
  merchantId: cashUuid,
  action: text(),
  requestKey: cashUuid,
  revision: schedulingRevision,
  status: text(),
  planId: nullable(cashUuid),
  requestId: nullable(cashUuid),
  openShiftId: nullable(cashUuid),
});

export type SchedulingReceipt = Checked<typeof receipt>;
type Subject = 'planId' | 'requestId' | 'openShiftId';

/** What each command must have led to, and what it made or changed. */
const outcomes: Record<Exclude<SchedulingAction, 'reviewRequest'>, [status: string, subject: Subject]> = {
  planShift: ['scheduled', 'planId'],
  cancelPlan: ['cancelled', 'planId'],
  createOpenShift: ['open', 'openShiftId'],
  cancelOpenShift: ['cancelled', 'openShiftId'],
  applyCalendar: ['pending', 'requestId'],
  requestSwap: ['pending', 'requestId'],
  applyOpenShift: ['pending', 'requestId'],
  withdrawRequest: ['withdrawn', 'requestId'],
};

/** The receipt is about this very command, and says that it was carried out. */
export function confirms(sent: SchedulingCommand, actorId: string): Check<SchedulingReceipt> {
  const [status, subject] = outcomeOf(sent);
  return (reply): reply is SchedulingReceipt =>
    receipt(reply) &&
    reply.actorId === actorId &&
    reply.merchantId === sent.merchantId &&
    reply.action === sent.action &&
    reply.requestKey === sent.requestKey &&
    BigInt(reply.revision) >= BigInt(sent.expectedRevision) &&
    reply.status === status &&
    reply[subject] !== null &&
    namesWhat(sent, reply);
}

function outcomeOf(sent: SchedulingCommand): [status: string, subject: Subject] {
  if (sent.action !== 'reviewRequest') return outcomes[sent.action];
  return [sent.decision === 'approve' ? 'approved' : 'rejected', 'requestId'];
}

function namesWhat(sent: SchedulingCommand, reply: SchedulingReceipt): boolean {
  const named = sent as Partial<Record<Subject, string>>;
  return (['planId', 'requestId', 'openShiftId'] as const).every(
    (name) => named[name] === undefined || named[name] === reply[name],
  );
}
