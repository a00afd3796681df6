/*
 * Checks what `reviewObstacle` says of carts that can't be reviewed yet, and that points can't
 * bring a total below zero. The panel states are cast from the few fields these paths read.
 */
import { money } from '#/core/formats/money';
import { type CartDraft, emptyCart } from '../cart/cartDraft';
import type { PanelState } from '../panel/panel';
import { emptyChoice } from '../service/delivery';
import type { PricedCart } from '../service/pricing';
import { referenceStores } from '../service/reference/stores';
import { reviewObstacle } from './obstacles';
import { sumsOf, totalOf } from './sums';

const storeId = referenceStores[0]?.id ?? '';
/**
 * The 500 here is what the delivery minimums of 501 and 500 are measured against.
 */
const priced: PricedCart = { lines: [], totalMinor: 500, promotionBonusPoints: 0 };
const quote = { id: 'q', feeMinor: 350, minimumMinor: 400, expiresAt: '2030-01-01T00:00:00Z' };

const cart = (fields: Partial<CartDraft>): CartDraft => ({
  ...emptyCart,
  storeId,
  lines: [{ itemId: 'p1', quantity: 1, size: null, added: [], removed: [], notes: '' }],
  ...fields,
});
/**
 * Without a minimum the cart has no quote at all, which is a different obstacle from a quote that
 * asks too much.
 */
const brought = (minimumMinor?: number) => {
  const offer = minimumMinor === undefined ? undefined : { ...quote, minimumMinor };
  return cart({ delivery: { ...emptyChoice, fulfilment: 'delivery', quote: offer } });
};

test.each([
  ['before the store has said what it asks there', brought(), 'Verifica indirizzo e costo della consegna.'],
  [
    'below what it asks there',
    brought(501),
    `Il carrello non raggiunge il minimo per la consegna. (${money(501)})`,
  ],
  ['as it asks there', brought(500), ''],
])('a cart to be brought %s', (_case, draft, obstacle) => {
  const context = { enabledStores: [storeId] };
  // `pickup` names the same store and requires no time, so it can't be the obstacle that is found.
  const now = { cart: draft, context, restored: true, pickup: { storeId, required: false } };
  expect(reviewObstacle(now as unknown as PanelState, priced)).toBe(obstacle);
});

test('a cart whose menu could not be read is not said to be on its way', () => {
  const now = { cart: cart({}), menu: { storeId, items: [], ready: false, detail: 'RETE' }, restored: true };
  expect(reviewObstacle(now as unknown as PanelState, undefined)).toMatch(/premi “Riprova menu”/);
});

test('a cart never costs less than nothing', () => {
  // 700 points against 500 stop at 0 for a customer, while in "phone" mode the points take nothing
  // off.
  const draft = cart({ checkout: { pointsSpent: 700, tipMinor: 0 } });
  expect(totalOf(sumsOf('customer', draft, priced))).toBe(0);
  expect(totalOf(sumsOf('phone', draft, priced))).toBe(500);
});
