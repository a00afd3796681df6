import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import type { NetworkDashboard, NetworkPerson } from '#/member/networkFormat';

const day = 86_400_000;
const recentFor = 30 * day;
/** The circuit's clock may be ahead of the phone's. */
const ahead = day;

/** Who joined in the last thirty days, newest first, and who has yet to begin or has stopped. */
export function networkGrowth({ matrix, personal }: NetworkDashboard, now = Date.now()) {
  const people = new Map<string, NetworkPerson>();
  for (const person of [...matrix, ...personal]) {
    if (!people.has(person.id)) people.set(person.id, person);
  }
  const everybody = [...people.values()];
  return {
    recent: everybody
      .map((person) => ({ person, joined: Date.parse(person.joinedAt ?? '') }))
      .filter(({ joined }) => joined >= now - recentFor && joined <= now + ahead)
      .sort((one, other) => other.joined - one.joined)
      .map(({ person }) => person),
    toReactivate: everybody.filter(({ status }) => status === 'inactive' || status === 'pending'),
  };
}

const dayAndMonth = dateFormatter({ day: 'numeric', month: 'short', timeZone: shopTimeZone });

/** The day of an instant, or "" when there is none. */
export function when(instant: string | null | undefined): string {
  const time = Date.parse(instant ?? '');
  return Number.isNaN(time) ? '' : dayAndMonth(time);
}
