/*
 * Checks the validators of orders, quotes, cart progress and points receipts against one
 * consistent fixture of each. The tables name a set of changes and the verdict expected after
 * them; a dotted key in the changes reaches into a nested field. The fixtures' amounts depend on
 * each other, so a number changed in one place usually has to be changed in others, or a row fails
 * for another reason than its name says.
 */
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { validCheckout } from './checkoutMoney';
import { shopPointsReceipt, validCartProgress } from './orderPoints';
import { orderContactNumber, validOrder } from './shopOrder';

/**
 * The sums must hold: 1000 + 300 + 0 makes the gross 1300, and 100 points, worth a cent each,
 * leave 1200 to pay.
 */
const checkout = {
  goodsMinor: 1000,
  deliveryMinor: 300,
  tipMinor: 0,
  grossMinor: 1300,
  pointsSpent: 100,
  amountMinor: 1200,
};

/**
 * The store issues five times the cashback, 20 × 5 = 100. The bonus is 20 + 0 + 5 = 25, and the
 * customer's total 20 + 25 = 45.
 */
const earnings = {
  cashbackPoints: 20,
  merchantIssued: 100,
  firstPurchasePoints: 20,
  firstStorePoints: 0,
  campaignPoints: 5,
  bonusPoints: 25,
  totalCustomerPoints: 45,
  issuanceRateBps: 1000,
};

/**
 * A level whose points went to a member. The reason must be active_parent, as any other goes with
 * the admin pool.
 */
const upline = (level: number, points: number) => ({
  level,
  points,
  destination: 'member',
  reason: 'active_parent',
});

/**
 * The five levels get 48 + 40 + 24 + 16 + 32 = 160; with the cashback of 40 that is the 200
 * issued. Level 5 has no parent, so its 32 must equal both adminPool and the administrative
 * credit.
 */
const receipt = {
  orderId: 'collection',
  rulesVersion: '2026-10',
  activityOn: '2026-10-02',
  cashback: 40,
  merchantIssued: 200,
  merchantRecovered: 65,
  burned: 35,
  adminPool: 32,
  allocations: [
    upline(1, 48),
    upline(2, 40),
    upline(3, 24),
    upline(4, 16),
    { level: 5, points: 32, destination: 'admin_pool', reason: 'missing_parent' },
  ],
  administrativeCredit: { points: 32, customer: false },
  customerBonus: { firstPurchase: 40, firstStore: 0, campaign: 5, total: 45 },
};

/**
 * The total equals the checkout's gross. The receipt is tied to the order by cashOrderId, not by
 * id.
 */
const order = {
  id: 'order',
  storeId: 'store',
  status: 'completed',
  lines: [{ itemId: 'margherita', quantity: 1 }],
  totalMinor: 1300,
  customerPhone: '+32470000000',
  collectionMethod: null,
  onlineState: 'none',
  checkout,
  earningsPreview: earnings,
  cashOrderId: 'collection',
  pointsReceipt: receipt,
};

/** The changes that give the order this money. */
function money({ goodsMinor = 1000, deliveryMinor = 0, tipMinor = 0, pointsSpent = 0 }) {
  const totalMinor = goodsMinor + deliveryMinor + tipMinor;
  const amountMinor = totalMinor - pointsSpent;
  const changes = { goodsMinor, deliveryMinor, tipMinor, pointsSpent, grossMinor: totalMinor, amountMinor };
  // Checkout and total change together, so that a refused row fails on the limit it names and not
  // on a total that differs.
  return { checkout: changes, totalMinor };
}

// Half of 1000 goods, rounded up, is 500, so a tip of 501 is refused; for 1001 goods it is 501 and
// passes. In the first purchase row the sums still hold, 10 + 0 + 5 = 15 and 20 + 15 = 35: only
// the mismatch with the cashback of 20 is left to refuse it.
test.each<[string, boolean, Record<string, unknown>]>([
  ['that carries everything', true, {}],
  [
    'of which little is known',
    true,
    { checkout: undefined, earningsPreview: null, pointsReceipt: null, customerPhone: null },
  ],
  ['in a state yet unheard of', true, { status: 'archived' }],
  ['with its online state null', false, { onlineState: null }],
  ['with a total that isn’t its checkout’s', false, { totalMinor: 1250 }],
  ['with a phone as it was typed', false, { customerPhone: '0470 00 00 00' }],
  ['with a line that isn’t one', false, { lines: [null] }],
  ['with a tip over half', false, money({ tipMinor: 501 })],
  ['with a tip of half, rounded up', true, money({ goodsMinor: 1001, tipMinor: 501 })],
  ['with points that pay the delivery', false, money({ deliveryMinor: 300, pointsSpent: 1100 })],
  ['over the largest amount', false, money({ goodsMinor: 5_000_001 })],
  ['with a bonus that doesn’t add up', false, { 'earningsPreview.bonusPoints': 20 }],
  [
    'with another first purchase than its cashback',
    false,
    {
      'earningsPreview.firstPurchasePoints': 10,
      'earningsPreview.bonusPoints': 15,
      'earningsPreview.totalCustomerPoints': 35,
    },
  ],
  ['with the receipt of the order, not of its collection', false, { 'pointsReceipt.orderId': 'order' }],
  ['with a level missing', false, { 'pointsReceipt.allocations': receipt.allocations.slice(0, 4) }],
  [
    'with the levels in disorder',
    false,
    { 'pointsReceipt.allocations.0.level': 2, 'pointsReceipt.allocations.1.level': 1 },
  ],
  ['with points for an inactive member', false, { 'pointsReceipt.allocations.0.reason': 'inactive_parent' }],
  ['with more points than were issued', false, { 'pointsReceipt.allocations.0.points': 49 }],
  [
    'with points that no pool got',
    false,
    { 'pointsReceipt.adminPool': 30, 'pointsReceipt.administrativeCredit.points': 30 },
  ],
  ['with no administrative credit', true, { 'pointsReceipt.administrativeCredit': undefined }],
  ['with an administrative credit of null', false, { 'pointsReceipt.administrativeCredit': null }],
  ['with a customer’s bonus that doesn’t add up', false, { 'pointsReceipt.customerBonus.total': 40 }],
])('an order %s', (_name, expected, changes) => {
  expect(validOrder(changed(order, changes))).toBe(expected);
});

test('a receipt is copied without what else it carries', () => {
  // Extra fields are put at the top, in an allocation and in the bonus, because each of these
  // levels is copied separately.
  const sent = changed(
    { ...receipt, secret: 1 },
    { 'allocations.0.name': 'Anna', 'customerBonus.of': 'Anna' },
  );
  expect(shopPointsReceipt(sent, 'collection')).toEqual(receipt);
  // Without a collection to belong to, even a sound receipt gives null.
  expect(shopPointsReceipt(sent, undefined)).toBeNull();
});

/**
 * The wallet is a string of digits because this balance exceeds what a number holds exactly. The
 * largest tip is half of 1300.
 */
const quote = {
  ...checkout,
  availablePoints: '9007199254740993000',
  maximumPoints: 1000,
  maximumTipMinor: 650,
  minimumSpendMinor: 0,
  maximumSpendBps: 10_000,
};

// A wallet of "00" reads as zero, but "1e3" is refused: only digits count. A wallet of 999 can't
// cover the maximum of 1000.
test.each<[string, boolean, Record<string, unknown>]>([
  ['a wallet beyond every number', true, {}],
  ['an empty wallet', true, { availablePoints: '00', maximumPoints: 0, pointsSpent: 0, amountMinor: 1300 }],
  ['a wallet in powers of ten', false, { availablePoints: '1e3' }],
  ['more to spend than the wallet holds', false, { availablePoints: '999' }],
  ['more spent than may be', false, { maximumPoints: 99 }],
  ['a checkout that doesn’t add up', false, { amountMinor: 1300 }],
])('a quote with %s', (_name, expected, changes) => {
  expect(validCheckout(changed(quote, changes))).toBe(expected);
});

/**
 * Here 400 − 3 = 397 remain, and 3 × 10,000 / 400 = 75 basis points.
 */
const progress = {
  source: 'campaign',
  baseMinor: 200,
  targetMinor: 400,
  goodsMinor: 3,
  remainingMinor: 397,
  progressBps: 75,
  reached: false,
  bonusPoints: 0,
  targetBonusPoints: 20,
  campaignName: 'Ottobre doppio',
};
/**
 * With 600 of 250 the share would be 24,000, so it is capped at 10,000, and the remainder stops at
 * 0.
 */
const reached = { goodsMinor: 600, targetMinor: 250, remainingMinor: 0, progressBps: 10_000, reached: true };

test.each<[string, boolean, Record<string, unknown>]>([
  ['begun', true, {}],
  ['reached', true, reached],
  ['reached without saying so', false, { ...reached, reached: false }],
  ['one off', false, { progressBps: 76 }],
  ['of a campaign without a name', false, { campaignName: null }],
  ['of a store', true, { source: 'store', campaignName: null, targetBonusPoints: 0 }],
  ['of a store with a campaign’s bonus', false, { source: 'store', campaignName: null }],
  ['to a target under its base', false, { baseMinor: 400 }],
])('a progress %s', (_name, expected, changes) => {
  expect(validCartProgress(changed(progress, changes))).toBe(expected);
});

test('no progress is null, not absent', () => {
  expect(validCartProgress(null)).toBe(true);
  expect(validCartProgress(undefined)).toBe(false);
});

test('broken replies are refused without a word', () => {
  expect(failuresOnMutations(order, validOrder)).toEqual([]);
  expect(failuresOnMutations(quote, validCheckout)).toEqual([]);
  expect(failuresOnMutations(progress, validCartProgress)).toEqual([]);
});

test('whom to call about an order', () => {
  const address = { name: '', street: '', postalCode: '', city: '', notes: '', phone: '0470 00 00 00' };
  // The typed number loses its spaces and leading zero, then gets Belgium's prefix.
  expect(orderContactNumber({ deliveryAddress: address })).toBe('+32470000000');
  expect(orderContactNumber({ customerPhone: '+39061234567', deliveryAddress: address })).toBe(
    '+39061234567',
  );
  // Letters make orderPhone throw; orderContactNumber catches that and answers null.
  expect(orderContactNumber({ deliveryAddress: { ...address, phone: 'citofono' } })).toBeNull();
  expect(orderContactNumber({})).toBeNull();
});
