/*
 * Checks the plain functions behind the store screens, with no screen or request involved: the CSV
 * export, the search for stores to edit and the switching of functions.
 */
import { filterStores, parseAdminStores } from './editedStores';
import { sameFeatures, toggleFeature } from './pvFeatures';
import { exportIn } from './storesCsv';

test('the exported stores open in a spreadsheet without a live formula', () => {
  const store = {
    name: 'Bar "Uno"',
    active: true,
    stockPoints: '1200',
    countryCode: 'BE',
    createdOn: '2026-03-01',
  };
  // The second row starts its name with a minus and its email with an at sign, both of which a
  // spreadsheet may take for a formula. The owner is a lone minus, which must stay as it is.
  const rows = [
    store,
    { ...store, name: '-2+HYPERLINK("x")', active: false, ownerName: '-', ownerEmail: '@a' },
  ];
  // The risky texts get a leading apostrophe, inner quotes are doubled and missing fields become
  // empty quotes. The header isn't counted, so `count` is 2.
  expect(exportIn({ rows, truncated: true })).toEqual({
    csv: [
      'Nome,Ragione sociale,Paese,Stato,Stock NB,Proprietario,Email,Creato',
      '"Bar ""Uno""","",BE,Attivo,1200,"","",2026-03-01',
      `"'-2+HYPERLINK(""x"")","",BE,Bloccato,1200,"-","'@a",2026-03-01`,
    ].join('\n'),
    count: 2,
    truncated: true,
  });
});

test('stores to edit are found by name or town, whatever the accents', () => {
  // Of the five entries two survive: the others lack an id, lack a name or are null.
  const stores = parseAdminStores({
    stores: [
      { storeId: '1', name: 'Café Royal', city: 'Liège', located: true },
      { storeId: '2', name: 'Osteria', city: 7, located: 'true' },
      { storeId: '', name: 'Nessuno' },
      { storeId: '3' },
      null,
    ],
  });
  const found = (query: string, unlocatedOnly?: boolean) =>
    filterStores(stores, query, unlocatedOnly).map(({ storeId }) => storeId);
  // ' CAFE ' finds Café Royal without its spaces, capitals or accent, and 'liege' finds it by
  // town. An empty search finds both; limited to stores without a place it leaves the second,
  // whose 'true' is text.
  expect([found(' CAFE '), found('liege'), found(''), found('', true)]).toEqual([
    ['1'],
    ['1'],
    ['1', '2'],
    ['2'],
  ]);
  expect(parseAdminStores({ stores: 'x' })).toEqual([]);
});

test('a function of a store is switched in the order of the catalogue', () => {
  // 'old' isn't in the catalogue and drops out, while 'menu' lands between the other two.
  expect(toggleFeature(['stories', 'orders', 'old'], 'menu')).toEqual(['orders', 'menu', 'stories']);
  expect(toggleFeature(['stories', 'orders'], 'orders')).toEqual(['stories']);
  expect(sameFeatures(['menu', 'orders'], ['orders', 'menu'])).toBe(true);
  expect(sameFeatures(['menu'], ['menu', 'orders'])).toBe(false);
});
