import type { Circuit } from '../../machine/call';
import { driversOf } from '../../town/drivers';
import { type Profile, type Session, staffOf } from '../../town/staff';
import type { Store } from '../../town/stores';
import { earnedOf } from '../../town/worked';
import { euros, isPaid, orderCode } from '../shop/order';
import { shopsOf } from '../shop/shops';
import { type Sale, salesSince } from '../store/trade';

type Activity = {
  id: string;
  action_type: string;
  employee_id: string;
  employee_name: string;
  action_description: string;
  created_at: string;
};

type Worker = { id: string; name: string };

const longest = 300;
const hour = 60 * 60_000;
const month = 30 * 24 * hour;

/** What a store's people did in the last month, the newest first: it follows from the shifts and the sales. */
export function staffActivity(store: Store, circuit: Circuit): Activity[] {
  const profiles = staffOf(circuit).profiles.filter(({ merchantId }) => merchantId === store.id);
  const shop = shopsOf(circuit).find(({ merchantId }) => merchantId === store.id);
  const since = circuit.now() - month;
  return [
    ...profiles.flatMap((profile) => ownersWork(profile, profiles, circuit)),
    ...salesSince(since, circuit, shop).flatMap((sale) => deskWork(sale, profiles, circuit)),
  ]
    .filter(({ created_at }) => Date.parse(created_at) >= since)
    .sort((one, other) => other.created_at.localeCompare(one.created_at))
    .slice(0, longest);
}

/** What was decided about somebody's shifts. */
function ownersWork({ displayName, sessions }: Profile, profiles: Profile[], circuit: Circuit): Activity[] {
  return sessions.flatMap((session) => {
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
    return acts.flatMap(({ act, type, what }) =>
      act ? done(type, sessionId, Date.parse(act.at), what, workerOf(act.userId, profiles, circuit)) : [],
    );
  });
}

/** Orders taken by phone, called off and paid. What a customer did alone, as paying online, is nobody's work. */
function deskWork({ order, at }: Sale, profiles: Profile[], circuit: Circuit): Activity[] {
  const { id, phonedTo, createdAt, status, movedAt, calledOffBy, payment, collection, money } = order;
  const what = `Ordine ${orderCode(order)} · ${euros(money.amountMinor)}`;
  const act = (type: string, time: number, userId: string | null | undefined) => {
    // What went on before the circuit began was done by whoever had come to work last.
    const worker = userId === undefined ? atWork(profiles, time) : workerOf(userId, profiles, circuit);
    return done(type, id, time, what, worker);
  };
  return [
    phonedTo ? act('cash_order_created', createdAt, phonedTo) : [],
    status === 'cancelled' ? act('cash_order_cancelled', movedAt, calledOffBy) : [],
    isPaid(order) && payment !== 'online' ? act('cash_confirmed', at, collection?.takenBy) : [],
  ].flat();
}

function workerOf(userId: string | null, profiles: Profile[], circuit: Circuit): Worker | undefined {
  if (userId === null) return undefined;
  const profile = profiles.find((one) => one.userId === userId);
  if (profile) return { id: profile.profileId, name: profile.displayName };
  const known = [...circuit.people, ...driversOf(circuit)].find((one) => one.userId === userId);
  return known && { id: userId, name: known.name };
}

function atWork(profiles: Profile[], at: number): Worker | undefined {
  return profiles
    .flatMap(({ profileId: id, displayName: name, sessions }) =>
      sessions.filter((session) => covers(session, at)).map(({ clockIn }) => ({ id, name, clockIn })),
    )
    .sort((one, other) => other.clockIn.localeCompare(one.clockIn))[0];
}

/** Whoever forgot to clock out went home all the same. */
function covers({ clockIn, clockOut }: Session, at: number): boolean {
  const start = Date.parse(clockIn);
  return start <= at && at <= (clockOut ? Date.parse(clockOut) : start + 12 * hour);
}

function done(type: string, about: string, at: number, what: string, worker?: Worker): Activity[] {
  if (!worker) return [];
  return [
    {
      id: `${type} ${about}`,
      action_type: type,
      employee_id: worker.id,
      employee_name: worker.name,
      action_description: what,
      created_at: new Date(at).toISOString(),
    },
  ];
}
