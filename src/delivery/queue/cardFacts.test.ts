import type { Delivery } from '#/drivers/runs/deliveries';
import { liveCounts } from '../store/liveSituation';
import { dialable, tripTimes } from './cardFacts';

const now = new Date(2027, 0, 8, 20, 0).getTime();
const ago = (minutes: number) => new Date(now - minutes * 60_000).toISOString();

const run = (given: Partial<Delivery>): Delivery => ({
  id: 'run',
  state: 'delivered',
  created_at: ago(90),
  payment_mode: 'cash',
  amount_minor: 1850,
  address: '',
  customer_name: '',
  customer_phone: '',
  estimated_delivery_minutes: 20,
  ...given,
});

test.each([
  ['a run on the road', { state: 'in_transit', started_at: ago(17) }, 17, -3],
  ['a late delivery', { delivery_minutes: '23' }, 23, 3],
  ['a delivery timed to the second', { delivery_minutes: '18.4' }, 18.4, -1.6],
  ['a run that waits', { state: 'pending' }, null, null],
  ['a delivery without an estimate', { delivery_minutes: 23, estimated_delivery_minutes: 0 }, 23, null],
])('%s is measured against its estimate', (_, given, elapsed, difference) => {
  expect(tripTimes(run(given), now)).toMatchObject({ elapsed, difference });
});

test('a phone number is dialled without what people write into it', () => {
  expect(dialable('+32 (0479) 31.62-08')).toBe('+320479316208');
  for (const text of ['', '1234567', '0479 31 62 O8']) expect(dialable(text)).toBeNull();
});

test('a store owes its drivers for every delivery that has a price, on whichever day', () => {
  const mine = { driver_user_id: 'me', payout_minor: 450, delivered_at: ago(10) };
  const counts = liveCounts(
    [
      run(mine),
      run({ ...mine, delivered_at: ago(2000) }),
      run({ ...mine, driver_paid: true }),
      run({ ...mine, driver_user_id: null }),
      run({ ...mine, payout_minor: null }),
      run({ state: 'in_transit', started_at: ago(21) }),
      run({ state: 'pending' }),
    ],
    now,
  );
  expect(counts).toMatchObject({ unpaid: 2, due: 900, unpriced: 1, delivered: 4 });
  expect(counts).toMatchObject({ waiting: 1, travelling: 1, late: 1 });
});
