import { localParts } from '#/core/formats/storeTime';
import type {
  OpenShift,
  SchedulingProfile,
  SchedulingRequest,
  ShiftPlan,
  SwapOption,
} from '#/staff/scheduling/schedulingRecords';
import type { Circuit } from '../../machine/call';
import { rotaOf } from '../../town/rota';
import type { OfferedShift, ShiftRequest } from '../../town/shiftRecords';
import { bindingOf, type Plan, type Profile, staffOf } from '../../town/staff';

// The rota as the service tells it to a manager, or to one of the staff about themselves.

export type Viewer = 'manager' | 'self';

export function profileView(profile: Profile): SchedulingProfile {
  const { profileId, displayName, status } = profile;
  return { profileId, displayName, status, expectedBinding: bindingOf(profile) };
}

export function profileOf(circuit: Circuit, profileId: string): Profile {
  return staffOf(circuit).profiles.find((profile) => profile.profileId === profileId) as Profile;
}

function times({ startsAt, endsAt }: { startsAt: string; endsAt: string }) {
  const { day: date, time: start } = localParts(new Date(startsAt));
  return { date, start, end: localParts(new Date(endsAt)).time, startsAt, endsAt };
}

export function isAhead({ startsAt }: { startsAt: string }, circuit: Circuit): boolean {
  return Date.parse(startsAt) > circuit.now();
}

function statusOf(plan: Plan, { sessions }: Profile, circuit: Circuit): ShiftPlan['status'] {
  if (rotaOf(circuit).cancelled.includes(plan)) return 'cancelled';
  const worked = sessions.find(({ planId }) => planId === plan.planId);
  if (!worked) return 'scheduled';
  return worked.clockOut ? 'completed' : 'in_progress';
}

export function isOpen(plan: Plan, circuit: Circuit): boolean {
  return (
    statusOf(plan, profileOf(circuit, plan.profileId), circuit) === 'scheduled' && isAhead(plan, circuit)
  );
}

export function planView(plan: Plan, viewer: Viewer, circuit: Circuit): ShiftPlan {
  const profile = profileOf(circuit, plan.profileId);
  const { planId, profileId, provenance, sourceShiftId } = plan;
  return {
    planId,
    profileId,
    displayName: profile.displayName,
    expectedBinding: bindingOf(profile),
    ...times(plan),
    notes: rotaOf(circuit).notes.get(planId) ?? '',
    revision: String(plan.revision),
    status: statusOf(plan, profile, circuit),
    provenance,
    sourceShiftId,
    needsReview: false,
    allowedActions: isOpen(plan, circuit) ? [viewer === 'manager' ? 'cancelPlan' : 'requestSwap'] : [],
  };
}

export function swapOption(plan: Plan, circuit: Circuit): SwapOption {
  const profile = profileOf(circuit, plan.profileId);
  const isAsked = rotaOf(circuit).requests.some(
    ({ status, swap }) =>
      status === 'pending' && [swap?.original.planId, swap?.target.planId].includes(plan.planId),
  );
  return {
    profileId: plan.profileId,
    displayName: profile.displayName,
    expectedBinding: bindingOf(profile),
    planId: plan.planId,
    ...times(plan),
    revision: String(plan.revision),
    eligible: !isAsked,
    reason: isAsked ? 'SWAP_PENDING' : null,
  };
}

export function offerView(shift: OfferedShift, viewer: Viewer, circuit: Circuit): OpenShift {
  const { merchantId: _, revision, ...shown } = shift;
  const isOffered = shift.status === 'open' && isAhead(shift, circuit);
  return {
    ...shown,
    revision: String(revision),
    allowedActions: isOffered ? [viewer === 'manager' ? 'cancelOpenShift' : 'applyOpenShift'] : [],
  };
}

export function requestView(request: ShiftRequest, viewer: Viewer, circuit: Circuit): SchedulingRequest {
  const { merchantId: _, swap, revision, ...shown } = request;
  const actions = viewer === 'manager' ? (['approve', 'reject'] as const) : (['withdrawRequest'] as const);
  return {
    ...shown,
    displayName: profileOf(circuit, request.profileId).displayName,
    revision: String(revision),
    originalPlanId: swap?.original.planId ?? null,
    targetPlanId: swap?.target.planId ?? null,
    originalPlan: swap?.original ?? null,
    targetPlan: swap?.target ?? null,
    expectedTargets: targetsOf(request, circuit),
    allowedActions: request.status === 'pending' ? [...actions] : [],
  };
}

/** The state of all that an approval would change. */
export function targetsOf({ openShiftId, swap }: ShiftRequest, circuit: Circuit): Record<string, string> {
  const { openShifts } = rotaOf(circuit);
  const { plans } = staffOf(circuit);
  const touched = [
    ...openShifts
      .filter((shift) => shift.openShiftId === openShiftId)
      .map((shift) => [openShiftId, shift] as const),
    ...plans
      .filter(({ planId }) => planId === swap?.original.planId || planId === swap?.target.planId)
      .map((plan) => [plan.planId, plan] as const),
  ];
  return Object.fromEntries(touched.map(([id, { revision }]) => [id, String(revision)]));
}
