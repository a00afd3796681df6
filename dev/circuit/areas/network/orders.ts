import { pick } from '../../../testing/random';
import type { Call, Circuit, Reply, Resource } from '../../machine/call';
import { controlPage } from '../../machine/previewPage';
import { need } from '../../machine/refusal';
import { branchBelow, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { customerOf, newCollection, type Order } from '../shop/order';
import { ordersOf } from '../shop/orders';
import { pastOrder } from '../shop/pastOrders';
import { earningsOf } from '../shop/rewards';
import { type Shop, shopsOf } from '../shop/shops';
import { collect } from '../shop/till';

/** Somebody so many levels below a person orders and pays: whoever stands above earns by it at once. */
export function orderBelow(circuit: Circuit, person: Person, level: number, amountMinor = 2_450): Order {
  const member = memberOf(person, circuit);
  const buyers = member ? branchBelow(member.id, circuit, level) : [];
  const active = buyers.filter((placed) => placed.level === level && placed.member.status === 'active');
  need(active.length > 0, 'NOBODY_THERE', 404);
  const [shop] = shopsOf(circuit) as [Shop];
  const { merchantId, name: merchantName } = shop;
  const id = crypto.randomUUID();
  const order = pastOrder(
    {
      id,
      number: id.slice(0, 8).toUpperCase(),
      buyerId: pick(Math.random, active).member.id,
      merchantId,
      merchantName,
      at: circuit.now(),
      amountMinor,
      pointsSpent: 0,
      cashback: 0,
      bonus: 0,
    },
    circuit,
  );
  order.earnings = earningsOf(customerOf(order, circuit), shop, amountMinor, 0, circuit, order.lines);
  order.collection = newCollection(order.id, { id });
  ordersOf(circuit).unshift(order);
  collect(order, 'pos', circuit);
  return order;
}

/** The page at /circuit/orders has a button for each level; a test may POST `{ person, level }` there. */
export const networkOrders: Resource = {
  paths: ['/circuit/orders'],
  open: true,
  answer({ method, body }: Call, circuit: Circuit): Reply {
    if (method === 'GET') return { type: 'text/html; charset=utf-8', body: page(circuit) };
    const order = orderBelow(circuit, circuit.person(body.person), Number(body.level));
    return { body: { customer: customerOf(order, circuit).name, receipt: order.collection?.receipt } };
  },
};

function page({ people }: Circuit): string {
  const members = people.filter(({ memberId }) => memberId).map(({ name }) => `<option>${name}</option>`);
  const levels = [1, 2, 3, 4, 5].map((level) => `<button value="${level}">Livello ${level}</button>`);
  return controlPage(
    'Ordini nella rete',
    'Qualcuno ordina e paga: chi sta sopra riceve subito la sua commissione.',
    `<label>Nella rete di <select name="person">${members.join('')}</select></label>${levels.join(' ')}`,
    `form.onsubmit = async (event) => {
      event.preventDefault();
      const { customer, error } = await send({ person: form.person.value, level: event.submitter.value });
      document.getElementById('outcome').textContent = error ?? customer + ' ha ordinato.';
    };`,
  );
}
