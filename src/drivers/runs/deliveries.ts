import {
  anyUuid,
  type Checked,
  either,
  flag,
  matching,
  maybe,
  maybeText,
  number,
  object,
  text,
} from '#/core/checks/check';
import { decimalEuros } from '#/core/formats/money';

const instant = maybeText;
/** Some figures come as numbers, others as decimal texts: `num` reads both. */
const figure = maybe(either(number(), text()));
const amount = maybe(number());
const done = maybe(flag);

/** One run of a store, from the ticket to the customer's door, as the queue lists it. */
export const delivery = object({
  id: text(),
  /** "pending", "in_transit", "delivered" or "cancelled". */
  state: text(),
  /** Nobody's yet: any driver of the store may take it. */
  driver_user_id: maybeText,
  /** When the driver's phone had it. */
  received_at: instant,
  created_at: text(),
  started_at: instant,
  delivered_at: instant,
  return_closed_at: instant,
  estimated_delivery_minutes: figure,
  delivery_minutes: figure,
  pickup_eta_minutes: amount,
  one_way_meters: amount,
  /** In cents, as every amount here; null until the distance is verified. */
  payout_minor: amount,
  driver_paid: done,
  /** "cash", "pos" or "already_paid". */
  payment_mode: text(),
  pos_verified: done,
  cash_collected: done,
  amount_minor: number(),
  address: text(),
  customer_name: text(),
  customer_phone: text(),
  receipt_reference: maybeText,
  notes: maybeText,
  speed_bonus_points: figure,
  driver_reward_id: maybeText,
  driver_reward_points: figure,
});

export type Delivery = Checked<typeof delivery>;

/** The one thing that somebody can do with a run now. */
export type DeliveryPhase = 'claim' | 'start' | 'pos' | 'cash' | 'complete' | 'none';
export type DeliveryViewer = { actorId: string; isDriver: boolean; canManage: boolean };

export const OPEN = ['pending', 'in_transit'];

const isOpen = ({ state }: Delivery) => OPEN.includes(state);

export function num(value: unknown): number | null {
  if (value === null || value === undefined || value === '') return null;
  const read = Number(value);
  return Number.isFinite(read) ? read : null;
}

/** Cents as a run's amounts are written. */
export const euros = (minor: number) => `${decimalEuros(minor)} €`;

export function minutesBetween(instant: string, now: number): number {
  return Math.max(0, Math.round((now - Date.parse(instant)) / 60_000));
}

/** Whether it was on the day that the phone's own calendar shows. */
export function sameDay(instant: string | null | undefined, now: number): boolean {
  return !!instant && new Date(instant).toDateString() === new Date(now).toDateString();
}

export type Delay = 'late' | 'attention' | 'ok';

/** How a trip stands against its estimate. */
export function delayOf(run: Delivery, now: number): Delay | null {
  const estimate = num(run.estimated_delivery_minutes);
  if (run.state !== 'in_transit' || !run.started_at || !estimate || estimate < 0) return null;
  const elapsed = minutesBetween(run.started_at, now);
  if (elapsed > estimate) return 'late';
  return elapsed >= 0.8 * estimate ? 'attention' : 'ok';
}

export type Glow = 'off' | 'waiting' | 'accepted' | 'transit' | 'late';

export function glowOf(run: Delivery, now: number): Glow {
  if (run.state === 'in_transit') return delayOf(run, now) === 'late' ? 'late' : 'transit';
  if (run.state !== 'pending') return 'off';
  return run.driver_user_id && run.received_at ? 'accepted' : 'waiting';
}

/** The open runs: the one that was asked for, then those on the road, then the rest, each oldest first. */
export function orderQueue(runs: readonly Delivery[], focused?: string): Delivery[] {
  const rank = ({ id, state }: Delivery) => (id === focused ? 0 : state === 'in_transit' ? 1 : 2);
  return runs
    .filter(isOpen)
    .sort(
      (one, other) =>
        rank(one) - rank(other) || Date.parse(one.created_at) - Date.parse(other.created_at) || 0,
    );
}

export function daySummary(runs: readonly Delivery[], now: number) {
  const today = runs.filter((run) => run.state === 'delivered' && sameDay(run.delivered_at, now));
  const sum = (of: (run: Delivery) => number) => today.reduce((total, run) => total + of(run), 0);
  return {
    open: runs.filter(isOpen).length,
    delivered: today.length,
    km: sum(({ one_way_meters }) => 2 * (one_way_meters ?? 0)) / 1000,
    payoutMinor: sum(({ payout_minor }) => payout_minor ?? 0),
  };
}

export function phaseOf(run: Delivery, { actorId, isDriver, canManage }: DeliveryViewer): DeliveryPhase {
  const isMine = run.driver_user_id === actorId;
  const isTheirs = canManage || isMine;
  if (run.state === 'pending') {
    if (run.driver_user_id) return isTheirs ? 'start' : 'none';
    return isDriver ? 'claim' : 'none';
  }
  if (run.state !== 'in_transit' || !isTheirs) return 'none';
  // Only who stands at the door can have the card paid.
  if (run.payment_mode === 'pos' && !run.pos_verified) return isMine ? 'pos' : 'none';
  if (run.payment_mode === 'cash' && !run.cash_collected) return 'cash';
  return 'complete';
}

/** The runs that a driver was paid for. */
export function paidRuns(runs: readonly Delivery[], driverId: string): Delivery[] {
  return runs.filter(
    (run) => run.driver_user_id === driverId && run.driver_paid === true && num(run.payout_minor) !== null,
  );
}

/** What a driver was paid since the last look. The first look, with nothing seen yet, only notes how things are. */
export function freshPayments(runs: readonly Delivery[], driverId: string, seen: readonly string[] | null) {
  const paid = paidRuns(runs, driverId);
  const known = new Set(seen);
  const fresh = seen ? paid.filter(({ id }) => !known.has(id)) : [];
  const noted = seen ? [...seen, ...fresh.map(({ id }) => id)] : paid.map(({ id }) => id);
  return {
    fresh,
    totalMinor: fresh.reduce((total, run) => total + (num(run.payout_minor) ?? 0), 0),
    seenAfter: noted.slice(-200),
  };
}

/** The text of the code with which a driver takes a run off the store's screen. */
export function deliveryQrValue(deliveryId: string): string {
  return JSON.stringify({ type: 'delivery_pickup', deliveryId });
}

const pickup = object({ type: matching(/^delivery_pickup$/), deliveryId: anyUuid });

/** The run that a scanned code names, also as its bare identifier; null for any other code. */
export function parseDeliveryQr(scanned: string): string | null {
  const code = scanned.trim();
  if (anyUuid(code)) return code.toLowerCase();
  try {
    const read: unknown = JSON.parse(code);
    return pickup(read) ? read.deliveryId.toLowerCase() : null;
  } catch {
    return null;
  }
}
