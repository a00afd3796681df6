import { createAvatarStore } from './avatarStore';

beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());

/** A store whose photos arrive when the test says so. */
function storeWith(options: Parameters<typeof createAvatarStore>[1] = {}) {
  let time = 0;
  const asked: string[] = [];
  const answers = new Map<string, { arrive(photo: string | null): void; fail(): void }>();
  const store = createAvatarStore(
    (id) => {
      asked.push(id);
      return new Promise((arrive, reject) => answers.set(id, { arrive, fail: () => reject(new Error()) }));
    },
    { now: () => time, ...options },
  );
  const settle = () => jest.advanceTimersByTimeAsync(0);
  return {
    store,
    asked,
    pass: (ms: number) => {
      time += ms;
    },
    settle,
    async arrives(id: string, photo: string | null = `${id}.jpg`) {
      await settle();
      answers.get(id)?.arrive(photo);
      await settle();
    },
    async fails(id: string) {
      await settle();
      answers.get(id)?.fail();
      await settle();
    },
  };
}

test('one fetch serves everybody who asks, and tells the listeners once', async () => {
  const { store, asked, arrives } = storeWith();
  const listener = jest.fn();
  const stop = store.subscribe(listener);
  const both = Promise.all([store.request('a', 'a'), store.request('a', 'a')]);
  await arrives('a');
  await expect(both).resolves.toEqual(['a.jpg', 'a.jpg']);
  expect(asked).toEqual(['a']);
  expect(listener).toHaveBeenCalledTimes(1);
  stop();
  store.clear();
  expect(listener).toHaveBeenCalledTimes(1);
  expect(store.peek('a')).toBeUndefined();
});

test('four run at once, the others in the order asked', async () => {
  const { store, asked, arrives, fails, settle } = storeWith();
  for (const id of 'abcdef') void store.request(id, id);
  await settle();
  expect(asked.join('')).toBe('abcd');
  await fails('c');
  expect(asked.join('')).toBe('abcde');
  await arrives('a');
  expect(asked.join('')).toBe('abcdef');
});

test('a photo, or having none, holds for ten minutes', async () => {
  const { store, asked, arrives, pass, settle } = storeWith();
  for (const [id, photo] of [
    ['a', 'a.jpg'],
    ['b', null],
  ] as const) {
    void store.request(id, id);
    await arrives(id, photo);
  }
  pass(599_999);
  await expect(store.request('b', 'b')).resolves.toBeNull();
  expect(asked).toHaveLength(2);
  pass(1);
  void store.request('b', 'b');
  await settle();
  expect(asked).toHaveLength(3);
  expect(store.peek('a')).toBe('a.jpg');
});

test('a failure keeps the old photo on view and is not repeated for half a minute', async () => {
  const { store, asked, arrives, fails, pass, settle } = storeWith();
  void store.request('a', 'a');
  await arrives('a');
  store.invalidate();
  expect(store.peek('a')).toBe('a.jpg');
  const again = store.request('a', 'a');
  await fails('a');
  await expect(again).resolves.toBe('a.jpg');
  pass(29_999);
  await expect(store.request('a', 'a')).resolves.toBe('a.jpg');
  expect(asked).toHaveLength(2);
  pass(1);
  void store.request('a', 'a');
  await settle();
  expect(asked).toHaveLength(3);
});

test('a fetch that never ends gives up its place after 30 seconds', async () => {
  const { store, asked } = storeWith({ concurrency: 1 });
  const stuck = store.request('a', 'a');
  void store.request('b', 'b');
  await jest.advanceTimersByTimeAsync(30_000);
  await expect(stuck).resolves.toBeUndefined();
  expect(asked).toEqual(['a', 'b']);
});
