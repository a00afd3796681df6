/*
 * Works out a store's activity log anew on each call, without storing anything. One part comes
 * from what was decided about each work session: its closing, its stars and its pay. The other
 * comes from purchases, each given to a worker whose shift covers its time. Both are merged, cut
 * to the last 30 days, sorted with the newest first and limited to 300 entries.
 */
import type { Circuit } from '../machine/call';
import { purchasesOf } from '../town/ledger';
import { type Profile, type Session, staffOf } from '../town/staff';
import type { Store } from '../town/stores';
import { earnedOf } from '../town/worked';
import { euros } from './shop/order';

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
  // Times in this ISO form sort as text in the order of time, so plain string comparison is enough
  // below. It holds only while the times of the acts are written in the same form.
  const since = new Date(circuit.now() - month).toISOString();
  // Sorting comes before the cut, so the limit drops the oldest entries.
  return [...decided, ...sales(store, profiles, circuit)]
    .filter(({ created_at }) => created_at >= since)
    .sort((one, other) => other.created_at.localeCompare(one.created_at))
    .slice(0, longest);
}

function decisions({ displayName }: Profile, session: Session, circuit: Circuit): Activity[] {
  const { sessionId, endedBy, reward, paid } = session;
  // The texts are built before it is known whether the act took place, hence the question marks
  // and the 0 in them. Entries without an act are dropped below, so those texts are not shown. A
  // payment counts only with the origin 'zefo'.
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
    // The entry belongs to whoever decided, while the worker is named in the description. An act
    // by somebody who is not among the circuit's people gives no entry.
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

/** Whoever was at work took the order and the money. */
function sales(store: Store, profiles: Profile[], circuit: Circuit): Activity[] {
  return purchasesOf(circuit)
    .filter(({ merchantId }) => merchantId === store.id)
    .flatMap(({ id, number, at, amountMinor }) => {
      // Where shifts overlap, the first matching profile gets the sale, and only that one. A sale
      // outside all shifts gives no entry.
      const worker = profiles.find(({ sessions }) => sessions.some((session) => covers(session, at)));
      if (!worker) return [];
      return {
        id: `sale ${id}`,
        action_type: 'cash_confirmed',
        employee_id: worker.profileId,
        employee_name: worker.displayName,
        action_description: `Ordine ${number} · ${euros(amountMinor)}`,
        created_at: new Date(at).toISOString(),
      };
    });
}

function covers({ clockIn, clockOut }: Session, at: number): boolean {
  // Both ends count: a shift from 17:30 to 22:30 covers a sale at exactly 22:30. An open shift
  // covers everything from its start.
  return Date.parse(clockIn) <= at && (clockOut === null || at <= Date.parse(clockOut));
}
