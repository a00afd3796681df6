import {
  type Checked,
  either,
  flag,
  list,
  matching,
  maybe,
  maybeText,
  object,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { decimalEuros } from '#/core/formats/money';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { operationalPresence, shiftClock } from '#/staff/hub/personalWork';

const cents = maybe(either(whole(), matching(/^-?\d+$/)));
const operations = object({
  profiles: optional(list(object({ kind: text() }))),
  history: optional(
    list(
      object({
        kind: maybeText,
        payout_minor: cents,
        paid: maybe(flag),
      }),
    ),
  ),
  attendance: optional(list(object({ clock_in: maybeText, clock_out: maybeText }))),
});
const run = object({ state: text(), payout_minor: cents, driver_paid: maybe(flag) });
const queue = object({ deliveries: optional(list(run)) });
const shopActor = object({ actorId: text() });
const shopOrders = object({ orders: optional(list(object({ status: text() }))) });

/** What goes on in a store, as the services tell it. */
export type LiveStore = {
  operations: Checked<typeof operations>;
  deliveries: Checked<typeof run>[];
  orders: { status: string }[];
};

export type LiveSubject = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /** The store as the shop knows it: without it there are no orders to count. */
  storeId?: string;
};

/** All of it or nothing: part of a reading would pass for a quiet evening. */
export async function readLiveStore(subject: LiveSubject, signal?: AbortSignal): Promise<LiveStore> {
  const { origin, getToken, actorId, merchantId, storeId } = subject;
  const ask = (action: string) => cashRequest(origin, getToken, { action, merchantId }, actorId, 'delivery');
  const [view, waiting] = await Promise.all([ask('operations'), ask('queue')]);
  if (!operations(view) || !queue(waiting)) throw new Error('INVALID_LIVE_RESPONSE');
  const { deliveries = [] } = waiting;
  if (!storeId) return { operations: view, deliveries, orders: [] };

  const context = await shopRequest(origin, getToken, { action: 'context' }, undefined, signal);
  if (!shopActor(context)) throw new Error('INVALID_LIVE_RESPONSE');
  const body = { action: 'orders', storeId };
  const placed = await shopRequest(origin, getToken, body, context.actorId, signal);
  if (!shopOrders(placed)) throw new Error('INVALID_LIVE_RESPONSE');
  return { operations: view, deliveries, orders: placed.orders ?? [] };
}

const underway = ['pending', 'claimed', 'in_transit'];
const closed = ['completed', 'cancelled'];

export function liveCounts({ operations, deliveries, orders }: LiveStore, now: number) {
  const { profiles = [], history = [], attendance = [] } = operations;
  const ofKind = (wanted: string) => profiles.filter(({ kind }) => kind === wanted).length;
  const { current, review } = operationalPresence(attendance, shiftClock(attendance, now));
  const unpaid = [
    // The runs of before the app, and those that were ridden with it.
    ...history.filter(({ kind, paid }) => kind === 'delivery' && !paid),
    ...deliveries.filter(({ state, driver_paid }) => state === 'delivered' && !driver_paid),
  ];
  const owed = unpaid.reduce((total, { payout_minor }) => total + Number(payout_minor ?? 0), 0);
  return {
    openOrders: orders.filter(({ status }) => !closed.includes(status)).length,
    activeDeliveries: deliveries.filter(({ state }) => underway.includes(state)).length,
    present: current.length,
    toCheck: review.length,
    employees: ofKind('employee'),
    drivers: ofKind('driver'),
    /** What drivers are still to get, in euros. */
    owed: decimalEuros(owed),
    orders: orders.length,
    inStage: (stage: string) => orders.filter(({ status }) => status === stage).length,
  };
}
