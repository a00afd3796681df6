import { setAppLanguage } from '#/core/formats/locale';
import { analyticsFrom, type PVAnalytics } from './analytics';
import { analyticsCsv, analyticsHtml } from './analyticsExport';
import { axisLabel, bars, bucketLabel, delta, deltaText, pts } from './analyticsFormat';

afterEach(() => setAppLanguage('it'));

const kpis = {
  totalOrders: 20,
  completedOrders: 18,
  cancelledOrders: 2,
  revenueMinor: 123_456,
  averageOrderMinor: 6_859,
  newCustomers: 3,
  totalCustomers: 12,
  completedDeliveries: null,
  nbDistributed: 12_345.4,
  nbRecovered: 12_645.4,
  nbNetCost: -300,
  nbCommissions: 0,
  nbPurchased: 0,
};
const reply = {
  state: 'ready',
  period: 'month',
  asOf: '2026-03-05T13:00:00.000Z',
  kpis,
  previous: { ...kpis, totalOrders: '20' },
  cancellationRate: 10,
  bucketUnit: 'day',
  timeSeries: [{ bucket: '2026-03-05', orders: 2, revenueMinor: 1_250, nbDistributed: 5, nbRecovered: 0 }],
  byWeekday: [{ label: 'Lun', orders: 2, revenueMinor: 1_250 }, { label: 'Mar' }, null],
  topProducts: [
    { name: '=1+1;"Diavola"', quantity: 2, revenueMinor: 1_250 },
    { name: '-2+3', quantity: 1, revenueMinor: 900 },
    { name: 'Menu,=1+1', quantity: 1, revenueMinor: 900 },
  ],
  topCustomers: [{ name: '<b>Anna & Co', orders: 1, spentMinor: 900 }],
};

test('a row that can’t be read hides itself, a list that is missing is empty', () => {
  const report = analyticsFrom(reply) as PVAnalytics;
  expect(report.byWeekday).toHaveLength(1);
  expect([report.bySlot, report.previous]).toEqual([[], null]);
  expect(analyticsFrom({ state: 'unavailable' })).toEqual({ state: 'unavailable' });
});

test.each([null, { ...reply, kpis: undefined }, { ...reply, asOf: 'ieri' }, { ...reply, bySlot: 'none' }])(
  'what can’t be a report is a failed reading',
  (broken) => {
    expect(() => analyticsFrom(broken)).toThrow('SERVICE_UNAVAILABLE');
  },
);

test('no name runs as a formula in a spreadsheet, or as markup on paper', () => {
  const report = analyticsFrom(reply) as PVAnalytics;
  const lines = analyticsCsv(report).split('\n');
  expect(lines.slice(0, 4)).toEqual([
    'Analytics punto vendita;Mese',
    'Aggiornato;2026-03-05T13:00:00.000Z',
    '',
    'Indicatore;Valore',
  ]);
  expect(lines).toContain('Consegne a domicilio;—');
  expect(lines).toContain("Costo netto NB;'-300");
  expect(lines.some((line) => line.startsWith('"\'=1+1;""Diavola""";2;'))).toBe(true);
  expect(lines.some((line) => line.startsWith("'-2+3;1;"))).toBe(true);
  expect(lines.some((line) => line.startsWith("Menu,'=1+1;1;"))).toBe(true);
  expect(lines.filter((line) => line === '')).toHaveLength(7);
  expect(lines.at(-1)).toMatch(/^<b>Anna & Co;1;/);
  expect(analyticsHtml(report)).toContain('<td>&lt;b&gt;Anna &amp; Co</td>');
});

test('formats follow the language, and their signs the value', () => {
  expect([null, 0, 12.34, -4.5, 0.04].map(deltaText)).toEqual(['', '= 0%', '▲ +12,3%', '▼ -4,5%', '▲ +0%']);
  expect([delta(15, 10), delta(15, 0), delta(15)]).toEqual([50, null, null]);
  expect([2.5, -2.5, -0.4, 1_234].map(pts)).toEqual(['3', '-2', '0', '1.234']);
  expect([bars([5, 10]), bars([0, 0]), bars([])]).toEqual([[0.5, 1], [0, 0], []]);
  setAppLanguage('en');
  expect(pts(12_345)).toBe('12,345');
});

test.each([
  ['2026-03-05T14:00', 'hour', '14:00', '14'],
  ['2026-03-05', 'hour', '00:00', '00'],
  ['2026-03-05', 'day', '5 mar', '5'],
  ['2026-03-01', 'month', 'mar 26', 'mar'],
] as const)('%s of the unit %s reads %s', (bucket, unit, label, short) => {
  expect([bucketLabel(bucket, unit), axisLabel(bucket, unit)]).toEqual([label, short]);
});
