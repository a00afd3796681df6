import { inkOn } from './inkOn';

test.each([
  ['#fbbf24', '#19202c'],
  ['#22d3ee', '#19202c'],
  ['#22c55e', '#19202c'],
  ['#f97316', 'white'],
  ['#ef4444', 'white'],
  ['#8b5cf6', 'white'],
])('signs on %s are %s', (colour, ink) => {
  expect(inkOn(colour)).toBe(ink);
});
