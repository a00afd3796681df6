import type { NetworkDashboard, NetworkPerson, ReadyNetwork } from '#/member/networkFormat';
import type { Circuit } from '../../machine/call';
import { type Reading, viewArea } from '../../machine/viewArea';
import { type Movement, movementsOf, sum } from '../../town/ledger';
import { branchBelow, childrenOf, countBelow, invitedBy, type Member, memberOf } from '../../town/members';
import { isAdministrator } from '../../town/people';
import { isComplete } from '../../town/profiles';
import { dayOf } from '../member/me';
import { pageOf } from '../wallet/wallet';

/** The member's career, earnings and everybody below them, five levels deep. */
export const networkDashboard = viewArea('network-dashboard', { '': dashboard, presentation: dashboard });

export const network = viewArea('network', { '': counts });

const ladder = [
  { level: 'Cliente', direct: 0, network: 0 },
  { level: 'Promotore', direct: 1, network: 0 },
  { level: 'Leader', direct: 5, network: 15 },
  { level: 'Manager', direct: 5, network: 50 },
  { level: 'Direttore', direct: 5, network: 120 },
] as const;

function dashboard({ person, query, circuit }: Reading): NetworkDashboard {
  const member = memberOf(person, circuit);
  if (!member) return nobody;
  const branch = branchBelow(member.id, circuit, 5);
  const invited = invitedBy(member, circuit).toSorted((a, b) => b.joinedAt.localeCompare(a.joinedAt));
  const personal = pageOf(invited, query.get('beforeId'), 12);
  const movements = movementsOf(member, circuit);
  const commissions = pageOf(movements.filter(isCommission), query.get('commissionBeforeId'), 50);
  return {
    state: 'ready',
    memberId: member.id,
    name: member.name,
    career: careerOf(member, circuit),
    personalTotal: String(invited.length),
    earnings: earningsOf(movements, circuit),
    commissions: {
      items: commissions.items.map(({ id, points, level, orderId, createdAt }) => {
        return { id, points: String(points), level, orderId, createdAt };
      }),
      nextCursor: commissions.nextCursor,
    },
    matrix: branch.map((placed) => ({
      ...personRow(placed.member, circuit),
      parentId: placed.member.parentId as string,
      level: placed.level,
      slot: placed.member.slot,
      ...branchCounts(placed.member, circuit),
    })),
    levels: [1, 2, 3, 4, 5].map((level) => branch.filter((placed) => placed.level === level).length),
    personal: personal.items.map((invitee) => personRow(invitee, circuit)),
    nextCursor: personal.nextCursor,
    monthlyEarnings: lastMonths(circuit.now()).map((month) => ({ month, ...earnedIn(month, movements) })),
    referralCode: member.referralCode,
    inviteCode: member.inviteCode,
    roles: {
      admin: isAdministrator(person),
      owner: person.roles.some(({ kind }) => kind === 'owner'),
    },
    qualification: careerOf(member, circuit).level,
    memberStatus: member.status,
    profileComplete: isComplete(person, circuit),
    ...branchCounts(member, circuit),
  };
}

const nobody: NetworkDashboard = {
  state: 'not_provisioned',
  memberId: null,
  name: null,
  career: null,
  personalTotal: null,
  earnings: null,
  commissions: { items: [], nextCursor: null },
  matrix: [],
  levels: [0, 0, 0, 0, 0],
  personal: [],
  nextCursor: null,
};

function counts({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', matrixChildren: null, personalDirects: null };
  return {
    state: 'ready',
    matrixChildren: String(childrenOf(member.id, circuit).length),
    personalDirects: String(invitedBy(member, circuit).length),
  };
}

function personRow(member: Member, circuit: Circuit): NetworkPerson {
  const { id, name, status, purchased, joinedAt } = member;
  return { id, name, status, purchased, joinedAt, qualification: careerOf(member, circuit).level };
}

function branchCounts({ id }: Member, circuit: Circuit) {
  return { childCount: childrenOf(id, circuit).length, branchCount: String(countBelow(id, circuit)) };
}

export function careerOf(member: Member, circuit: Circuit): ReadyNetwork['career'] {
  const hasPurchased = ({ purchased }: Member) => purchased;
  const directPurchased = invitedBy(member, circuit).filter(hasPurchased).length;
  const networkPurchased = countBelow(member.id, circuit, 5, hasPurchased);
  const isReached = (step: (typeof ladder)[number]) =>
    step.direct <= directPurchased && step.network <= networkPurchased;
  const reached = ladder.findLastIndex(isReached);
  const next = ladder[reached + 1];
  return {
    level: ladder[reached]?.level ?? 'Cliente',
    directPurchased,
    networkPurchased,
    next: next
      ? {
          level: next.level,
          missingDirect: Math.max(0, next.direct - directPurchased),
          missingNetwork: Math.max(0, next.network - networkPurchased),
        }
      : null,
  };
}

function isCommission({ kind }: Movement): boolean {
  return kind === 'commission';
}

function total(movements: Movement[]): string {
  return String(sum(movements.map(({ points }) => points)));
}

function earnedIn(month: string, movements: Movement[]) {
  const booked = movements.filter(({ createdAt }) => dayOf(Date.parse(createdAt)).startsWith(month));
  return {
    cashback: total(booked.filter(({ kind }) => kind === 'cashback')),
    commission: total(booked.filter(isCommission)),
  };
}

function earningsOf(movements: Movement[], circuit: Circuit): ReadyNetwork['earnings'] {
  const commissions = movements.filter(isCommission);
  const atLevel = (level: number | null) => total(commissions.filter((movement) => movement.level === level));
  const month = earnedIn(dayOf(circuit.now()).slice(0, 7), movements);
  return {
    ...earnedIn('', movements),
    monthlyCashback: month.cashback,
    monthlyCommission: month.commission,
    commissionByLevel: {
      levels: [1, 2, 3, 4, 5].map(atLevel),
      administrative: atLevel(0),
      unassigned: atLevel(null),
    },
  };
}

/** The current month and the five before it, oldest first. */
function lastMonths(now: number): string[] {
  const [year, month] = dayOf(now).split('-').map(Number) as [number, number];
  return [5, 4, 3, 2, 1, 0].map((ago) => new Date(Date.UTC(year, month - 1 - ago)).toISOString().slice(0, 7));
}
