/*
 * Runs two tables against the ticket reader: single amounts through ticketAmount, whole texts
 * through ticketFields. A row of the second names just the fields that its text should give and
 * takes the others from the blank record, so a field that is read by mistake fails the row too.
 */
import { ticketAmount, ticketFields } from './ticketFields';

// Both ways of grouping thousands give 123450 cents, while 1,234 is refused: a comma with three
// digits after it fits neither the plain form nor a grouped one, which needs its decimals.
// 50.000,00 is the highest amount taken, and one cent more gives null.
test.each([
  ['12', 1200],
  [' € 18,50 ', 1850],
  ['1.234,50', 123_450],
  ['1,234.50', 123_450],
  ['1 234,50', 123_450],
  ['1 234,50 €', 123_450],
  ['50.000,00', 5_000_000],
  ['50000,01', null],
  ['12.5', null],
  ['0,00', null],
  ['1,234', null],
  ['-12,50', null],
  ['18,50 EUR', null],
  ['', null],
])('the amount %j is %s cents', (text, cents) => expect(ticketAmount(text)).toBe(cents));

const empty = { phone: '', address: '', amount: '', name: '', reference: '', email: '' };

// The last text puts 20,002 characters before the e-mail address, past the 20,000 that are split
// into lines, so it passes only while that search runs over the whole text.
test.each<[string, string, Partial<typeof empty>]>([
  ['nothing', '', {}],
  ['an amount on the next line', 'TOTALE\n€ 18,50', { amount: '18.50' }],
  ['no amount with a word after it, nor the next line then', 'Totale: 18,50 EUR\n18,50', {}],
  ['one amount that is written twice', 'Total: 12,50\r\nMerci\r\nTOTAL TTC € 12.50', { amount: '12.50' }],
  ['no amount out of two', 'Total 12,50\nTotaal 13,00', {}],
  ['no phone with a slash', 'Tél client : 04 70/12 34 56 78', {}],
  ['a customer’s phone', 'TÉLÉPHONE du client: +32 (0)400 00.00.00', { phone: '+320400000000' }],
  ['no phone that may be the store’s', 'Tel: 04 223 45 67 89\nTel. cliente 0470123456', {}],
  ['a customer before the phone', 'Cliente tel = 0470 12 34 56', { phone: '0470123456' }],
  [
    'an address over two lines',
    'Indirizzo:\nVia Nuova 5\n1000 Paese',
    { address: 'Via Nuova 5, 1000 Paese' },
  ],
  ['the town below the street', 'Adresse client: Rue A 5\n4000 Liège', { address: 'Rue A 5, 4000 Liège' }],
  ['no bare town', 'Leveradres: 1000 Paese', {}],
  ['no street without a number', 'Indirizzo: Via Roma', {}],
  ['no other label as an address', 'Indirizzo:\nTotale 12', { amount: '12.00' }],
  ['an address that only begins like a label', 'Indirizzo: Telemark 12', { address: 'Telemark 12' }],
  ['no address out of two', 'Indirizzo: Via A 1\nDelivery address: Via B 2', {}],
  ['the first name', 'Nom: Rossi\nCliente: Bianchi', { name: 'Rossi' }],
  ['a numbered order', 'Order #12', { reference: '12' }],
  ['a French order', 'Commande n° : A-12/3', { reference: 'A-12/3' }],
  ['no number with a blank', 'Receipt: AB 12', {}],
  ['an address far down', `${'x\n'.repeat(10_001)}Scrivi a MARIO@Example.IT`, { email: 'mario@example.it' }],
])('reads %s', (_, text, read) => expect(ticketFields(text)).toEqual({ ...empty, ...read }));
