/*
 * Checks network replies through validateData, and the joining of their pages through
 * mergeNetworkPage. The base network agrees with itself: the tree, the counts by level, the child
 * counts and the commission sums all match. A case can therefore break one rule while the others
 * hold, and `below` adds persons together with the counts they need. The last group holds one
 * network and joins further pages to it.
 */
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { validateData } from './memberViews';
import { mergeNetworkPage, type ReadyNetwork } from './networkFormat';

/**
 * The number fills the last group, so uuid(7) ends in 000000000007. The letters before it make a
 * change of case matter.
 */
const uuid = (number: number) => `5a1c0d3e-7b42-4f19-8e60-${String(number).padStart(12, '0')}`;
const me = uuid(0);

function entry(number: number, parent: number, level: number, slot: number | null) {
  const status = 'active' as const;
  return { id: uuid(number), name: `Persona ${number}`, status, parentId: uuid(parent), level, slot };
}

function commission(number: number, points = '10') {
  return { id: uuid(number), points, level: 0, orderId: null, createdAt: '2024-03-01T10:00:00Z' };
}

/** Two persons below the member, one below the second of them, listed before that one. */
function network(): ReadyNetwork {
  // The place in the tree is split off, because the personal list gets only the id, name and
  // status from here.
  const { parentId, level, slot, ...person } = entry(1, 0, 1, 1);
  // The figures depend on each other: two persons on level 1 and one on level 2 give [2, 1, 0, 0,
  // 0], and five levels of 1 with 1 administrative and 1 unassigned give the commission of 7.
  // Whoever changes one must change its counterpart.
  return {
    state: 'ready',
    memberId: me,
    name: 'Giulia Ferrari',
    career: {
      level: 'Leader',
      directPurchased: 2,
      networkPurchased: 3,
      next: { level: 'Manager', missingDirect: 1, missingNetwork: 4 },
    },
    personalTotal: '60',
    earnings: {
      cashback: '5',
      commission: '7',
      monthlyCashback: '0',
      monthlyCommission: '0',
      commissionByLevel: { levels: ['1', '1', '1', '1', '1'], administrative: '1', unassigned: '1' },
    },
    commissions: { items: [commission(70)], nextCursor: null },
    matrix: [
      entry(3, 2, 2, 4),
      { ...entry(1, 0, 1, 1), childCount: 0 },
      { ...entry(2, 0, 1, 2), childCount: 1 },
    ],
    levels: [2, 1, 0, 0, 0],
    personal: [{ ...person, qualification: 'Ambassador', avatarUrl: 'https://photos.zefo.test/1.jpg' }],
    nextCursor: uuid(1),
    inviteCode: 'ABCDEFGHJKLMNPQRSTUVWX23',
    childCount: 2,
  };
}

/**
 * The levels stay a list of five zeros; the other figures are null and the lists empty.
 */
const absent = () => ({
  state: 'not_provisioned',
  memberId: null,
  name: null,
  career: null,
  personalTotal: null,
  earnings: null,
  commissions: { items: [] as unknown[], nextCursor: null },
  matrix: [],
  levels: [0, 0, 0, 0, 0],
  personal: [],
  nextCursor: null,
});

function isAccepted(reply: unknown): boolean {
  // Any error counts as a refusal here; which error it is gets checked in a test of its own.
  try {
    return validateData('network-dashboard', reply) === reply;
  } catch {
    return false;
  }
}

/** Persons below the first one, in these slots, and the counts to match. */
function below(...slots: (number | null)[]) {
  const added = slots.map((slot, i) => entry(20 + i, 1, 2, slot));
  // The names follow the order of the matrix, in which person 3 comes first. The added persons
  // start at index 3, where the case of a person twice finds them.
  const [child, first, second] = network().matrix;
  return {
    matrix: [child, { ...first, childCount: slots.length }, second, ...added],
    levels: [2, 1 + slots.length, 0, 0, 0],
  };
}

// Where one change would break several rules, the others are put right, so that only the named one
// can refuse. The six persons have no slots to clash and their parent tells no child count, and
// the level that skips one comes with counts that match it. Two persons may both lack a slot, but
// not share one.
test.each<[string, boolean, Record<string, unknown>]>([
  ['with a child listed before its parent', true, {}],
  ['five below one person', true, below(1, 2, 3, 4, 5)],
  [
    'six below one person',
    false,
    { ...below(null, null, null, null, null, null), 'matrix.1.childCount': undefined },
  ],
  ['two in one slot', false, below(3, 3)],
  ['two without a slot', true, below(null, null)],
  ['counts one off', false, { 'levels.1': 2 }],
  ['a person twice', false, { ...below(1), 'matrix.3.id': uuid(3) }],
  ['the member in their own tree', false, { 'matrix.0.id': me }],
  ['a parent from elsewhere', false, { 'matrix.0.parentId': uuid(99) }],
  ['a parent in other letter case', false, { 'matrix.0.parentId': uuid(2).toUpperCase() }],
  ['a level that skips one', false, { 'matrix.0.level': 3, levels: [2, 0, 1, 0, 0] }],
  ['the member’s child count off', false, { childCount: 3 }],
  ['a person’s child count off', false, { 'matrix.1.childCount': 1 }],
  ['commissions by level that don’t add up', false, { 'earnings.commission': '8' }],
  ['a career that ends too high', false, { 'career.level': 'Ambassador' }],
  ['a commission without its order', false, { 'commissions.items.0.orderId': undefined }],
  ['a photo with a password', false, { 'personal.0.avatarUrl': 'https://a:b@zefo.test/1.jpg' }],
  ['a photo from an unusual address', true, { 'personal.0.avatarUrl': 'https://[::1]:8443/1.jpg' }],
  ['an invite code in small letters', false, { inviteCode: 'abcdefghjklmnpqrstuvwx23' }],
])('a network, %s', (_, expected, changes) => {
  expect(isAccepted(changed(network(), changes))).toBe(expected);
});

test('the network of somebody who is no member is empty throughout', () => {
  expect(isAccepted(absent())).toBe(true);
  // One person counted on a level is enough to refuse it, although the tree is empty.
  expect(isAccepted({ ...absent(), levels: [1, 0, 0, 0, 0] })).toBe(false);
  expect(isAccepted({ ...absent(), commissions: { items: [commission(1)], nextCursor: null } })).toBe(false);
});

test('broken replies are refused with the one told error', () => {
  // The same error must come from every broken reply, whichever rule of the network it fails.
  expect(failuresOnMutations(network(), (reply) => validateData('network-dashboard', reply))).toEqual([
    'ApiError: MEMBER_API_ERROR',
  ]);
});

describe('joining pages', () => {
  const person = (number: number, name: string) => ({ id: uuid(number), name, status: 'active' as const });
  // The names differ from those in network(), so it shows which side an entry came from.
  const held = { ...network(), personal: [person(1, 'Anna'), person(2, 'Bruno')] };

  test('a later personal page updates who is shown already, and leaves the commissions', () => {
    // The page brings empty commissions with a cursor of their own, and neither may replace what
    // is held.
    const next = {
      ...network(),
      personal: [person(3, 'Carla'), person(1, 'Anna Rossi')],
      nextCursor: null,
      commissions: { items: [], nextCursor: uuid(9) },
    };
    // The third argument tells that the personal list is continued, the fourth that the
    // commissions are. Anna keeps her place under the new name, and Carla is added at the end.
    const merged = mergeNetworkPage(held, next, true, false);
    expect(merged.personal.map(({ name }) => name)).toEqual(['Anna Rossi', 'Bruno', 'Carla']);
    expect(merged).toMatchObject({ nextCursor: null, commissions: held.commissions });
  });

  test('a later page of commissions leaves the personal list', () => {
    const next = { ...network(), commissions: { items: [commission(71, '20')], nextCursor: uuid(71) } };
    const merged = mergeNetworkPage(held, next, false, true);
    expect(merged.commissions).toEqual({
      items: [commission(70), commission(71, '20')],
      nextCursor: uuid(71),
    });
    // The held list itself stays, not a copy and not the page's own list.
    expect(merged.personal).toBe(held.personal);
  });

  test('another member’s network, or a first page, replaces what was held', () => {
    const other = { ...network(), memberId: uuid(500) };
    // The page claims to continue the personal list, but its member differs, so nothing held is
    // kept.
    expect(mergeNetworkPage(held, other, true, false)).toBe(other);
    const first = network();
    // With neither list continued it is a first page, even for the same member.
    expect(mergeNetworkPage(held, first, false, false)).toBe(first);
    expect(mergeNetworkPage(null, first, true, false)).toBe(first);
  });
});
