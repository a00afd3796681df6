import type { OrderStatus } from '#/shop/service/shopOrder';
import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { hold, purchasesOf } from '../../town/ledger';
import type { Person } from '../../town/people';
import { notify } from '../notifications';
import { firstOrders } from './history';
import { customerOf, euros, isPaid, type Order, orderCode } from './order';
import { pastOrder } from './pastOrders';
import { managedShops, type Shop, shopOf } from './shops';

export function ordersOf(circuit: Circuit): Order[] {
  return circuit.state('shop orders', () => firstOrders(circuit));
}

/** Those that somebody still has to do something about; none before anybody has looked at orders. */
export function openOrders(circuit: Circuit): Order[] {
  if (!circuit.has('shop orders')) return [];
  return ordersOf(circuit).filter(({ status }) => status !== 'completed' && status !== 'cancelled');
}

/** The order that a movement of points names: one of the desks', or an older one. */
export function orderBehind(purchaseId: string, circuit: Circuit): Order | undefined {
  const known = ordersOf(circuit).find(({ collection }) => collection?.id === purchaseId);
  const purchase = purchasesOf(circuit).find(({ id }) => id === purchaseId);
  return known ?? (purchase && pastOrder(purchase, circuit));
}

/** An order that this person may see: their own, or one of a store they run. */
export function orderFor(
  person: Person,
  id: unknown,
  circuit: Circuit,
): { order: Order; runsStore: boolean } {
  const order = ordersOf(circuit).find((candidate) => candidate.id === id);
  const runsStore = managedShops(person, circuit).some((shop) => shop.id === order?.storeId);
  need(order && (runsStore || order.memberId === person.memberId), 'SHOP_FORBIDDEN');
  return { order, runsStore };
}

const stages: OrderStatus[] = ['received', 'accepted', 'preparing', 'ready', 'completed'];

/** Moves an order one stage on, or ends it, as whoever asks for it may. */
export function transition(person: Person, id: unknown, status: OrderStatus, circuit: Circuit): Order {
  const { order, runsStore } = orderFor(person, id, circuit);
  if (status === 'cancelled') {
    need(order.payment !== 'online', 'ONLINE_CANCEL_REQUIRED');
    cancel(order, runsStore ? person : null, circuit);
    return order;
  }
  need(runsStore, 'SHOP_FORBIDDEN');
  need(order.status !== 'cancelled', 'ORDER_CANCELLED');
  need(stages.indexOf(status) === stages.indexOf(order.status) + 1, 'STATE_CONFLICT');
  if (status === 'completed') {
    need(!order.address || order.delivery?.state === 'delivered', 'DELIVERY_NOT_COMPLETED');
    need(order.payment !== 'online' || isPaid(order), 'ONLINE_PROVIDER_REQUIRED');
  }
  move(order, status, circuit);
  return order;
}

/** Ends an order that nobody has paid, for the store or for its customer, who can only until the store takes it up. */
export function cancel(order: Order, forStore: Person | null, circuit: Circuit): void {
  need(order.status !== 'cancelled' && order.status !== 'completed', 'STATE_CONFLICT');
  need(!order.delivery, 'DELIVERY_ALREADY_SENT');
  need(!isPaid(order), 'ORDER_STATE_CONFLICT');
  need(forStore || order.status === 'received', 'STATE_CONFLICT');
  need(forStore || !order.collection?.prepared, 'PAYMENT_PREPARED');
  hold(customerOf(order, circuit), -order.money.pointsSpent, circuit);
  if (order.collection) order.collection.state = 'cancelled';
  order.calledOffBy = forStore?.userId ?? null;
  if (forStore) return move(order, 'cancelled', circuit);
  Object.assign(order, { status: 'cancelled', movedAt: circuit.now() });
  tellStore(order, 'Ordine annullato dal cliente', circuit);
}

const news: Partial<Record<OrderStatus, string>> = {
  accepted: 'Ordine confermato',
  preparing: 'Il tuo ordine è in preparazione',
  ready: 'Il tuo ordine è pronto',
  completed: 'Buon appetito!',
  cancelled: 'Ordine annullato dal negozio',
};

export function move(order: Order, status: OrderStatus, circuit: Circuit, at = circuit.now()): void {
  const takenOnAt = order.takenOnAt ?? (order.status === 'received' ? at : order.movedAt);
  Object.assign(order, { status, movedAt: at, takenOnAt });
  tellCustomer(order, news[status] ?? 'Il tuo ordine è cambiato', circuit);
}

export function tellCustomer(order: Order, title: string, circuit: Circuit): void {
  const person = circuit.people.find(({ memberId }) => memberId === order.memberId);
  const { name } = shopOf(circuit, order.storeId);
  const message = `${name} · #${orderCode(order)}`;
  if (person) {
    notify(circuit, person, {
      type: 'order_status',
      title,
      message,
      link: 'MyOrders',
      payload: about(order),
    });
  }
}

/** Reaches whoever runs the store: the desk is theirs alone. */
export function tellStore(order: Order, title: string, circuit: Circuit): void {
  const shop = shopOf(circuit, order.storeId);
  const count = order.lines.reduce((total, { quantity }) => total + quantity, 0);
  const message = `${count} ${count === 1 ? 'articolo' : 'articoli'} · ${euros(order.money.amountMinor)}`;
  for (const person of circuit.people) {
    if (!managedShops(person, circuit).includes(shop)) continue;
    notify(circuit, person, {
      // Only by this the app opens the store's desk.
      type: 'new_order',
      title,
      message,
      payload: { ...about(order), merchantId: shop.merchantId },
    });
  }
}

const about = ({ id, storeId }: Order) => ({ orderId: id, storeId });

/** The orders that hold a pickup time. */
export function bookedAt(shop: Shop, circuit: Circuit): (at: string) => number {
  const orders = ordersOf(circuit);
  return (at) =>
    orders.filter(({ storeId, pickupAt, status }) => {
      return storeId === shop.id && pickupAt === at && status !== 'cancelled';
    }).length;
}
