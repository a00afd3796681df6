import type { NetworkStatsReport, Period } from '#/admin/network/networkFigures';
import { addDay, weekdayOf } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { allocate } from '../../town/commissions';
import { earnedUntil, movementsSince, pointsHeld } from '../../town/ledger';
import { childrenOf, countBelow, memberById, membersOf } from '../../town/members';
import { careerOf } from '../network/dashboard';
import { shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { adminArea } from './adminArea';
import { dayAt } from './reads/days';

/** The figures of the whole network. */
export const adminNetworkStats = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  networkStats({ body: { period }, circuit }: Command<{ period: Period }>): NetworkStatsReport {
    const career = careers(circuit);
    const earned = earnedUntil(circuit.now(), circuit);
    return {
      period,
      incomplete: false,
      totals: totals(sum([...earned.values()].map(Number)), circuit),
      week: week(circuit),
      growth: growth(period, circuit),
      commissionByLevel: commissions(circuit),
      career,
      top: top(earned, circuit),
    };
  },
});

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

function careers(circuit: Circuit) {
  const counts = new Map(
    ['Cliente', 'Promotore', 'Leader', 'Manager', 'Direttore'].map((level) => [level, 0]),
  );
  for (const member of membersOf(circuit)) {
    const { level } = careerOf(member, circuit);
    counts.set(level, (counts.get(level) ?? 0) + 1);
  }
  return [...counts].map(([level, count]) => ({ level, count }));
}

function totals(earned: number, circuit: Circuit) {
  const users = membersOf(circuit).length;
  // The first purchase activates.
  const activated = membersOf(circuit).filter(({ purchased }) => purchased).length;
  const shops = shopsOf(circuit);
  return {
    coins: pointsHeld(circuit),
    pvStock: sum(shops.map((shop) => stockOf(shop, circuit))),
    earned,
    users,
    activated,
    neverActivated: users - activated,
    pv: shops.length,
  };
}

/** How many joined from one day until before another. */
function joined(from: string, until: string, circuit: Circuit): number {
  return membersOf(circuit).filter(({ joinedAt }) => {
    const day = dayAt(joinedAt);
    return day >= from && day < until;
  }).length;
}

function monday(circuit: Circuit): string {
  const today = dayAt(circuit.now());
  return addDay(today, -((weekdayOf(today) + 6) % 7));
}

function week(circuit: Circuit) {
  const start = monday(circuit);
  const thisWeek = joined(start, addDay(start, 7), circuit);
  const lastWeek = joined(addDay(start, -7), start, circuit);
  return {
    thisWeek,
    lastWeek,
    change: Math.round(((thisWeek - lastWeek) / Math.max(1, lastWeek)) * 1_000) / 10,
  };
}

/** The last eight weeks, or the last six months. */
function growth(period: Period, circuit: Circuit) {
  const starts =
    period === 'week'
      ? [-7, -6, -5, -4, -3, -2, -1, 0, 1].map((weeks) => addDay(monday(circuit), 7 * weeks))
      : [-5, -4, -3, -2, -1, 0, 1].map((months) => firstOfMonth(months, circuit));
  return starts
    .slice(0, -1)
    .map((start, place) => ({ start, count: joined(start, starts[place + 1] as string, circuit) }));
}

function firstOfMonth(months: number, circuit: Circuit): string {
  const [year, month] = dayAt(circuit.now()).split('-').map(Number) as [number, number];
  return new Date(Date.UTC(year, month - 1 + months)).toISOString().slice(0, 10);
}

function commissions(circuit: Circuit) {
  const paid = movementsSince(0, circuit).filter(({ kind }) => kind === 'commission');
  // An order of 100 points brings 5 of cashback: what the levels get of it is their share in percent.
  return allocate(5, '', []).map(({ level, points: ratePercent }) => ({
    level,
    ratePercent,
    points: sum(paid.filter((movement) => movement.level === level).map(({ points }) => Number(points))),
  }));
}

function top(earned: Map<string, bigint>, circuit: Circuit) {
  return [...earned]
    .sort(([, one], [, other]) => Number(other - one))
    .slice(0, 10)
    .map(([memberId, points]) => ({
      memberId,
      name: memberById(memberId, circuit)?.name ?? '',
      earned: Number(points),
      direct: childrenOf(memberId, circuit).length,
      network: countBelow(memberId, circuit),
    }));
}
