/*
 * Gives shopContext replies with missing, null or malformed parts, and expects what can't be read
 * to be dropped or emptied while the readable stores stay.
 */
import { shopContext } from './shopContext';

test('a context that lacks its lists has empty ones', () => {
  const store = { id: 'a', name: 'Vesuvio', city: 'Liège', category: 'pizzeria' };
  const context = shopContext({ actorId: 'me', stores: [store, null, { id: 'b' }], enabledStores: null });
  expect(context).toMatchObject({ actorId: 'me', stores: [store], enabledStores: [], managedStores: [] });
  expect(shopContext(null).actorId).toBe('');
  const openingHours = { monday: { closed: false, shifts: [null] } };
  expect(shopContext({ stores: [{ ...store, openingHours }] }).stores[0]?.openingHours).toBeNull();
  // A number for an address counts as not known, so this store equals the one without it.
  expect(shopContext({ stores: [{ ...store, address: 5 }] }).stores[0]).toEqual(context.stores[0]);
});
