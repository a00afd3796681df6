import type { OpenShiftOffer } from '#/staff/scheduling/schedulingCommands';
import type { SchedulingRequest, SwapOption } from '#/staff/scheduling/schedulingRecords';
import { brusselsShift } from '#/staff/scheduling/shiftTimes';
import type { Plan, Profile } from './staff';

/**
 * What becomes of the stores' shifts before they are worked: offered places, and what the staff ask for. The planned
 * shifts themselves stand with the staff, where attendance and pay read them.
 */
export type Rota = {
  openShifts: OfferedShift[];
  /** Oldest first. */
  requests: ShiftRequest[];
  /** They stay in the schedule's history, and count nowhere else. */
  cancelled: Plan[];
  notes: Map<string, string>;
};

export type OfferedShift = OpenShiftOffer & {
  openShiftId: string;
  merchantId: string;
  startsAt: string;
  endsAt: string;
  remaining: number;
  status: 'open' | 'filled' | 'cancelled';
  revision: number;
};

export type ShiftRequest = Pick<
  SchedulingRequest,
  | 'requestId'
  | 'profileId'
  | 'type'
  | 'status'
  | 'date'
  | 'start'
  | 'end'
  | 'notes'
  | 'reason'
  | 'requestedAt'
  | 'reviewedAt'
  | 'openShiftId'
> & {
  merchantId: string;
  revision: number;
  /** The two plans as they were when the exchange was asked for. */
  swap: { original: SwapOption; target: SwapOption } | null;
};

export function newOffer(merchantId: string, offer: OpenShiftOffer): OfferedShift {
  return {
    ...offer,
    ...brusselsShift(offer.date, offer.start, offer.end),
    merchantId,
    openShiftId: crypto.randomUUID(),
    remaining: offer.capacity,
    status: 'open',
    revision: 0,
  };
}

export function newRequest(
  { merchantId, profileId }: Profile,
  now: number,
  known: Pick<ShiftRequest, 'type' | 'date' | 'start' | 'end'> & Partial<ShiftRequest>,
): ShiftRequest {
  return {
    merchantId,
    profileId,
    requestId: crypto.randomUUID(),
    status: 'pending',
    revision: 0,
    notes: '',
    reason: null,
    requestedAt: new Date(now).toISOString(),
    reviewedAt: null,
    openShiftId: null,
    swap: null,
    ...known,
  };
}
