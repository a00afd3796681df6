/*
 * Checks the parts of storePosition that need no request: filtering suggestions, the length of a
 * search, and reading typed coordinates.
 */
import { canSuggest, enteredPlace, parseSuggestions } from './storePosition';

const found = (label: string, latitude = 50) => ({ label, latitude, longitude: 5 });

test('of what was found, the first five that stand somewhere are offered', () => {
  // The empty label, the latitude of 91 and null are dropped before five are counted, so "6" is
  // the only sound one left out.
  const suggestions = [
    found(''),
    found('a', 91),
    null,
    ...['1', '2', '3', '4', '5', '6'].map((l) => found(l)),
  ];
  expect(parseSuggestions({ suggestions }).map(({ label }) => label)).toEqual(['1', '2', '3', '4', '5']);
  expect(parseSuggestions({})).toEqual([]);
});

test.each([
  ['  ab  ', false],
  ['abcd', true],
  ['a'.repeat(120), true],
  ['a'.repeat(121), false],
])('"%s" is looked for: %s', (text, expected) => {
  // "  ab  " has six characters but only two once trimmed.
  expect(canSuggest(text)).toBe(expected);
});

test.each([
  ['50,85', '4.35', { latitude: 50.85, longitude: 4.35 }],
  ['-90', '180', { latitude: -90, longitude: 180 }],
  ['90.5', '4', null],
  ['', '4', null],
  ['nord', '4', null],
])('%s, %s is %o', (latitude, longitude, place) => {
  expect(enteredPlace({ latitude, longitude })).toEqual(place);
});
