import {
  also,
  anything,
  anyUuid,
  type Checked,
  either,
  flag,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { calculable, nothing, pointsAmount, timestamp } from './memberFormat';

const memberStatus = oneOf('pending', 'active', 'inactive', 'suspended');
const careerLevel = oneOf('Cliente', 'Promotore', 'Leader', 'Manager', 'Direttore');
const slot = whole(1, 5);

const standing = {
  qualification: optional(
    nullable(oneOf('Cliente', 'Promotore', 'Leader', 'Manager', 'Direttore', 'Ambassador')),
  ),
  avatarUrl: maybe(also(text(2048), isHttpsUrl)),
};

const branch = {
  childCount: optional(whole(0, 5)),
  branchCount: optional(pointsAmount),
};

const person = {
  id: anyUuid,
  name: text(),
  status: memberStatus,
  purchased: optional(flag),
  joinedAt: maybe(timestamp),
  ...standing,
};

const networkPerson = object(person);
const matrixEntry = object({
  ...person,
  ...branch,
  // The check of the tree finds it among the checked ids: its own form needs no look.
  parentId: text(),
  level: slot,
  slot: nullable(slot),
});

const commission = object({
  id: anyUuid,
  points: pointsAmount,
  level: nullable(whole(0, 5)),
  orderId: nullable(anyUuid),
  createdAt: timestamp,
});

const career = object({
  level: careerLevel,
  directPurchased: whole(0),
  networkPurchased: whole(0),
  next: nullable(object({ level: careerLevel, missingDirect: whole(0), missingNetwork: whole(0) })),
});

const earnings = also(
  object({
    cashback: pointsAmount,
    commission: pointsAmount,
    monthlyCashback: pointsAmount,
    monthlyCommission: pointsAmount,
    commissionByLevel: optional(
      object({
        levels: list(pointsAmount, 5, 5),
        administrative: pointsAmount,
        unassigned: pointsAmount,
      }),
    ),
  }),
  ({ commission: total, commissionByLevel: split }) => {
    if (!split) return true;
    const parts = [...split.levels, split.administrative, split.unassigned];
    return calculable(() => parts.reduce((sum, part) => sum + BigInt(part), 0n) === BigInt(total));
  },
);

const monthEarnings = object({
  month: matching(/^\d{4}-\d\d$/),
  cashback: pointsAmount,
  commission: pointsAmount,
});

const ownFields = {
  monthlyEarnings: optional(list(monthEarnings, 6, 6)),
  referralCode: maybe(matching(/^[\w-]{1,128}$/)),
  inviteCode: maybe(matching(/^[A-Z0-9]{24}$/)),
  roles: optional(object({ admin: flag, owner: flag })),
  memberStatus: optional(memberStatus),
  profileComplete: anything,
  ...standing,
  ...branch,
};

const readyNetwork = object({
  state: oneOf('ready'),
  memberId: anyUuid,
  name: text(),
  career,
  personalTotal: pointsAmount,
  earnings,
  commissions: object({ items: list(commission, 50), nextCursor: nullable(anyUuid) }),
  matrix: list(matrixEntry, 3905),
  levels: list(whole(0), 5, 5),
  personal: list(networkPerson, 50),
  nextCursor: nullable(anyUuid),
  ...ownFields,
});

const absentNetwork = object({
  state: oneOf('not_provisioned'),
  memberId: nothing,
  name: nothing,
  career: nothing,
  personalTotal: nothing,
  earnings: nothing,
  commissions: object({ items: list(commission, 0), nextCursor: nothing }),
  matrix: list(matrixEntry, 0),
  levels: list(whole(0), 5, 5),
  personal: list(networkPerson, 0),
  nextCursor: nothing,
  ...ownFields,
});

export const networkDashboard = also(either(readyNetwork, absentNetwork), validNetworkStructure);

/** How many persons stand below the member, and how many the member invited. */
export const networkCounts = either(
  object({ state: oneOf('ready'), matrixChildren: pointsAmount, personalDirects: pointsAmount }),
  object({ state: oneOf('not_provisioned'), matrixChildren: nothing, personalDirects: nothing }),
);

export type NetworkPerson = Checked<typeof networkPerson>;
export type NetworkMatrixEntry = Checked<typeof matrixEntry>;
export type NetworkCommission = Checked<typeof commission>;
export type ReadyNetwork = Checked<typeof readyNetwork>;
export type NetworkDashboard = ReadyNetwork | Checked<typeof absentNetwork>;
export type NetworkCounts = Checked<typeof networkCounts>;

/** A person of the matrix while its tree is checked: `slots` has one bit for each place taken below. */
type Place = { depth: number; children: number; slots: number };

/**
 * Whether the matrix is one tree below the member, with at most 5 persons under each and 5 levels,
 * and the counts of the reply are those of the tree. Expects fields that have passed their checks.
 */
export function validNetworkStructure(dashboard: NetworkDashboard): boolean {
  if (dashboard.state !== 'ready') return dashboard.levels.every((count) => count === 0);
  const { memberId, matrix, levels, childCount } = dashboard;

  const member: Place = { depth: 0, children: 0, slots: 0 };
  const places = new Map([[memberId, member]]);
  for (const { id, level } of matrix) places.set(id, { depth: level, children: 0, slots: 0 });
  if (places.size !== matrix.length + 1) return false;

  const found = [0, 0, 0, 0, 0];
  for (const { parentId, level, slot } of matrix) {
    const parent = places.get(parentId);
    if (parent?.depth !== level - 1) return false;
    found[level - 1] = (found[level - 1] as number) + 1;
    parent.children += 1;
    const taken = slot === null ? 0 : 1 << slot;
    if (parent.children > 5 || parent.slots & taken) return false;
    parent.slots |= taken;
  }

  return (
    found.every((count, i) => count === levels[i]) &&
    (childCount === undefined || childCount === member.children) &&
    // Who stands below the fifth level is not part of the reply.
    matrix.every(
      (entry) =>
        entry.level === 5 ||
        entry.childCount === undefined ||
        entry.childCount === places.get(entry.id)?.children,
    )
  );
}

/** What a screen holds after reading a later page of the personal list, of the commissions, or of both. */
export function mergeNetworkPage(
  previous: NetworkDashboard | null | undefined,
  next: NetworkDashboard,
  morePersonal: boolean,
  moreCommissions: boolean,
): NetworkDashboard {
  const continues =
    (morePersonal || moreCommissions) &&
    previous?.state === 'ready' &&
    next.state === 'ready' &&
    previous.memberId === next.memberId;
  if (!continues) return next;
  return {
    ...next,
    personal: morePersonal ? unionById(previous.personal, next.personal) : previous.personal,
    nextCursor: morePersonal ? next.nextCursor : previous.nextCursor,
    commissions: moreCommissions
      ? { ...next.commissions, items: unionById(previous.commissions.items, next.commissions.items) }
      : previous.commissions,
  };
}

/** Everybody keeps the place where they first stood, with what was read last. */
function unionById<T extends { id: string }>(held: T[], added: T[]): T[] {
  return [...new Map([...held, ...added].map((entry) => [entry.id, entry])).values()];
}
