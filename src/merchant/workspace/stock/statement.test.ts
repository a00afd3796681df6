import { gaugeReading, gaugeTicks } from './gauge';
import { type PointsStatement, statementCsv, statementHtml } from './statement';
import { date, money, monthLabel, points, shiftMonth, signed } from './stockFormats';

const day = { issued: 1_200, recovered: 65, burned: 35, purchased: 5_000, decay: 0 };

const statement: PointsStatement = {
  merchant: { name: 'Caffè "Uno"' },
  month: '2025-03',
  openingBalance: 1_234_567,
  totals: { ...day, other: -20 },
  closingBalance: -12.5,
  days: [{ day: '2025-03-07', ...day }],
  recharges: [
    {
      id: 'one',
      at: '2025-03-07T10:00:00Z',
      points: '90071992547409931',
      method: 'card',
      netMinor: '90071992547409931',
      vatMinor: 105,
      totalMinor: -50,
    },
  ],
};

test('the statement as a spreadsheet reads it, to the last digit', () => {
  expect(statementCsv(statement).split('\r\n')).toEqual([
    '"Rendiconto punti";"Caffè ""Uno""";"2025-03"',
    '',
    '"Voce";"Punti"',
    '"Saldo iniziale";"1234567"',
    '"Punti acquistati";"5000"',
    '"Punti erogati ai player";"1200"',
    '"Punti recuperati (65%)";"65"',
    '"Punti bruciati (35%)";"35"',
    '"Decadimento stock";"0"',
    '"Altri movimenti";"-20"',
    '"Saldo finale";"-12.5"',
    '',
    '"Giorno";"Erogati";"Recuperati";"Bruciati";"Acquistati";"Decadimento"',
    '"2025-03-07";"1200";"65";"35";"5000";"0"',
    '',
    '"Ricariche: data";"Punti";"Metodo";"Netto EUR";"IVA EUR";"Totale EUR"',
    '"2025-03-07";"90071992547409931";"Carta";"900719925474099.31";"1.05";"-0.50"',
  ]);
});

test.each([
  ['=1+1', "'=1+1"],
  ['@SUM(A1)', "'@SUM(A1)"],
  ['-Uno', "'-Uno"],
  ['-2+3+cmd', "'-2+3+cmd"],
  ['\t=1+1', "'\t'=1+1"],
  ['Uno,=1+1', "Uno,'=1+1"],
  ['-5', '-5'],
  ['-', '-'],
])('no formula in a store’s name stays alive: %j', (name, cell) => {
  expect(statementCsv({ ...statement, merchant: { name } })).toContain(`"Rendiconto punti";"${cell}";`);
});

test('the page shows what a store is called, and runs none of it', () => {
  const html = statementHtml({ ...statement, merchant: { name: `<b>'&"` }, recharges: [] });
  expect(html).toContain('<h1>Rendiconto punti — &lt;b&gt;&#39;&amp;&quot;</h1>\n<p>marzo 2025</p>');
  expect(html).toContain('<p>Nessuna ricarica nel mese.</p>');
  expect(html).toContain('<td>07/03/2025</td><td class="figure">1.200</td>');
  expect(html).toContain('<td>Altri movimenti</td><td class="figure">−20</td>');
});

test('writes points, dates and amounts', () => {
  expect([1_234, -1_234, 2.5, -2.5, -0.4].map(points)).toEqual(['1.234', '-1.234', '3', '-2', '0']);
  expect([1_500, -1_234, 0, 0.3].map((value) => signed(value))).toEqual(['+1.500', '−1.234', '0', '+0']);
  expect([250_000, '5', -50, -150].map(money)).toEqual(['2500,00 €', '0,05 €', '-0,50 €', '-1,50 €']);
  expect(['2025-03-07', '2025-3-7', ''].map(date)).toEqual(['07/03/2025', '2025-3-7', '']);
  expect(monthLabel('2024-12')).toBe('dicembre 2024');
  expect([shiftMonth('2025-01', -1), shiftMonth('2024-12', 1), shiftMonth('2025-03', -14)]).toEqual([
    '2024-12',
    '2025-01',
    '2024-01',
  ]);
});

test.each([
  [null, 60],
  [0, 1],
  [10.5, 11],
  [200, 60],
  [-3, 1],
])('%p days light %i of 60 ticks', (days, lit) => {
  const ticks = gaugeTicks(60, 150, 150, 104, 132, days);
  expect(ticks.filter(({ active }) => active)).toHaveLength(lit);
  expect(ticks[0]).toMatchObject({ x1: 46, x2: 18, color: '#e84545' });
});

test.each([
  [true, 'depleting', 12.9, '12', 'GIORNI (PRELIMINARE)'],
  [true, 'stable', null, '—', 'STORICO INSUFFICIENTE'],
  [true, 'empty', 0, '0', 'GIORNI DI AUTONOMIA'],
  [false, 'stable', null, '∞', 'AUTONOMIA STABILE'],
  [false, 'depleting', 31.5, '31', 'GIORNI DI AUTONOMIA'],
] as const)('preliminary %s and %s read', (preliminary, mode, autonomyDays, value, unit) => {
  expect(gaugeReading({ preliminary, mode, autonomyDays })).toEqual({ value, unit });
});
