import { AsyncLocalStorage } from 'node:async_hooks';
import { ordersOf } from '#dev/circuit/areas/shop/orders';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import type { CatalogItem } from '../menu/pricing';
import { createShop, type Shop } from '../panel/shop';

/** One run of the app. What it still waits for when it dies never comes. */
type Run = { isDead: boolean; queue: <T>(operation: () => Promise<T>) => Promise<T> };

const mockPhone = {
  stored: new Map<string, string>(),
  run: new AsyncLocalStorage<Run>(),
  wait: async <T>(effect: () => T | Promise<T>): Promise<T> => effect(),
};
const { inOrder } = jest.requireActual('#/core/kept/inOrder');
const startApp = (): Run => ({ isDead: false, queue: inOrder() });
const never = new Promise<never>(() => {});

jest.mock('#/core/kept/inOrder', () => ({
  inOrder: () => (operation: () => Promise<unknown>) => mockPhone.run.getStore()?.queue(operation),
}));
jest.mock('#/platform/secureStorage', () => ({
  getItem: (key: string) => mockPhone.wait(() => mockPhone.stored.get(key) ?? null),
  setItem: (key: string, value: string) => mockPhone.wait(() => void mockPhone.stored.set(key, value)),
}));
jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));

const faults = ['none', 'unreachable', 'lost', 'late', 'garbled', 'down', 'refused'] as const;
type Trouble = {
  end: 'dies before' | 'dies after' | 'is left' | 'goes on';
  wait: number;
  fault: (typeof faults)[number];
  request: number;
};

/** One attempt at an order: the first panel ends at one of its waits, and one request of the next goes wrong. */
async function orderThrough(circuit: Circuit, { end, wait, fault, request }: Trouble) {
  const account = signedIn(circuit, 'Giulia Ferrari');
  const before = ordersOf(circuit).length;
  const ordered = () => ordersOf(circuit).length - before;

  mockPhone.stored.clear();
  const first = startApp();
  const second = end === 'is left' || end === 'goes on' ? first : startApp();
  let waits = 0;
  let requests = 0;
  let isSecond = false;
  let leave = () => {};
  const left = new Promise<void>((resolve) => {
    leave = resolve;
  });

  async function arriving<T>(effect: () => T | Promise<T>): Promise<T> {
    if (mockPhone.run.getStore()?.isDead) return never;
    if (isSecond || waits++ !== wait || end === 'goes on') return effect();
    first.isDead = end !== 'is left';
    if (end === 'dies before') leave();
    const value = end === 'dies before' ? never : await effect();
    leave();
    return first.isDead ? never : value;
  }
  mockPhone.wait = arriving;

  const reply = (text: string, status: number) => new Response(text, { status });
  global.fetch = async (url, init) => {
    const goesWrong = (isSecond || end === 'goes on') && requests++ === request ? fault : 'none';
    if (goesWrong === 'unreachable') throw new TypeError('Network request failed');
    if (goesWrong === 'down') return reply('{"error":"SERVICE_UNAVAILABLE"}', 503);
    // Only an order that it took already can't be refused any more.
    const isKnown = ordered() > 0 && String(init?.body).includes('"create"');
    if (goesWrong === 'refused' && !isKnown) return reply('{"error":"SLOT_FULL"}', 409);
    const answer = await arriving(() => circuit.fetch(url, init));
    if (goesWrong === 'lost') throw new TypeError('Network request failed');
    if (goesWrong === 'garbled') return reply('<html>', 200);
    if (goesWrong !== 'late') return answer;
    jest.advanceTimersByTime(15_000);
    return never;
  };

  const open = () =>
    createShop({
      origin: account.origin,
      identity: 'member',
      getToken: () => arriving(account.getToken),
      requireProfile() {},
      reloadMenu() {},
      t: (text) => text,
    });
  const [shop] = shopsOf(circuit);
  if (!shop) throw new Error('The circuit has no shops.');
  const pizza = shop.menu.find(({ sizes, promotion }) => !sizes?.length && !promotion) as CatalogItem;
  const menu = { storeId: shop.id, items: shop.menu, ready: true };

  /** A person who wants one pizza, and presses what the sheet offers until it is ordered. */
  async function orderPizza({ panel, cart, loads, ...shop }: Shop) {
    await Promise.all([cart.restore(), loads.readContext()]);
    panel.change({ store: menu.storeId, menu });
    for (let presses = 0; presses < 12 && !panel.closed; presses++) {
      const { now } = panel;
      if (!now.context) await loads.readContext();
      else if (now.cart.pending || now.reviewing) await shop.submit();
      else if (now.cart.lines.length > 0) await shop.prepareReview();
      else if (ordered() > 0) return;
      else cart.add(pizza);
    }
  }

  let shown: Shop | undefined;
  const ordering = mockPhone.run.run(first, () => {
    shown = open();
    return orderPizza(shown);
  });
  await Promise.race([ordering, left]);
  isSecond = true;
  shown?.panel.setClosed(true);
  if (first.isDead) jest.clearAllTimers();
  await Promise.all([mockPhone.run.run(second, () => orderPizza(open())), end === 'is left' && ordering]);

  const kept = [...mockPhone.stored.values()].filter((cart) => JSON.parse(cart).pending);
  return { orders: ordered(), kept: kept.length, isReached: waits > wait };
}

test('an order is never lost and never doubled, wherever the app dies and whatever becomes of the answers', async () => {
  jest.useFakeTimers({ now: new Date('2026-10-06T10:00:00Z') });
  const circuit = createCircuit();
  const wrong: object[] = [];
  let runs = 0;

  async function run(trouble: Trouble): Promise<boolean> {
    const outcome = await orderThrough(circuit, trouble);
    runs++;
    if (outcome.orders !== 1 || outcome.kept !== 0) wrong.push({ ...trouble, ...outcome });
    return outcome.isReached;
  }

  for (const fault of faults) {
    for (let request = 0; request < 6; request++) await run({ end: 'goes on', wait: 0, fault, request });
  }
  for (const end of ['dies before', 'dies after', 'is left'] as const) {
    for (let wait = 0, isReached = true; isReached; wait++) {
      // Whoever comes back reads the context, reads it again to send, and sends.
      for (const [place, fault] of faults.entries()) {
        isReached = await run({ end, wait, fault, request: (wait + place) % 3 });
      }
    }
  }
  expect(wrong).toEqual([]);
  expect(runs).toBeGreaterThan(300);
}, 60_000);
