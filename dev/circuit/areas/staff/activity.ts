import type { Circuit } from '../../machine/call';
import { purchasesOf } from '../../town/ledger';
import type { Person } from '../../town/people';
import { type Profile, type Session, staffOf } from '../../town/staff';
import type { Store } from '../../town/stores';
import { earnedOf } from '../../town/worked';
import { euros, orderCode } from '../shop/order';
import { ordersOf } from '../shop/orders';
import { shopsOf } from '../shop/shops';
import { salesOf } from '../till/sales';

type Activity = {
  id: string;
  action_type: string;
  employee_id: string;
  employee_name: string;
  action_description: string;
  created_at: string;
};

const longest = 300;
const month = 30 * 24 * 60 * 60_000;

/** What a store's people did in the last month, the newest first: it follows from the shifts and the till. */
export function staffActivity(store: Store, circuit: Circuit): Activity[] {
  const profiles = staffOf(circuit).profiles.filter(({ merchantId }) => merchantId === store.id);
  const decided = profiles.flatMap((profile) =>
    profile.sessions.flatMap((session) => decisions(profile, session, circuit)),
  );
  const since = new Date(circuit.now() - month).toISOString();
  return [...decided, ...sales(store, profiles, circuit), ...orders(store, profiles, circuit)]
    .filter(({ created_at }) => created_at >= since)
    .sort((one, other) => other.created_at.localeCompare(one.created_at))
    .slice(0, longest);
}

function decisions({ displayName }: Profile, session: Session, circuit: Circuit): Activity[] {
  const { sessionId, endedBy, reward, paid } = session;
  const acts = [
    { act: endedBy, type: 'attendance_reconciled', what: `Turno di ${displayName} chiuso` },
    { act: reward, type: 'staff_reward_awarded', what: `${reward?.stars} stelle a ${displayName}` },
    {
      act: paid?.origin === 'zefo' ? paid : null,
      type: 'operational_payout_reconciled',
      what: `${euros(earnedOf(session) ?? 0)} a ${displayName}`,
    },
  ];
  return acts.flatMap(({ act, type, what }) => {
    const actor = circuit.people.find(({ userId }) => userId === act?.userId);
    if (!act || !actor) return [];
    return {
      id: `${type} ${sessionId}`,
      action_type: type,
      employee_id: actor.userId,
      employee_name: actor.name,
      action_description: what,
      created_at: act.at,
    };
  });
}

/** Orders that the store took by phone, and those that were called off. */
function orders(store: Store, profiles: Profile[], circuit: Circuit): Activity[] {
  const shop = shopsOf(circuit).find(({ merchantId }) => merchantId === store.id);
  return ordersOf(circuit)
    .filter(({ storeId }) => storeId === shop?.id)
    .flatMap((order) => {
      const what = `Ordine ${orderCode(order)} · ${euros(order.money.amountMinor)}`;
      return [
        order.byPhone ? byWorker('cash_order_created', order.id, order.createdAt, what, profiles) : [],
        order.status === 'cancelled' && !order.calledOffByCustomer
          ? byWorker('cash_order_cancelled', order.id, order.movedAt, what, profiles)
          : [],
      ].flat();
    });
}

function sales(store: Store, profiles: Profile[], circuit: Circuit): Activity[] {
  return purchasesOf(circuit)
    .filter(({ merchantId }) => merchantId === store.id)
    .flatMap(({ id, number, at, amountMinor }) => {
      const what = `Ordine ${number} · ${euros(amountMinor)}`;
      const actorId = salesOf(circuit).find((sale) => sale.id === id)?.actorId;
      const seller = circuit.people.find(({ userId }) => userId === actorId);
      return seller
        ? done('cash_confirmed', id, at, what, profiles.find(({ userId }) => userId === actorId) ?? seller)
        : byWorker('cash_confirmed', id, at, what, profiles);
    });
}

/** Where nobody wrote down who did it, it was whoever had come to work last; without anybody there it stays out. */
function byWorker(type: string, id: string, at: number, what: string, profiles: Profile[]): Activity[] {
  const atWork = profiles.flatMap((profile) =>
    profile.sessions.filter((session) => covers(session, at)).map(({ clockIn }) => ({ profile, clockIn })),
  );
  const worker = atWork.sort((one, other) => other.clockIn.localeCompare(one.clockIn))[0]?.profile;
  return worker ? [done(type, id, at, what, worker)] : [];
}

function done(type: string, id: string, at: number, what: string, worker: Profile | Person): Activity {
  return {
    id: `${type} ${id}`,
    action_type: type,
    employee_id: 'profileId' in worker ? worker.profileId : worker.userId,
    employee_name: 'profileId' in worker ? worker.displayName : worker.name,
    action_description: what,
    created_at: new Date(at).toISOString(),
  };
}

function covers({ clockIn, clockOut }: Session, at: number): boolean {
  return Date.parse(clockIn) <= at && (clockOut === null || at <= Date.parse(clockOut));
}
