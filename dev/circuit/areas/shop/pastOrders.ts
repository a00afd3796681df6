import type { CartLine, CatalogItem } from '#/shop/service/pricing';
import type { DeliveryAddress } from '#/shop/service/shopOrder';
import { pick, type Random, seeded } from '../../../testing/random';
import type { Circuit } from '../../machine/call';
import type { Purchase } from '../../town/ledger';
import { type Member, memberById } from '../../town/members';
import { earningsFrom, noBonus } from './earnings';
import { newCollection, newOrder, type Order, twinId } from './order';
import { pastRun } from './orderRun';
import { priceGoods } from './pricing';
import { pointsReceipt } from './receipts';
import { type Shop, shopsOf } from './shops';

const minute = 60_000;

/** What somebody ordered in a store of the circuit's people, always the same for the same purchase. */
export function pastOrder(purchase: Purchase, circuit: Circuit): Order {
  const { id, amountMinor, pointsSpent, cashback, bonus, firstPurchaseBonus = 0 } = purchase;
  const { at, paidAt = at, atTill, takenBy, sponsors = [] } = purchase;
  const random = seeded(Number.parseInt(id.slice(0, 8), 16));
  const shop = shopsOf(circuit).find(({ merchantId }) => merchantId === purchase.merchantId) as Shop;
  const customer = memberById(purchase.buyerId, circuit) as Member;
  const grossMinor = amountMinor + pointsSpent;
  const { lines, totalMinor: goodsMinor } = atTill
    ? { lines: [], totalMinor: grossMinor }
    : cartUpTo(grossMinor, shop, random, at);
  // What no dish fits was the way to the door, and a tip.
  const rest = grossMinor - goodsMinor;
  const deliveryMinor = rest < 300 ? 0 : Math.floor(rest / 50) * 50;
  const tipMinor = rest - deliveryMinor;
  const earnings = earningsFrom(cashback, shop.policy, {
    ...noBonus,
    firstPurchasePoints: firstPurchaseBonus,
    campaignPoints: bonus - firstPurchaseBonus,
  });
  const method = random() < 0.5 ? 'cash' : 'pos';
  const order = newOrder({
    id: twinId(id),
    storeId: shop.id,
    memberId: customer.id,
    status: 'completed',
    createdAt: atTill ? paidAt : paidAt - (20 + Math.floor(random() * 25)) * minute,
    movedAt: at,
    lines,
    money: { goodsMinor, deliveryMinor, tipMinor, grossMinor, pointsSpent, amountMinor },
    address: deliveryMinor > 0 ? addressOf(customer, random) : null,
    payment: method,
    earnings,
    collection: newCollection(twinId(id), {
      id,
      state: 'completed',
      prepared: true,
      method,
      paidAt,
      takenBy,
      receipt: pointsReceipt({ collectionId: id, customer, sponsors, pointsSpent, at }, earnings, circuit),
    }),
  });
  if (order.address) order.delivery = pastRun(order, random, circuit);
  return order;
}

/** Dishes worth no more than an amount. */
function cartUpTo(amountMinor: number, shop: Shop, random: Random, at: number) {
  const priceOf = (dish: CatalogItem) => Math.round(dish.base_price * 100);
  const dishes = dishesOf(shop).filter((dish) => priceOf(dish) > 0);
  const lines: CartLine[] = [];
  for (let left = amountMinor; ; ) {
    const fitting = dishes.filter((dish) => priceOf(dish) <= left);
    if (fitting.length === 0) break;
    const dish = pick(random, fitting);
    left -= priceOf(dish);
    const same = lines.find(({ itemId }) => itemId === dish.id);
    if (same) same.quantity += 1;
    else lines.push(lineOf(dish));
  }
  return priceGoods(shop, lines, at);
}

export function dishesOf({ menu }: Shop): CatalogItem[] {
  return menu.filter(
    ({ promotion, is_available, sold_out_date }) => !promotion && is_available !== false && !sold_out_date,
  );
}

export function lineOf(dish: CatalogItem, own: Partial<CartLine> = {}): CartLine {
  const size = dish.sizes?.[0]?.label ?? null;
  return { itemId: dish.id, quantity: 1, size, added: [], removed: [], notes: '', ...own };
}

const streets = ['Rue Hors-Château 54', 'Rue de Campine 31', 'Quai Churchill 12', 'Rue Saint-Séverin 88'];

export function addressOf({ name }: Member, random: Random): DeliveryAddress {
  const phone = '+32 470 12 34 56';
  return { name, phone, street: pick(random, streets), postalCode: '4000', city: 'Liège', notes: '' };
}
