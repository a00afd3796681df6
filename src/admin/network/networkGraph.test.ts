/*
 * Checks the tree functions on one matrix of five, built by folding `withChildren` over a map that
 * at first holds only the root. Parents have to come before their people in that fold, because
 * people of an unknown parent are dropped.
 */
import type { GenealogyNode } from './genealogy';
import { focusNodes, graphMember, graphOf, withChildren } from './networkGraph';

const member = (name: string, children = 0, qualification: string | null = 'Leader'): GenealogyNode => ({
  memberId: name,
  name,
  email: '',
  active: true,
  isAdmin: false,
  isOwner: false,
  children,
  qualification,
});

/** a above b and c; b above d, of another qualification, above e. */
const members = [
  { of: 'a', children: [member('b', 1), member('c')] },
  { of: 'b', children: [member('d', 1, 'Manager')] },
  { of: 'd', children: [member('e')] },
].reduce(
  (tree, { of, children }) => withChildren(tree, of, children),
  new Map([['a', graphMember(member('a', 2), 0)]]) as Parameters<typeof withChildren>[0],
);

const everybody = new Set(['a', 'b', 'c', 'd', 'e']);
const drawn = (shown: Partial<Parameters<typeof graphOf>[0]>) =>
  graphOf({ members, rootId: 'a', filter: 'all', open: everybody, ...shown }).positions.map(
    ({ node, x, y }) => `${node.id} ${x},${y}`,
  );

test('a branch by itself begins at the top again', () => {
  expect([...focusNodes(members, 'b').values()].map(({ id, level }) => [id, level])).toEqual([
    ['b', 0],
    ['d', 1],
    ['e', 2],
  ]);
  expect(focusNodes(members, 'nobody').size).toBe(0);
  // Only a is open, so b stands alone in the drawing although its branch holds three.
  expect(drawn({ isolatedId: 'b', open: new Set(['a']) })).toEqual(['b 80,20']);
});

test('a qualification cuts off whoever stands below another one', () => {
  // e is a Leader too, but hangs below the Manager d and goes with it; a stands midway between its
  // people, (80 + 228) / 2 = 154.
  expect(drawn({ filter: 'Leader' })).toEqual(['b 80,125', 'c 228,125', 'a 154,20']);
  // The top itself is a Leader, so not even d is left.
  expect(drawn({ filter: 'Manager' })).toEqual([]);
});

test('people of somebody who isn’t there change nothing', () => {
  expect(withChildren(members, 'nobody', [member('f')])).toBe(members);
});
