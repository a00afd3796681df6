import { iso } from '../machine/iso';
import type { Place } from './addresses';
import type { DriverPay } from './drivers';

/** A way from a store to a customer and back: for an order of the shop, or for a ticket from outside. */
export type Run = {
  id: string;
  merchantId: string;
  state: 'pending' | 'in_transit' | 'delivered' | 'cancelled';
  createdAt: number;
  /** Null while any driver of the store may take it. */
  driverUserId: string | null;
  /** When the driver's phone had it. */
  receivedAt: number | null;
  startedAt: number | null;
  deliveredAt: number | null;
  returnClosedAt: number | null;
  /** How long after it was made there is something to fetch. */
  pickupEtaMinutes: number | null;
  /** The measured way to the door; null until somebody knows it. */
  oneWayMeters: number | null;
  /** The driver's rate as it was when they got the run. */
  pay: DriverPay | null;
  /** When the store noted that the driver has the pay. */
  paidAt: number | null;
  reward: { id: string; points: number } | null;

  paymentMode: 'cash' | 'pos' | 'already_paid';
  amountMinor: number;
  posVerified: boolean;
  cashCollectedAt: number | null;
  /** When the driver brought that cash to the till. */
  cashSettledAt: number | null;

  address: string;
  customerName: string;
  customerPhone: string;
  customerMemberId: string | null;
  receiptReference: string | null;
  notes: string | null;
  /** Of the ticket's photo. */
  fingerprint: string | null;
  photo: string | null;
  proof: string | null;
  /** Where the driver's phone was on the way. */
  track: (Place & { leg: 'out' | 'return' })[];
};

export function newRun(known: Pick<Run, 'merchantId' | 'createdAt' | 'address'> & Partial<Run>): Run {
  return {
    id: crypto.randomUUID(),
    state: 'pending',
    driverUserId: null,
    receivedAt: null,
    startedAt: null,
    deliveredAt: null,
    returnClosedAt: null,
    pickupEtaMinutes: null,
    oneWayMeters: null,
    pay: null,
    paidAt: null,
    reward: null,
    paymentMode: 'cash',
    amountMinor: 0,
    posVerified: false,
    cashCollectedAt: null,
    cashSettledAt: null,
    customerName: '',
    customerPhone: '',
    customerMemberId: null,
    receiptReference: null,
    notes: null,
    fingerprint: null,
    photo: null,
    proof: null,
    track: [],
    ...known,
  };
}

const minute = 60_000;
const minutesPerKm = 3;

export function isOpen({ state }: Run): boolean {
  return state === 'pending' || state === 'in_transit';
}

export function isCustomerPaid({ paymentMode, posVerified, cashCollectedAt }: Run): boolean {
  if (paymentMode === 'already_paid') return true;
  return paymentMode === 'pos' ? posVerified : cashCollectedAt !== null;
}

/** What a run brings its driver, in cents; null while nobody knows its way, or has it. */
export function payoutOf({ pay, oneWayMeters }: Run): number | null {
  if (pay?.mode !== 'per_km') return pay?.rateMinor ?? null;
  return oneWayMeters === null ? null : Math.round((2 * oneWayMeters * pay.rateMinor) / 1000);
}

/** How long the way to the door takes on wheels. */
export function rideMinutes({ oneWayMeters }: Run): number {
  return Math.max(3, Math.round(((oneWayMeters ?? 2_000) / 1000) * minutesPerKm));
}

/** What the store expects, with the doors and the stairs. */
export function estimateOf(run: Run): number {
  return rideMinutes(run) + 4;
}

export function minutesOnTheWay({ startedAt, deliveredAt }: Run): number | null {
  return startedAt && deliveredAt ? Math.round((deliveredAt - startedAt) / minute) : null;
}

/** The speed of a delivered run, out of 100; from 50 on it came in time. */
export function scoreOf(run: Run): number | null {
  const minutes = minutesOnTheWay(run);
  if (minutes === null) return null;
  const estimate = estimateOf(run);
  return Math.max(0, Math.min(100, Math.round(50 + (50 * (estimate - minutes)) / estimate)));
}

/** A run as its store and its drivers read it. */
export function runView(run: Run) {
  const minutes = minutesOnTheWay(run);
  return {
    id: run.id,
    state: run.state,
    driver_user_id: run.driverUserId,
    received_at: iso(run.receivedAt),
    created_at: new Date(run.createdAt).toISOString(),
    started_at: iso(run.startedAt),
    delivered_at: iso(run.deliveredAt),
    return_closed_at: iso(run.returnClosedAt),
    estimated_delivery_minutes: estimateOf(run),
    delivery_minutes: minutes,
    pickup_eta_minutes: run.pickupEtaMinutes,
    one_way_meters: run.oneWayMeters,
    payout_minor: payoutOf(run),
    driver_paid: run.paidAt !== null,
    payment_mode: run.paymentMode,
    pos_verified: run.posVerified,
    cash_collected: run.cashCollectedAt !== null,
    amount_minor: run.amountMinor,
    address: run.address,
    customer_name: run.customerName,
    customer_phone: run.customerPhone,
    receipt_reference: run.receiptReference,
    notes: run.notes,
    speed_bonus_points: scoreOf(run),
    driver_reward_id: run.reward?.id ?? null,
    driver_reward_points: run.reward?.points ?? 0,
  };
}
