type Ticket = { reference: string; customer: string; total: string };

/** What is printed on a ticket from outside. A page reads it in the QR code that the walk's camera sees. */
export function ticketOf({ reference, customer, total }: Ticket): string {
  return [
    `Ticket #${reference}`,
    `Client: ${customer}`,
    'Tél client: 0473 28 51 96',
    'Adresse de livraison:',
    'Rue Darchis 12',
    '4000 Liège',
    `TOTAL TTC € ${total}`,
  ].join('\n');
}
