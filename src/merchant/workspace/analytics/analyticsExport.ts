import { withoutFormulas } from '#/core/formats/csvCell';
import { escaped } from '#/core/formats/escaped';
import type { PVAnalytics } from './analytics';
import { bucketLabel, euro, pct, periodTitle, pts } from './analyticsFormat';

type Row = (string | number)[];

/** The report as a spreadsheet reads it. */
export function analyticsCsv(report: PVAnalytics): string {
  const { period, asOf, timeSeries, bucketUnit, byWeekday, bySlot, byChannel } = report;
  const splits = [
    { name: 'Giorno', rows: byWeekday },
    { name: 'Fascia', rows: bySlot },
    { name: 'Canale', rows: byChannel },
  ];
  const rows: Row[] = [
    ['Analytics punto vendita', periodTitle(period)],
    ['Aggiornato', asOf],
    [],
    ['Indicatore', 'Valore'],
    ...indicators(report),
    [],
    ['Periodo', 'Ordini', 'Incasso', 'NB erogati', 'NB recuperati'],
    ...timeSeries.map(({ bucket, orders, revenueMinor, nbDistributed, nbRecovered }) => [
      bucketLabel(bucket, bucketUnit),
      orders,
      euro(revenueMinor),
      pts(nbDistributed),
      pts(nbRecovered),
    ]),
    ...splits.flatMap(({ name, rows }) => [
      [],
      [name, 'Ordini', 'Incasso'],
      ...rows.map(({ label, orders, revenueMinor }) => [label, orders, euro(revenueMinor)]),
    ]),
    [],
    productHeadings,
    ...products(report),
    [],
    customerHeadings,
    ...customers(report),
  ];
  return rows.map((row) => row.map(cell).join(';')).join('\n');
}

function cell(value: string | number): string {
  const text = withoutFormulas(String(value));
  return /[;"\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

function indicators({ kpis, cancellationRate }: PVAnalytics): Row[] {
  return [
    ['Ordini', kpis.totalOrders],
    ['Consegnati', kpis.completedOrders],
    ['Annullati', kpis.cancelledOrders],
    ['Incasso', euro(kpis.revenueMinor)],
    ['Scontrino medio', euro(kpis.averageOrderMinor)],
    ['Nuovi clienti', kpis.newCustomers],
    ['Clienti', kpis.totalCustomers],
    ['Consegne a domicilio', kpis.completedDeliveries ?? '—'],
    ['Tasso annullamento', pct(cancellationRate)],
    ['NB erogati', pts(kpis.nbDistributed)],
    ['NB recuperati', pts(kpis.nbRecovered)],
    ['Costo netto NB', pts(kpis.nbNetCost)],
    ['Commissioni NB', pts(kpis.nbCommissions)],
    ['NB acquistati', pts(kpis.nbPurchased)],
  ];
}

const productHeadings = ['Prodotto', 'Quantità', 'Incasso'];
const customerHeadings = ['Cliente', 'Ordini', 'Speso'];

function products({ topProducts }: PVAnalytics): Row[] {
  return topProducts.map(({ name, quantity, revenueMinor }) => [name, quantity, euro(revenueMinor)]);
}

function customers({ topCustomers }: PVAnalytics): Row[] {
  return topCustomers.map(({ name, orders, spentMinor }) => [name, orders, euro(spentMinor)]);
}

const printStyle = `body{font-family:sans-serif;color:#111;margin:24px}
table{border-collapse:collapse;margin-bottom:16px;width:100%}
th,td{border:1px solid #ccc;padding:4px 8px;text-align:left}
th{background:#eee}`;

/** The report on paper. */
export function analyticsHtml(report: PVAnalytics): string {
  const course = report.timeSeries.map(({ bucket, orders, revenueMinor }) => [
    bucketLabel(bucket, report.bucketUnit),
    orders,
    euro(revenueMinor),
  ]);
  return [
    `<!doctype html><html lang="it"><head><meta charset="utf-8"><style>${printStyle}</style></head><body>`,
    `<h1>Analytics punto vendita · ${escaped(periodTitle(report.period))}</h1>`,
    table(['Indicatore', 'Valore'], indicators(report)),
    '<h2>Andamento</h2>',
    table(['Periodo', 'Ordini', 'Incasso'], course),
    '<h2>Prodotti più venduti</h2>',
    table(productHeadings, products(report)),
    '<h2>Migliori clienti</h2>',
    table(customerHeadings, customers(report)),
    '</body></html>',
  ].join('\n');
}

function table(headings: string[], rows: Row[]): string {
  const line = (cells: Row, tag: 'th' | 'td') =>
    `<tr>${cells.map((value) => `<${tag}>${escaped(value)}</${tag}>`).join('')}</tr>`;
  return `<table>${[line(headings, 'th'), ...rows.map((row) => line(row, 'td'))].join('\n')}</table>`;
}
