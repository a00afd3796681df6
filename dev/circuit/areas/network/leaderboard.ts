import type { Circuit } from '../../machine/call';
import { type Reading, viewArea } from '../../machine/viewArea';
import { earnedUntil } from '../../town/ledger';
import { memberById, memberOf } from '../../town/members';
import { lastNight } from '../wallet/promotions';

const pageSize = 50;

/** Who had earned most by the last night: the first fifty, or whoever bears a name. */
export const leaderboard = viewArea('network-dashboard', {
  leaderboard: ({ person, query, circuit }: Reading) => {
    const member = memberOf(person, circuit);
    if (!member) {
      return { state: 'not_provisioned', exportedAt: null, items: [], myPosition: null, nextRank: null };
    }
    const { exportedAt, ranking } = rankingOf(circuit);
    const entries = ranking.map((entry) => ({ ...entry, self: entry.memberId === member.id }));
    const wanted = (query.get('query') ?? '').trim().toLowerCase();
    const after = Number(query.get('afterRank') ?? 0);
    const found = entries.filter(({ name, rank }) => rank > after && name.toLowerCase().includes(wanted));
    const items = found.slice(0, pageSize);
    return {
      state: 'ready',
      exportedAt,
      items,
      myPosition: entries.find(({ self }) => self) ?? null,
      nextRank: wanted && found.length > pageSize ? items.at(-1)?.rank : null,
    };
  },
});

function rankingOf(circuit: Circuit) {
  const exportedAt = lastNight(circuit.now());
  return circuit.state(`ranking ${exportedAt}`, () => {
    const earned = [...earnedUntil(Date.parse(exportedAt), circuit)].filter(([, points]) => points > 0n);
    const ranking = earned
      .sort(([, one], [, other]) => Number(other - one))
      .map(([memberId, points], place) => ({
        id: memberId,
        memberId,
        name: memberById(memberId, circuit)?.name ?? '',
        avatarUrl: null,
        points: String(points),
        rank: place + 1,
      }));
    return { exportedAt, ranking };
  });
}
