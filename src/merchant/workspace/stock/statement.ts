import { amount, type Checked, list, maybe, maybeText, number, object, text } from '#/core/checks/check';
import { csvCell } from '#/core/formats/csvCell';
import { escaped } from '#/core/formats/escaped';
import { decimalEuros } from '#/core/formats/money';
import { date, money, monthLabel, printedPoints, signed } from './stockFormats';

/** A purchase of points that reached the stock. */
export const stockRecharge = object({
  id: text(),
  at: text(),
  points: amount,
  method: text(),
  netMinor: amount,
  vatMinor: amount,
  totalMinor: amount,
});

export type StockRecharge = Checked<typeof stockRecharge>;

const autonomyDay = object({
  day: text(),
  issued: number(),
  recovered: number(),
  burned: number(),
  purchased: number(),
  decay: number(),
});

/** What moved a store's points in one calendar month. */
export const pointsStatement = object({
  merchant: object({ name: maybeText }),
  /** "YYYY-MM" */
  month: text(),
  openingBalance: number(),
  totals: object({
    purchased: number(),
    issued: number(),
    recovered: number(),
    burned: number(),
    decay: number(),
    other: maybe(number()),
  }),
  closingBalance: number(),
  days: list(autonomyDay),
  recharges: list(stockRecharge),
});

export type PointsStatement = Checked<typeof pointsStatement>;

export const methodName = (method: string) => (method === 'card' ? 'Carta' : 'Manuale');

/** The statement as a spreadsheet reads it. */
export function statementCsv(statement: PointsStatement): string {
  const { merchant, month, openingBalance, totals, closingBalance, days, recharges } = statement;
  const rows: (string | number)[][] = [
    ['Rendiconto punti', merchant.name ?? '', month],
    [],
    ['Voce', 'Punti'],
    ['Saldo iniziale', openingBalance],
    ['Punti acquistati', totals.purchased],
    ['Punti erogati ai player', totals.issued],
    ['Punti recuperati (65%)', totals.recovered],
    ['Punti bruciati (35%)', totals.burned],
    ['Decadimento stock', totals.decay],
    ...(totals.other ? [['Altri movimenti', totals.other]] : []),
    ['Saldo finale', closingBalance],
    [],
    ['Giorno', 'Erogati', 'Recuperati', 'Bruciati', 'Acquistati', 'Decadimento'],
    ...days.map(({ day, issued, recovered, burned, purchased, decay }) => {
      return [day, issued, recovered, burned, purchased, decay];
    }),
    [],
    ['Ricariche: data', 'Punti', 'Metodo', 'Netto EUR', 'IVA EUR', 'Totale EUR'],
    ...recharges.map((recharge) => [
      recharge.at.slice(0, 10),
      recharge.points,
      methodName(recharge.method),
      ...[recharge.netMinor, recharge.vatMinor, recharge.totalMinor].map((minor) => decimalEuros(minor)),
    ]),
  ];
  return rows.map((row) => row.map(csvCell).join(';')).join('\r\n');
}

const style = `
  body { font: 14px sans-serif; margin: 24px; color: #16181d }
  h1 { font-size: 22px }
  h2 { font-size: 16px }
  table { width: 100%; border-collapse: collapse }
  th, td { padding: 6px 4px; border-bottom: 1px solid #ddd; text-align: left }
  .figure { text-align: right }
  small { display: block; margin-top: 24px; color: #6b7280; font-size: 12px }
`;

/** A table whose cells stand to the right but for the first of each row. */
function table(rows: string[][], headings?: string[]): string {
  const line = (cells: string[], tag: 'td' | 'th') =>
    `<tr>${cells.map((cell, i) => `<${tag}${i > 0 ? ' class="figure"' : ''}>${escaped(cell)}</${tag}>`).join('')}</tr>`;
  const head = headings ? line(headings, 'th') : '';
  return `<table>${head}${rows.map((row) => line(row, 'td')).join('')}</table>`;
}

/** The statement as a page to print. */
export function statementHtml(statement: PointsStatement): string {
  const { merchant, month, openingBalance, totals, closingBalance, days, recharges } = statement;
  const summary = [
    ['Saldo iniziale', printedPoints(openingBalance)],
    ['Punti acquistati', printedPoints(totals.purchased)],
    ['Punti erogati ai player', printedPoints(totals.issued)],
    ['Punti recuperati (65%)', printedPoints(totals.recovered)],
    ['Punti bruciati (35%)', printedPoints(totals.burned)],
    ['Decadimento stock', printedPoints(totals.decay)],
    ...(totals.other ? [['Altri movimenti', signed(totals.other, printedPoints)]] : []),
    ['Saldo finale', printedPoints(closingBalance)],
  ];
  const bought = recharges.map((recharge) => [
    `${date(recharge.at.slice(0, 10))} · ${methodName(recharge.method)}`,
    printedPoints(Number(recharge.points)),
    ...[recharge.netMinor, recharge.vatMinor, recharge.totalMinor].map(money),
  ]);
  const movements = days.map(({ day, issued, recovered, burned }) => [
    date(day),
    ...[issued, recovered, burned].map(printedPoints),
  ]);
  return `<!doctype html>
<html lang="it">
<head><meta charset="utf-8"><style>${style}</style></head>
<body>
<h1>Rendiconto punti — ${escaped(merchant.name)}</h1>
<p>${escaped(monthLabel(month))}</p>
<h2>Riepilogo (punti)</h2>
${table(summary)}
<h2>Ricariche (costo in euro)</h2>
${bought.length > 0 ? table(bought, ['Data', 'Punti', 'Netto', 'IVA', 'Totale']) : '<p>Nessuna ricarica nel mese.</p>'}
<h2>Movimenti per giorno</h2>
${table(movements, ['Giorno', 'Erogati', 'Recuperati', 'Bruciati'])}
<small>I punti non hanno conversione monetaria: il costo in euro riguarda solo l’acquisto di nuovi punti. Il 35% dei punti spesi dai player viene bruciato, il 65% torna al punto vendita.</small>
</body>
</html>`;
}
