import type { Circuit } from '../../machine/call';
import { createCircuit } from '../../machine/circuit';
import { join, memberById, memberOf } from '../../town/members';
import { pizzeria } from '../../town/stores';
import { keyFigures } from '../admin/reads/keyFigures';
import { memberView } from '../member/me';
import { daySummary } from '../shop/daySummary';
import { move, ordersOf } from '../shop/orders';
import { type Shop, shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { collect } from '../shop/till';
import { confirmSale, createSale } from '../till/sales';
import { pvAnalytics } from './analytics';

/** A town whose clock the test sets. */
function town(at: string) {
  const clock = { now: Date.parse(at) };
  const circuit = createCircuit({ now: () => clock.now });
  const marco = circuit.person('Marco Esposito');
  const asMarco = (body: object) => ({ person: marco, body, circuit }) as never;
  const [shop] = shopsOf(circuit) as [Shop];
  return { clock, circuit, asMarco, shop };
}

let sales = 0;

function ringUp({ circuit, asMarco }: ReturnType<typeof town>, customerMemberId: string, grossMinor: number) {
  const requestKey = `00000000-0000-4000-8000-${String(++sales).padStart(12, '0')}`;
  const { orderId, quote } = createSale(
    asMarco({ merchantId: pizzeria.id, customerMemberId, grossMinor, requestKey }),
  );
  const sold = confirmSale(asMarco({ orderId, expectedAmountMinor: quote.amountMinor, currency: 'EUR' }));
  return { ...sold, quote, isBonus: 'bonusReason' in quote, circuit };
}

const joined = (circuit: Circuit) =>
  join(circuit, 'Nora Weber', memberOf(circuit.person('Giulia Ferrari'), circuit));

test('the desk, the analytics and the administrators tell the same of a day', () => {
  const here = town('2027-03-06T18:00:00Z');
  const { clock, circuit, asMarco, shop } = here;
  const order = ordersOf(circuit).find(({ storeId, status }) => storeId === shop.id && status === 'ready');
  if (!order) throw new Error('Nothing is ready.');
  // Placed on Saturday, paid on Sunday.
  clock.now += 20 * 60 * 60_000;
  move(order, 'completed', circuit);
  collect(order, 'cash', circuit);
  ringUp(here, joined(circuit).id, 3_200);

  const { today } = daySummary(asMarco({ storeId: shop.id }));
  const { kpis } = pvAnalytics(asMarco({ storeId: shop.id, period: 'day' }));
  expect(Number(today.revenueMinor)).toBe(order.money.amountMinor + 3_200);
  expect(kpis.revenueMinor).toBe(Number(today.revenueMinor));
  expect(kpis.nbDistributed).toBe(Number(today.nbIssued));
  expect(keyFigures(circuit).today.revenue * 100).toBeGreaterThanOrEqual(kpis.revenueMinor);
});

test('whoever buys something is active from then on', () => {
  const here = town('2027-03-06T18:00:00Z');
  const newcomer = joined(here.circuit);
  expect(newcomer).toMatchObject({ status: 'pending', purchased: false });
  ringUp(here, newcomer.id, 1_000);
  expect(memberById(newcomer.id, here.circuit)).toMatchObject({ status: 'active', purchased: true });
  const emma = here.circuit.person('Emma Dubois');
  ringUp(here, emma.memberId as string, 1_000);
  expect(memberView(emma, here.circuit).home?.activity).toMatchObject({
    active: true,
    purchasedOn: '2027-03-06',
    daysLeft: 270,
  });
});

test.each([
  ['on Tuesday at 00:20', '2027-03-01T23:20:00Z', true],
  ['on Thursday at 00:20', '2027-03-03T23:20:00Z', false],
])('a bonus of Tuesdays and Wednesdays, %s', (_, at, isBonus) => {
  const here = town(at);
  expect(ringUp(here, joined(here.circuit).id, 1_000).isBonus).toBe(isBonus);
});

test('no sale gives away more points than the store has', () => {
  const here = town('2027-03-02T12:00:00Z');
  const { id } = joined(here.circuit);
  expect(() => {
    for (let i = 0; i < 200; i++) ringUp(here, id, 50_000);
  }).toThrow('INSUFFICIENT_STOCK');
  expect(stockOf(here.shop, here.circuit)).toBeGreaterThanOrEqual(0);
});
