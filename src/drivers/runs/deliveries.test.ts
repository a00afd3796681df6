/*
 * Checks the rules by which a store's delivery runs are judged, sorted, summed up, paid and picked
 * up. The rules are plain functions of a run and a moment, so the tests need no service: they
 * build runs with `run`, date them with `ago` and pass the same fixed `now` wherever time counts.
 * Nothing is shared that a test changes, so their order is free.
 */
import {
  type Delivery,
  daySummary,
  delayOf,
  deliveryQrValue,
  freshPayments,
  glowOf,
  num,
  orderQueue,
  parseDeliveryQr,
  phaseOf,
} from './deliveries';

const me = 'a0000000-0000-4000-8000-000000000001';
const other = 'a0000000-0000-4000-8000-000000000002';
/**
 * Made from local parts, because `sameDay` compares local calendar days: at 20:00 a run of ten
 * minutes ago is still today's in whatever time zone the tests run.
 */
const now = new Date(2027, 0, 8, 20, 0).getTime();
/**
 * Negative minutes give a moment that is still to come, as a phone with a wrong clock may report.
 */
const ago = (minutes: number, seconds = 0) => new Date(now - minutes * 60_000 - seconds * 1000).toISOString();

/**
 * Without changes this is an open cash run that nobody has taken and nobody has paid. `given` is
 * spread last, so it wins over these values.
 */
function run(given: Partial<Delivery> = {}): Delivery {
  return {
    id: 'run',
    state: 'pending',
    created_at: ago(30),
    payment_mode: 'cash',
    amount_minor: 1850,
    address: 'Rue Léopold 12, 4000 Liège',
    customer_name: 'Anna',
    customer_phone: '',
    ...given,
  };
}

// The estimate is a text here, which `num` reads. Attention begins at 0.8 * 10 = 8 minutes.
// Elapsed time is rounded first, so 10:20 counts as 10 and is not over the estimate yet, and a
// start in the future counts as 0.
test.each([
  [7, 0, 'ok'],
  [8, 0, 'attention'],
  [10, 20, 'attention'],
  [11, 0, 'late'],
  [-5, 0, 'ok'],
])('a trip of 10 minutes is after %i:%i "%s"', (minutes, seconds, delay) => {
  const trip = run({
    state: 'in_transit',
    started_at: ago(minutes, seconds),
    estimated_delivery_minutes: '10',
  });
  expect(delayOf(trip, now)).toBe(delay);
});

test('a run without a time to keep is never late, and glows by who has it', () => {
  expect(delayOf(run({ state: 'in_transit', started_at: ago(99) }), now)).toBeNull();
  // A driver alone is not enough: the run keeps waiting until `received_at` is set too.
  expect(glowOf(run({ driver_user_id: me }), now)).toBe('waiting');
  expect(glowOf(run({ driver_user_id: me, received_at: ago(1) }), now)).toBe('accepted');
  expect(glowOf(run({ state: 'delivered' }), now)).toBe('off');
  // `Number('')` and `Number(null)` would both be 0, so `num` has to sort them out before it
  // converts.
  expect([num(''), num('x'), num(null), num(Number.POSITIVE_INFINITY), num('12')]).toEqual([
    null,
    null,
    null,
    null,
    12,
  ]);
});

test('the queue holds what is open: the run asked for, then those on the road, the oldest first', () => {
  const runs = [
    run({ id: 'new', created_at: ago(1) }),
    run({ id: 'old', created_at: ago(50) }),
    run({ id: 'road', state: 'in_transit', created_at: ago(5) }),
    run({ id: 'done', state: 'delivered' }),
    run({ id: 'asked', created_at: ago(2) }),
  ];
  // "asked" is younger than "road" and "old" and still leads, as rank goes before age. "done" is
  // not open and drops out.
  expect(orderQueue(runs, 'asked').map(({ id }) => id)).toEqual(['asked', 'road', 'old', 'new']);
});

test('a day counts what was delivered on it, there and back', () => {
  const delivered = { state: 'delivered', one_way_meters: 1250, payout_minor: 450 };
  const runs = [
    run({ ...delivered, delivered_at: ago(10) }),
    run({ ...delivered, delivered_at: ago(10), one_way_meters: null }),
    run({ ...delivered, delivered_at: ago(24 * 60) }),
    run(delivered),
    run(),
  ];
  // The first two runs count: 2 * 1250 m is 2.5 km, and the one without a distance adds no way but
  // still its 450 cents. The third is yesterday's, the fourth has no time of delivery, and the
  // last is the open one.
  expect(daySummary(runs, now)).toEqual({ open: 1, delivered: 2, km: 2.5, payoutMinor: 900 });
});

const moving = { state: 'in_transit', driver_user_id: me };

// The last three columns are the phases for the run's driver, for a manager who does not drive,
// and for somebody who is neither. A manager can take the cash, but not the card.
test.each([
  ['a free run', run(), 'claim', 'none', 'none'],
  ['a run that waits for its driver', run({ driver_user_id: me }), 'start', 'start', 'none'],
  ['a card at the door', run({ ...moving, payment_mode: 'pos' }), 'pos', 'none', 'none'],
  ['cash at the door', run(moving), 'cash', 'cash', 'none'],
  ['a run that is paid for', run({ ...moving, cash_collected: true }), 'complete', 'complete', 'none'],
  ['a closed run', run({ ...moving, state: 'delivered' }), 'none', 'none', 'none'],
])('%s: what its driver, the store and a stranger can do', (_, one, driver, manager, stranger) => {
  expect(phaseOf(one, { actorId: me, isDriver: true, canManage: false })).toBe(driver);
  expect(phaseOf(one, { actorId: other, isDriver: false, canManage: true })).toBe(manager);
  expect(phaseOf(one, { actorId: other, isDriver: false, canManage: false })).toBe(stranger);
});

test('payments are new once, and the first look only notes them', () => {
  const paid = Array.from({ length: 250 }, (_, place) =>
    run({ id: `run ${place}`, driver_user_id: me, driver_paid: true, payout_minor: 100 }),
  );
  // `null` means that nobody has looked yet: nothing is fresh, and of the 250 identifiers the last
  // 200 are kept, "run 50" to "run 249".
  const first = freshPayments(paid, me, null);
  expect([first.fresh.length, first.seenAfter.length, first.seenAfter[199]]).toEqual([0, 200, 'run 249']);
  const unpriced = run({ id: 'unpriced', driver_user_id: me, driver_paid: true, payout_minor: null });
  // Of runs 248 and 249 the first is known already. The unpriced one is left out by `paidRuns`,
  // though it is marked as paid, so the total stays at 100.
  const next = freshPayments([...paid.slice(-2), unpriced], me, ['run 248']);
  expect([next.fresh.map(({ id }) => id), next.totalMinor]).toEqual([['run 249'], 100]);
  // An empty list differs from `null`: there was a look that found nothing, so whatever is paid
  // now is fresh.
  expect(freshPayments(paid.slice(0, 3), me, []).fresh).toHaveLength(3);
});

test('a pickup code names its run, and no other code does', () => {
  const id = 'AD27C5E0-6B49-4813-9F7D-E01C84B35A21';
  const read = id.toLowerCase();
  expect(deliveryQrValue('x')).toBe('{"type":"delivery_pickup","deliveryId":"x"}');
  expect(parseDeliveryQr(` ${deliveryQrValue(id)} `)).toBe(read);
  expect(parseDeliveryQr(id)).toBe(read);
  // Spaces around the whole code are trimmed, but not one within the identifier. "ciao" makes
  // `JSON.parse` throw, while "null" is valid JSON and fails the check of its shape.
  for (const code of ['ciao', `{"type":"other","deliveryId":"${id}"}`, deliveryQrValue(` ${id}`), 'null'])
    expect(parseDeliveryQr(code)).toBeNull();
});
