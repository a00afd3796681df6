import type { Circuit } from '../../machine/call';
import { createCircuit } from '../../machine/circuit';
import { join, memberById, memberOf } from '../../town/members';
import { pizzeria } from '../../town/stores';
import { charts } from '../admin/reads/charts';
import { keyFigures } from '../admin/reads/keyFigures';
import { memberView } from '../member/me';
import { settlement } from '../network/controlAccounts';
import { daySummary } from '../shop/daySummary';
import { startOnline } from '../shop/online';
import type { Method, Order } from '../shop/order';
import { transition } from '../shop/orders';
import { changePayment, paymentById } from '../shop/payments';
import { placeOrder, quote } from '../shop/placing';
import { type Shop, shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { confirmCollection, prepareCollection } from '../shop/till';
import { staffActivity } from '../staff/activity';
import { listBonuses, saveBonus } from '../till/bonuses';
import { confirmSale, createSale } from '../till/sales';
import { pvAnalytics } from './analytics';
import { applicationsOf, decide } from './applications';
import { roomOverview } from './room';

/** A town whose clock the test sets. */
function town(at: string) {
  const clock = { now: Date.parse(at) };
  const circuit = createCircuit({ now: () => clock.now });
  const by = (name: string, body: object) => ({ person: circuit.person(name), body, circuit }) as never;
  const asMarco = (body: object) => by('Marco Esposito', body);
  const [shop, , cafe] = shopsOf(circuit) as [Shop, Shop, Shop];
  return { clock, circuit, by, asMarco, shop, cafe };
}

type Town = ReturnType<typeof town>;

let keys = 0;
const newKey = () => `00000000-0000-4000-8000-${String(++keys).padStart(12, '0')}`;

function ring({ asMarco }: Town, customerMemberId: string, grossMinor: number, merchantId = pizzeria.id) {
  const sale = createSale(asMarco({ merchantId, customerMemberId, grossMinor, requestKey: newKey() }));
  const { orderId, quote } = sale;
  const confirm = () =>
    confirmSale(asMarco({ orderId, expectedAmountMinor: quote.amountMinor, currency: 'EUR' })).state;
  return { ...sale, confirm };
}

function ringUp(here: Town, customerMemberId: string, grossMinor: number) {
  const sale = ring(here, customerMemberId, grossMinor);
  sale.confirm();
  return sale;
}

/** A pizza, and what the app says of it before it is ordered. */
function cartOf({ by, shop }: Town, name: string) {
  const dish = shop.menu.find((item) => item.name === 'Margherita');
  const size = dish?.sizes?.[0]?.label ?? null;
  const lines = [{ itemId: dish?.id, quantity: 1, size, added: [], removed: [], notes: '' }];
  const cart = { storeId: shop.id, lines, checkout: { pointsSpent: 0, tipMinor: 0 } };
  return { cart, ...quote(by(name, cart)) };
}

function order(here: Town, name: string, paymentMethod: Method): Order {
  const { cart, totalMinor, earnings } = cartOf(here, name);
  const known = { catalogVersion: 'nubo-2026-10-01', requestKey: newKey(), expectedTotalMinor: totalMinor };
  const expectedCustomerPoints = earnings?.totalCustomerPoints;
  const chosen = { action: 'create', fulfilment: 'takeaway', paymentMethod, notes: '' };
  return placeOrder(here.by(name, { ...cart, ...known, ...chosen, expectedCustomerPoints }));
}

function payOnline({ id }: Order, { circuit }: Town) {
  const { url = '' } = startOnline(circuit.person('Giulia Ferrari'), id, circuit);
  const payment = paymentById(url.split('/').at(-1) as string, circuit);
  if (payment) changePayment(payment, 'paid');
}

function takeMoney({ id: orderId, money }: Order, { asMarco }: Town) {
  prepareCollection(asMarco({ orderId, pointsSpent: 0 }), 'cash');
  return confirmCollection(asMarco({ orderId, expectedAmountMinor: money.amountMinor }), 'cash');
}

/** What a store has taken today, once its desk, its analytics and the administrators agree on it. */
function takenAt({ id, name }: Shop, { circuit, by, asMarco }: Town): number {
  const figures = (storeId: string, period = 'day') =>
    pvAnalytics(by('Chiara Romano', { storeId, period })).kpis;
  const { today } = daySummary(asMarco({ storeId: id }));
  const { revenueMinor, nbDistributed } = figures(id);
  expect([revenueMinor, nbDistributed]).toEqual([Number(today.revenueMinor), Number(today.nbIssued)]);
  const volume = charts(circuit).finance.volumeByPv.find(({ label }) => label === name)?.value ?? 0;
  expect(Math.round(volume * 100)).toBe(figures(id, 'month').revenueMinor);
  const all = circuit.stores.reduce((sum, store) => sum + figures(store.id).revenueMinor, 0);
  expect(Math.round(keyFigures(circuit).today.revenue * 100)).toBe(all);
  return revenueMinor;
}

const joined = (circuit: Circuit, sponsor = 'Giulia Ferrari') =>
  join(circuit, 'Nora Weber', memberOf(circuit.person(sponsor), circuit));

test('money counts once, on the day on which it came, whoever reads it', () => {
  const here = town('2027-03-06T17:00:00Z');
  const { clock, circuit, shop, cafe } = here;
  const start = new Date(clock.now).toISOString();
  const marco = circuit.person('Marco Esposito');
  const before = takenAt(shop, here);
  const online = order(here, 'Giulia Ferrari', 'online');
  const atTheDesk = order(here, 'Luca Moretti', 'cash');
  transition(marco, order(here, 'Emma Dubois', 'cash').id, 'cancelled', circuit);
  expect(takenAt(shop, here)).toBe(before);
  payOnline(online, here);
  expect(takenAt(shop, here)).toBe(before + online.money.amountMinor);

  clock.now += 20 * 60 * 60_000;
  for (const status of ['accepted', 'preparing', 'ready', 'completed'] as const) {
    transition(marco, online.id, status, circuit);
  }
  expect(takenAt(shop, here)).toBe(0);
  expect(takeMoney(atTheDesk, here).cashbackPoints).toBe(atTheDesk.earnings?.totalCustomerPoints);
  expect(takenAt(shop, here)).toBe(atTheDesk.money.amountMinor);

  // The points of the café suffice for one of two sales.
  const sales = [150, 150].map((amount) => ring(here, online.memberId, amount, cafe.merchantId));
  expect(sales.map(({ confirm }) => confirm())).toEqual(['completed', 'paid_pending']);
  expect(takenAt(cafe, here)).toBe(300);

  const done = staffActivity(pizzeria, circuit).filter(({ created_at }) => created_at >= start);
  expect(done.map(({ employee_name, action_type }) => [employee_name, action_type])).toEqual([
    ['Marco Esposito', 'cash_confirmed'],
    ['Marco Esposito', 'cash_order_cancelled'],
  ]);
});

test('whoever buys something is active from then on, and earns nothing by what was bought before', () => {
  const here = town('2027-03-06T18:00:00Z');
  const { circuit } = here;
  const newcomer = joined(circuit, 'Emma Dubois');
  expect(newcomer).toMatchObject({ status: 'pending', purchased: false });
  const { orderId } = ringUp(here, newcomer.id, 1_000);
  expect(memberById(newcomer.id, circuit)).toMatchObject({ status: 'active', purchased: true });
  const emma = circuit.person('Emma Dubois');
  ringUp(here, emma.memberId as string, 1_000);
  expect(memberView(emma, circuit).home?.activity).toMatchObject({
    active: true,
    purchasedOn: '2027-03-06',
    daysLeft: 270,
  });
  const { allocations } = settlement(new URLSearchParams({ orderId }), circuit);
  expect(allocations[0]).toMatchObject({ destination: 'admin_pool', reason: 'inactive_parent' });
});

test.each([
  ['on Tuesday at 00:20', '2027-03-01T23:20:00Z', 2],
  ['on Thursday at 00:20', '2027-03-03T23:20:00Z', 1],
])('a bonus of Tuesdays and Wednesdays, at the till and in the app, %s', (_, at, multiplier) => {
  const here = town(at);
  const { totalMinor, earnings } = cartOf(here, 'Emma Dubois');
  const { memberId } = here.circuit.person('Emma Dubois');
  const { cashbackPoints } = ringUp(here, memberId as string, totalMinor).quote;
  expect(cashbackPoints).toBe((earnings?.cashbackPoints ?? 0) * multiplier);
  expect(earnings?.totalCustomerPoints).toBe(cashbackPoints);
});

test('a bonus for some dishes counts for those in the cart', () => {
  const here = town('2027-03-04T12:00:00Z');
  const { asMarco } = here;
  const merchantId = pizzeria.id;
  const { version: expectedVersion, campaigns } = listBonuses(asMarco({ merchantId }));
  const campaign = campaigns.find(({ bonusType }) => bonusType === 'items');
  saveBonus(asMarco({ merchantId, expectedVersion, campaign: { ...campaign, status: 'active' } }));
  expect(cartOf(here, 'Emma Dubois').earnings).toMatchObject({ cashbackPoints: 48, campaignPoints: 24 });
});

test('the bonus of a first purchase is promised once', () => {
  const here = town('2027-03-04T12:00:00Z');
  here.circuit.person('Luca Moretti').memberId = joined(here.circuit).id;
  const { earnings } = order(here, 'Luca Moretti', 'cash');
  expect(earnings).toMatchObject({ firstPurchasePoints: earnings?.cashbackPoints, firstStorePoints: 25 });
  expect(order(here, 'Luca Moretti', 'cash').earnings?.bonusPoints).toBe(0);
});

test('no sale gives away more points than the store has', () => {
  const here = town('2027-03-02T12:00:00Z');
  const { id } = joined(here.circuit);
  expect(() => {
    for (let i = 0; i < 200; i++) ringUp(here, id, 50_000);
  }).toThrow('INSUFFICIENT_STOCK');
  expect(stockOf(here.shop, here.circuit)).toBeGreaterThanOrEqual(0);
});

test('a store that was approved a minute ago has neither guests nor a week behind it', () => {
  const { circuit, by } = town('2027-03-02T12:00:00Z');
  const applicationId = applicationsOf(circuit)[0]?.id as string;
  decide({ applicationId, decision: 'approve', reason: 'Documenti in ordine' }, circuit);
  const shop = shopsOf(circuit).find(({ name }) => name === 'Le Fournil d’Emma') as Shop;
  const asEmma = by('Emma Dubois', { storeId: shop.id });
  expect(daySummary(asEmma)).toMatchObject({
    forecast: { issuedPoints: '0', daysSpanned: 1 },
    alerts: { newOrders: 0, unpaidCompleted: 0 },
  });
  expect(roomOverview(asEmma)).toMatchObject({ sessions: [], reservations: [] });
});
