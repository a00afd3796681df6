import type { Circuit } from '../../machine/call';
import { ordersOf } from './orders';
import type { Shop } from './shops';

/** A movement of the points that a store gives away. */
export type StockMovement = { at: number; points: number };

const day = 24 * 60 * 60_000;

/** What the points of some stores come to as the circuit begins. The café's are nearly gone. */
const first: Record<string, number> = {
  'Pizzeria Vesuvio': 48_250,
  'Trattoria sulla Mosa': 21_400,
  'Caffè della Cattedrale': 40,
};

/** Oldest first. */
export function stockMovements(shop: Shop, circuit: Circuit): StockMovement[] {
  return circuit.state(`stock ${shop.id}`, () => firstMovements(shop, circuit));
}

export function stockOf(shop: Shop, circuit: Circuit): number {
  return sum(stockMovements(shop, circuit));
}

/** The points that earlier orders took, and the purchase that covered them. */
function firstMovements({ id, name }: Shop, circuit: Circuit): StockMovement[] {
  const given = ordersOf(circuit).flatMap(({ storeId, collection }) => {
    const { receipt, paidAt } = collection ?? {};
    if (storeId !== id || !receipt || !paidAt) return [];
    return [{ at: paidAt, points: receipt.merchantRecovered - receipt.merchantIssued }];
  });
  given.sort((one, other) => one.at - other.at);
  const bought = { at: (given[0]?.at ?? circuit.now()) - day, points: (first[name] ?? 60_000) - sum(given) };
  return [bought, ...given];
}

function sum(movements: StockMovement[]): number {
  return movements.reduce((total, { points }) => total + points, 0);
}
