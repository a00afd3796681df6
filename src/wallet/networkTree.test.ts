import { samplePerson as person, sampleNetwork } from '#dev/testing/sampleNetwork';
import { graphLayout, networkTree, qualificationTree } from './networkTree';

const people = [
  person('b', 'me', { slot: null }),
  person('a', 'me', { slot: null }),
  person('second', 'me', { slot: 2, qualification: 'Leader' }),
  person('first', 'me', { slot: 1 }),
  person('below', 'second', { level: 2, qualification: 'Leader' }),
  person('apart', 'first', { level: 2, qualification: 'Leader' }),
  person('astray', 'me', { level: 2 }),
];
const tree = networkTree(sampleNetwork({ matrix: people, qualification: 'Leader' }));

/** The ids drawn, each with its place. */
function placesOf(expanded: string[]) {
  const { positions, ...size } = graphLayout(tree, 'me', new Set(expanded));
  return { places: positions.map(({ node, x, y, parent }) => [node.id, x, y, parent]), ...size };
}

test('people hang below their parents by their places, and nobody below someone two levels above', () => {
  expect(tree.get('me')?.children).toEqual(['first', 'second', 'a', 'b']);
  expect(tree.get('second')?.children).toEqual(['below']);
  expect(tree.has('astray')).toBe(true);
});

test('a qualification keeps what hangs together with the member through it', () => {
  expect(qualificationTree(tree, 'me', 'all')).toBe(tree);
  expect([...qualificationTree(tree, 'me', 'Leader').keys()]).toEqual(['me', 'second', 'below']);
  expect(qualificationTree(tree, 'me', 'Cliente').size).toBe(0);
});

test('each person is drawn over the middle of their own children, and after them', () => {
  expect(placesOf([])).toEqual({ places: [['me', 80, 20, null]], width: 240, height: 180 });
  expect(placesOf(['me', 'second', 'below'])).toEqual({
    places: [
      ['first', 80, 125, 'me'],
      ['below', 228, 230, 'second'],
      ['second', 228, 125, 'me'],
      ['a', 376, 125, 'me'],
      ['b', 524, 125, 'me'],
      ['me', 302, 20, null],
    ],
    width: 592,
    height: 315,
  });
  expect(graphLayout(new Map(), 'me', new Set())).toEqual({ positions: [], width: 240, height: 180 });
});
