/*
 * Runs the shop against a simulated server and checks that one confirmed order becomes one order,
 * whatever goes wrong on the way. Storage, tokens and server answers all pass through
 * `mockPhone.wait`, which tests replace to stop a run at a chosen moment. `appOf` adds a line that
 * can spoil one request, `orderPizza` presses the buttons, and `orderThrough` lets a second run
 * take over from the first. The later tests start from `confirm`, with the review already open.
 */
import { AsyncLocalStorage } from 'node:async_hooks';
import { Alert } from '#/ui/kit';
import { ordersOf } from '#dev/circuit/areas/shop/orders';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { cartNotice } from '../cart/cartNotice';
import { cartPrice } from '../cart/cartPrice';
import type { CatalogItem } from '../service/pricing';
import { type Shop, shopFor } from '../shop';

/** One run of the app. What it still waits for when it dies never comes. */
type Run = { isDead: boolean; identity: string };

/**
 * Jest hoists the mock factories above this and lets them use outer variables only if their names
 * begin with "mock". `cart` is the stored text, which outlives a run; `run` tells `wait` which run
 * is calling.
 */
const mockPhone = {
  cart: null as string | null,
  run: new AsyncLocalStorage<Run>(),
  wait: async <T>(effect: () => T | Promise<T>): Promise<T> => effect(),
};
/**
 * Whatever awaits this stops for good, as in an app that has died.
 */
const never = new Promise<never>(() => {});

jest.mock('#/platform/secureStorage', () => ({
  getItem: () => mockPhone.wait(() => mockPhone.cart),
  setItem: (_key: string, value: string) =>
    mockPhone.wait(() => {
      mockPhone.cart = value;
    }),
}));
jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));

const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});

let runs = 0;
// Each run has a name of its own, since whatever a dead one left waiting waits for ever.
const startApp = (): Run => ({ isDead: false, identity: `giulia ${runs++}` });

/**
 * "unreachable" fails before the server hears of the request and "refused" answers in its place.
 * In the other faults the server has already acted when the answer goes wrong.
 */
const faults = ['none', 'unreachable', 'lost', 'late', 'garbled', 'timed out', 'refused'] as const;
type Fault = (typeof faults)[number];

/** Giulia's app on a line where one request may go wrong. Everything that it waits for passes through `wait`. */
function appOf(circuit: Circuit) {
  const account = signedIn(circuit, 'Giulia Ferrari');
  // Many attempts share one circuit, so orders are counted from here.
  const before = ordersOf(circuit).length;
  const ordered = () => ordersOf(circuit).length - before;
  const line = { fault: 'none' as Fault, request: -1 };
  mockPhone.cart = null;

  const reply = (text: string, status: number) => new Response(text, { status });
  global.fetch = async (url, init) => {
    // Counts down to the request that goes wrong: from 2 it is the third. A start of -1 never
    // meets 0.
    const fault = line.request-- === 0 ? line.fault : 'none';
    if (fault === 'unreachable') throw new TypeError('Network request failed');
    // Only an order that it took already can't be refused any more.
    const isKnown = ordered() > 0 && String(init?.body).includes('"create"');
    if (fault === 'refused' && !isKnown) return reply('{"error":"SLOT_FULL"}', 409);
    const answer = await mockPhone.wait(() => circuit.fetch(url, init));
    if (fault === 'lost') throw new TypeError('Network request failed');
    if (fault === 'garbled') return reply('<html>', 200);
    if (fault === 'timed out') return reply('{}', 504);
    if (fault !== 'late') return answer;
    // The server has acted by now. The clock moves on so that timers due within 15 seconds fire,
    // while the answer stays away.
    jest.advanceTimersByTime(15_000);
    return never;
  };

  const [shop] = shopsOf(circuit);
  if (!shop) throw new Error('The circuit has no shops.');
  // Without sizes or a promotion it can be added with no further choice, and costs its plain
  // `base_price`.
  const pizza = shop.menu.find(({ sizes, promotion }) => !sizes?.length && !promotion) as CatalogItem;
  const menu = { storeId: shop.id, items: shop.menu, ready: true };

  /** Opens the shop's panel, which shows the menu. */
  async function open({ identity }: Run): Promise<Shop> {
    const opened = shopFor(identity, {
      origin: account.origin,
      identity,
      getToken: () => mockPhone.wait(account.getToken),
      requireProfile() {},
      reloadMenu: async () => {},
      t: (text) => text,
    });
    opened.start(identity);
    // The number of turns is bounded, since a run that dies while opening would otherwise wait
    // here for ever.
    for (let i = 0; i < 20 && !(opened.panel.now.restored && opened.panel.now.context); i++) await settled();
    opened.panel.change({ store: menu.storeId, menu });
    return opened;
  }
  return { ordered, line, open, pizza };
}

/**
 * Lets waiting promises and timers that are already due go on, without moving the clock.
 */
const settled = () => jest.advanceTimersByTimeAsync(0);

/** Somebody who wants one pizza, and presses what the sheet offers until it is ordered or they leave. */
async function orderPizza(app: ReturnType<typeof appOf>, run: Run, hasLeft = () => false) {
  const shop = await app.open(run);
  const { panel, cart, loads } = shop;
  for (let presses = 0; presses < 12 && !hasLeft(); presses++) {
    const { now } = panel;
    // The order of these cases matters: a pending order is submitted again before anything new is
    // begun, and an empty cart ends the run only once an order exists.
    if (now.working) await settled();
    else if (!now.context) await loads.readContext();
    else if (now.cart.pending || now.reviewing) await shop.submit();
    else if (now.cart.lines.length > 0) await shop.prepareReview();
    else if (app.ordered() > 0) return;
    else cart.add(app.pizza);
  }
}

/**
 * `wait` is the index of the wait at which the first run ends, and `request` counts from the
 * moment the fault is set.
 */
type Trouble = {
  end: 'dies before' | 'dies after' | 'is left' | 'goes on';
  wait: number;
  fault: Fault;
  request: number;
};

/** One attempt at an order: the first panel ends at one of its waits, and one request of the next goes wrong. */
async function orderThrough(circuit: Circuit, { end, wait, fault, request }: Trouble) {
  const app = appOf(circuit);
  const first = startApp();
  // Leaving the screen keeps the same run alive; after a death a new one starts from the same
  // storage.
  const second = end === 'is left' || end === 'goes on' ? first : startApp();
  let waits = 0;
  let isSecond = false;
  let leave = () => {};
  const left = new Promise<void>((resolve) => {
    leave = resolve;
  });

  // At the chosen wait, "dies before" skips the effect, "dies after" performs it but loses the
  // result, and "is left" gets the result while the second run begins. Later calls of a dead run
  // hang.
  mockPhone.wait = async (effect) => {
    if (mockPhone.run.getStore()?.isDead) return never;
    if (isSecond || waits++ !== wait || end === 'goes on') return effect();
    first.isDead = end !== 'is left';
    if (end === 'dies before') leave();
    const value = end === 'dies before' ? never : await effect();
    leave();
    return first.isDead ? never : value;
  };
  if (end === 'goes on') Object.assign(app.line, { fault, request });

  const ordering = mockPhone.run.run(first, () => orderPizza(app, first, () => isSecond));
  // A dead run's promise never settles, so `left` has to end the wait.
  await Promise.race([ordering, left]);
  isSecond = true;
  Object.assign(app.line, { fault, request });
  // The timers of a dead app die with it; those of a screen that was merely left must go on.
  if (first.isDead) jest.clearAllTimers();
  await mockPhone.run.run(second, () => orderPizza(app, second));
  return { orders: app.ordered(), kept: /"pending":\{/.test(mockPhone.cart ?? ''), isReached: waits > wait };
}

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2026-10-06T10:00:00Z') });
  alert.mockClear();
});

test('an order is never lost and never doubled, wherever the app dies and whatever becomes of the answers', async () => {
  const circuit = createCircuit();
  const wrong: object[] = [];
  let attempts = 0;

  async function run(trouble: Trouble): Promise<boolean> {
    const outcome = await orderThrough(circuit, trouble);
    attempts++;
    // Failures are collected, so that the report shows each trouble with its outcome.
    if (outcome.orders !== 1 || outcome.kept) wrong.push({ ...trouble, ...outcome });
    return outcome.isReached;
  }

  for (const fault of faults) {
    for (let request = 0; request < 6; request++) await run({ end: 'goes on', wait: 0, fault, request });
  }
  for (const end of ['dies before', 'dies after', 'is left'] as const) {
    // Goes on until the first run no longer reaches the chosen wait, so the number of waits need
    // not be known.
    for (let wait = 0, isReached = true; isReached; wait++) {
      // Whoever comes back reads the context, reads it again to send, and sends.
      for (const [place, fault] of faults.entries()) {
        // Over three successive waits each fault meets each of three requests: the fault at place
        // 2 hits requests 2, 0 and 1.
        isReached = await run({ end, wait, fault, request: (wait + place) % 3 });
      }
    }
  }
  expect(wrong).toEqual([]);
  // Guards against loops that end early and prove nothing; the first one alone makes 42 attempts.
  expect(attempts).toBeGreaterThan(300);
}, 240_000);

/** Giulia has reviewed a pizza, and presses "Confermo". */
async function confirm(circuit: Circuit) {
  const app = appOf(circuit);
  const run = startApp();
  mockPhone.wait = async (effect) => effect();
  const shop = await app.open(run);
  shop.cart.add(app.pizza);
  await shop.prepareReview();
  expect(shop.panel.now.reviewing).toBe(true);
  // Submitting inside `run` lets `wait` recognise this run and stop it.
  return { app, run, shop, submit: () => mockPhone.run.run(run, shop.submit) };
}

test('what was confirmed is ordered though its member leaves at once, or they are told over any screen', async () => {
  const circuit = createCircuit();
  const outcomes: Record<string, string[]> = {};
  for (const fault of faults) {
    outcomes[fault] = [];
    for (let request = 0; request < 3; request++) {
      const { app, shop, submit } = await confirm(circuit);
      Object.assign(app.line, { fault, request });
      alert.mockClear();
      const submitted = submit();
      // Stops the shop while the submission is still under way, which is why `submit` isn't
      // awaited first.
      shop.stop();
      await submitted;
      outcomes[fault].push([app.ordered(), ...alert.mock.calls.map(([title]) => title)].join(' '));
    }
  }
  // The third request carries the order. If it fails without a clear refusal, the app can't tell
  // whether the order was taken, so the title asks to verify it, with 0 orders or 1.
  const unsent = '0 Ordine non inviato';
  expect(outcomes).toEqual({
    none: ['1', '1', '1'],
    unreachable: [unsent, unsent, '0 Ordine da verificare'],
    lost: [unsent, unsent, '1 Ordine da verificare'],
    late: [unsent, unsent, '1 Ordine da verificare'],
    garbled: [unsent, unsent, '1 Ordine da verificare'],
    'timed out': [unsent, unsent, '1 Ordine da verificare'],
    refused: [unsent, unsent, unsent],
  });
});

test('after a restart the member is told what became of what they confirmed', async () => {
  const circuit = createCircuit();
  const told: string[] = [];
  // Dies one wait later each time, until a submission ends before its death comes.
  for (let wait = 0, isDead = true; isDead; wait++) {
    const { app, run, submit } = await confirm(circuit);
    let waits = 0;
    const death = new Promise<void>((die) => {
      mockPhone.wait = async (effect) => {
        if (mockPhone.run.getStore()?.isDead) return never;
        // The effect takes place before the death, so the server or the storage may know more than
        // the app.
        const value = await effect();
        if (waits++ !== wait) return value;
        run.isDead = true;
        die();
        return never;
      };
    });
    await Promise.race([submit(), death]);
    isDead = run.isDead;
    mockPhone.wait = async (effect) => effect();
    const { panel } = await app.open(startApp());
    told.push(`${app.ordered()} ${cartNotice(panel.now).split('.')[0]}`);
    expect(panel.now.error).toBe(cartNotice(panel.now));
  }
  // A set, because it doesn't matter how many waits lead to the same outcome. "1 " is an order
  // made with no notice left to show.
  expect(new Set(told)).toEqual(
    new Set([
      '0 Il tuo ordine non è stato inviato',
      '0 Risposta non confermata',
      '1 Risposta non confermata',
      '1 ',
    ]),
  );
});

test('an order that awaits its answer costs what was confirmed, whatever the menu says after a restart', async () => {
  const { app, shop, submit } = await confirm(createCircuit());
  Object.assign(app.line, { fault: 'lost', request: 2 });
  const submitted = submit();
  // Its member looks at other stores meanwhile.
  shop.openStore();
  await submitted;
  const { panel } = await app.open(startApp());
  // With no items in the menu, the price has to come from what was kept with the pending order.
  panel.change({ menu: { ...panel.now.menu, items: [] } });
  expect(cartPrice(panel.now)?.totalMinor).toBe(app.pizza.base_price * 100);
});
