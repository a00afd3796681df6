import type { Circuit } from '../../machine/call';
import { nextKey, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { type ClockFence, clockFenceOf, clockQr } from '../../town/clockQr';
import { type Driver, driversOf } from '../../town/drivers';
import { bookEntry } from '../../town/ledger';
import { memberById } from '../../town/members';
import { starEntry, starPoints } from '../../town/rewards';
import {
  managedStores,
  openSession,
  operatedStores,
  type Profile,
  type Session,
  staffOf,
} from '../../town/staff';
import type { Store } from '../../town/stores';
import { earnedOf, minutesOf } from '../../town/worked';
import { importedHistory } from '../delivery/importedPay';
import type { AtStore } from '../delivery/runs';
import { staffActivity } from './activity';
import { tellWorker } from './news';

/** What the people of a store see of its day, and what whoever runs it does about it. */
export const operations = {
  operations: view,
  clockQr: (command: AtStore) => shownQr(command, storeFor(command)),
  clockGeofence: fence,
  reconcileAttendance: once(endShift),
  assignStaffStars: giveStars,
  activity: (command: AtStore) => ({
    activities: staffActivity(managedStore(command), command.circuit),
    complete: true,
  }),
};

/** The store that a command is about, for whoever sees its day. */
function storeFor({ person, body, circuit }: AtStore): Store {
  const store = operatedStores(person, circuit).find(({ id }) => id === body.merchantId);
  need(store, 'FORBIDDEN');
  return store;
}

function managedStore({ person, body, circuit }: AtStore): Store {
  const store = managedStores(person, circuit).find(({ id }) => id === body.merchantId);
  need(store, 'FORBIDDEN');
  return store;
}

/** Only who runs the store gets its code onto a phone: whoever has it can clock from anywhere. */
function shownQr({ person, circuit }: AtStore, store: Store) {
  return managedStores(person, circuit).includes(store)
    ? clockQr(store, circuit.now())
    : { storeQr: null, storeQrExpiresAt: null };
}

function view(command: AtStore) {
  const { person, circuit } = command;
  const store = storeFor(command);
  const canManage = managedStores(person, circuit).includes(store);
  const staff = staffOf(circuit);
  const profiles = staff.profiles.filter(({ merchantId }) => merchantId === store.id);
  const drivers = driversOf(circuit).filter(
    ({ merchantId, status }) => merchantId === store.id && ['approved', 'removed'].includes(status),
  );
  const worked = profiles.flatMap((profile) => profile.sessions.map((session) => ({ profile, session })));
  // What colleagues earn is between them and the store.
  const seesPay = ({ userId }: Profile) => canManage || userId === person.userId;
  const { enabled, radiusM, position } = clockFenceOf(store, circuit);
  return {
    profiles: [
      ...profiles.map((profile) => profileRow(profile, seesPay(profile))),
      ...drivers.map(driverRow),
    ],
    attendance: worked
      .filter(({ session }) => session.provenance === 'native')
      .map(({ profile, session }) => attendanceRow(profile, session, seesPay(profile))),
    plans: staff.plans
      .filter(({ merchantId }) => merchantId === store.id)
      .map(({ planId, profileId, startsAt, endsAt }) => ({
        id: planId,
        employee_id: profileId,
        starts_at: startsAt,
        ends_at: endsAt,
      })),
    history: [
      ...worked
        .filter(({ session }) => session.provenance === 'imported')
        .map(({ profile, session }) => historyRow(profile, session)),
      ...(canManage ? importedHistory(store, circuit) : []),
    ],
    canManage,
    requestKey: nextKey(circuit, `operations ${store.id} ${person.userId}`),
    canReviewRewards: canManage,
    staffRewardsEnabled: true,
    storeName: store.name,
    ...shownQr(command, store),
    clockGeofence: { enabled, radiusM, hasPosition: position !== null },
    activationQr: JSON.stringify({ type: 'employee_activation', punto_vendita_id: store.id }),
  };
}

function profileRow(profile: Profile, paysShown: boolean) {
  const { profileId, displayName, status, userId, expectedStart, expectedEnd } = profile;
  // The app reckons by it what a running shift has brought so far, and some are offered at a pay of their own.
  const { rateMinor } = openSession(profile) ?? profile;
  return {
    id: profileId,
    kind: 'employee',
    display_name: displayName,
    status,
    user_id: userId,
    qr_value: userId && JSON.stringify({ type: 'employee', profile_id: profileId }),
    policy: {
      hourly_rate_euro: paysShown && rateMinor !== null ? rateMinor / 100 : null,
      max_daily_hours: 9,
      expected_shift_start_time: expectedStart,
      expected_shift_end_time: expectedEnd,
    },
  };
}

function driverRow({ profileId, userId, name, status, vehicleType, pay }: Driver) {
  return {
    id: profileId,
    kind: 'driver',
    display_name: name,
    status,
    user_id: userId,
    qr_value: null,
    policy: {
      pay_mode: pay.mode,
      rate_per_km: pay.mode === 'per_km' ? pay.rateMinor / 100 : null,
      rate_per_delivery: pay.mode === 'per_delivery' ? pay.rateMinor / 100 : null,
      vehicle_type: vehicleType,
    },
  };
}

function attendanceRow({ profileId }: Profile, session: Session, paysShown: boolean) {
  const { sessionId, clockIn, clockOut, planId, reward } = session;
  return {
    id: sessionId,
    employee_id: profileId,
    clock_in: clockIn,
    clock_out: clockOut,
    duration_minutes: minutesOf(session),
    earned_minor: paysShown ? earnedOf(session) : null,
    star_reward: reward && { stars: reward.stars, reward_points: reward.points },
    plan_id: planId,
    source_shift_id: null,
  };
}

function historyRow({ profileId }: Profile, session: Session) {
  return {
    id: session.sessionId,
    profile_id: profileId,
    kind: 'shift',
    source_snapshot: {
      actual_clock_in_time: session.clockIn,
      clock_in_time: session.clockIn,
      clock_out_time: session.clockOut,
      duration_minutes: minutesOf(session),
      status: 'completed',
    },
    payout_minor: null,
    paid: session.paid !== null,
  };
}

type Fence = { enabled: boolean; radiusM: number; position?: NonNullable<ClockFence['position']> };

function fence(command: AtStore<Fence>) {
  const { body, circuit } = command;
  const { enabled, radiusM, position } = body;
  const saved = clockFenceOf(managedStore(command), circuit);
  need(typeof enabled === 'boolean' && radiusM > 0 && radiusM <= 1000, 'INVALID_CLOCK_GEOFENCE');
  need(position ?? saved.position, 'GEOFENCE_NEEDS_POSITION');
  Object.assign(saved, { enabled, radiusM, position: position ?? saved.position });
  return { enabled, radiusM, hasPosition: true };
}

/** The employee of one of the store's shifts, with that shift. */
function shiftAt(store: Store, id: string, circuit: Circuit): { profile: Profile; session: Session } {
  for (const profile of staffOf(circuit).profiles) {
    const session = profile.sessions.find(({ sessionId }) => sessionId === id);
    if (session && profile.merchantId === store.id) return { profile, session };
  }
  need(false, 'ATTENDANCE_SESSION_NOT_FOUND');
}

type End = { sessionId: string; clockOutTime: string; requestKey: string; confirmed: true };

/** Ends a shift in its worker's place, as of a time that has been. */
function endShift(command: AtStore<End>) {
  const { person, body, circuit } = command;
  const store = managedStore(command);
  const { profile, session } = shiftAt(store, body.sessionId, circuit);
  need(session.clockOut === null, 'ATTENDANCE_STATE_CONFLICT');
  const end = Date.parse(body.clockOutTime);
  need(body.confirmed === true && end <= circuit.now(), 'INVALID_CLOCK_OUT');
  // Who ends a shift right after it began names a time just before.
  const clockOut = new Date(Math.max(end, Date.parse(session.clockIn))).toISOString();
  const endedBy = { at: new Date(circuit.now()).toISOString(), userId: person.userId };
  Object.assign(session, { clockOut, endedBy, revision: session.revision + 1 });
  tellWorker(profile, `Il tuo turno è stato chiuso da ${person.name}`, circuit);
  return { saved: true, sessionId: session.sessionId, clockOutTime: clockOut };
}

function giveStars(command: AtStore<{ attendanceId: string; stars: number; notes: string }>) {
  const { person, body, circuit } = command;
  const store = managedStore(command);
  const { profile, session } = shiftAt(store, body.attendanceId, circuit);
  const points = starPoints[body.stars - 1];
  const notes = body.notes ?? '';
  need(points && notes.length <= 2000, 'INVALID_STAFF_REWARD');
  need(minutesOf(session), 'STAFF_REWARD_NOT_READY');
  need(!session.reward, 'STAFF_REWARD_ALREADY_GIVEN');

  const { stars } = body;
  const account = circuit.people.find(({ userId }) => userId === profile.userId);
  const member = account?.memberId && memberById(account.memberId, circuit);
  if (member) {
    bookEntry(member, starEntry(stars, store.name), circuit);
  }
  const at = new Date(circuit.now()).toISOString();
  session.reward = { at, userId: person.userId, stars, points, notes };
  session.revision++;
  tellWorker(profile, `${stars} stelle per il tuo turno: ${points} Nubix`, circuit, notes);
  return { saved: true, stars, reward_points: points };
}
