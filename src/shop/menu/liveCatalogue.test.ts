/*
 * Runs the live menu hook against a mocked `shopRequest`, so that each test decides what the
 * server answers and when. `open` renders the hook and lets the first answer arrive. After that a
 * test reads `result.current`, changes the props or calls `retry`. The cases cover a missing
 * store, an answer overtaken by a newer question, menus that break a rule, and failures followed
 * by a new try.
 */
import { act, renderHook } from '@testing-library/react-native';
import { shopRequest } from '#/core/requests/shopRequest';
import { useShopCatalog } from './liveCatalogue';

jest.mock('#/core/requests/shopRequest');

const origin = 'https://api.zefo.test';
/**
 * One function for all renders: the hook lists it in `about`, so there only the store and the
 * actor change between renders.
 */
const getToken = async () => 'token';
const item = { id: '1', punto_vendita_id: 'a', name: 'Margherita', category: 'pizza', base_price: 8.5 };
const asked = jest.mocked(shopRequest);

type Shown = { storeId?: string; actorId?: string };

async function open(initialProps: Shown) {
  const hook = renderHook(
    ({ storeId, actorId }: Shown) => useShopCatalog(origin, getToken, storeId, actorId),
    { initialProps },
  );
  // An empty async `act` lets promises that are already settled reach the state; without it the
  // tests would see the hook still busy.
  await act(async () => {});
  return hook;
}

// Takes away the calls and the prepared answers of the test before, which the count of calls below
// depends on.
beforeEach(() => asked.mockReset());

test('without a store nothing is read', async () => {
  const { result } = await open({});
  expect(result.current).toMatchObject({ items: [], ready: false, busy: false, error: false });
  expect(asked).not.toHaveBeenCalled();
});

test('reads the store’s menu again once the actor is known, and drops the first answer', async () => {
  const answers: ((reply: unknown) => void)[] = [];
  // Keeps each request open and stores its `resolve`, so the test can answer the first one after
  // the second was sent.
  asked.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const { result, rerender } = await open({ storeId: 'a' });
  rerender({ storeId: 'a', actorId: 'anna' });
  await act(async () => answers[0]?.({ items: [item] }));
  expect(result.current).toMatchObject({ items: [], ready: false, busy: true });
  await act(async () => answers[1]?.({ items: [{ ...item, name: 'Diavola' }] }));
  expect(result.current).toMatchObject({ ready: true, busy: false, items: [{ name: 'Diavola' }] });
  expect(asked.mock.calls.map((call) => call.slice(2, 4))).toEqual([
    [{ action: 'catalog', storeId: 'a' }, undefined],
    [{ action: 'catalog', storeId: 'a' }, 'anna'],
  ]);
});

test.each([
  ['an item of another store', { punto_vendita_id: 'b' }],
  ['a price in words', { base_price: '8.5' }],
  ['a blank topping', { global_toppings: ['Olive', ' '] }],
  ['toppings that are null', { global_toppings: null }],
  ['a photo without an id', { image_id: 'photo' }],
])('a menu with %s is refused whole', async (_name, change) => {
  // The first item is valid and only the second is changed, so an empty `items` shows that one bad
  // entry costs the whole menu.
  asked.mockResolvedValue({ items: [item, { ...item, ...change }] });
  const { result } = await open({ storeId: 'a' });
  expect(result.current).toMatchObject({ error: true, detail: 'INVALID_CATALOG', items: [], ready: false });
});

// The first error carries a sentence and shows as RETE; the second carries a code in capitals and
// comes through unchanged.
test('tells what failed, and tries again', async () => {
  asked.mockRejectedValueOnce(new TypeError('Network request failed'));
  const { result } = await open({ storeId: 'a' });
  expect(result.current).toMatchObject({ error: true, detail: 'RETE', busy: false });
  asked.mockRejectedValueOnce(new Error('RESULT_UNKNOWN'));
  await act(async () => result.current.retry());
  expect(result.current.detail).toBe('RESULT_UNKNOWN');
  asked.mockResolvedValueOnce({ items: [item] });
  await act(async () => result.current.retry());
  expect(result.current).toMatchObject({ ready: true, items: [item], error: false });
});
