import { brusselsShift } from '#/staff/scheduling/shiftTimes';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { isTaken, rotaOf } from '../../town/rota';
import { newRequest, type ShiftRequest } from '../../town/shiftRecords';
import { bindingOf, type Profile, staffOf } from '../../town/staff';
import type { Outcome, Sent } from './managerCommands';
import { isAhead, isOpen, swapOption } from './shiftViews';
import { tellManagers, when } from './telling';

type Asked = Parameters<typeof newRequest>[2];

function ask(profile: Profile, circuit: Circuit, asked: Asked, what: string): Outcome {
  const request = newRequest(profile, circuit.now(), asked);
  rotaOf(circuit).requests.push(request);
  tellManagers(circuit, profile, `${profile.displayName} ${what}`, 'Approva o rifiuta nel Calendario Turni.');
  return {
    status: 'pending',
    revision: 0,
    requestId: request.requestId,
    openShiftId: asked.openShiftId ?? undefined,
  };
}

/** A request of somebody's own that still counts. */
function asksAlready(profile: Profile, circuit: Circuit, about: (request: ShiftRequest) => boolean): boolean {
  return rotaOf(circuit).requests.some(
    (request) => request.profileId === profile.profileId && request.status !== 'withdrawn' && about(request),
  );
}

export function applyCalendar(command: Sent<'applyCalendar'>, profile: Profile, circuit: Circuit): Outcome {
  const { date, start, end, notes } = command;
  const times = brusselsShift(date, start, end);
  const isAsked = asksAlready(profile, circuit, (asked) => asked.type === 'calendar' && asked.date === date);
  need(bindingOf(profile) === command.expectedBinding, 'SCHEDULING_BINDING_CHANGED');
  need(isAhead(times, circuit), 'SCHEDULING_NOT_FUTURE');
  need(!isAsked, 'SCHEDULING_STATE_CONFLICT');
  need(!isTaken(circuit, profile.profileId, times), 'SCHEDULING_OVERLAP');
  const asked: Asked = { type: 'calendar', date, start, end, notes };
  return ask(profile, circuit, asked, `è disponibile ${when(times)}`);
}

export function applyOpenShift(command: Sent<'applyOpenShift'>, profile: Profile, circuit: Circuit): Outcome {
  const { openShiftId, notes } = command;
  const shift = rotaOf(circuit).openShifts.find((offered) => offered.openShiftId === openShiftId);
  need(shift?.merchantId === command.merchantId, 'SCHEDULING_STATE_CONFLICT');
  need(bindingOf(profile) === command.expectedBinding, 'SCHEDULING_BINDING_CHANGED');
  need(shift.status !== 'filled', 'SCHEDULING_FULL');
  need(String(shift.revision) === command.expectedOpenShiftRevision, 'SCHEDULING_REVISION_CONFLICT');
  need(isAhead(shift, circuit), 'SCHEDULING_NOT_FUTURE');
  const isAsked = asksAlready(profile, circuit, (asked) => asked.openShiftId === openShiftId);
  need(shift.status === 'open' && !isAsked, 'SCHEDULING_STATE_CONFLICT');
  need(!isTaken(circuit, profile.profileId, shift), 'SCHEDULING_OVERLAP');
  const { date, start, end } = shift;
  const asked: Asked = { type: 'open', openShiftId, date, start, end, notes };
  return ask(profile, circuit, asked, `si candida per ${when(shift)}`);
}

export function requestSwap(command: Sent<'requestSwap'>, profile: Profile, circuit: Circuit): Outcome {
  const [original, target] = [command.originalPlanId, command.targetPlanId].map((id) => {
    const plan = staffOf(circuit).plans.find(({ planId }) => planId === id);
    need(plan?.merchantId === command.merchantId, 'SCHEDULING_STATE_CONFLICT');
    need(isOpen(plan, circuit), 'SCHEDULING_PLAN_CONSUMED');
    const option = swapOption(plan, circuit);
    need(option.eligible, 'SCHEDULING_STATE_CONFLICT');
    return option;
  }) as [ReturnType<typeof swapOption>, ReturnType<typeof swapOption>];
  need(original.profileId === profile.profileId && target.profileId !== profile.profileId, 'FORBIDDEN');
  const isSeen =
    original.revision === command.expectedOriginalRevision &&
    target.revision === command.expectedTargetRevision;
  need(isSeen, 'SCHEDULING_REVISION_CONFLICT');
  const { expectedBindings: bindings } = command;
  const isBound =
    bindings.original === original.expectedBinding && bindings.target === target.expectedBinding;
  need(isBound, 'SCHEDULING_BINDING_CHANGED');
  const { date, start, end } = original;
  const asked: Asked = { type: 'swap', date, start, end, notes: command.notes, swap: { original, target } };
  return ask(profile, circuit, asked, `vuole scambiare il turno con ${target.displayName}`);
}

export function withdrawRequest(
  { requestId, expectedRevision }: Sent<'withdrawRequest'>,
  profile: Profile,
  circuit: Circuit,
): Outcome {
  const request = rotaOf(circuit).requests.find((asked) => asked.requestId === requestId);
  need(request?.profileId === profile.profileId, 'FORBIDDEN');
  need(request.status === 'pending', 'SCHEDULING_STATE_CONFLICT');
  need(String(request.revision) === expectedRevision, 'SCHEDULING_REVISION_CONFLICT');
  request.status = 'withdrawn';
  request.revision++;
  const title = `${profile.displayName} ha ritirato una richiesta`;
  tellManagers(circuit, profile, title, `Riguardava il ${request.date ?? ''}.`);
  return { status: 'withdrawn', revision: request.revision, requestId };
}
