/*
 * Pins the service's arithmetic for points and money with worked numbers: the quote of a
 * collection, the store's recovery, the split over the levels, and the preview of a checkout with
 * its refusals. The expected codes also fix the order in which the rules are checked.
 */
import { validCheckout } from './checkoutMoney';
import {
  type CashPolicy,
  calculateCompensation,
  calculateMerchantRecovery,
  cashQuote,
  checkoutPreview,
  checkoutRequest,
} from './rules';

/**
 * A neutral base: a tenth of the amount is issued, all of it may be paid in points, and nothing is
 * multiplied. Each case overrides only what it is about.
 */
const policy = {
  issuanceRateBps: 1000,
  minimumSpendMinor: 0,
  maximumSpendBps: 10_000,
  multiplierBps: 10_000,
};

// In the second case 1500 cents remain to pay, which issue 150 points, a fifth of them cashback.
// The 325 recovered exceed the 150 issued, so the required stock stops at 0. With 1230 cents, 123
// / 5 = 24.6 rounds to 25.
test.each<[number, number, Partial<CashPolicy>, object]>([
  [
    2000,
    0,
    {},
    { cashbackPoints: 40, merchantIssued: 200, merchantRecovered: 0, burned: 0, requiredStock: 200 },
  ],
  [
    2000,
    500,
    { maximumSpendBps: 5000 },
    { amountMinor: 1500, cashbackPoints: 30, merchantRecovered: 325, burned: 175, requiredStock: 0 },
  ],
  [2000, 500, { multiplierBps: 20_000 }, { cashbackPoints: 60, merchantIssued: 300 }],
  [1230, 0, {}, { cashbackPoints: 25 }],
  [100, 0, { minimumSpendMinor: 200 }, { cashbackPoints: 2 }],
])('a collection of %d cents with %d points', (gross, points, changes, expected) => {
  expect(cashQuote(gross, points, { ...policy, ...changes })).toMatchObject(expected);
});

// Half of 1001 is 500.5 and the limit is rounded down, so 501 points are one too many.
test.each<[number, number, Partial<CashPolicy>, string]>([
  [100, 1, { minimumSpendMinor: 200 }, 'MINIMUM_SPEND_NOT_MET'],
  [1001, 501, { maximumSpendBps: 5000 }, 'POINT_SPEND_LIMIT'],
  [100, 101, {}, 'INVALID_CASH_QUOTE'],
  [0, 0, {}, 'INVALID_CASH_QUOTE'],
  [100, 0, { multiplierBps: 9999 }, 'INVALID_CASH_QUOTE'],
])('a collection of %d cents with %d points under %j is refused: %s', (gross, points, changes, code) => {
  expect(() => cashQuote(gross, points, { ...policy, ...changes })).toThrow(code);
});

// The last row needs exact integers: multiplied by 65, the value no longer fits a safe number.
test.each([
  [1, 1, 0],
  [2, 1, 1],
  [10, 7, 3],
  [Number.MAX_SAFE_INTEGER, 5854679515581644, 3152519739159347],
])('of %d points spent the store gets %d back', (spent, recovered, burned) => {
  expect(calculateMerchantRecovery(spent)).toEqual({ recovered, burned });
});

describe('the split of a collection’s points', () => {
  const member = (id: string, active = true) => ({ id, active });
  const pointsOf = (cashback: number) =>
    calculateCompensation({
      customerCashbackPoints: cashback,
      customerId: 'anna',
      physicalParents: [],
    }).allocations.map(({ points }) => points);

  // 40 points of cashback leave a pool of 160, and the first level takes 6/20 of it, 48. Levels
  // are rounded one by one: a pool of 4 gives the fourth 0.4, hence 0.
  test('each level gets its share', () => {
    expect(pointsOf(40)).toEqual([48, 40, 24, 16, 32]);
    expect(pointsOf(1)).toEqual([1, 1, 1, 0, 1]);
    expect(pointsOf(0)).toEqual([0, 0, 0, 0, 0]);
    expect(() => pointsOf(-1)).toThrow('Invalid cashback');
    expect(() => pointsOf(2 ** 51)).toThrow('Cashback outside supported range');
  });

  test('what no active member can get goes to the administration', () => {
    const physicalParents = [member('bruno'), member('anna'), member('carla', false), null];
    const split = calculateCompensation({ customerCashbackPoints: 40, customerId: 'anna', physicalParents });
    expect(split.allocations.map(({ reason, recipientId }) => [reason, recipientId])).toEqual([
      ['active_parent', 'bruno'],
      ['self_commission', 'anna'],
      ['inactive_parent', 'carla'],
      ['missing_parent', null],
      ['missing_parent', null],
    ]);
    // All but bruno's 48 of the 160: 40 + 24 + 16 + 32.
    expect(split).toMatchObject({ totalMerchantPoints: 200, networkPoolPoints: 160, adminPoolPoints: 112 });
  });
});

describe('the preview of a checkout', () => {
  const preview = (
    pointsSpent: number,
    tipMinor: number,
    changes: Partial<CashPolicy> = {},
    wallet = 5000n,
  ) => checkoutPreview(1000, 200, { pointsSpent, tipMinor }, { ...policy, ...changes }, wallet);

  test('gives what the service’s quote would', () => {
    const quote = preview(300, 100);
    expect(quote).toMatchObject({ grossMinor: 1300, amountMinor: 1000, availablePoints: '5000' });
    expect(quote).toMatchObject({ maximumPoints: 1000, maximumTipMinor: 600 });
    expect(validCheckout(quote)).toBe(true);
    expect(preview(0, 0, {}, -5n)).toMatchObject({ availablePoints: '0', maximumPoints: 0 });
    expect(preview(0, 0, { minimumSpendMinor: 1001 }).maximumPoints).toBe(0);
    // Without delivery or tip the points could cover everything, so the maximum stops one cent
    // short.
    expect(checkoutPreview(1000, 0, undefined, policy, 5000n).maximumPoints).toBe(999);
  });

  test('tells the first rule that is broken', () => {
    // 5000 points are too many as well, but the tip is checked first.
    expect(() => preview(5000, 601)).toThrow('TIP_LIMIT');
    expect(() => preview(500, 0, {}, 499n)).toThrow('INSUFFICIENT_WALLET');
    // The quote accepts points equal to the goods; the preview refuses because nothing would be
    // left to pay.
    expect(() => checkoutPreview(1000, 0, { pointsSpent: 1000, tipMinor: 0 }, policy, 5000n)).toThrow(
      'INVALID_CHECKOUT',
    );
  });
});

test('a choice is exactly points and tip', () => {
  expect(checkoutRequest(undefined)).toBeNull();
  expect(checkoutRequest({ pointsSpent: 0, tipMinor: 5 })).toEqual({ pointsSpent: 0, tipMinor: 5 });
  for (const value of [null, [], { pointsSpent: 0 }, { pointsSpent: 0, tipMinor: 0, more: 1 }]) {
    expect(() => checkoutRequest(value)).toThrow('INVALID_CHECKOUT');
  }
});
