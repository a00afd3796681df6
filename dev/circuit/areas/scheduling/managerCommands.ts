import type { SchedulingCommand } from '#/staff/scheduling/schedulingCommands';
import { brusselsShift } from '#/staff/scheduling/shiftTimes';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { isTaken, plan, rotaOf } from '../../town/rota';
import { newOffer, type ShiftRequest } from '../../town/shiftRecords';
import { bindingOf, type Plan, staffOf } from '../../town/staff';
import { isAhead, isOpen, profileOf, targetsOf } from './shiftViews';
import { tellStaff, tellWorker, when } from './telling';

export type Sent<Action extends SchedulingCommand['action']> = Extract<SchedulingCommand, { action: Action }>;

/** What a command has led to: its record, in its new state. */
export type Outcome = {
  status: string;
  revision: number;
  planId?: string;
  requestId?: string;
  openShiftId?: string;
};

export function planShift(command: Sent<'planShift'>, circuit: Circuit): Outcome {
  const profile = profileOf(circuit, command.profileId);
  const times = brusselsShift(command.date, command.start, command.end);
  need(profile?.merchantId === command.merchantId && profile.status === 'active', 'FORBIDDEN');
  need(bindingOf(profile) === command.expectedBinding, 'SCHEDULING_BINDING_CHANGED');
  need(isAhead(times, circuit), 'SCHEDULING_NOT_FUTURE');
  need(!isTaken(circuit, profile.profileId, times), 'SCHEDULING_OVERLAP');
  const { planId, revision } = plan(circuit, profile, times);
  rotaOf(circuit).notes.set(planId, command.notes);
  tellWorker(circuit, profile, 'Hai un nuovo turno', `Sei di turno ${when(times)}.`);
  return { status: 'scheduled', revision, planId };
}

export function cancelPlan(command: Sent<'cancelPlan'>, circuit: Circuit): Outcome {
  const { plans } = staffOf(circuit);
  const found = plans.find(({ planId }) => planId === command.planId);
  need(found?.merchantId === command.merchantId, 'SCHEDULING_STATE_CONFLICT');
  need(isOpen(found, circuit), 'SCHEDULING_PLAN_CONSUMED');
  need(String(found.revision) === command.expectedRevision, 'SCHEDULING_REVISION_CONFLICT');
  plans.splice(plans.indexOf(found), 1);
  rotaOf(circuit).cancelled.push(found);
  found.revision++;
  const profile = profileOf(circuit, found.profileId);
  tellWorker(circuit, profile, 'Turno annullato', `Non sei più di turno ${when(found)}: ${command.reason}`);
  return { status: 'cancelled', revision: found.revision, planId: found.planId };
}

export function createOpenShift(command: Sent<'createOpenShift'>, circuit: Circuit): Outcome {
  const shift = newOffer(command.merchantId, command.fields);
  need(isAhead(shift, circuit), 'SCHEDULING_NOT_FUTURE');
  rotaOf(circuit).openShifts.push(shift);
  tellStaff(circuit, shift, 'C’è un turno libero', `Si cerca personale ${when(shift)}. Candidati ora.`);
  return { status: 'open', revision: shift.revision, openShiftId: shift.openShiftId };
}

export function cancelOpenShift(command: Sent<'cancelOpenShift'>, circuit: Circuit): Outcome {
  const { openShifts, requests } = rotaOf(circuit);
  const { openShiftId, merchantId, expectedRevision } = command;
  const shift = openShifts.find((offered) => offered.openShiftId === openShiftId);
  need(shift?.merchantId === merchantId && shift.status === 'open', 'SCHEDULING_STATE_CONFLICT');
  need(String(shift.revision) === expectedRevision, 'SCHEDULING_REVISION_CONFLICT');
  shift.status = 'cancelled';
  shift.revision++;
  for (const request of requests) {
    if (request.openShiftId === openShiftId && request.status === 'pending') {
      decide(request, 'rejected', 'L’annuncio è stato ritirato.', circuit);
    }
  }
  return { status: 'cancelled', revision: shift.revision, openShiftId };
}

export function reviewRequest(command: Sent<'reviewRequest'>, circuit: Circuit): Outcome {
  const request = rotaOf(circuit).requests.find(({ requestId }) => requestId === command.requestId);
  need(request?.merchantId === command.merchantId, 'SCHEDULING_STATE_CONFLICT');
  need(request.status === 'pending', 'SCHEDULING_STATE_CONFLICT');
  const isSeen =
    String(request.revision) === command.expectedRevision &&
    JSON.stringify(command.expectedTargets) === JSON.stringify(targetsOf(request, circuit));
  need(isSeen, 'SCHEDULING_REVISION_CONFLICT');
  const isApproved = command.decision === 'approve';
  if (isApproved) carryOut(request, circuit);
  decide(request, isApproved ? 'approved' : 'rejected', command.reason ?? null, circuit);
  return { status: request.status, revision: request.revision, requestId: request.requestId };
}

function decide(
  request: ShiftRequest,
  status: 'approved' | 'rejected',
  reason: string | null,
  circuit: Circuit,
): void {
  const { date, start, end } = request;
  Object.assign(request, { status, reason, reviewedAt: new Date(circuit.now()).toISOString() });
  request.revision++;
  const title = status === 'approved' ? 'Richiesta approvata' : 'Richiesta rifiutata';
  const shift = when(brusselsShift(date ?? '', start ?? '', end ?? ''));
  const message = `La tua richiesta per ${shift}${reason ? `: ${reason}` : '.'}`;
  tellWorker(circuit, profileOf(circuit, request.profileId), title, message);
}

function carryOut(request: ShiftRequest, circuit: Circuit): void {
  if (request.swap) exchange(request.swap, circuit);
  else assign(request, circuit);
}

function assign({ profileId, openShiftId, date, start, end }: ShiftRequest, circuit: Circuit): void {
  const times = brusselsShift(date ?? '', start ?? '', end ?? '');
  const shift = rotaOf(circuit).openShifts.find((offered) => offered.openShiftId === openShiftId);
  need(isAhead(times, circuit), 'SCHEDULING_NOT_FUTURE');
  need(!isTaken(circuit, profileId, times), 'SCHEDULING_OVERLAP');
  need(!shift || shift.remaining > 0, 'SCHEDULING_FULL');
  plan(circuit, profileOf(circuit, profileId), times, shift?.offeredRateMinor);
  if (!shift) return;
  shift.remaining--;
  shift.revision++;
  if (shift.remaining === 0) shift.status = 'filled';
}

function exchange({ original, target }: NonNullable<ShiftRequest['swap']>, circuit: Circuit): void {
  const [given, taken] = [original, target].map(({ planId }) => {
    const found = staffOf(circuit).plans.find((plan) => plan.planId === planId);
    need(found && isOpen(found, circuit), 'SCHEDULING_PLAN_CONSUMED');
    return found;
  }) as [Plan, Plan];
  const both = [given.planId, taken.planId];
  const isFree =
    !isTaken(circuit, given.profileId, taken, both) && !isTaken(circuit, taken.profileId, given, both);
  need(isFree, 'SCHEDULING_OVERLAP');
  [given.profileId, taken.profileId] = [taken.profileId, given.profileId];
  given.revision++;
  taken.revision++;
  tellWorker(
    circuit,
    profileOf(circuit, given.profileId),
    'Turno scambiato',
    `Ora sei di turno ${when(given)}.`,
  );
}
