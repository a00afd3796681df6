import { flag, list, maybeText, object, text } from '#/core/checks/check';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { operationsContext } from '#/member/managementAccess';

/** One of a store's staff, employee or driver. Whoever reads a kind keeps only that one. */
export type OperationsProfile = {
  id: string;
  kind: string;
  display_name: string;
  status: string;
  user_id?: string | null;
  qr_value?: string | null;
  policy?: {
    /** Euros; null or "" for no rate. */
    hourly_rate_euro?: number | string | null;
    max_daily_hours?: number;
    expected_shift_start_time?: string | null;
    expected_shift_end_time?: string | null;
    pay_mode?: string | null;
    rate_per_km?: number;
    rate_per_delivery?: number;
    vehicle_type?: string | null;
  };
};

/** One clocked session. */
export type OperationsAttendance = {
  id: string;
  employee_id: string;
  clock_in?: string;
  clock_out?: string | null;
  duration_minutes?: number | null;
  /** Cents, as digits or as a number. */
  earned_minor?: string | number | null;
  star_reward?: { stars: number; reward_points: number } | null;
  plan_id?: string | null;
  /** The imported history row that this session stands for. */
  source_shift_id?: string | null;
};

export type OperationsPlan = { id: string; employee_id: string; starts_at?: string; ends_at?: string };

/** An old shift or delivery run, as it was imported. */
export type OperationsHistory = {
  id: string;
  profile_id: string;
  source_snapshot: Record<string, unknown>;
  kind?: string;
  payout_minor?: number | null;
  paid?: boolean;
};

/**
 * All that the service tells of one store's people and time. Only what `validateWorkData` looks at is sure: every
 * reader guards the rest itself.
 */
export type OperationsView = {
  profiles: OperationsProfile[];
  attendance: OperationsAttendance[];
  plans: OperationsPlan[];
  history: OperationsHistory[];
  /** The reader may manage the store. */
  canManage: boolean;
  /** For the next command about the staff. */
  requestKey?: string;
  canReviewRewards?: boolean;
  staffRewardsEnabled?: boolean;
  storeName?: string | null;
  /** The code at which the staff clock in, until it expires. */
  storeQr?: string | null;
  storeQrExpiresAt?: string | null;
  clockGeofence?: { enabled: boolean; radiusM: number; hasPosition: boolean };
  activationQr?: string | null;
};

const ofSomebody = object({ id: text(), employee_id: text() });

const workData = object({
  profiles: list(
    object({
      id: text(),
      kind: text(),
      display_name: text(),
      status: text(),
      user_id: maybeText,
      qr_value: maybeText,
    }),
  ),
  attendance: list(ofSomebody),
  plans: list(ofSomebody),
  history: list(object({ id: text(), profile_id: text(), source_snapshot: object({}) })),
  canManage: flag,
});

/** Gives the answer itself, with all that it holds besides, if its lists can be read. */
export function validateWorkData(answer: unknown): OperationsView {
  if (!workData(answer)) throw new Error('INVALID_OPERATIONS_RESPONSE');
  return answer as OperationsView;
}

/** The stores in which the person works or that they manage; the first is the usual one. */
export async function readWorkContext(origin: string, getToken: GetToken) {
  const context = await cashRequest(origin, getToken, { action: 'context' }, undefined, 'delivery');
  if (!operationsContext(context)) throw new Error('INVALID_CONTEXT');
  return context;
}

/** A store's operations view as it comes: whoever reads it says what it must hold. */
export function readOperations(
  origin: string,
  getToken: GetToken,
  actorId: string,
  merchantId: string,
): Promise<unknown> {
  return cashRequest(origin, getToken, { action: 'operations', merchantId }, actorId, 'delivery');
}
