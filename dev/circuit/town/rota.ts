import type { Circuit } from '../machine/call';
import { firstRota } from './firstRota';
import type { Rota } from './shiftRecords';
import { type Plan, type Profile, staffOf } from './staff';

export function rotaOf(circuit: Circuit): Rota {
  return circuit.state('rota', () => firstRota(circuit));
}

type Times = { startsAt: string; endsAt: string };

/** Puts somebody on the rota. */
export function plan(
  circuit: Circuit,
  { merchantId, profileId }: Profile,
  { startsAt, endsAt }: Times,
  rateMinor?: number,
): Plan {
  const added: Plan = {
    planId: crypto.randomUUID(),
    merchantId,
    profileId,
    revision: 0,
    startsAt,
    endsAt,
    provenance: 'native',
    sourceShiftId: null,
    rateMinor,
  };
  staffOf(circuit).plans.push(added);
  return added;
}

/** Whether somebody is on the rota at a time already, but for the shifts named. */
export function isTaken(circuit: Circuit, profileId: string, times: Times, but: string[] = []): boolean {
  return staffOf(circuit).plans.some(
    (plan) =>
      plan.profileId === profileId &&
      !but.includes(plan.planId) &&
      plan.startsAt < times.endsAt &&
      times.startsAt < plan.endsAt,
  );
}
