import { type Random, seeded } from '../../../testing/random';
import type { Circuit } from '../../machine/call';
import { type Purchase, purchasesOf } from '../../town/ledger';
import { recovered } from './points';
import type { Shop } from './shops';

/** What moved the points that a store gives away; `points` is what the stock grew by. */
export type StockMovement = {
  at: number;
  points: number;
  issued: number;
  /** What went up the network of it. */
  commissions: number;
  recovered: number;
  burned: number;
  /** Bought by the store. */
  purchased: number;
};

const hour = 60 * 60_000;
const day = 24 * hour;

/** What the points of some stores come to as the circuit begins. The café's are nearly gone. */
const first: Record<string, number> = {
  'Pizzeria Vesuvio': 48_250,
  'Trattoria sulla Mosa': 21_400,
  'Caffè della Cattedrale': 40,
};

type Stock = {
  movements: StockMovement[];
  /** How many of the town's purchases they tell of. */
  known: number;
};

/** Oldest first. They follow what the stores were paid for, whoever booked it. */
export function stockMovements(shop: Shop, circuit: Circuit): readonly StockMovement[] {
  return stockNow(shop, circuit).movements;
}

function stockNow(shop: Shop, circuit: Circuit): Stock {
  const purchases = purchasesOf(circuit);
  const stock = circuit.state(`stock ${shop.id}`, (): Stock => {
    return { movements: firstMovements(shop, circuit), known: purchases.length };
  });
  const added = purchases.slice(0, purchases.length - stock.known).reverse();
  stock.known = purchases.length;
  stock.movements.push(...salesAt(shop, added));
  return stock;
}

/** A store that opens today has sold nothing, and has no points to give. */
export function emptyStock({ id }: Shop, circuit: Circuit): void {
  const known = purchasesOf(circuit).length;
  circuit.state(`stock ${id}`, (): Stock => ({ movements: [recharge(circuit.now(), 0)], known }));
}

export function stockOf(shop: Shop, circuit: Circuit): number {
  return sum(stockMovements(shop, circuit));
}

/** Points that a store has bought. */
export function creditStock(shop: Shop, points: number, circuit: Circuit): void {
  stockNow(shop, circuit).movements.push(recharge(circuit.now(), points));
}

function recharge(at: number, points: number): StockMovement {
  return { at, points, issued: 0, commissions: 0, recovered: 0, burned: 0, purchased: points };
}

type Sold = Pick<Purchase, 'at' | 'cashback' | 'bonus' | 'pointsSpent'>;

function sale({ at, cashback, bonus, pointsSpent }: Sold): StockMovement {
  const back = recovered(pointsSpent);
  const commissions = cashback * 4;
  const issued = cashback + commissions + bonus;
  const burned = pointsSpent - back;
  return { at, points: back - issued, issued, commissions, recovered: back, burned, purchased: 0 };
}

function salesAt({ merchantId }: Shop, purchases: Purchase[]): StockMovement[] {
  return purchases.filter((purchase) => purchase.merchantId === merchantId).map(sale);
}

/** What a store sold so far, and the points that it bought in time for it. */
function firstMovements(shop: Shop, circuit: Circuit): StockMovement[] {
  const random = seeded(Number.parseInt(shop.merchantId.slice(0, 8), 16));
  const sold = salesAt(shop, purchasesOf(circuit).toReversed());
  const sales = sold.length > 0 ? sold : passingTrade(random, circuit.now());
  return withRecharges(sales, first[shop.name] ?? Math.round(900 + random() ** 2 * 60_000), circuit.now());
}

/** Customers from outside the network, in the stores that nobody of the circuit's people runs: a sum for each day. */
function passingTrade(random: Random, now: number): StockMovement[] {
  const days = random() < 0.15 ? 5 : 60 + Math.floor(random() * 300);
  const usual = 150 + random() * 900;
  return Array.from({ length: days }, (_, i) => {
    const cashback = Math.round((usual * (0.5 + random())) / 5);
    const pointsSpent = Math.round(cashback * 5 * random() * 0.5);
    return sale({ at: now - (days - i) * day, cashback, bonus: 0, pointsSpent });
  });
}

/** Goes back from what is left today: wherever the stock would have been too full, it had just been refilled. */
function withRecharges(sales: StockMovement[], left: number, now: number): StockMovement[] {
  const pack = Math.max(10_000, Math.ceil(-sum(sales) / 14 / 10_000) * 10_000);
  const movements: StockMovement[] = [];
  let stock = left;
  for (const movement of sales.toReversed()) {
    movements.push(movement);
    stock -= movement.points;
    if (stock < pack + 1_500) continue;
    movements.push(recharge(movement.at - hour, pack));
    stock -= pack;
  }
  const start = (sales[0]?.at ?? now) - day;
  return [recharge(start, stock), ...movements.reverse()];
}

function sum(movements: readonly StockMovement[]): number {
  return movements.reduce((total, { points }) => total + points, 0);
}
