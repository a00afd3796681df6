import { need } from '../../machine/refusal';
import type { Reading } from '../../machine/viewArea';
import { movementsBy, movementsOf, purchaseById } from '../../town/ledger';
import { memberOf } from '../../town/members';
import { customerOf, type Order } from '../shop/order';
import { orderBehind } from '../shop/orders';
import { shopOf } from '../shop/shops';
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
  const purchase = purchaseById(orderId, circuit);
  const order = purchase && orderBehind(purchase.id, circuit);
  if (!purchase || !order) return { movement: row(movement), related: [], order: null };
  const isCustomer = order.memberId === member.id;
  const earned = movementsBy(purchase, circuit).filter(({ direction }) => direction === 'credit');
  return {
    movement: row(movement),
    related: earned.filter(({ memberId }) => isCustomer || memberId === member.id).map(relatedRow),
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

function relatedRow({ memberId: _, ...movement }: ReturnType<typeof movementsBy>[number]) {
  return row(movement);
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
