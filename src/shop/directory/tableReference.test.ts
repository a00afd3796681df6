import { tableReference } from './tableReference';

const forno = { storeId: 'S1', tableCode: '4' };

test.each([
  ['https://zefo.test/?pv=S1&table=4', forno],
  [' HTTPS://ZEFO.TEST/menu?table=4&pv_id=S1\n', forno],
  ['https://zefo.test/#/tavolo?pv=S1&table=4', forno],
  ['http://zefo.test/?pv=S1#/tavolo?table=4', forno],
  ['https://zefo.test/?pv=S%31&table=a_b-2', { storeId: 'S1', tableCode: 'a_b-2' }],
])('reads %j', (link, reference) => {
  expect(tableReference(link)).toEqual(reference);
});

test.each([
  'tavolo 4',
  'ftp://zefo.test/?pv=S1&table=4',
  'https://me@zefo.test/?pv=S1&table=4',
  'https://zefo.test/?table=4',
  'https://zefo.test/?pv=S1&pv_id=S1&table=4',
  'https://zefo.test/?pv=S1&pv=S2&table=4',
  'https://zefo.test/?pv=S1&table=4#?table=5',
  'https://zefo.test/?pv=S1&table=',
  'https://zefo.test/?pv=S1&table=4%2F5',
  'https://zefo.test/?pv=S1&table=4+5',
  `https://zefo.test/?pv=S1&table=${'4'.repeat(129)}`,
  `https://zefo.test/?pv=S1&table=4${' '.repeat(4096)}`,
])('refuses %j', (link) => {
  expect(() => tableReference(link)).toThrow();
});
