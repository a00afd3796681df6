import type { Circuit } from '../machine/call';
import { need } from '../machine/refusal';
import type { Reading } from '../machine/viewArea';
import { administratorOf, movementsOf } from '../town/ledger';
import { type Member, memberById, memberOf, sponsorsOf } from '../town/members';
import { customerOf, type Order } from './shop/order';
import { orderBehind } from './shop/orders';
import { shopOf } from './shop/shops';
import { row } from './wallet';

/**
 * A movement with the order behind it and what that order brought. Customers see their order whole, and what
 * everybody earned by it; whoever earned by somebody else's order sees a summary, and their own part.
 */
export function movementDetail({ person, query, circuit }: Reading) {
  const member = memberOf(person, circuit);
  const movement = member && movementsOf(member, circuit).find(({ id }) => id === query.get('entryId'));
  need(movement, 'ENTRY_NOT_FOUND');
  const { orderId } = movement;
  const order = orderId ? orderBehind(orderId, circuit) : undefined;
  if (!orderId || !order) return { movement: row(movement), related: [], order: null };
  const isCustomer = order.memberId === member.id;
  const earners = isCustomer ? earnersBy(member, circuit) : [member];
  return {
    movement: row(movement),
    related: earners.flatMap((earner) => earnedBy(earner, orderId, circuit)),
    order: {
      id: orderId,
      merchantName: shopOf(circuit, order.storeId).name,
      customerName: customerOf(order, circuit).name,
      amountMinor: String(order.money.amountMinor),
      status: order.status,
      ...(isCustomer ? wholeOrder(order) : { limited: true, pointsSpent: null, cashbackPoints: null }),
    },
  };
}

/** A customer, and whoever earns by what they buy. */
function earnersBy(customer: Member, circuit: Circuit): Member[] {
  const administrator = memberById(administratorOf(circuit), circuit);
  const earners = [customer, ...sponsorsOf(customer, circuit)];
  return [...new Set(administrator ? [...earners, administrator] : earners)];
}

function earnedBy(member: Member, orderId: string, circuit: Circuit) {
  return movementsOf(member, circuit)
    .filter((movement) => movement.orderId === orderId && movement.direction === 'credit')
    .map(row);
}

function wholeOrder({ money, collection, lines }: Order) {
  const { cashback = 0, customerBonus } = collection?.receipt ?? {};
  return {
    limited: false,
    pointsSpent: String(money.pointsSpent),
    cashbackPoints: String(cashback + (customerBonus?.total ?? 0)),
    lines: lines.map(({ name, quantity, totalMinor }) => ({
      name,
      quantity,
      totalMinor: String(totalMinor),
    })),
  };
}
