import { changed, mutations } from '#dev/testing/mutations';
import { storePlaces } from './storePlaces';

const place = {
  id: 'S1',
  name: 'Forno',
  latitude: 50.6,
  longitude: 5.6,
  imageUrl: 'https://zefo.test/1.jpg',
};

test.each([
  [null, true],
  [[], true],
  [[{ ...place, imageUrl: null }], true],
  [changed([place], { '0.latitude': 90.1 }), false],
  [changed([place], { '0.longitude': Number.NaN }), false],
  [changed([place], { '0.imageUrl': 'http://zefo.test/1.jpg' }), false],
  [Array(201).fill(place), false],
])('places %#', (places, isAccepted) => {
  expect(storePlaces(places)).toBe(isAccepted);
});

test('never throws on a broken list', () => {
  for (const reply of mutations([place, place])) storePlaces(reply);
});
