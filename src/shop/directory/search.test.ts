import { catalogSnapshot } from '../service/referenceCatalogue';
import {
  directoryCities,
  directoryResults,
  distanceKm,
  distanceLabel,
  percentLabel,
  sortDirectory,
  storeRewards,
} from './search';

const [vesuvio = '', sullaMosa = ''] = catalogSnapshot.stores.map(({ id }) => id);
const stores = [
  { id: vesuvio, name: 'Forno Uno', city: ' Liège', category: 'pizzeria', address: 'Rue Léopold 3' },
  { id: sullaMosa, name: 'Forno Due', city: 'LIEGE ', category: 'pizzeria' },
  { id: 'elsewhere', name: 'Gelo', city: 'Namur', category: 'gelateria', address: null },
];
const found = (query: string, category = 'all', city = 'all') =>
  directoryResults(stores, catalogSnapshot.items, query, category, city).map(({ name }) => name);

test('finds stores by their own words and by what is on their menus', () => {
  expect(found('')).toHaveLength(3);
  expect(found('  LEOPOLD ')).toEqual(['Forno Uno']);
  expect(found('namur gelat')).toEqual(['Gelo']);
  expect(found('tiramisu')).toEqual(['Forno Uno']);
  expect(found('vongole')).toEqual(['Forno Uno', 'Forno Due']);
  // One letter is no word of a menu.
  expect(found('v')).toEqual([]);
  expect(found('vongole', 'gelateria')).toEqual([]);
  expect(found('', 'Pizzeria')).toEqual([]);
  expect(found('', 'all', 'liege')).toEqual(['Forno Uno', 'Forno Due']);
});

test('lists each town once, as it was first written', () => {
  expect(directoryCities([{ city: 'Namur' }, ...stores, { city: ' ' }])).toEqual([
    { id: 'liege', label: 'Liège' },
    { id: 'namur', label: 'Namur' },
  ]);
});

test('measures and writes distances', () => {
  const liege = { latitude: 50.6333, longitude: 5.5667 };
  const brussels = { latitude: 50.8467, longitude: 4.3525 };
  expect(distanceKm(liege, brussels)).toBeCloseTo(88.7, 0);
  expect(distanceKm(liege, { latitude: 50, longitude: null })).toBeNull();
  expect([null, 0.0004, 0.9996, 1, 12.345].map(distanceLabel)).toEqual([
    '',
    '0 m',
    '1000 m',
    '1,0 km',
    '12,3 km',
  ]);
});

test('writes what a store gives back', () => {
  expect([10, 2.5, 1.25, 0.05, 2.001].map(percentLabel)).toEqual(['10%', '2,5%', '1,25%', '0,05%', '2,0%']);
  expect(storeRewards({ cashbackRateBps: 250, maxPointsPercent: null })).toEqual({
    receive: '2,5%',
    usePercent: null,
  });
  expect(storeRewards({ cashbackRateBps: -1, maxPointsPercent: 0 })).toBeNull();
});

test('puts followed stores first, then open ones, then the nearest, then by name', () => {
  const order = [
    { name: 'followed', followed: true, open: false, km: 9 },
    { name: 'near', open: true, km: 1 },
    { name: 'far', open: true, km: 3 },
    { name: 'Èra', open: true, km: null },
    { name: 'forno', open: true, km: null },
    { name: 'closed', open: false, km: 0 },
  ];
  const sorted = sortDirectory(
    [...order].reverse(),
    ({ open }) => open,
    ({ km }) => km,
    ({ followed }) => followed === true,
  );
  expect(sorted).toEqual(order);
});
