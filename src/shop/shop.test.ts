/*
 * Drives a whole shop panel from outside: its commands are called as a screen would call them, and
 * the tests look at the panel's state, the requests sent and the cart left in the keystore. The
 * helper open builds the panel over a replaced fetch that answers by the action in the request
 * body, so a test can swap an answer midway to play a colleague, a refusal or a dead line. The
 * cart comes first, then an order sent again, then the order list with its payments. Time is faked
 * throughout, and whatever should happen later needs the clock moved or waitFor.
 */
import { waitFor } from '@testing-library/react-native';
import { ApiError, tokenNotRenewed } from '#/core/requests/apiError';
import { openLink } from '#/platform/links';
import { getItem } from '#/platform/secureStorage';
import { Alert } from '#/ui/kit';
import { keystore } from '#dev/testing/keystore';
import { type CartDraft, cartKey, emptyCart } from './cart/cartDraft';
import { cartNotice } from './cart/cartNotice';
import { cartPrice } from './cart/cartPrice';
import { isSettled } from './orders/orderFacts';
import type { PanelState, ShopPanelProps } from './panel/panel';
import type { CatalogItem } from './service/pricing';
import type { ShopOrder } from './service/shopOrder';
import { createShop, shopFor } from './shop';

jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));
jest.mock('#/platform/links', () => ({ openLink: jest.fn(async () => {}) }));
// The host that a payment page must have; the last test opens one there and one elsewhere.
jest.mock('#/core/settings', () => ({ settings: { checkoutHost: 'pay.test' } }));

const actorId = '11111111-1111-4111-8111-111111111111';
const storeId = 'a1';
/**
 * The shop's answer to the context request. The second store is listed but is neither enabled nor
 * managed, and serves as the other store in the cart tests.
 */
const context = {
  actorId,
  requestKey: 'key',
  stores: [
    { id: storeId, name: 'Vesuvio', city: 'Liège', category: 'pizzeria' },
    { id: 'b2', name: 'Sulla Mosa', city: 'Liège', category: 'bar' },
  ],
  enabledStores: [storeId],
  managedStores: [storeId],
};

/**
 * The given fields are spread last and win. Fields such as cashState, deliveryId or
 * paymentPreference are absent unless a test names them, and many cases turn on that absence.
 */
function order(fields: Partial<ShopOrder> = {}): ShopOrder {
  const known = { id: 'o1', storeId, status: 'received', lines: [], totalMinor: 950, fulfilment: 'takeaway' };
  return { ...known, createdAt: '2026-10-01T10:00:00Z', ...fields } as ShopOrder;
}

function dish(id: string, store = storeId): CatalogItem {
  return { id, punto_vendita_id: store, name: id, category: 'pizza', base_price: 9.5 } as CatalogItem;
}

/**
 * A function is called when its request arrives, so it can give a new value each time or note the
 * panel's state at that moment.
 */
type Answer = object | Error | (() => object);
const refusal = (error: string, status = 409) => Object.assign(new Error(error), { isRefusal: true, status });

/** A panel whose shop answers as told: an error made by `refusal` is one of the shop, any other of the line. */
async function open(answers: Record<string, Answer> = {}, props: Partial<ShopPanelProps> = {}) {
  // Holds every request body in the order of sending, so that tests can check the sequence of
  // actions and not just their number.
  const sent: Record<string, unknown>[] = [];
  const service: Record<string, Answer> = { context, orders: { orders: [order()] }, ...answers };
  global.fetch = (async (_url: string, { body }: { body: string }) => {
    const command = JSON.parse(body);
    sent.push(command);
    // The answer is looked up at each request, so a test may change service after opening. An
    // action without an answer gets an empty object, which is a success.
    const told = service[command.action] ?? {};
    const answer = typeof told === 'function' ? told() : told;
    const isRefusal = 'isRefusal' in answer;
    // An error without the refusal mark is thrown from fetch itself, as when the network fails. A
    // marked one becomes an ordinary response with ok false, its status and its code in the body,
    // so the panel has to tell the two apart.
    if (answer instanceof Error && !isRefusal) throw answer;
    const text = JSON.stringify(isRefusal ? { error: (answer as Error).message } : answer);
    return { ok: !isRefusal, status: 'status' in answer ? answer.status : 200, text: async () => text };
  }) as unknown as typeof fetch;
  const account = { origin: 'https://zefo.test', identity: 'abc', getToken: async () => 'token' };
  const surroundings = { requireProfile: jest.fn(), reloadMenu: jest.fn(), t: (text: string) => text };
  const shop = createShop({ ...account, ...surroundings, ...props });
  await shop.cart.restore();
  await shop.loads.reload(props.managedStore !== undefined, props.managedStore);
  // Forgets the requests of the opening, so that actions() lists just what the test causes. The
  // array is emptied and not replaced, because fetch and actions share it.
  sent.length = 0;
  const actions = () => sent.map(({ action }) => action);
  return { ...shop, service, sent, actions, now: () => shop.panel.now };
}

/**
 * Puts raw text under the cart's key, damaged text included. It has to run before open, which
 * restores the cart.
 */
const keep = (cart: string) => keystore.set(cartKey('abc'), cart);
const kept = () => JSON.parse(keystore.get(cartKey('abc')) ?? 'null');
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
/**
 * Finds a button by its words in the latest alert and presses it. When there is no such alert or
 * button nothing happens, so a test has to check the effect of the press.
 */
const press = (button: string) => alert.mock.lastCall?.[2]?.find(({ text }) => text === button)?.onPress?.();

// Clearing forgets the calls but keeps the implementations, so the silent alert and the replaced
// openLink last through the file.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
});

describe('the cart', () => {
  // line is used above its place; as a function declaration it exists from the start of the block.
  const filled: CartDraft = { ...emptyCart, storeId, lines: [line('p1')] };
  const pending = { actorId, body: { requestKey: 'k' } };

  function line(itemId: string) {
    return { itemId, quantity: 1, size: null, added: [], removed: [], notes: '' };
  }

  test('has a key for each person, and for each customer on the phone', () => {
    // The identity goes into the key as the hex of its characters: a, b and c are 61, 62 and 63.
    expect(cartKey('abc')).toBe('zefo.shop.616263');
    expect(cartKey('abc', 'M')).toBe('zefo.shop.phone.M.616263');
  });

  test.each([
    ['no JSON', '{'],
    ['a payment that there is none of', JSON.stringify({ ...filled, paymentMethod: 'gold' })],
    [
      'an order in a cart of another shape',
      JSON.stringify({ pending: { actorId, body: { requestKey: 'k' } } }),
    ],
    ['an order with a damaged price', JSON.stringify({ ...filled, pending: { ...pending, price: {} } })],
  ])('is never written over when it can’t be read: %s', async (_case, stored) => {
    // The stored text has to stay as it was, character for character, even after a dish is added
    // and the order is submitted. No request may go out either, since nobody can tell whether the
    // unreadable cart holds an order already sent.
    keep(stored);
    const { cart, now, submit, actions } = await open();
    cart.add(dish('p1'));
    await submit();
    expect(keystore.get(cartKey('abc'))).toBe(stored);
    expect(actions()).toEqual([]);
    expect(now().restored).toBe(false);
  });

  test('asks before a dish of another store empties it', async () => {
    keep(JSON.stringify({ ...filled, notes: 'Piano', paymentMethod: 'pos' }));
    const { cart, now } = await open();
    cart.add(dish('c1', 'b2'));
    // Until the alert is answered the old cart stands. The press then starts from emptyCart, so
    // the note and the payment method of the first store go along with its dishes.
    expect(now().cart.storeId).toBe(storeId);
    press('Svuota e aggiungi');
    expect(now().cart).toEqual({ ...emptyCart, storeId: 'b2', lines: [line('c1')] });
    // Saving goes on behind the change, hence the wait for the keystore to catch up.
    await waitFor(() => expect(kept()).toEqual(now().cart));
  });

  test('keeps two equal dishes apart, and drops a line that comes to nothing', async () => {
    const { cart, now } = await open();
    cart.add(dish('p1'));
    cart.add(dish('p1'));
    // Lines are counted by position: the first goes from 1 to 2, the second from 1 to 0 and is
    // removed. The equal dishes are not merged when they are added.
    cart.count(0, 1);
    cart.count(1, -1);
    expect(now().cart.lines).toEqual([{ ...line('p1'), quantity: 2 }]);
  });

  test('takes a delivery fee only for the choice that it was asked for', async () => {
    keep(JSON.stringify(filled));
    const { cart, now } = await open();
    const address = {
      name: '',
      phone: '',
      street: 'Rue Léopold 1',
      postalCode: '4000',
      city: 'Liège',
      notes: '',
    };
    const choice = { fulfilment: 'delivery' as const, address };
    const quote = { id: 'q', feeMinor: 300, minimumMinor: 0, expiresAt: '2030-01-01T00:00:00Z' };
    cart.edit({ paymentMethod: 'online' });
    // A delivery still without its fee takes online payment back to cash. Once the quote arrives
    // for the same choice, the online method chosen again is kept.
    cart.chooseDelivery(storeId, choice);
    expect(now().cart.paymentMethod).toBe('cash');
    cart.edit({ paymentMethod: 'online' });
    cart.chooseDelivery(storeId, { ...choice, quote });
    expect(now().cart).toMatchObject({ paymentMethod: 'online', delivery: { quote } });

    // The new street drops the quote. The two calls after it play answers that come late, one for
    // the old street and one for another store, and neither may attach its fee to the present
    // choice.
    cart.chooseDelivery(storeId, { ...choice, address: { ...address, street: 'Rue Léopold 2' } });
    cart.chooseDelivery(storeId, { ...choice, quote });
    cart.chooseDelivery('b2', { ...choice, quote });
    expect(now().cart.delivery?.quote).toBeUndefined();
  });

  test('says that it can’t be read for as long as it is so, and then begins anew', async () => {
    keep('{');
    const { cart, loads, now } = await open();
    // Reading the shop again does not mend the cart, so its notice has to outlast the reload.
    await loads.reload();
    cart.add(dish('p1'));
    expect(cartNotice(now())).toMatch(/^Carrello salvato non leggibile/);
    // The dish added while the saved cart was unreadable is not lost: it becomes the first line of
    // the new cart, which may now be written over the damaged one.
    await cart.beginAnew();
    expect(cartNotice(now())).toBe('');
    await waitFor(() => expect(kept()).toEqual({ ...emptyCart, storeId, lines: [line('p1')] }));
  });

  // The columns are the dishes chosen before the cart could be read, fields added to the stored
  // cart, the button pressed in the alert and the dishes expected. Dishes of the same store go in
  // front of the stored ones, those of another store raise the question, and a stored order that
  // awaits its answer shuts the new dishes out.
  test.each([
    ['comes back', [], {}, '', ['p1']],
    ['is joined by the dishes chosen since', [dish('p2')], {}, '', ['p2', 'p1']],
    ['stays before those of another store', [dish('c1', 'b2')], {}, 'Annulla', ['p1']],
    ['gives way to them for whoever says so', [dish('c1', 'b2')], {}, 'Svuota e aggiungi', ['c1']],
    ['comes back with the order that it holds', [dish('p2')], { pending }, '', ['p1']],
  ])('one that the phone could not read at first %s', async (_case, chosen, fields, answer, dishes) => {
    const stored = JSON.stringify({ ...filled, ...fields });
    for (const end of ['by itself', 'by a press']) {
      keep(stored);
      // Fails one reading, the one that open makes; the next finds the stored cart.
      jest.mocked(getItem).mockRejectedValueOnce(new Error('keystore'));
      const { cart, panel, now } = await open();
      for (const item of chosen) cart.add(item);
      panel.change({ sheetOpen: true });
      // Neither the chosen dishes nor the opened sheet may be saved yet, or they would cover the
      // cart that is still to be read.
      expect(keystore.get(cartKey('abc'))).toBe(stored);
      // The cart is read again within two seconds, or at once by a press. The press comes twice
      // together, and the stored lines must still be joined to the chosen ones just once.
      if (end === 'by itself') await jest.advanceTimersByTimeAsync(2_000);
      else await Promise.all([cart.beginAnew(), cart.beginAnew()]);
      if (answer) press(answer);
      else expect(alert).not.toHaveBeenCalled();
      expect(now().cart.lines).toEqual(dishes.map(line));
      expect(now().store).toBe(now().cart.storeId);
      expect(now().error).toBe(end === 'by itself' ? cartNotice(now()) : '');
      await waitFor(() => expect(kept()).toEqual(now().cart));
    }
  });

  test('dishes chosen while the phone could not read it outlast a change of tab', async () => {
    keep(JSON.stringify(filled));
    // Both readings have to fail, that of open and that of start, so that p2 is chosen while the
    // stored cart is still unknown.
    for (const _ of ['opening', 'start']) jest.mocked(getItem).mockRejectedValueOnce(new Error('keystore'));
    const { cart, panel, start, stop } = await open();
    start('scope');
    cart.add(dish('p2'));
    stop();
    // The test asks for the lines and not whether this is the same panel: p2 from memory and p1
    // from the keystore must both be there after the tab was left.
    const next = shopFor('scope', panel.host);
    next.start('scope');
    await waitFor(() => expect(next.panel.now.cart.lines).toEqual(['p2', 'p1'].map(line)));
  });

  test('what was said of it goes once it is changed, or another store’s menu opens', async () => {
    keep(JSON.stringify({ ...filled, confirmed: true }));
    const { cart, panel, openStore, now } = await open();
    const past = order({ lines: [{ ...line('p1'), name: 'p1', unitMinor: 1, totalMinor: 1 }] });
    // The changes run one after the other on one panel, each with a fresh message to clear. The
    // reorder also has to be confirmed in its alert before it touches the cart.
    for (const change of [
      () => cart.add(dish('p2')),
      () => cart.edit({ notes: 'Piano' }),
      () => openStore('b2'),
      () => {
        cart.reorder(past);
        press('Riordina');
      },
    ]) {
      panel.showToast({ error: 'Un prodotto non è più disponibile.' });
      change();
      expect(now().error).toBe('');
      expect(cartNotice(now())).toBe('');
    }
  });

  test('what was said of an order is said neither of the cart nor of the stores', async () => {
    const { cart, panel, show, now } = await open();
    // Both ways on take away the message about sending. The one below, about a slot that has
    // filled up, concerns the cart and must still be there when the cart opens.
    for (const goOn of [cart.open, () => show('shops')]) {
      panel.showToast({ error: 'Invio non confermato. Riprendi dallo stesso ordine.' });
      goOn();
      expect(now().error).toBe('');
    }
    panel.showToast({ error: 'Questa fascia si è appena riempita.' });
    cart.open();
    expect(now().error).not.toBe('');
  });

  test('marks at midnight what was on offer until then, and asks for no review of it', async () => {
    // This is 23:58 in the store on the offer's last day, and 22:00Z is midnight. The end date
    // counts as a whole day, so the offer holds now and is over two minutes later.
    jest.setSystemTime(new Date('2026-10-06T21:58:00Z'));
    const { cart, panel, prepareReview, actions, now } = await open();
    const offer = { type: 'combo', active: true, end: '2026-10-06', days: [], itemIds: ['p1'], bonus: '0' };
    const items = [dish('p1'), { ...dish('offer'), promotion: offer }];
    panel.change({ store: storeId, menu: { storeId, ready: true, items } });
    cart.add(items[1] as CatalogItem);
    expect(cartPrice(now())?.failing).toEqual([]);
    jest.setSystemTime(new Date('2026-10-06T22:00:00Z'));
    await prepareReview();
    // failing holds positions of cart lines, here the first. The stale price is noticed on the
    // phone: the menu is loaded again and no request goes to the shop.
    expect(cartPrice(now())?.failing).toEqual([0]);
    expect(panel.host.reloadMenu).toHaveBeenCalledTimes(1);
    expect(actions()).toEqual([]);
  });

  test('is closed for changes while an order awaits its answer', async () => {
    keep(JSON.stringify({ ...filled, pending }));
    const { cart, loads, now, openStore, panel, show } = await open();
    const before = now().cart;
    cart.add(dish('p1'));
    cart.count(0, 1);
    cart.edit({ notes: 'Altro' });
    cart.reorder(order({ lines: [{ ...line('p2'), name: 'p2', unitMinor: 1, totalMinor: 1 }] }));
    // toBe compares the object itself: a refused change may not even make an equal copy of the
    // cart.
    expect(now().cart).toBe(before);
    expect(now().error).toMatch(/^Risposta non confermata/);

    openStore('b2');
    expect(now().error).toMatch(/^Risposta non confermata/);
    // Empties the message first, to show that openStore without a store brings none up, while
    // opening the other store does.
    panel.change({ error: '' });
    openStore();
    expect(now().error).toBe('');
    openStore('b2');
    await loads.reload();
    show('shops');
    expect(now().error).toMatch(/^Risposta non confermata/);
    // Whether an answer comes is not known yet.
    panel.change({ working: true });
    openStore(storeId);
    expect(now().error).toBe('');
  });
});

describe('an order sent again', () => {
  const pending = { actorId, body: { action: 'create', requestKey: 'k' } };
  // The lines are empty because the stored body is what has to be sent again, not one built from
  // the cart.
  const sent = JSON.stringify({ ...emptyCart, storeId, lines: [], pending });

  // Just an online order that is still received and not yet paid goes on to startOnline. With any
  // other outcome the payment is left out, and the member reads how the order stands instead of an
  // announcement. In each case the cart is emptied and the sheet closes, because the shop has
  // answered.
  test.each<[string, Partial<ShopOrder>, string[], Partial<PanelState>]>([
    [
      'is announced and paid while it waits for its store',
      { status: 'received' },
      ['context', 'create', 'startOnline', 'context', 'orders'],
      { page: 'orders', view: 'active' },
    ],
    [
      'is not announced when its store has cancelled it',
      { status: 'cancelled' },
      ['context', 'create', 'context', 'orders'],
      { error: 'Ordine annullato.', view: 'history', created: undefined },
    ],
    [
      'says how far it is',
      { status: 'ready' },
      ['context', 'create', 'context', 'orders'],
      { notice: 'Il tuo ordine è pronto per il ritiro.', view: 'active', created: undefined },
    ],
    [
      'is not paid twice',
      { status: 'received', cashState: 'paid' },
      ['context', 'create', 'context', 'orders'],
      { created: expect.objectContaining({ cashState: 'paid' }) },
    ],
  ])('%s', async (_case, fields, expected, state) => {
    keep(sent);
    const answer = order({ id: 'again', paymentPreference: 'online', ...fields });
    const { submit, actions, now } = await open({
      create: { order: answer },
      startOnline: { state: 'paid' },
    });
    await submit();
    expect(actions()).toEqual(expected);
    expect(now()).toMatchObject({ ...state, cart: emptyCart, sheetOpen: false });
  });

  // The order exists although its payment did not begin. The reason is therefore shown twice, as
  // the panel's message and as a note on the order, and the announcement gives way to it.
  test.each([
    ['ONLINE_NOT_READY', /^Il pagamento online non è disponibile/],
    ['RESULT_UNKNOWN', /^Esito del pagamento non confermato/],
  ])('is not announced over the reason why its payment did not begin: %s', async (code, reason) => {
    keep(sent);
    const { submit, now } = await open({
      create: { order: order({ paymentPreference: 'online' }) },
      startOnline: refusal(code),
    });
    await submit();
    expect(now()).toMatchObject({ created: undefined, page: 'orders' });
    expect(now().error).toMatch(reason);
    expect(now().notes.o1?.text).toMatch(reason);
  });

  test('stays in sight, and is no failure, when the others can’t be read', async () => {
    keep(sent);
    const { submit, now, service } = await open({ create: { order: order({ id: 'again' }) } });
    // The order was accepted before the list failed. The list then holds just the order from the
    // answer to create, and areOrdersKnown tells that it is not the full list.
    service.orders = new TypeError('Network request failed');
    await submit();
    expect(now()).toMatchObject({ error: '', orders: [{ id: 'again' }], areOrdersKnown: false });
  });

  // While the shop is paused the order stays pending, so that it can be sent again unchanged, and
  // the cart says why. The other two refusals release the cart for changes, and a promotion that
  // is gone also has the menu loaded again.
  test.each([
    ['SHOP_PAUSED', true, 'Il punto vendita ha messo in pausa gli ordini. Riprova più tardi.'],
    ['PROFILE_INCOMPLETE', false, ''],
    ['PROMOTION_UNAVAILABLE', false, ''],
  ])('and refused with %s is closed: %s', async (code, isClosed, notice) => {
    keep(sent);
    const { submit, now, panel } = await open({ create: refusal(code) });
    await submit();
    expect(now().cart.pending !== undefined).toBe(isClosed);
    expect(cartNotice(now())).toBe(notice);
    expect(panel.host.reloadMenu).toHaveBeenCalledTimes(code === 'PROMOTION_UNAVAILABLE' ? 1 : 0);
  });
});

test('whoever may not send an open order again reads why, and that it may have arrived', async () => {
  const pending = { actorId, body: { action: 'create', requestKey: 'k' } };
  keep(JSON.stringify({ ...emptyCart, storeId, lines: [], pending }));
  const { submit, now, service } = await open();
  service.context = refusal('IDENTITY_NOT_LINKED');
  await submit();
  expect(now().error).toMatch(/^L’account non è collegato/);
  // Neither is marked as a refusal, so fetch throws both. They say nothing about the member's
  // account, and the message falls back to the unconfirmed answer.
  for (const failure of [new Error('RESULT_UNKNOWN'), new ApiError(401, tokenNotRenewed)]) {
    service.context = failure;
    await submit();
    expect(now().error).toMatch(/^Risposta non confermata/);
  }
  Object.assign(service, { context, create: refusal('SHOP_FORBIDDEN', 403) });
  await submit();
  // Two things are true at once and both are told: the error gives the present refusal, the cart's
  // notice keeps the warning that the earlier sending may have arrived.
  expect(now().error).toMatch(/^Questo account non è abilitato/);
  expect(cartNotice(now())).toMatch(/^Risposta non confermata/);
});

test('a pause counts as the shop tells it when the order is sent, not as it was when the panel opened', async () => {
  const pending = { actorId, body: { action: 'create', requestKey: 'k' } };
  const paused = {
    ...context,
    stores: [{ ...context.stores[0], ordersPausedUntil: '9999-12-31T00:00:00Z' }],
  };
  keep(JSON.stringify({ ...emptyCart, storeId, lines: [], pending }));
  const { submit, actions, now, service } = await open({ create: { order: order() } });
  service.context = paused;
  await submit();
  // The context is read before create, and a pause found there stops the sending. The pending
  // order stays as it was.
  expect(actions()).toEqual(['context']);
  expect(now().error).toMatch(/^Ordini in pausa/);
  expect(now().cart.pending).toEqual(pending);

  service.context = context;
  await submit();
  // The first action in the list belongs to the attempt that the pause stopped, so the slice skips
  // it.
  expect(actions().slice(1, 3)).toEqual(['context', 'create']);
  expect(now().cart).toEqual(emptyCart);
});

describe('the orders', () => {
  test('a refresh that brings nothing new tells nobody', async () => {
    const { panel, loads, service } = await open({
      // Each answer carries another request key, which must not count as news to the subscribers.
      context: () => ({ ...context, requestKey: `${Math.random()}` }),
    });
    const changed = jest.fn();
    panel.subscribe(changed);
    await loads.refresh();
    expect(changed).not.toHaveBeenCalled();

    const [known] = panel.now.orders;
    service.orders = { orders: [order({ id: 'o2' }), order()] };
    await loads.refresh();
    // The answer is parsed from text and so made of new objects, yet the unchanged order keeps its
    // old one, even though it has moved from first to second place.
    expect(panel.now.orders[1]).toBe(known);
  });

  test('a word stays to be read, whatever is read behind it; what a failed reading said goes with the next', async () => {
    const { panel, loads, service, now } = await open();
    panel.showToast({ error: 'Non pagare di nuovo.' });
    // A successful reading takes away just what a failed reading said. A message from elsewhere,
    // such as the warning about paying, is left alone.
    await loads.refresh();
    expect(now().error).toBe('Non pagare di nuovo.');
    jest.setSystemTime(Date.now() + 10_000);
    service.orders = new TypeError('Network request failed');
    await loads.refresh();
    expect(now().error).toMatch(/^Servizio ordini non disponibile/);
    service.orders = { orders: [] };
    await loads.refresh();
    expect(now().error).toBe('');
  });

  test('the text of a refused cancellation outlasts the new list', async () => {
    const { orders, now, service } = await open({ transition: refusal('PAYMENT_PREPARED') });
    // The list read after the refusal already shows the order at the till. The new facts and the
    // reason for the refusal have to stand side by side.
    service.orders = { orders: [order({ cashOrderId: 'c1' })] };
    await orders.transition(order(), 'cancelled');
    expect(now().error).toBe('La cassa ha già preparato l’incasso. Chiedi al negozio di annullarlo.');
    expect(now().orders[0]?.cashOrderId).toBe('c1');
    expect(now().working).toBe(false);
  });

  test('an order that a colleague has confirmed meanwhile is not cancelled unseen', async () => {
    const { orders, actions, now, service } = await open({}, { managedStore: storeId });
    service.orders = { orders: [order({ status: 'accepted' })] };
    // The order handed over still says received, as on a screen that has not caught up, while the
    // shop says accepted. The orders are read before anything is cancelled, and the difference
    // keeps both requests from going out.
    await orders.payment(order({ paymentPreference: 'online' }), 'cancelOnline');
    expect(now().orders[0]?.status).toBe('accepted');
    await orders.transition(order(), 'cancelled');
    expect(actions()).not.toContain('transition');
    expect(actions()).not.toContain('cancelOnline');
    expect(now().error).toBe('Lo stato dell’ordine è cambiato. Aggiorna la lista.');
  });

  test.each([
    ['pending', 'Ordine confermato. I Nubix partiranno solo quando registri l’incasso.'],
    ['paid', 'Ordine confermato.'],
  ] as const)('a confirmed order whose money is %s says “%s”', async (cashState, notice) => {
    const { orders, now, service } = await open({}, { managedStore: storeId });
    service.transition = { order: order({ status: 'accepted', cashState }) };
    await orders.transition(order(), 'accepted');
    expect(now().notice).toBe(notice);
  });

  test('why an order’s stage stayed goes with the list that somebody asks for, or that shows another', async () => {
    const { orders, loads, now, service } = await open({ transition: refusal('STATE_CONFLICT') });
    await orders.transition(order(), 'cancelled');
    expect(now().notes.o1?.text).toMatch(/^Lo stato dell’ordine è cambiato/);
    // Asking for the list by hand clears the note although the order is unchanged. The quieter
    // refresh further down clears it because the order now has another status.
    await loads.reload();
    expect(now().notes).toEqual({});

    await orders.transition(order(), 'cancelled');
    expect(now().notes.o1).toBeDefined();
    service.orders = { orders: [order({ status: 'accepted' })] };
    await loads.refresh();
    expect(now().notes).toEqual({});
  });

  test.each<[string, Answer]>([
    ['whose answer was lost', new TypeError('Network request failed')],
    ['that a colleague has made first', refusal('DELIVERY_ALREADY_SENT')],
  ])('a hand-over to the drivers %s is no failure', async (_case, answer) => {
    const { orders, now, service } = await open({ dispatchDelivery: answer }, { managedStore: storeId });
    await orders.dispatch(order());
    // The first attempt counts as failed, since the list shows no delivery. Its message must not
    // be empty and must not speak of the cart.
    expect(now().error).not.toMatch(/^$|carrello/);
    // The same failed answer now counts as success: the order in the list has a deliveryId, so the
    // hand-over did take place.
    service.orders = { orders: [order({ deliveryId: 'd1' })] };
    await orders.dispatch(order());
    expect(now()).toMatchObject({ error: '', notice: 'Consegna inviata ai driver.' });
  });

  test('on a dead line nobody waits for two readings after a press', async () => {
    const { orders, now } = await open(
      { transition: new TypeError('Network request failed') },
      { managedStore: storeId },
    );
    const answer = global.fetch;
    global.fetch = (async (url: string, init: { body: string }) => {
      // The order list would take a minute. After 15 seconds the press has to be over all the
      // same, with the old list in place and marked as old.
      const ms = { context: 14_000, orders: 60_000 }[JSON.parse(init.body).action as string] ?? 0;
      await new Promise((resolve) => setTimeout(resolve, ms));
      return answer(url, init as RequestInit);
    }) as typeof fetch;
    // Not awaited, because the faked timers move only with the next line and the test would wait
    // for ever.
    void orders.transition(order(), 'accepted');
    await jest.advanceTimersByTimeAsync(15_000);
    expect(now()).toMatchObject({ working: false, orders: [order()], areOrdersOld: true });
    expect(now().error).not.toBe('');
  });

  // The refusal says that the stage has changed, and the list shows the very stage that was
  // wanted. So the confirmation is shown in place of an error, even in a panel that is not active.
  test('a stage that a colleague has reached first is no failure', async () => {
    const { orders, panel, now, service } = await open({ transition: refusal('STATE_CONFLICT') });
    service.orders = { orders: [order({ status: 'accepted' })] };
    panel.change({ active: false });
    await orders.transition(order(), 'accepted');
    expect(alert).not.toHaveBeenCalled();
    expect(now()).toMatchObject({ error: '', notes: {} });
    expect(now().notice).toMatch(/^Ordine confermato/);
  });

  test('a new stage shows the order as the shop has it now, without what it had before', async () => {
    const { orders, now, service } = await open({ orders: { orders: [order({ cashState: 'pending' })] } });
    service.transition = { order: order({ status: 'cancelled' }) };
    await orders.transition(order(), 'cancelled');
    // The answer replaces the order whole. Merged with the old one, it would still carry the
    // pending cashState.
    expect(now().orders).toEqual([order({ status: 'cancelled' })]);
  });

  test('a list that failed is not an empty one, and the stores are asked for again behind it', async () => {
    const { show, now, service } = await open({ context: new TypeError('Network request failed') });
    expect(now().areOrdersKnown).toBe(false);
    show('shops');
    // show returns before the stores have been read, so each outcome has to be waited for.
    await waitFor(() => expect(now().contextFailed).toBe(true));
    service.context = context;
    show('shops');
    await waitFor(() => expect(now().context?.actorId).toBe(actorId));
  });

  test('the first list shows what a member waits for, unless they have chosen a tab meanwhile', async () => {
    const first = await open();
    expect(first.now().view).toBe('active');
    const { panel, loads, now, service } = await open({ orders: new TypeError('Network request failed') });
    // The tab is chosen while no list has come yet. When the first one arrives it must not move
    // the member to the active orders.
    panel.change({ view: 'history' });
    service.orders = { orders: [order()] };
    await loads.reload();
    expect(now()).toMatchObject({ view: 'history', orders: [order()] });
  });

  test('a receipt asked for without a network leaves the list as it was', async () => {
    const lost = new TypeError('Network request failed');
    const { orders, loads, now, service } = await open();
    Object.assign(service, { context: lost, sendReceiptEmail: lost });
    await orders.sendReceipt(order());
    // Nothing could be read after the failed receipt, so the old orders stay and are marked as
    // old. The next refresh fails too and must not empty them either.
    expect(now()).toMatchObject({ orders: [order()], areOrdersOld: true });
    expect(now().error).toMatch(/^Invio non confermato/);
    await loads.refresh();
    expect(now().orders).toEqual([order()]);
  });

  test('a second operation has to wait, and says so on its order', async () => {
    const { orders, now, actions } = await open({}, { managedStore: storeId });
    const first = orders.transition(order(), 'accepted');
    // The first operation is still under way here. The second is turned away before any request,
    // and the reason stands as a note on its own order.
    await orders.transition(order({ id: 'o2' }), 'accepted');
    await first;
    expect(now().notes.o2?.text).toBe('Attendi: un’altra operazione è ancora in corso.');
    expect(actions().filter((action) => action === 'transition')).toHaveLength(1);
  });

  test('an order list is refused while an operation runs', async () => {
    const { orders, navigate, now } = await open();
    const operation = orders.sendReceipt(order());
    navigate({ sequence: 1, mode: 'orders' });
    expect(now().page).toBe('shops');
    // Waits for the receipt to finish, so that it does not run on into the next test.
    await operation;
  });

  test('the orders on screen stay there while the host asks for them again', async () => {
    const { navigate, now } = await open();
    navigate({ sequence: 1, mode: 'orders' });
    expect(now()).toMatchObject({ page: 'orders', loading: true, orders: [order()] });
  });

  test('the orders that a push opened are left by the tab bar, and a menu is not', async () => {
    const { navigate, now, openStore } = await open();
    navigate({ sequence: 1, mode: 'orders' });
    await waitFor(() => expect(now().page).toBe('orders'));
    // The mode 'order' leaves the order list for the stores. When a menu is open, the same mode
    // keeps that store.
    navigate({ sequence: 2, mode: 'order' });
    expect(now()).toMatchObject({ page: 'shops', store: undefined });
    openStore(storeId);
    navigate({ sequence: 3, mode: 'order' });
    expect(now()).toMatchObject({ page: 'shops', store: storeId });
  });

  test('what the host asked for doesn’t open in a new panel once it was left', async () => {
    const { navigate, start, back, panel } = await open();
    const asked = { sequence: 1, mode: 'orders' } as const;
    start('abc');
    navigate(asked);
    await waitFor(() => expect(panel.now.page).toBe('orders'));
    back();
    const next = shopFor('abc', { ...panel.host, openStore: asked });
    // The same request with the same sequence reaches a new panel after the member went back. It
    // was dealt with before, so the stores are shown and not the orders.
    next.navigate(asked);
    expect(next.panel.now.page).toBe('shops');
  });

  const quote = { amountMinor: 950, cashbackPoints: 19, pointsSpent: 0 };
  // The amount is the 9.50 of order(). The state pending means that confirmCash still has to
  // follow; completed means that nothing is left to confirm.
  const prepared = { orderId: 'c1', state: 'pending', quote };
  const unconfirmed =
    'Esito dell’incasso non confermato. Aggiorna gli ordini o riprendi lo stesso incasso; non chiedere un secondo pagamento.';

  // Each case lists its requests exactly. confirmCash follows unless the preparation was refused
  // or already completed, and a takeaway order that is ready is then handed over by a transition.
  // The orders are read at the end; when they show as completed a payment whose confirmation
  // failed, the note becomes the successful one and a second reading follows. A refusal for an
  // order already paid speaks of missing points, not of missing money.
  test.each<[string, Partial<ShopOrder>, Record<string, Answer>, string[], string]>([
    [
      'a ready order goes with its customer',
      { status: 'ready' },
      { confirmCash: { state: 'completed', cashbackPoints: 19 } },
      ['prepareCash', 'confirmCash', 'transition', 'context', 'orders'],
      'Incasso registrato e punti assegnati · cliente 19 NB.',
    ],
    [
      'points that were there already',
      {},
      { prepareCash: { ...prepared, state: 'completed' } },
      ['prepareCash', 'context', 'orders'],
      'Punti già assegnati per questo ordine.',
    ],
    [
      'a payment without its points',
      { status: 'ready', fulfilment: 'delivery' },
      { confirmCash: { state: 'paid_pending', reason: 'X' } },
      ['prepareCash', 'confirmCash', 'context', 'orders'],
      'Incasso registrato, ma i punti non sono partiti (codice X). Non incassare di nuovo: premi «Riprendi assegnazione punti».',
    ],
    [
      'a refused preparation',
      {},
      { prepareCash: refusal('ORDER_CANCELLED') },
      ['prepareCash', 'context', 'orders'],
      'Incasso non preparato: Questo ordine è stato annullato. (codice ORDER_CANCELLED)',
    ],
    [
      'a connection lost while paying',
      {},
      { confirmCash: new TypeError('Network request failed') },
      ['prepareCash', 'confirmCash', 'context', 'orders'],
      unconfirmed,
    ],
    [
      'a payment whose answer was lost',
      {},
      {
        confirmCash: new TypeError('Network request failed'),
        orders: { orders: [order({ cashState: 'completed' })] },
      },
      ['prepareCash', 'confirmCash', 'context', 'orders', 'context', 'orders'],
      'Incasso registrato e punti assegnati.',
    ],
    [
      'money that a colleague took meanwhile',
      {},
      {
        confirmCash: refusal('PAYMENT_METHOD_CONFLICT'),
        orders: { orders: [order({ cashState: 'completed' })] },
      },
      ['prepareCash', 'confirmCash', 'context', 'orders', 'context', 'orders'],
      'Incasso registrato e punti assegnati.',
    ],
    [
      'points refused for money that was taken before',
      { cashState: 'paid' },
      { confirmCash: refusal('INSUFFICIENT_STOCK'), orders: { orders: [order({ cashState: 'paid' })] } },
      ['prepareCash', 'confirmCash', 'context', 'orders'],
      'Incasso registrato, ma la scorta NB del punto vendita non basta per assegnare i punti. Ricarica la scorta e premi «Riprendi assegnazione punti». Non incassare di nuovo.',
    ],
    [
      'a refused confirmation',
      {},
      { confirmCash: refusal('INSUFFICIENT_STOCK') },
      ['prepareCash', 'confirmCash', 'context', 'orders'],
      'Incasso non registrato: Il negozio non ha punti sufficienti per questo incasso. (codice INSUFFICIENT_STOCK)',
    ],
  ])('collecting: %s', async (_case, fields, answers, expected, note) => {
    const { orders, actions, sent, now } = await open(
      { prepareCash: prepared, ...answers },
      { managedStore: storeId },
    );
    await orders.collect(order(fields));
    expect(actions()).toEqual(expected);
    expect(now().notes.o1?.text).toBe(note);
    // The amount confirmed must be the one prepared. Where the second request is not confirmCash
    // it has no such field, and the fallback lets the check pass.
    expect(sent[1]?.expectedAmountMinor ?? 950).toBe(950);
    expect(now().working).toBe(false);
  });

  test('on a bad line the desk stays in sight after money and hand-overs, and what was paid for goes', async () => {
    const lost = new TypeError('Network request failed');
    const [ready, paid] = [order({ status: 'ready' }), order({ id: 'o2', cashState: 'paid' })];
    const { orders, now, service } = await open(
      { prepareCash: prepared, confirmCash: { state: 'completed' }, orders: { orders: [ready, paid] } },
      { managedStore: storeId },
    );
    let told = '';
    // Runs when the list is asked for and notes what the desk reads at that moment. The error that
    // it returns is then thrown like a dead line, so no list comes after any of these presses.
    service.context = () => {
      told = now().notice;
      return lost;
    };
    service.dispatchDelivery = { order: order({ deliveryId: 'd1' }) };
    await orders.dispatch(ready);
    // With no new list, the order from the answer is put in the place of the old one, and its
    // neighbour stays.
    expect(now().orders).toMatchObject([{ deliveryId: 'd1' }, paid]);
    service.transition = { order: order({ status: 'completed' }) };
    await orders.collect(ready);
    expect(now().orders).toMatchObject([{ status: 'completed' }, paid]);
    // The first order is completed and needs no more attention. The second has its money but not
    // its points, so it is not settled.
    expect(now().orders.map(isSettled)).toEqual([true, false]);
    // Nobody waits for the list to hear it.
    expect(told).toBe('Incasso registrato e punti assegnati.');

    // The old list can't tell whether the points have come.
    service.prepareCash = { ...prepared, state: 'paid' };
    service.confirmCash = lost;
    await orders.collect(paid);
    expect(now().notes.o2?.text).toBe(unconfirmed);
  });

  test('a refused payment is said until the list is read again, a lost one until that shows it', async () => {
    const { orders, loads, now, service } = await open(
      { prepareCash: prepared, confirmCash: refusal('ORDER_STATE_CONFLICT') },
      { managedStore: storeId },
    );
    await orders.collect(order());
    expect(now().notes.o1?.text).toMatch(/Aggiorna gli ordini/);
    await loads.reload(true, storeId);
    expect(now().notes).toEqual({});

    // Here nobody knows whether the money was taken. A reload that still shows the order unpaid
    // proves nothing, so the note stays until a list shows the payment.
    service.confirmCash = new TypeError('Network request failed');
    await orders.collect(order());
    await loads.reload(true, storeId);
    expect(now().notes.o1?.text).toBe(unconfirmed);
    service.orders = { orders: [order({ cashState: 'paid' })] };
    await loads.refresh();
    expect(now().notes).toEqual({});
  });

  test('a warning not to ask for money again outlasts every other press, until the payment is answered', async () => {
    const lost = new TypeError('Network request failed');
    const { orders, loads, now, service } = await open(
      { prepareCash: prepared, confirmCash: lost, transition: { order: order() } },
      { managedStore: storeId },
    );
    await orders.collect(order());
    for (const press of [
      () => orders.transition(order(), 'accepted'),
      () => orders.collect(order()),
      () => loads.reload(true, storeId),
    ]) {
      // From here the preparation is lost as well, so a second attempt to collect does not even
      // reach the confirmation and can't answer the open question.
      service.prepareCash = lost;
      await press();
      expect(now().notes.o1?.text).toBe(unconfirmed);
    }
    // A clear refusal of the confirmation does answer it: the money was not registered, and the
    // warning may give way to that.
    Object.assign(service, { prepareCash: prepared, confirmCash: refusal('INSUFFICIENT_STOCK') });
    await orders.collect(order());
    expect(now().notes.o1?.text).toMatch(/^Incasso non registrato/);

    const online = order({ paymentPreference: 'online' });
    service.refreshOnline = refusal('ONLINE_PROVIDER_PENDING');
    await orders.payment(online, 'refreshOnline');
    // A lost answer and a 403 tell nothing about the payment, so neither may take the place of the
    // warning. The state none below does, and removes the note.
    for (const answer of [lost, refusal('SHOP_FORBIDDEN', 403)]) {
      service.refreshOnline = answer;
      await orders.payment(online, 'refreshOnline');
      await loads.reload(true, storeId);
      expect(now().notes.o1?.text).toMatch(/senza richiedere un secondo pagamento/);
    }
    service.refreshOnline = { state: 'none' };
    await orders.payment(online, 'refreshOnline');
    expect(now().notes).toEqual({});
  });

  test('an online order is not collected but asked about', async () => {
    const { orders, actions, now } = await open({ refreshOnline: { state: 'processing' } });
    // collect sees the online preference and sends refreshOnline. Neither prepareCash nor
    // confirmCash may appear among the actions.
    await orders.collect(order({ paymentPreference: 'online' }));
    expect(actions()).toEqual(['refreshOnline', 'context', 'orders']);
    expect(now().error).toMatch(/^Pagamento in elaborazione/);
  });

  test('what became of a payment stays on its order, in the next panel too, until that stands otherwise', async () => {
    const inReview = refusal('ONLINE_RECONCILIATION_REQUIRED');
    const { orders, loads, now, service, ...shop } = await open({ startOnline: inReview });
    await orders.payment(order(), 'startOnline');
    // The later answer says just that the provider can't be reached. It knows less than the first
    // one and must not displace the warning not to pay again.
    service.refreshOnline = refusal('ONLINE_PROVIDER_UNAVAILABLE', 503);
    await orders.payment(order(), 'refreshOnline');
    shop.start('scope');
    jest.setSystemTime(Date.now() + 60_000);
    await loads.refresh();
    await loads.reload();
    expect(now().notes.o1?.text).toMatch(/Non pagare di nuovo e contatta il negozio/);
    // While the note stands the same panel is handed out for the scope, which is how the warning
    // survives a change of screen. Once the order has another onlineState the note is gone, and a
    // new panel is made.
    expect(shopFor('scope', shop.panel.host).panel).toBe(shop.panel);

    service.orders = { orders: [order({ onlineState: 'pending' })] };
    await loads.refresh();
    expect(now().notes).toEqual({});
    expect(shopFor('scope', shop.panel.host).panel).not.toBe(shop.panel);
  });

  test.each<[string, Answer]>([
    ['refused', refusal('ONLINE_PROOF_MISMATCH')],
    ['lost', new TypeError('Network request failed')],
    ['to be checked', { state: 'review' }],
  ])(
    'a desk in the member’s own shop is not told of a payment as its customer is: %s',
    async (_case, answer) => {
      const { orders, loads, now } = await open({ refreshOnline: answer });
      // The panel opened as a customer's and becomes the desk of the store with this reload. The
      // wording has to follow the present role, not the one at the opening.
      await loads.reload(true, storeId);
      await orders.payment(order(), 'refreshOnline');
      expect(now().error).toMatch(/senza richiedere un secondo pagamento/);
    },
  );

  test('a payment page is opened only at the payment provider', async () => {
    const { orders, actions, now, service } = await open();
    service.startOnline = { state: 'open', url: 'https://pay.test/1' };
    await orders.payment(order(), 'startOnline');
    expect(openLink).toHaveBeenCalledWith('https://pay.test/1');
    // A page that opened ends the matter for now: the orders are not read again behind it.
    expect(actions()).toEqual(['startOnline']);

    // The answer has the same shape but another host. The link stays closed, with the count still
    // at one, and the member reads that the outcome is not confirmed.
    service.startOnline = { state: 'open', url: 'https://elsewhere.test/1' };
    await orders.payment(order(), 'startOnline');
    expect(openLink).toHaveBeenCalledTimes(1);
    expect(now().error).toMatch(/^Esito del pagamento non confermato/);
  });
});
