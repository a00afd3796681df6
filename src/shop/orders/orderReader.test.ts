/*
 * Tests the order reader against a fake shop service: which requests a load sends, which events it
 * gives and in what order, which replies it refuses, and how a newer load or invalidate silences
 * it. The helpers supply valid replies by default, so a test states just what differs. The last
 * test covers the texts for a failed reading.
 */
import { ShopRequestError } from '#/core/requests/shopRequest';
import { createShopOrderReader, type OrderLoad, orderReadMessage } from './orderReader';

const actorId = '0b0e7a52-7c1f-4f5e-9a53-1d2c3b4a5f60';
const context = { actorId, managedStores: ['a', 'b'] };
const order = { id: '1', storeId: 'a', status: 'received', lines: [], totalMinor: 100 };

/** A shop service that gives these replies, whatever it is asked first. */
function service(replies: { context?: unknown; orders?: unknown } = {}) {
  // An empty list passed as orders is kept, because ?? replaces only null and undefined.
  return jest.fn(async ({ action }: { action: string }) =>
    action === 'context' ? (replies.context ?? context) : { orders: replies.orders ?? [order] },
  );
}

function reader() {
  const heard: string[] = [];
  const listen = jest.fn((event: { phase: string; error?: unknown }) => {
    // A failure is recorded by its message instead of its phase, so the table below can compare
    // codes directly.
    heard.push(event.error ? (event.error as Error).message : event.phase);
  });
  return { ...createShopOrderReader(listen), heard, listen };
}

test('reads the queue of the first managed store, under its actor', async () => {
  const request = service();
  const { load, listen } = reader();
  await load({ request, queue: true, quiet: true });
  // The context is asked for without an actor, since its reply is what names one for the second
  // request.
  expect(request.mock.calls).toEqual([
    [{ action: 'context' }],
    [{ action: 'orders', storeId: 'a' }, actorId],
  ]);
  expect(listen.mock.calls.map(([event]) => event)).toEqual([
    { phase: 'loading', queue: true, quiet: true },
    { phase: 'ready', queue: true, target: 'a', context: expect.objectContaining(context), orders: [order] },
    { phase: 'settled', quiet: true },
  ]);
});

test('reads the member’s own orders of every store', async () => {
  // Store 'z' is not managed by this actor, yet its order is accepted: outside the queue the
  // storeId given to load is not sent either.
  const request = service({ orders: [order, { ...order, id: '2', storeId: 'z' }] });
  const { load, heard } = reader();
  await load({ request, storeId: 'a' });
  expect(request).toHaveBeenLastCalledWith({ action: 'orders' }, actorId);
  expect(heard).toEqual(['loading', 'ready', 'settled']);
});

// The number is how many requests go out. With 1 the context already rules the queue out and no
// orders are asked for; with 2 the orders came and were refused as a whole, even if just one was
// bad.
test.each<[string, string, number, Partial<OrderLoad>, object]>([
  ['no store to manage', 'SHOP_FORBIDDEN', 1, {}, { context: { actorId, managedStores: [] } }],
  ['a store of somebody else', 'SHOP_FORBIDDEN', 1, { storeId: 'z' }, {}],
  ['a store named twice', 'SERVICE_UNAVAILABLE', 1, {}, { context: { actorId, managedStores: ['a', 'a'] } }],
  ['nobody acting', 'SERVICE_UNAVAILABLE', 1, {}, { context: { actorId: 'me', managedStores: ['a'] } }],
  ['an order of another store', 'SERVICE_UNAVAILABLE', 2, {}, { orders: [{ ...order, storeId: 'b' }] }],
  ['an order twice', 'SERVICE_UNAVAILABLE', 2, {}, { orders: [order, order] }],
  ['one bad order', 'SERVICE_UNAVAILABLE', 2, {}, { orders: [order, { ...order, id: 2 }] }],
])('a queue with %s fails: %s', async (_name, code, asked, wanted, replies) => {
  const request = service(replies);
  const { load, heard } = reader();
  await load({ request, queue: true, ...wanted });
  expect(heard).toEqual(['loading', code, 'settled']);
  expect(request).toHaveBeenCalledTimes(asked);
});

test('a newer load silences the one before', async () => {
  const { load, heard } = reader();
  const first = service();
  await Promise.all([load({ request: first }), load({ request: service() })]);
  expect(heard).toEqual(['loading', 'loading', 'ready', 'settled']);
  // The first load stops after its context reply and doesn't go on to ask for orders.
  expect(first).toHaveBeenCalledTimes(1);
});

test('an invalidated load says nothing more, not even that it failed', async () => {
  const { load, invalidate, heard } = reader();
  const lost = load({ request: async () => Promise.reject(new Error('lost')) });
  // The result tells whether a load was still running: true here, false on the second call and
  // again after a load that has finished.
  expect(invalidate()).toBe(true);
  expect(invalidate()).toBe(false);
  await lost;
  expect(heard).toEqual(['loading']);
  await load({ request: service() });
  expect(invalidate()).toBe(false);
});

test('a list that may be old is not a cart that may be sent', () => {
  const text = 'Aggiornamento degli ordini non confermato. Riprova a caricare la lista.';
  expect(orderReadMessage(new Error('RESULT_UNKNOWN'))).toBe(text);
  // The second argument of the error comes back as the support id at the end of the text.
  expect(orderReadMessage(new ShopRequestError('RESULT_UNKNOWN', actorId))).toBe(
    `${text} ID assistenza: ${actorId}`,
  );
  expect(orderReadMessage(new Error('SHOP_FORBIDDEN'))).toBe(
    'Questo account non è abilitato a questa operazione.',
  );
});
