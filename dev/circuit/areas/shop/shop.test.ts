/*
 * Exercises the shop through the same request function the app uses, against a circuit created
 * afresh in each test that needs one, with its clock set to one Friday. Asks are made in the name
 * of Giulia, who orders, and Marco, who runs the desk; submission joins context and quote into the
 * order that create expects. The tests follow a cash order and an online delivery to their end,
 * compare the shop's prices and replies with the app's validators, and go through the refusals.
 * The last two need no circuit and test the points arithmetic directly.
 */
import { type ShopRequestBody, shopRequest } from '#/core/requests/shopRequest';
import { settings } from '#/core/settings';
import { ordersOf } from '#/shop/orders/orderReader';
import { validCheckout } from '#/shop/service/checkoutMoney';
import { validOnlineResult } from '#/shop/service/onlinePayment';
import { validCartProgress, validEarnings } from '#/shop/service/orderPoints';
import { validPickupSlots } from '#/shop/service/pickupTimes';
import {
  available,
  type CatalogItem,
  priceCartFrom,
  removableIngredients,
  toppings,
} from '#/shop/service/pricing';
import type { ShopContext } from '#/shop/service/shopContext';
import type { ShopOrder } from '#/shop/service/shopOrder';
import type { Circuit } from '../../machine/call';
import { createCircuit } from '../../machine/circuit';
import { signedIn } from '../../machine/signedIn';
import { allocate } from '../../town/commissions';
import { balanceOf } from '../../town/ledger';
import { memberOf } from '../../town/members';
import { cashbackOn, checkoutOf, recovered } from './points';
import { shopsOf } from './shops';
import { stockOf } from './stock';

/** A Friday, a little before the shops get busy. */
const friday = Date.parse('2027-01-08T16:00:00Z');
/**
 * Used by the last two tests only: a tenth of the paid amount is issued as points, spending them
 * needs goods of 1,000, and they cover at most half.
 */
const policy = { issuanceBps: 1_000, minimumSpendMinor: 1_000, maximumSpendBps: 5_000 };

// biome-ignore lint/suspicious/noExplicitAny: replies are checked where it matters
type Ask = (action: ShopRequestBody['action'], fields?: object) => Promise<any>;

/**
 * The context is asked for without an actor; every other action names the signed-in person.
 */
function asking(circuit: Circuit, name: string): Ask {
  const { origin, getToken, actorId } = signedIn(circuit, name);
  return (action, fields) =>
    shopRequest(origin, getToken, { action, ...fields }, action === 'context' ? undefined : actorId);
}

/**
 * Converted to a number so that the tests can subtract balances from plain literals.
 */
const balance = (circuit: Circuit, name: string) =>
  Number(balanceOf(memberOf(circuit.person(name), circuit) as never, circuit));

function find(circuit: Circuit, name: string) {
  const shop = shopsOf(circuit).find((one) => one.name === name);
  if (!shop) throw new Error(name);
  return shop;
}

/**
 * Takes the first size where a dish has sizes, and null where it has none.
 */
const line = (item: CatalogItem | undefined, quantity = 1) => ({
  itemId: item?.id,
  quantity,
  size: item?.sizes?.[0]?.label ?? null,
  added: [],
  removed: [],
  notes: '',
});

/** What the app would send for this cart after its quote. */
async function submission(ask: Ask, cart: object, own: object = {}) {
  // The key comes from the context and the expected total and points from the quote, so create
  // finds the figures it has just given out. The fields in own are spread last and can replace any
  // of these, which is how the refusal table sends a wrong total or another payment method.
  const { requestKey } = await ask('context');
  const quote = await ask('quote', cart);
  return {
    ...cart,
    notes: '',
    expectedTotalMinor: quote.checkout.grossMinor,
    catalogVersion: 'nubo-2026-10-01',
    requestKey,
    fulfilment: 'takeaway',
    paymentMethod: 'cash',
    expectedCustomerPoints: quote.earnings?.totalCustomerPoints,
    ...own,
  };
}

test('an order goes from the cart to the wallets of everybody who earns by it', async () => {
  const circuit = createCircuit({ now: () => friday });
  const giulia = asking(circuit, 'Giulia Ferrari');
  const marco = asking(circuit, 'Marco Esposito');
  const vesuvio = find(circuit, 'Pizzeria Vesuvio');
  const margherita = vesuvio.menu.find(({ name }) => name === 'Margherita');
  // The total of 2,000 includes the tip of 100, which leaves 1,900 for the two pizzas. The 900
  // points bring the amount to pay down to 1,100, and without the tip 1,000 remains to earn
  // cashback.
  const cart = {
    storeId: vesuvio.id,
    lines: [line(margherita, 2)],
    checkout: { pointsSpent: 900, tipMinor: 100 },
  };
  const order = await submission(giulia, cart);
  const before = { giulia: balance(circuit, 'Giulia Ferrari'), chiara: balance(circuit, 'Chiara Romano') };
  const stock = stockOf(vesuvio, circuit);

  const { order: placed } = await giulia('create', order);
  expect(placed).toMatchObject({ totalMinor: 2_000, status: 'received', checkout: { amountMinor: 1_100 } });
  // Sending the same body with the same key returns the first order, while the same key with other
  // notes is a conflict.
  const again = await giulia('create', order);
  expect(again.order.id).toBe(placed.id);
  await expect(giulia('create', { ...order, notes: 'altro' })).rejects.toThrow('REQUEST_CONFLICT');

  const orderId = placed.id;
  const move = (status: string) => marco('transition', { orderId, status });
  // Giulia is a customer here and cannot accept an order, and even Marco cannot jump from received
  // to ready.
  await expect(giulia('transition', { orderId, status: 'accepted' })).rejects.toThrow('SHOP_FORBIDDEN');
  await expect(move('ready')).rejects.toThrow('STATE_CONFLICT');
  for (const status of ['accepted', 'preparing', 'ready']) await move(status);
  // Once the order is ready, its customer can no longer cancel it.
  await expect(giulia('transition', { orderId, status: 'cancelled' })).rejects.toThrow('STATE_CONFLICT');

  const prepared = await marco('prepareCash', { orderId, pointsSpent: 900 });
  expect(prepared).toMatchObject({ state: 'pending', quote: { amountMinor: 1_100, cashbackPoints: 50 } });
  const confirm = (expectedAmountMinor: number) => marco('confirmCash', { orderId, expectedAmountMinor });
  await expect(confirm(1_000)).rejects.toThrow('ORDER_STATE_CONFLICT');
  // The second confirmation also answers completed, and the balances below show that it books
  // nothing more.
  for (const _ of ['once', 'again']) expect(await confirm(1_100)).toMatchObject({ state: 'completed' });

  // A quarter of ten euros is issued: a fifth of it to Giulia, and of the rest six twentieths to who is above her.
  expect(balance(circuit, 'Giulia Ferrari') - before.giulia).toBe(50 - 900);
  // The two amounts make 200, which is what remains of the 250 issued after Giulia's 50.
  expect(balance(circuit, 'Chiara Romano') - before.chiara).toBe(60 + 140);
  // The stock gives out the 250 points issued and takes back 585 of the 900 spent, which is 65
  // percent, so it ends 335 higher.
  expect(stock - stockOf(vesuvio, circuit)).toBe(250 - 585);
  const { orders } = await giulia('orders');
  expect(ordersOf({ orders })?.find(({ id }) => id === orderId)?.pointsReceipt?.cashback).toBe(50);
});

test('what the shop sends passes the app’s own checks, and both ask the same prices', async () => {
  const circuit = createCircuit({ now: () => friday });
  const giulia = asking(circuit, 'Giulia Ferrari');
  const { stores }: ShopContext = await giulia('context');
  for (const { id: storeId } of stores) {
    const { items }: { items: CatalogItem[] } = await giulia('catalog', { storeId });
    // Every dish on sale at that hour goes in twice, with up to three toppings and, unless it is a
    // promotion, one ingredient removed, so that extras and removals are priced too.
    const lines = items
      .filter((item) => available(item, new Date(friday)))
      .map((item) => ({
        ...line(item, 2),
        added: toppings(item).slice(0, 3),
        removed: item.promotion ? [] : removableIngredients(item).slice(0, 1),
      }));
    // Carts hold at most 40 lines, so a long menu is quoted in two parts; a shop with 40 dishes or
    // fewer skips the second.
    for (const start of [0, 40]) {
      const part = lines.slice(start, start + 40);
      if (part.length === 0) continue;
      const checkout = { pointsSpent: 0, tipMinor: 0 };
      const quote = await giulia('quote', { storeId, lines: part, checkout });
      // The app's own function prices the same lines at the same moment, and both totals must
      // agree to the cent.
      expect(quote.totalMinor).toBe(
        priceCartFrom(items, storeId, part as never, new Date(friday)).totalMinor,
      );
      expect(validCheckout(quote.checkout)).toBe(true);
      expect(validCartProgress(quote.cartProgress)).toBe(true);
      expect(validEarnings(quote.earnings)).toBe(true);
    }
    expect(validPickupSlots(await giulia('slots', { storeId }))).toBe(true);
  }
  expect(ordersOf(await giulia('orders'))?.length).toBeGreaterThan(5);
  const marco = asking(circuit, 'Marco Esposito');
  const { managedStores }: ShopContext = await marco('context');
  for (const storeId of managedStores) {
    expect(ordersOf(await marco('orders', { storeId }), storeId)?.length).toBeGreaterThan(30);
  }
});

// Each row names the expected code, the shop, and the fields laid over an otherwise valid
// submission. Rows with no fields rely on the state of the shop itself. The two pickup times
// differ by five minutes: 16:50 is refused as full, 16:45 as no valid slot.
test.each<[string, string, object, object]>([
  ['SLOT_REQUIRED', 'Trattoria sulla Mosa', {}, {}],
  ['SLOT_FULL', 'Trattoria sulla Mosa', { pickupAt: '2027-01-08T16:50:00.000Z' }, {}],
  ['INVALID_SLOT', 'Trattoria sulla Mosa', { pickupAt: '2027-01-08T16:45:00.000Z' }, {}],
  ['SHOP_CLOSED', 'Pizzeria Da Nunzia', {}, {}],
  ['SHOP_PAUSED', 'Gelateria Tre Gusti', {}, {}],
  ['SHOP_NOT_ACTIVE', 'Bar della Stazione', {}, {}],
  ['ONLINE_NOT_READY', 'Caffè della Cattedrale', { paymentMethod: 'online' }, {}],
  ['PRICE_CHANGED', 'Pizzeria Vesuvio', { expectedTotalMinor: 1 }, {}],
  ['REWARD_CHANGED', 'Pizzeria Vesuvio', { expectedCustomerPoints: 1 }, {}],
  ['DELIVERY_QUOTE_EXPIRED', 'Pizzeria Vesuvio', { fulfilment: 'delivery', deliveryQuoteId: 'x' }, {}],
])('says %s', async (code, name, own) => {
  const circuit = createCircuit({ now: () => friday });
  const giulia = asking(circuit, 'Giulia Ferrari');
  const shop = find(circuit, name);
  const dish = shop.menu.find((item) => !item.promotion && item.is_available !== false);
  const cart = { storeId: shop.id, lines: [line(dish, 3)], checkout: { pointsSpent: 0, tipMinor: 0 } };
  // The submission is awaited before expect sees anything, so context and quote must succeed even
  // for a closed or paused shop; only create may refuse.
  await expect(giulia('create', await submission(giulia, cart, own))).rejects.toThrow(code);
});

test('a delivery paid online reaches the door', async () => {
  settings.checkoutHost = 'pagamento.zefo.test';
  // The circuit reads this variable through a function, so the test can move time on without
  // building a new circuit.
  let now = friday;
  const circuit = createCircuit({ now: () => now });
  const giulia = asking(circuit, 'Giulia Ferrari');
  const marco = asking(circuit, 'Marco Esposito');
  const { id: storeId, menu } = find(circuit, 'Pizzeria Vesuvio');
  const address = {
    name: 'Giulia',
    phone: '0470 41 28 16',
    street: 'Rue Hors-Château 54',
    city: 'Liège',
    notes: '',
  };
  const price = (postalCode: string) =>
    giulia('deliveryQuote', { storeId, address: { ...address, postalCode } });
  // The same street is refused with postal code 1000 and priced with 4000, so the postal code
  // decides here.
  await expect(price('1000')).rejects.toThrow('OUTSIDE_DELIVERY_AREA');
  const { id: deliveryQuoteId, feeMinor } = await price('4000');
  const cart = {
    storeId,
    lines: [line(menu.at(5), 3)],
    checkout: { pointsSpent: 0, tipMinor: 0 },
    deliveryQuoteId,
  };
  const own = { fulfilment: 'delivery', paymentMethod: 'online' };
  const { order }: { order: ShopOrder } = await giulia('create', await submission(giulia, cart, own));
  // The order carries the fee of the delivery quote that its cart refers to.
  expect(order.checkout?.deliveryMinor).toBe(feeMinor);

  const orderId = order.id;
  const opened = await giulia('startOnline', { orderId });
  expect(validOnlineResult(opened) && opened.state).toBe('open');
  const pay = async (url: string, choice: string) => {
    // Swaps the host of the payment page for the circuit's own path and hands the request straight
    // to receive, so nothing goes over the network.
    const page = url.replace('https://pagamento.zefo.test', '/circuit/payment');
    const sent = { method: 'POST', address: page, headers: {}, text: JSON.stringify({ choice }) };
    return (await circuit.receive(sent))?.body;
  };
  // A declined payment leaves the order open to another attempt: startOnline is asked again, and
  // its new address is the one that gets paid.
  expect(await pay(opened.url, 'decline')).toEqual({ state: 'failed' });
  expect(await giulia('refreshOnline', { orderId })).toEqual({ state: 'failed' });
  const { url } = await giulia('startOnline', { orderId });
  expect(await pay(url, 'pay')).toEqual({ state: 'paid' });
  expect(await giulia('refreshOnline', { orderId })).toEqual({ state: 'completed' });

  for (const status of ['accepted', 'preparing', 'ready']) await marco('transition', { orderId, status });
  const complete = () => marco('transition', { orderId, status: 'completed' });
  // Ready is not enough for a delivery. Completion succeeds only after the dispatch below and five
  // more minutes on the clock.
  await expect(complete()).rejects.toThrow('DELIVERY_NOT_COMPLETED');
  await marco('dispatchDelivery', { orderId });
  now += 5 * 60_000;
  expect((await complete()).order).toMatchObject({ status: 'completed', deliveryState: 'delivered' });
});

test('points are counted to the last one', () => {
  // For 1,230 a tenth is 123, and a fifth of that is 24.6, which is expected as 25.
  expect([2_000, 1_500, 1_230].map((amount) => cashbackOn(amount, policy))).toEqual([40, 30, 25]);
  // The expected values are 65 percent, rounded to the nearest point: 0.65 gives 1, 1.3 gives 1,
  // 6.5 gives 7.
  expect([1, 2, 10, 500].map(recovered)).toEqual([1, 1, 7, 325]);
  // In both rows the shares add up to four times the cashback, 160 for 40 and 4 for 1, so rounding
  // neither loses nor creates a point.
  const points = (cashback: number) => allocate(cashback, 'me', []).map((share) => share.points);
  expect([points(40), points(1)]).toEqual([
    [48, 40, 24, 16, 32],
    [1, 1, 1, 0, 1],
  ]);
});

// Columns are the code, goods, points spent, tip and wallet. The last three rows miss a limit by
// one: 999 under the minimum of 1,000, 501 points over half of 1,000, and a wallet of 499 for 500
// points.
test.each([
  ['TIP_LIMIT', 1_000, 0, 501, 0],
  ['MINIMUM_SPEND_NOT_MET', 999, 1, 0, 5_000],
  ['POINT_SPEND_LIMIT', 1_000, 501, 0, 5_000],
  ['INSUFFICIENT_WALLET', 1_000, 500, 0, 499],
])('a checkout has its limits: %s', (code, goods, pointsSpent, tipMinor, wallet) => {
  expect(() => checkoutOf(goods, 0, { pointsSpent, tipMinor }, policy, wallet)).toThrow(code);
});
