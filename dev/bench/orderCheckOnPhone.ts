import { ordersOf } from '#/shop/orders/orderReader';

/** Runs on the phone's engine, which has no module system and no console of its own here. */
declare const print: (text: string) => void;
declare const reply: string;

function quickest(work: () => void): number {
  let best = Number.POSITIVE_INFINITY;
  for (let round = 0; round < 15; round++) {
    const start = Date.now();
    for (let i = 0; i < 20; i++) work();
    best = Math.min(best, (Date.now() - start) / 20);
  }
  return best;
}

const body = JSON.parse(reply);
const storeId = body.orders[0].storeId;
if (!ordersOf(body, storeId)) throw new Error('The reply does not pass its check.');

print(
  JSON.stringify({
    parsing: quickest(() => JSON.parse(reply)),
    check: quickest(() => ordersOf(body, storeId)),
  }),
);
