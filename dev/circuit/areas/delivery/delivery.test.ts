/*
 * Plays deliveries through the app's own request clients against a circuit made anew for each
 * test, so both the rules and the shape of the replies are tried. openTown gives the circuit, a
 * clock that the test moves by hand, and helpers that ask as a named person. Most tests follow a
 * run through several people's eyes; since the town starts with runs and money of its own, figures
 * are often compared with what they were before.
 */
import { type ApiCommand, type CommandArea, cashRequest } from '#/core/requests/commands';
import { shopRequest } from '#/core/requests/shopRequest';
import { readDriverEarnings } from '#/drivers/earnings/driverEarnings';
import { readDeliveryQueue } from '#/drivers/runs/deliveryClient';
import { createCircuit } from '../../machine/circuit';
import { signedIn } from '../../machine/signedIn';
import { pizzeria, restaurant } from '../../town/stores';

const minute = 60_000;
/**
 * The store meant unless a command names another. There Marco gives orders and Karim drives.
 */
const merchantId = pizzeria.id;
const karim = 'Karim Benali';
const marco = 'Marco Esposito';

function openTown() {
  // An object, so moving now is seen by the circuit, which reads it anew at each call.
  const clock = { now: Date.parse('2027-03-17T19:05:00+01:00') };
  const circuit = createCircuit({ now: () => clock.now });
  const ask = (name: string, command: ApiCommand, area: CommandArea = 'delivery') => {
    const { origin, getToken, actorId } = signedIn(circuit, name);
    // biome-ignore lint/suspicious/noExplicitAny: the test reads what the reply must hold
    return cashRequest(origin, getToken, { merchantId, ...command }, actorId, area) as Promise<any>;
  };
  // Goes through the app's reader, so a queue that the app can't read fails the test too.
  const runs = async (name: string, store = merchantId) =>
    (await readDeliveryQueue(signedIn(circuit, name), store)).deliveries;
  // Gives undefined when the run isn't in that person's queue.
  const run = async (id: string, name = marco, store = merchantId) =>
    (await runs(name, store)).find((one) => one.id === id);
  return { clock, circuit, ask, runs, run, driverUserId: circuit.person(karim).userId };
}

/**
 * Has no driver and no distance; the tests spread it and replace what they need.
 */
const ticket = {
  merchantId,
  driverUserId: null,
  address: 'Rue Léopold 37, 4000 Liège',
  customerName: 'Valentina Ricci',
  customerPhone: '',
  amountMinor: 2850,
  paymentMode: 'cash',
  receiptReference: '2042',
  notes: '',
};

test('one run, from the ticket to the driver’s pay, is the same to whoever looks at it', async () => {
  const { ask, run, driverUserId, clock } = openTown();
  const { requestKey } = await ask(marco, { action: 'context' });
  const create = { action: 'create', draft: { ...ticket, driverUserId, requestKey } };
  const { id: deliveryId } = await ask(marco, create);
  // The same request key gives the first run's id again, not a refusal for a known ticket.
  expect(await ask(marco, create)).toEqual({ id: deliveryId });
  // With a new key the same draft is a new request, so its receipt reference is recognised while
  // the first run is open.
  const next = { ...create.draft, requestKey: (await ask(marco, { action: 'context' })).requestKey };
  await expect(ask(marco, { action: 'create', draft: next })).rejects.toThrow('DUPLICATE_TICKET');

  const does = (action: string) => ask(karim, { action, deliveryId });
  const earnings = () => ask(karim, { action: 'driverEarnings', period: 'week', limit: 20 });
  const cash = async () => {
    const { drivers } = await ask(marco, { action: 'summary' }, 'driver-cash');
    const own = drivers.find(({ userId }: { userId: string }) => userId === driverUserId);
    // The amounts are turned into numbers so that they can be added and compared.
    return { pending: Number(own.pendingMinor), collected: Number(own.collectedMinor) };
  };
  // Taken before the run starts, because Karim may already have earnings and cash from other runs.
  const [before, cashBefore] = [await earnings(), await cash()];
  await does('received');
  expect((await run(deliveryId))?.received_at).toBeTruthy();
  await does('start');
  // A cash run can't end before the money is taken. The refusal leaves it in transit, so the next
  // steps still work.
  await expect(does('complete')).rejects.toThrow('DELIVERY_PAYMENT_REQUIRED');
  await does('cash');
  // The amount moves as a whole from what is still to collect to what the driver carries.
  expect(await cash()).toEqual({
    pending: cashBefore.pending - 2850,
    collected: cashBefore.collected + 2850,
  });
  // The only time that passes on the way, hence the 5 minutes in the history.
  clock.now += 5 * minute;
  await does('complete');
  // The second call must change nothing; the difference of 350 below shows that the run was earned
  // once.
  await does('complete');
  const after = await earnings();
  expect(after.history[0]).toMatchObject({ id: deliveryId, payoutMinor: '350', paid: false, minutes: 5 });
  expect(Number(after.all.unpaidMinor) - Number(before.all.unpaidMinor)).toBe(350);

  await ask(marco, { action: 'nativeDeliveryPaid', deliveryId, paid: true });
  // Paying out the 350 brings the unpaid total back to where it began.
  expect((await earnings()).all.unpaidMinor).toBe(before.all.unpaidMinor);
  expect(await run(deliveryId, karim)).toMatchObject({ driver_paid: true, payout_minor: 350 });
  const { settledMinor, settledCount } = await ask(
    marco,
    { action: 'settle', driverUserId, requestKey: crypto.randomUUID() },
    'driver-cash',
  );
  // Settling takes in whatever Karim carries: what he had before, and the 2850 of this run.
  expect(Number(settledMinor)).toBe(cashBefore.collected + 2850);
  expect(settledCount).toBeGreaterThan(0);
  expect((await cash()).collected).toBe(0);
});

test('an order of the shop is brought by the driver who claims it, and paid by card at the door', async () => {
  const { circuit, ask, run, runs } = openTown();
  const { origin, getToken, actorId } = signedIn(circuit, marco);
  // biome-ignore lint/suspicious/noExplicitAny: the test reads what the reply must hold
  const shop = (body: any) => shopRequest(origin, getToken, body, actorId) as Promise<any>;
  const { managedStoreLinks } = await shop({ action: 'context' });
  // The shop knows its stores by another id than the deliveries do, and this link ties the two.
  const { storeId } = managedStoreLinks.find((link: typeof ticket) => link.merchantId === merchantId);
  // Asks again at each call, to see the delivery move. The order's own status has to stay ready
  // meanwhile, or the later checks wouldn't find it.
  const orderNow = async () =>
    (await shop({ action: 'orders', storeId })).orders.find(
      (order: { fulfilment: string; status: string }) =>
        order.fulfilment === 'delivery' && order.status === 'ready',
    );
  const { id: orderId } = await orderNow();
  const { order } = await shop({ action: 'dispatchDelivery', orderId });
  expect(order.deliveryState).toBe('pending');

  const deliveryId = order.deliveryId;
  const does = (action: string) => ask(karim, { action, deliveryId });
  await does('claim');
  // A claimed run must be listed once, not both as free and as his own.
  expect((await runs(karim)).filter(({ id }) => id === deliveryId)).toHaveLength(1);
  await does('start');
  expect((await orderNow()).deliveryState).toBe('in_transit');
  await does('cash');
  await does('complete');
  // Cash taken at the door shows on the shop's order as well as on the run.
  expect(await orderNow()).toMatchObject({ deliveryState: 'delivered', cashState: 'completed' });
  expect((await run(deliveryId))?.state).toBe('delivered');

  // A card run that the town already holds for Karim; the order above was paid in cash.
  const [card] = (await runs(karim)).filter(({ payment_mode }) => payment_mode === 'pos');
  const pay = (action: string) => ask(karim, { action, deliveryId: card?.id }, 'cash');
  const { state, url } = await pay('startOnline');
  expect(state).toBe('open');
  // The payment page's address becomes the circuit's own path, so the customer's choice can be
  // posted without a network.
  const address = url.replace('https://pagamento.zefo.test', '/circuit/payment');
  const text = JSON.stringify({ choice: 'wait' });
  await circuit.receive({ method: 'POST', address, headers: {}, text });
  // Starting again while the payment is pending tells its state and opens no second page; the
  // exact match leaves no room for a url.
  expect(await pay('startOnline')).toEqual({ state: 'processing' });
  expect(await pay('refreshOnline')).toEqual({ state: 'completed' });
  // A verified payment doesn't end the delivery, which still has to be completed.
  expect(await run(card?.id as string)).toMatchObject({ pos_verified: true, state: 'in_transit' });
});

test('by the kilometre a driver is paid for the way that the phone measured, and seen on it', async () => {
  const { ask, run, driverUserId } = openTown();
  // The restaurant pays by the kilometre, which is why a position is required here.
  const at = restaurant.id;
  const asks = (action: string, more = {}, area?: CommandArea) =>
    ask(karim, { action, merchantId: at, ...more }, area);
  const { requestKey } = await asks('context');
  const draft = { ...ticket, merchantId: at, driverUserId, requestKey, paymentMode: 'already_paid' };
  // The draft gives no distance, so the 1112 metres at the end have to come from the reported
  // positions.
  const { id: deliveryId } = await asks('create', { draft: { ...draft, address: 'Chemin du Bois 3' } });
  await expect(asks('start', { deliveryId })).rejects.toThrow('GPS_REQUIRED');

  const { latitude, longitude } = restaurant;
  // Moves north by a fraction of a degree, so the distance depends on the latitude alone.
  const here = (north: number) => ({ latitude: latitude + north, longitude, accuracyMeters: 8 });
  // A position is refused while the driver is offline, so going online has to come first.
  await expect(asks('report', here(0), 'driver-location')).rejects.toThrow('DRIVER_OFFLINE');
  // Saves the preferences, then goes online. The status is read again before each, since a change
  // needs the current revision and a new key.
  for (const action of ['preferences', 'setOnline']) {
    const view = await asks('status', {}, 'driver-self');
    const data = action === 'setOnline' ? { declaredOnline: true } : { preferences: view.preferences };
    const sent = { requestKey: view.requestKey, expectedRevision: view.revision, ...data };
    await asks(action, sent, 'driver-self');
  }
  // Gives the fresh position that the start needs, and with it the first point of the trip.
  await asks('report', here(0), 'driver-location');
  await asks('start', { deliveryId });
  // A hundredth of a degree north is about 1.11 km, the distance expected below.
  await asks('report', here(0.01), 'driver-location');

  const sophie = (action: string) => ask('Sophie Lambert', { action, merchantId: at }, 'driver-location');
  const { drivers } = await sophie('live');
  // The clock hasn't moved since the last report, so its age is 0 seconds.
  expect(drivers.find((one: { userId: string }) => one.userId === driverUserId)).toMatchObject({
    effectiveOnline: true,
    position: { latitude: latitude + 0.01, ageSeconds: 0 },
  });
  const { trips } = await sophie('tracks');
  // One point noted at the start and one reported on the way; the report from before the start
  // isn't counted apart.
  expect(trips.find((trip: { deliveryId: string }) => trip.deliveryId === deliveryId).points).toHaveLength(2);
  await asks('complete', { deliveryId });
  // 133 for 1.112 km works out at about 120 a kilometre.
  expect(await run(deliveryId, karim, at)).toMatchObject({ one_way_meters: 1112, payout_minor: 133 });
});

test('who may not see or decide something is refused', async () => {
  const { ask, runs, driverUserId } = openTown();
  const seen = await runs(karim);
  // A driver sees the runs that are free and his own, but not those of a colleague.
  expect(seen.every((run) => !run.driver_user_id || run.driver_user_id === driverUserId)).toBe(true);
  // Found through Marco, whose queue also holds the runs of other drivers.
  const others = (await runs(marco)).find((run) => run.driver_user_id && run.driver_user_id !== driverUserId);
  const deliveryId = others?.id;
  // Person, command and, where it isn't delivery, the area. Sophie is asked about the pizzeria,
  // since her commands name no store of their own.
  const refused: [string, ApiCommand, CommandArea?][] = [
    [karim, { action: 'complete', deliveryId }],
    [karim, { action: 'assign', deliveryId: seen[0]?.id, driverUserId }],
    [karim, { action: 'nativeDeliveryPaid', deliveryId: seen[0]?.id, paid: true }],
    [karim, { action: 'driverEarnings', driverUserId: others?.driver_user_id, period: 'all', limit: 20 }],
    ['Luca Moretti', { action: 'drivers' }],
    ['Luca Moretti', { action: 'settle', driverUserId, requestKey: crypto.randomUUID() }, 'driver-cash'],
    ['Sophie Lambert', { action: 'live' }, 'driver-location'],
    ['Sophie Lambert', { action: 'list', side: 'pv', driverUserId }, 'driver-chat'],
    ['Giulia Ferrari', { action: 'queue' }],
  ];
  for (const [name, command, area] of refused) {
    await expect(ask(name, command, area)).rejects.toThrow('FORBIDDEN');
  }
  // Karim drives for this store, so he gets past the question of permission and is stopped because
  // the run already has a driver.
  await expect(ask(karim, { action: 'claim', deliveryId })).rejects.toThrow('DELIVERY_STATE_CONFLICT');
});

test('a report goes on from page to page as it began', async () => {
  const { ask, clock } = openTown();
  const asked = { action: 'driverReport', provenance: 'zefo_native', period: 'all', granularity: 'month' };
  const first = await ask(marco, { ...asked, limit: 1 });
  // Time passes between the pages, so a second page reckoned from the present would show another
  // asOf.
  clock.now += minute;
  const second = await ask(marco, { ...asked, limit: 1, cursor: first.nextCursor });
  // These parts belong to the whole report and not to a page, so they must be equal on both; the
  // rows must differ.
  for (const part of ['asOf', 'totals', 'trend', 'exclusions']) expect(second[part]).toEqual(first[part]);
  expect(second.rows[0].key).not.toBe(first.rows[0].key);
  const { rows, totals } = await ask(marco, { ...asked, limit: 20 });
  // With room for 20 rows the whole report fits on one page, and its rows must add up to the
  // total, which comes as text.
  const sum = rows.reduce((total: number, row: { deliveries: string }) => total + Number(row.deliveries), 0);
  expect(String(sum)).toBe(totals.deliveries);
});

test('a store and its driver write to each other once', async () => {
  const { ask, driverUserId } = openTown();
  const chat = (name: string, command: ApiCommand) => ask(name, command, 'driver-chat');
  // A driver writes for themselves and names nobody; the store has to say which driver it means.
  const asDriver = { side: 'driver', driverUserId: null };
  const asStore = { side: 'pv', driverUserId };
  // Relies on Karim's thread being the first in the list.
  const unread = async () => (await chat(marco, { action: 'threads' })).drivers[0].unread;
  const said = { action: 'send', ...asDriver, body: 'Sono al portone', requestKey: crypto.randomUUID() };
  await chat(karim, said);
  // The same key and text again: the unread count of 1 below shows that one message was kept.
  await chat(karim, said);
  // A key already used can't carry another text.
  await expect(chat(karim, { ...said, body: 'Altro' })).rejects.toThrow('REQUEST_KEY_CONFLICT');
  expect(await unread()).toBe(1);
  await chat(marco, { action: 'markRead', ...asStore });
  expect(await unread()).toBe(0);
  const { messages } = await chat(karim, { action: 'list', ...asDriver });
  expect(messages.at(-1)).toMatchObject({ mine: true, body: 'Sono al portone', sender: 'driver' });
  // Set by Marco's markRead, and seen here from Karim's side.
  expect(messages.at(-1).readAt).toBeTruthy();
});

test('a photographed ticket waits until its run is made, and then goes with it', async () => {
  const { ask } = openTown();
  const photo = { fingerprint: 'f'.repeat(64), base64: '/9j/4AAQ' };
  // Counts the waiting photographs, as the town may begin with some.
  const kept = async () => (await ask(marco, { action: 'scanDrafts' })).drafts.length;
  const before = await kept();
  await ask(marco, { action: 'scanDraftSave', ...photo });
  expect(await kept()).toBe(before + 1);
  const read = await ask(marco, { action: 'scanExtract', fingerprint: photo.fingerprint });
  expect(read).toMatchObject({ receipt_reference: '2043', amountMinor: 3340 });

  const { requestKey } = await ask(marco, { action: 'context' });
  const draft = { ...ticket, requestKey, fingerprint: photo.fingerprint, receiptReference: '2043' };
  const { id: deliveryId } = await ask(marco, { action: 'create', draft });
  // The run carries the photograph's fingerprint, which takes it off the waiting list; it can
  // still be fetched by that fingerprint below.
  expect(await kept()).toBe(before);
  expect(await ask(marco, { action: 'scanDraft', fingerprint: photo.fingerprint })).toEqual(photo);
  await ask(marco, { action: 'photoSave', deliveryId, base64: photo.base64 });
  const other = { action: 'photoSave', deliveryId, base64: '/9j/another' };
  // A run that has its photograph doesn't accept a different one.
  await expect(ask(marco, other)).rejects.toThrow('PHOTO_CONFLICT');
  // The driver gets the store's first photograph, untouched by the refused one.
  expect(await ask(karim, { action: 'photo', deliveryId })).toEqual({ base64: photo.base64 });
});

test('drivers who have no phone here ride by the clock, and leave to the others what these may take', async () => {
  const { ask, clock, run, driverUserId } = openTown();
  // Takes a new request key each time, so that every ticket makes a run of its own. The different
  // receipt references keep them from being refused as duplicates.
  const make = async (more: object) => {
    const { requestKey } = await ask(marco, { action: 'context' });
    const draft = { ...ticket, pickupEtaMinutes: 5, requestKey, ...more };
    return (await ask(marco, { action: 'create', draft })).id as string;
  };
  const first = await make({ receiptReference: '1' });
  // Pickup is expected after 5 minutes: at 5 the run still waits, at 7 it is under way, and at 27
  // it is delivered with its cash collected.
  clock.now += 5 * minute;
  expect((await run(first))?.state).toBe('pending');
  clock.now += 2 * minute;
  expect((await run(first))?.state).toBe('in_transit');
  clock.now += 20 * minute;
  expect(await run(first)).toMatchObject({ state: 'delivered', cash_collected: true });

  // By reading the queue Karim shows that he is here, so the others leave him the run that is
  // free.
  await ask(karim, { action: 'queue' });
  const second = await make({ receiptReference: '2' });
  // Six rounds of two minutes make 12, longer than the 7 after which the first run was under way.
  // Karim reads the queue in each round and so stays present.
  for (let passed = 0; passed < 12; passed += 2) {
    clock.now += 2 * minute;
    await ask(karim, { action: 'queue' });
  }
  expect((await run(second))?.state).toBe('pending');
  const third = await make({ receiptReference: '3', driverUserId });
  clock.now += 60 * minute;
  // A run given to Karim waits for his own commands, even for an hour, and isn't marked as
  // received on his behalf.
  expect(await run(third)).toMatchObject({ state: 'pending', received_at: null });
});

test('at the console, imported drivers get their account and their pay, and workers clock by their code', async () => {
  const { ask, circuit } = openTown();
  // Names the restaurant in place of the pizzeria, unless the command brings its own store.
  const sophie = (command: ApiCommand) => ask('Sophie Lambert', { merchantId: restaurant.id, ...command });
  const view = () => sophie({ action: 'operations' });
  const { profiles, history } = await view();
  const imported = profiles.find((one: { display_name: string }) => one.display_name === 'Maxime Girard');
  // A past delivery whose pay isn't known, so an amount must be settled before it can be marked as
  // paid.
  const unpriced = history.find(
    (one: { kind: string; payout_minor: number | null }) =>
      one.kind === 'delivery' && one.payout_minor === null,
  );
  const historyId = unpriced.id;
  await expect(sophie({ action: 'driverPaid', historyId, paid: true })).rejects.toThrow(
    'PAYOUT_REVIEW_REQUIRED',
  );
  await sophie({ action: 'reviewPayout', historyId, amountMinor: 410, confirmed: true });
  await sophie({ action: 'driverPaid', historyId, paid: true });
  const accountId = circuit.person('Luca Moretti').userId;
  // The preview returns the id that is then bound, as the console would do it.
  const { id } = await sophie({ action: 'accountPreview', accountId });
  await sophie({ action: 'bindProfile', profileId: imported.id, accountId: id, confirmed: true });
  const after = await view();
  // Spreading the earlier entry proves that the amount and the payment changed and nothing else
  // did; the next line does the same for the profile's account.
  expect(after.history).toContainEqual({ ...unpriced, payout_minor: 410, paid: true });
  expect(after.profiles).toContainEqual({ ...imported, user_id: accountId });

  const store = await ask(marco, { action: 'operations' });
  const luca = store.profiles.find((one: { user_id: string }) => one.user_id === accountId);
  // A new key at each call, or the second clockIn would count as a repetition of the first.
  const clock = (action: string) =>
    ask(marco, { action, qr: luca.qr_value, requestKey: crypto.randomUUID() });
  // Luca is at work when the town opens, so he has to clock out before he can clock in.
  await expect(clock('clockIn')).rejects.toThrow('ATTENDANCE_STATE_CONFLICT');
  await clock('clockOut');
  await clock('clockIn');
});

// Covers a driver at both stores and somebody who runs each of them, as their queues are put
// together differently.
test.each([
  [karim, pizzeria.id],
  [karim, restaurant.id],
  [marco, pizzeria.id],
  ['Sophie Lambert', restaurant.id],
])('%s can read every run that the circuit tells of', async (name, store) => {
  const { circuit, ask, runs } = openTown();
  const { deliveries } = await ask(name, { action: 'queue', merchantId: store });
  // The app's reader must give back exactly what was sent, so a field that it drops or alters
  // shows up here.
  expect(await runs(name, store)).toEqual(deliveries);
  const page = { period: 'all', limit: 100 } as const;
  const scope = { ...signedIn(circuit, name), merchantId: store };
  const sent = await ask(name, { action: 'driverEarnings', merchantId: store, ...page });
  expect(await readDriverEarnings(scope, page)).toEqual(sent);
  // The limit of 100 is meant to hold the whole history, so its length must equal the number of
  // deliveries counted.
  expect(sent.history).toHaveLength(sent.all.deliveries);
});
