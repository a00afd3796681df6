/*
 * Checks the stages, payment texts, warnings and groupings that the order lists show. Small
 * partial orders are cast to the full type, so each case names just the fields that matter to it.
 * The history cases share one fixed moment and one list of orders set right at the edges of a day,
 * a month and a week. The store's and the customer's groupings run on that same list, which shows
 * where their periods differ.
 */
import type { ShopOrder } from '../service/shopOrder';
import { customerOrdersEmptyKind, personalOrderGroups } from './orderGroups';
import { merchantOrderGroups, needsPointsReview, orderPaymentLabel, stageFor, unpaidWarning } from './stages';

/**
 * Completed unless a case says otherwise, so cases without a status are about delivered orders.
 */
const order = (more: Partial<ShopOrder>) => ({ status: 'completed', ...more }) as ShopOrder;
const pointsReceipt = {} as ShopOrder['pointsReceipt'];

test('a delivery under way shows as such, and an unknown status as a new order', () => {
  expect(stageFor(order({ status: 'ready', deliveryState: 'in_transit' })).label).toBe('In Arrivo');
  // Every object inherits a "constructor", so a plain lookup in the stages would find a function
  // here instead of nothing.
  expect(stageFor(order({ status: 'constructor' })).label).toBe('In Attesa');
  expect(stageFor(order({ status: 'ready' })).label).toBe('Pronto');
});

test.each<[string, Partial<ShopOrder>]>([
  ['Carta al POS · incasso registrato', { cashPaidAt: 'then', collectionMethod: 'pos' }],
  ['Incasso registrato', { cashPaidAt: 'then', paymentPreference: 'online', onlineState: 'paid' }],
  ['Pagamento da verificare', { paymentPreference: 'online', onlineState: 'review' }],
  ['Pagamento online da confermare', { paymentPreference: 'online', onlineState: 'paid' }],
  ['Carta alla consegna · QR', { paymentPreference: 'pos', fulfilment: 'delivery' }],
  ['Carta al ritiro', { paymentPreference: 'pos', fulfilment: 'takeaway' }],
  ['Contanti alla cassa', { onlineState: 'paid' }],
])('payment reads "%s"', (label, fields) => {
  // The order of the checks shows in the rows: a recorded collection wins over an online state,
  // and an online state counts for nothing unless online payment was chosen.
  expect(orderPaymentLabel(order(fields))).toBe(label);
});

test('the store is warned before and after it delivers an order without its money', () => {
  const ready = order({ status: 'ready', cashState: 'pending' });
  expect(unpaidWarning(ready)).toBeNull();
  expect(unpaidWarning(ready, 'completed')).toMatch(/^Incasso non ancora registrato/);
  // No next status is given here: the order is completed already, so the text speaks of the past.
  expect(unpaidWarning(order({ cashState: 'pending' }))).toMatch(/^Consegnato, ma incasso non registrato/);
  expect(unpaidWarning(order({ cashState: 'paid' }), 'completed')).toBeNull();
  expect(unpaidWarning(order({ paymentPreference: 'online' }), 'completed')).toBeNull();
});

test('paid orders without settled points are to be looked at', () => {
  // Paid with a receipt still needs a look, and so does completed without one; only both together
  // settle the points.
  expect(needsPointsReview(order({ cashState: 'paid', pointsReceipt }))).toBe(true);
  expect(needsPointsReview(order({ cashState: 'completed' }))).toBe(true);
  expect(needsPointsReview(order({ cashState: 'completed', pointsReceipt }))).toBe(false);
  expect(needsPointsReview(order({ cashState: 'pending' }))).toBe(false);
});

/** Half past midnight on 1 April in the stores. */
const now = new Date('2026-03-31T22:30:00Z');
/**
 * Midnight in the stores is 22:00 UTC here, so 21:59 is still March and 22:00 is April. "a week
 * ago" lies exactly seven days before now, and the next one a millisecond earlier.
 */
const orders = [
  order({ id: 'unreadable', createdAt: 'yesterday' }),
  order({ id: 'a week ago', createdAt: '2026-03-24T22:30:00.000Z' }),
  order({ id: 'a week and a bit', createdAt: '2026-03-24T22:29:59.999Z' }),
  order({ id: 'in March', createdAt: '2026-03-31T21:59:00Z', cashState: 'paid' }),
  order({ id: 'in April', createdAt: '2026-03-31T22:00:00Z', status: 'cancelled' }),
  order({ id: 'new', createdAt: '2026-03-01T00:00:00Z', status: 'received' }),
  order({ id: 'strange', createdAt: '2026-03-01T00:00:00Z', status: 'paused' }),
];
const ids = (list: ShopOrder[]) => list.map(({ id }) => id);

test.each([
  ['today', ['in April']],
  ['month', ['in April']],
  ['week', ['in April', 'in March', 'a week ago']],
  ['year', ['in April', 'in March', 'a week ago', 'a week and a bit']],
  ['review', ['in March']],
  ['all', ['in April', 'in March', 'a week ago', 'a week and a bit', 'unreadable']],
] as const)('a store’s history of "%s", newest first', (period, expected) => {
  const groups = merchantOrderGroups(orders, period, now);
  // "today" and "month" agree because the day is the first of its month. The unreadable time
  // appears under "all" alone, as the oldest.
  expect(ids(groups.finished)).toEqual(expected);
  expect(ids(groups.active)).toEqual(['new', 'strange']);
  // The counts are the same in every row: the period narrows the list, not the totals. "strange"
  // is active but not new.
  expect(groups).toMatchObject({ finishedCount: 5, reviewCount: 1, newCount: 1 });
});

test('a customer sees what is in progress, and a history that rolls back from now', () => {
  const groups = (...[view, period]: ['active' | 'history', 'all' | 'week' | 'month']) =>
    personalOrderGroups(orders, view, period, now.getTime());
  expect(ids(groups('active', 'week').items)).toEqual(['new', 'strange']);
  expect(ids(groups('history', 'week').items)).toEqual(['in April', 'in March', 'a week ago']);
  // The store's "month" holds one order, the customer's four: it reaches back from now over the
  // turn of the month.
  expect(groups('history', 'month').items).toHaveLength(4);
  expect(groups('history', 'all')).toMatchObject({ activeCount: 2, historyCount: 5 });
  expect(groups('history', 'all').items).toHaveLength(5);
});

test('tells why a list is empty', () => {
  expect(customerOrdersEmptyKind('history', 0, 0)).toBe('none');
  expect(customerOrdersEmptyKind('active', 0, 3)).toBe('active');
  expect(customerOrdersEmptyKind('history', 2, 0)).toBe('period');
});
