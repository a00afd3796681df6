import type { NetworkDashboard, NetworkMatrixEntry } from '#/member/networkFormat';
import { firstOfEach } from './firstOfEach';
import { byId, networkTree } from './networkTree';
import { sumOf } from './points';

/** How many people stand below each one. */
const places = 5;

/** The level of the network that is filling now, where the next person lands in it, and who came last. */
export function liveLevel(dashboard: NetworkDashboard) {
  const { levels } = dashboard;
  const deepest = Math.max(1, levels.findLastIndex((count) => count > 0) + 1);
  const open = levels.slice(0, deepest).findIndex((count, i) => count < places ** (i + 1));
  const level = open < 0 ? deepest : open + 1;
  const capacity = places ** level;
  const count = levels[level - 1] ?? 0;
  const percent = Math.min(100, Math.round((count / capacity) * 100));
  return {
    level,
    capacity,
    count,
    percent,
    landing: landingPlace(dashboard),
    feed: newest(dashboard, level),
  };
}

/** The first person from the top with a place left below. Where the places aren't known, the way goes on down. */
function landingPlace(dashboard: NetworkDashboard) {
  const { memberId } = dashboard;
  if (memberId === null) return null;
  const tree = networkTree(dashboard);
  const queue = new Set([memberId]);
  for (const id of queue) {
    const person = tree.get(id);
    if (person?.childCount !== undefined && person.childCount < places) {
      return { id, name: person.name, self: id === memberId };
    }
    for (const child of person?.children ?? []) queue.add(child);
  }
  return null;
}

/** The last four to join a level, each with the one above. */
function newest({ memberId, matrix }: NetworkDashboard, level: number) {
  const names = new Map(matrix.map(({ id, name }) => [id, name]));
  return matrix
    .filter((person) => person.level === level)
    .map((person) => ({ person, joined: Date.parse(person.joinedAt ?? '') }))
    .sort(byNewest)
    .slice(0, 4)
    .map(({ person }) => ({
      ...person,
      parentName: person.parentId === memberId ? 'te' : (names.get(person.parentId) ?? null),
    }));
}

type Joined = { person: NetworkMatrixEntry; joined: number };

function byNewest(one: Joined, other: Joined): number {
  const isKnown = !Number.isNaN(one.joined);
  if (isKnown === Number.isNaN(other.joined)) return isKnown ? -1 : 1;
  return isKnown ? other.joined - one.joined : byId(one.person, other.person);
}

/** Each as text, or null where the network doesn't tell. */
export function networkPeopleStats(dashboard: NetworkDashboard) {
  const { branchCount, matrix, personalTotal, career } = dashboard;
  const { purchased, purchasedKnown } = buyers(matrix);
  return {
    total: branchCount ?? null,
    purchased: purchasedKnown ? String(purchased) : null,
    personal: personalTotal,
    personalPurchased: career ? String(career.directPurchased) : null,
    currentActive: String(matrix.filter(({ status }) => status === 'active').length),
  };
}

function buyers(people: NetworkMatrixEntry[]) {
  return {
    purchased: people.filter(({ purchased }) => purchased).length,
    purchasedKnown: people.every(({ purchased }) => purchased !== undefined),
  };
}

/** How long ago somebody joined, in one short word. */
export function networkAge(instant: string | null | undefined, now = Date.now()): string {
  const minutes = Math.max(0, Math.floor((now - Date.parse(instant ?? '')) / 60_000));
  if (Number.isNaN(minutes)) return '—';
  if (minutes < 1) return 'adesso';
  if (minutes < 60) return `${minutes} min`;
  return minutes < 1440 ? `${Math.floor(minutes / 60)} h` : `${Math.floor(minutes / 1440)} g`;
}

/**
 * What each level has brought in commissions. Unless it is `complete`, it is the sum of the receipts read so far.
 */
export function walletEarningLevels({ matrix, commissions, earnings }: NetworkDashboard) {
  const receipts = firstOfEach(commissions.items);
  const received = (level: number | null) =>
    String(sumOf(receipts.filter((item) => item.level === level).map(({ points }) => BigInt(points))));
  const known = earnings?.commissionByLevel;
  const administrative = known?.administrative ?? received(0);

  return {
    complete: known !== undefined,
    ...(BigInt(administrative) > 0n && { administrative }),
    levels: [1, 2, 3, 4, 5].map((level) => {
      const people = matrix.filter((person) => person.level === level);
      const points = known?.levels[level - 1] ?? received(level);
      return { level, people: people.length, ...buyers(people), points };
    }),
    unassigned: known?.unassigned ?? received(null),
    count: receipts.length,
    hasMore: commissions.nextCursor !== null,
  };
}
