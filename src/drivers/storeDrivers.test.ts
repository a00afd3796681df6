/*
 * Checks the money side of a store's drivers: typed rates become cents, a change in the way of pay
 * brings its own rate, and quick runs earn points. All of it is worked out from plain values,
 * without a service.
 */
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { payableOf, pendingBonus } from './console/payouts/driverAccount';
import type { EarningsRun } from './earnings/driverEarnings';
import { type PayMode, rateFor, rateMinorOf, type StoreDriver } from './storeDrivers';

// "0,29" needs the rounding, since 0.29 * 100 is slightly below 29 in floating point. "1,234" has
// three decimals and is refused, not read as thousands.
test.each([
  ['1,5', 150],
  [' 1234.56 ', 123456],
  ['0', 0],
  ['0,29', 29],
  ['12345', null],
  ['1,234', null],
  ['-1', null],
  ['', null],
])('the rate "%s" is %s cents', (typed, cents) => {
  expect(rateMinorOf(typed)).toBe(cents);
});

test('another way of pay begins with the rate of the earlier records', () => {
  const driver = { user_id: 'karim', pay_mode: 'per_km' } as StoreDriver;
  // The driver is always put on the opposite mode, so that each call is a real change. The record
  // without an account comes first with a rate of 9, which must never be picked.
  const rates = (mode: PayMode, policy?: OperationsProfile['policy']) =>
    rateFor({ ...driver, pay_mode: mode === 'per_km' ? 'per_delivery' : 'per_km' }, mode, '0,8', [
      { user_id: null, policy: { rate_per_km: 9, rate_per_delivery: 9 } } as OperationsProfile,
      { user_id: 'karim', policy } as OperationsProfile,
    ]);
  expect([rates('per_km', { rate_per_km: 0.45 }), rates('per_km')]).toEqual(['0.45', '0.3']);
  expect([rates('per_delivery', { rate_per_delivery: 3 }), rates('per_delivery')]).toEqual(['3', '0,8']);
  expect(rateFor(driver, 'per_km', '0,8', [])).toBe('0,8');
});

test('only a run in time, unpaid and not rewarded yet, brings points', () => {
  const run = {
    id: '1',
    deliveredAt: '',
    payoutMinor: '350',
    paid: false,
    minutes: 17,
    estimatedMinutes: 20,
    speedBonusPoints: 130.4,
  } as EarningsRun;
  // Each entry spoils one condition of a run that would otherwise bring its 130.4 points, rounded
  // to 130.
  const others: Partial<EarningsRun>[] = [
    { minutes: 21 },
    { paid: true },
    { awardedPoints: '80' },
    { estimatedMinutes: null },
    { speedBonusPoints: null },
  ];
  expect(pendingBonus(run)).toBe(130);
  expect(others.map((other) => pendingBonus({ ...run, ...other }))).toEqual([0, 0, 0, 0, 0]);
  // What nobody knows the pay of can't be paid, and one run counts no more than 100.
  expect(payableOf([run, { ...run, payoutMinor: null }])).toMatchObject({ bonus: 100, payable: [run] });
});
