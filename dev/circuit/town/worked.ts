import type { Circuit } from '../machine/call';
import type { Side } from './ledger';
import { starEntry } from './rewards';
import { type Plan, type Session, staffOf } from './staff';

/** Whole minutes; null while the shift runs. */
export function minutesOf({ clockIn, clockOut }: Pick<Session, 'clockIn' | 'clockOut'>): number | null {
  return clockOut === null ? null : Math.round((Date.parse(clockOut) - Date.parse(clockIn)) / 60_000);
}

/** Cents; null while the shift runs, and where nobody knows the rate. */
export function earnedOf(session: Session): number | null {
  const minutes = minutesOf(session);
  const { rateMinor } = session;
  return minutes === null || rateMinor === null ? null : Math.floor((minutes * rateMinor) / 60);
}

const hour = 60 * 60_000;

/** The shift for which somebody can clock in now: from two hours before it starts until it ends. */
export function duePlan(plans: Plan[], sessions: Session[], now: number): Plan | null {
  const due = plans.find(
    ({ planId, startsAt, endsAt }) =>
      Date.parse(startsAt) - 2 * hour <= now &&
      now <= Date.parse(endsAt) &&
      sessions.every((session) => session.planId !== planId),
  );
  return due ?? null;
}

/** What the staff had got for their stars when the circuit began. */
export function pastStars(circuit: Circuit): Side[] {
  return staffOf(circuit).profiles.flatMap(({ userId, merchantId, sessions }) => {
    const memberId = circuit.people.find((person) => person.userId === userId)?.memberId;
    const storeName = circuit.stores.find(({ id }) => id === merchantId)?.name ?? '';
    if (!memberId) return [];
    return sessions.flatMap(({ sessionId: id, reward }) =>
      reward ? { id, memberId, at: Date.parse(reward.at), ...starEntry(reward.stars, storeName) } : [],
    );
  });
}
