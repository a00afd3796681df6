import { ordersOf } from '#/shop/orders/orderReader';
import { quickest } from './quickest';

/** Runs on the phone's engine, which has no module system and no console of its own here. */
declare const print: (text: string) => void;
declare const reply: string;

const body = JSON.parse(reply);
const storeId = body.orders[0].storeId;
if (!ordersOf(body, storeId)) throw new Error('The reply does not pass its check.');

print(
  JSON.stringify({
    parsing: quickest(20, () => JSON.parse(reply)),
    check: quickest(20, () => ordersOf(body, storeId)),
  }),
);
