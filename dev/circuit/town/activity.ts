import type { Circuit } from '../machine/call';
import { activeDays } from './firstMembers';
import { purchasesOf } from './ledger';
import type { Member } from './members';

const day = 24 * 60 * 60_000;
const month = 30 * day;
const term = activeDays * day;

/** What administrators decided about a member. */
export type Decision = { at: number; overrideUntil?: number; before?: Member['status'] };

export function decisionsOf(circuit: Circuit): Map<string, Decision> {
  return circuit.state('activity decisions', () => new Map());
}

/** Until when an administrator's month goes, beginning where the activity would end. */
export function monthGranted(member: Member, circuit: Circuit): number {
  return Math.max(circuit.now(), lapseOf(member, lastPurchases(circuit).get(member.id), circuit)) + month;
}

/** When everybody last bought something. */
export function lastPurchases(circuit: Circuit): Map<string, number> {
  return new Map(
    purchasesOf(circuit)
      .toReversed()
      .map(({ buyerId, at }) => [buyerId, at]),
  );
}

/** Whoever is still active after a term without a purchase is so for another one, or as long as was granted. */
export function lapseOf({ id, joinedAt }: Member, purchasedAt: number | undefined, circuit: Circuit): number {
  const from = purchasedAt ?? Date.parse(joinedAt);
  const lapse = from + Math.max(1, Math.ceil((circuit.now() - from) / term)) * term;
  return Math.max(lapse, decisionsOf(circuit).get(id)?.overrideUntil ?? 0);
}
