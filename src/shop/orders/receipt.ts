import { escaped } from '#/core/formats/escaped';
import { money } from '#/core/formats/money';
import type { Translate } from '#/i18n/filled';
import { Alert } from '#/platform/alert';
import { printHtml } from '#/platform/printing';
import { pickupLabel } from '../service/pickupTimes';
import type { OrderLine } from '../service/pricing';
import { orderContactNumber, type ShopOrder } from '../service/shopOrder';
import { amountOf } from './orderFacts';
import { orderCode, orderPaymentLabel } from './stages';

// The order's id is wider than a till's paper: without a break its end would be cut off.
const style = `
  body { font: 16px sans-serif; padding: 24px; color: #111; overflow-wrap: anywhere }
  h1 { font-size: 24px }
  table { width: 100%; border-collapse: collapse }
  td { padding: 12px 0; border-bottom: 1px solid #ddd }
  td:last-child { text-align: right; text-indent: 12px; white-space: nowrap }
  small { color: #555 }
`;

/** The receipt of an order as a whole HTML document. */
export function orderPrintHtml(order: ShopOrder): string {
  const { checkout } = order;
  const phone = orderContactNumber(order);
  const customer = [
    order.customerName,
    ...(phone ? [`Telefono: ${phone}`] : []),
    pickupLabel(order.pickupAt),
  ];
  const reductions = checkout && [
    `Sconto NB: −${money(checkout.pointsSpent)}`,
    `Mancia: ${money(checkout.tipMinor)}`,
  ];
  return [
    `<!doctype html><html lang="it"><meta charset="utf-8"><style>${style}</style>`,
    `<h1>${escaped(order.storeName)}</h1>`,
    `<h2>Ordine #${escaped(orderCode(order.id))}</h2>`,
    paragraph(customer),
    `<table>${order.lines.map(row).join('')}</table>`,
    paragraph([order.notes]),
    reductions ? paragraph(reductions) : '',
    `<h2>Totale ${escaped(money(amountOf(order)))}</h2>`,
    paragraph([`${order.fulfilment === 'delivery' ? 'Consegna' : 'Asporto'} · ${orderPaymentLabel(order)}`]),
    `<small>${escaped(order.id)}</small></html>`,
  ].join('\n');
}

const paragraph = (lines: unknown[]) => `<p>${lines.map(escaped).join('<br>')}</p>`;

function row({ quantity, name, size, added, removed, notes, totalMinor }: OrderLine): string {
  const title = size ? `${name} · ${size}` : name;
  const details = [
    added?.length > 0 && `+ ${added.join(', ')}`,
    removed?.length > 0 && `Senza ${removed.join(', ')}`,
    notes,
  ];
  // The quantity is the one value that stands unescaped, so it must be a number.
  return (
    `<tr><td>${Number(quantity)} × ${escaped(title)}<br>` +
    `<small>${escaped(details.filter(Boolean).join(' · '))}</small></td>` +
    `<td>${escaped(money(totalMinor))}</td></tr>`
  );
}

/** Prints the receipt. Nobody waits for it: what goes wrong is told here. */
export async function printShopOrder(order: ShopOrder, t: Translate = (text) => text): Promise<void> {
  try {
    await printHtml(orderPrintHtml(order));
  } catch {
    Alert.alert(t('Stampa'), t('La stampa non è stata completata. Puoi riprovare dallo stesso ordine.'));
  }
}
