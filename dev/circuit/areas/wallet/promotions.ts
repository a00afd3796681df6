import type { Circuit } from '../../machine/call';
import { availableTo, bookEntry, type Movement, movementsOf, sum } from '../../town/ledger';
import { memberOf } from '../../town/members';
import { storeTime } from '../../town/storeClock';

const sixtyDays = 60 * 24 * 60 * 60_000;

/** What somebody was given on top of cashback, with its end, newest first. It is spent last. */
export function promotionsOf(movements: Movement[]) {
  return movements
    .filter(({ kind, description }) => kind === 'cashback' && description)
    .map((movement) => ({ ...movement, endsAt: Date.parse(movement.createdAt) + sixtyDays }));
}

/** The day's records close at three in the morning. */
export function lastNight(now: number): string {
  const today = storeTime(now, 0, '03:00');
  return Date.parse(today) <= now ? today : storeTime(now, -1, '03:00');
}

/** With each night's records, what has become too old leaves the wallets of those who can look at theirs. */
export function expirePromotions(circuit: Circuit): void {
  const night = Date.parse(lastNight(circuit.now()));
  const closed = circuit.state('promotions closed', () => ({ night }));
  const before = closed.night;
  if (before === night) return;
  closed.night = night;
  for (const member of circuit.people.flatMap((person) => memberOf(person, circuit) ?? [])) {
    const old = promotionsOf(movementsOf(member, circuit)).filter(
      ({ endsAt }) => endsAt > before && endsAt <= night,
    );
    const lost = Math.min(Number(sum(old.map(({ points }) => points))), Number(availableTo(member, circuit)));
    const expiry = { direction: 'debit', kind: 'expiry', description: 'Punti promozionali scaduti' } as const;
    if (lost > 0) bookEntry(member, { ...expiry, points: BigInt(lost), at: night }, circuit);
  }
}
