import type { Circuit } from '../../../machine/call';
import { driversOf } from '../../../town/drivers';
import { runsOf } from '../../delivery/runs';
import { customerOf, euros, type Order, orderCode } from '../../shop/order';
import { openOrders, ordersOf } from '../../shop/orders';
import { reviewsOf } from '../../shop/reviews';
import { shopOf, shopsOf } from '../../shop/shops';

const minute = 60_000;
const mostSamples = 5;

type Sample = { id: string; title: string; detail?: string };

/** Orders that should have been with their customers by now. */
export function lateOrders(circuit: Circuit): Order[] {
  ordersOf(circuit);
  return openOrders(circuit).filter(
    ({ createdAt, pickupAt }) => !pickupAt && circuit.now() - createdAt > 60 * minute,
  );
}

/** What in the day's work waits for somebody to step in. */
export function health(circuit: Circuit) {
  const waitingRuns = runsOf(circuit).filter(
    ({ state, createdAt }) => state === 'pending' && circuit.now() - createdAt > 30 * minute,
  );
  const applicants = driversOf(circuit).filter(({ status }) => status === 'pending');
  const badReviews = reviewsOf(circuit).filter(({ command }) => command.rating <= 2);
  const dishes = shopsOf(circuit).flatMap(({ menu }) => menu);
  const cards = [
    card('orders', 'Ordini fermi', 'Aperti da più di un’ora', lateOrders(circuit).map(orderSample(circuit))),
    card(
      'deliveries',
      'Consegne in attesa',
      'Senza partenza da più di mezz’ora',
      waitingRuns.map(({ id, address, customerName }) => ({ id, title: address, detail: customerName })),
    ),
    card(
      'drivers',
      'Driver da approvare',
      'Candidature che aspettano il locale',
      applicants.map(({ profileId, name }) => ({ id: profileId, title: name })),
    ),
    card(
      'reviews',
      'Recensioni critiche',
      'Una o due stelle',
      badReviews.map(({ receipt, command }) => ({ id: receipt.id, title: command.comment })),
    ),
  ];
  const actionable = cards.filter(({ count }) => count > 0).length;
  return {
    allClear: actionable === 0,
    actionable,
    incomplete: false,
    updatedAt: new Date(circuit.now()).toISOString(),
    cards,
    unavailableItems: dishes.filter(({ is_available }) => is_available === false).length,
  };
}

function card(key: string, label: string, detail: string, found: Sample[]) {
  return { key, label, detail, count: found.length, samples: found.slice(0, mostSamples) };
}

const orderSample =
  (circuit: Circuit) =>
  (order: Order): Sample => ({
    id: order.id,
    title: `${shopOf(circuit, order.storeId).name} · #${orderCode(order)}`,
    detail: `${customerOf(order, circuit).name} · ${euros(order.money.amountMinor)}`,
  });
