/*
 * Stores carts as JSON text and reads them back through readCart and beginCartAnew, to pin down
 * which damage costs a cart one field and which makes all of it unreadable.
 */
import { keystore } from '#dev/testing/keystore';
import { emptyChoice } from '../service/delivery';
import { beginCartAnew, type CartDraft, emptyCart, readCart } from './cartDraft';

const key = 'zefo.shop.61';
const line = { itemId: 'p1', quantity: 1, size: null, added: [], removed: [], notes: '' };
/**
 * Holds each field that the table below damages, so one that is missing after the read was dropped
 * by it.
 */
const cart: CartDraft = {
  ...emptyCart,
  storeId: 'a1',
  lines: [line],
  delivery: { ...emptyChoice, fulfilment: 'delivery' },
  checkout: { pointsSpent: 100, tipMinor: 0 },
  pickupAt: '2027-01-01T18:00:00Z',
};

test.each([
  ['delivery', { fulfilment: 'delivery' }],
  ['delivery', { ...cart.delivery, quote: { id: 'q' } }],
  ['checkout', {}],
  ['pickupAt', 7],
] as [keyof CartDraft, unknown][])(
  'a cart loses its %s when that is %j, and nothing else',
  async (field, value) => {
    keystore.set(key, JSON.stringify({ ...cart, [field]: value }));
    const { [field]: _, ...rest } = cart;
    await expect(readCart(key)).resolves.toEqual(rest);
  },
);

test('only a cart that can’t be read is begun anew', async () => {
  keystore.set(key, JSON.stringify(cart));
  await expect(beginCartAnew(key)).resolves.toEqual(cart);
  // A lone brace makes JSON.parse throw. The last read shows that the empty cart was stored too,
  // not just returned.
  keystore.set(key, '{');
  await expect(beginCartAnew(key)).resolves.toEqual(emptyCart);
  await expect(readCart(key)).resolves.toEqual(emptyCart);
});
