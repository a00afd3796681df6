/*
 * Feeds the member view and the wallet page to validateData, each time with a few fields of a
 * sound reply changed. The table cases tell whether the reply is taken, and the last test that
 * refusals have one form. The base replies sit close to the limits, so a small change is enough to
 * break a rule.
 */
import { ApiError } from '#/core/requests/apiError';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { validateData } from './memberViews';

const id = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';

/**
 * Held points exceed the balance: 100 less 150 is below nothing, so available must be '0'. The
 * leading zero and the capitals in the id are accepted.
 */
const me = () => ({
  displayName: 'Giulia Ferrari',
  locale: 'it',
  memberState: 'ready',
  walletState: 'ready',
  memberId: id.toUpperCase(),
  balancePoints: '100',
  heldPoints: '0150',
  availablePoints: '0',
  home: {
    day: '2024-02-29',
    today: {
      count: '3',
      points: '120',
      signups: null,
      levels: [1, 2, 3, 4, 5].map((level) => ({ level, count: '1', points: '24' })),
      cashback: { count: '1', points: '10' },
    },
    activity: {
      active: true,
      exempt: false,
      suspended: false,
      daysLeft: 0,
      totalDays: 1,
      expiresOn: null,
      purchasedOn: '2024-01-31',
    },
  },
});

/**
 * These amounts lie beyond the exact range of a number, where the balance and the balance less one
 * would round to the same value. '007', a level of -1 and a time without hours are all accepted.
 */
const wallet = () => ({
  state: 'ready',
  balancePoints: '90071992547409930',
  heldPoints: '1',
  availablePoints: '90071992547409929',
  nextCursor: id,
  items: [{ id, direction: 'credit', kind: 'commission', points: '007', level: -1, createdAt: '2024-03-01' }],
});

type Changes = Record<string, unknown>;

/**
 * A view counts as accepted only when the reply itself comes back, not a copy. Any error other
 * than the 502 fails the test instead of passing for a refusal.
 */
function accepts(view: 'me' | 'wallet', reply: unknown): boolean {
  try {
    return validateData(view, reply) === reply;
  } catch (error) {
    expect(error).toEqual(new ApiError(502));
    return false;
  }
}

const noBalances = { balancePoints: null, heldPoints: null, availablePoints: null };
const noWallet = { walletState: 'not_provisioned', ...noBalances };

// With a wallet that is not provisioned the balance must be there as null; leaving it out is
// refused. The same difference between null and absent decides the cases on home, where only
// absence is allowed, and on signups, where only null is.
test.each<[string, boolean, Changes]>([
  ['as it is', true, {}],
  ['more available than is left', false, { availablePoints: '50' }],
  ['a sign before an amount', false, { balancePoints: '+100' }],
  ['no wallet yet', true, noWallet],
  ['no wallet, and the balance missing', false, { ...noWallet, balancePoints: undefined }],
  ['a home summary without a membership', false, { memberState: 'not_provisioned' }],
  ['home null instead of absent', false, { home: null }],
  ['signups absent instead of null', false, { 'home.today.signups': undefined }],
  ['levels out of order', false, { 'home.today.levels.0.level': 2, 'home.today.levels.1.level': 1 }],
  ['four levels', false, { 'home.today.levels': me().home.today.levels.slice(0, 4) }],
  ['a day that does not exist', false, { 'home.day': '2023-02-29' }],
  ['exempt but not active', false, { 'home.activity.exempt': true, 'home.activity.active': false }],
  ['suspended and active', false, { 'home.activity.suspended': true }],
  ['active without an end', false, { 'home.activity.daysLeft': null }],
  ['not active, without an end', true, { 'home.activity.active': false, 'home.activity.daysLeft': null }],
  ['a period of no days', false, { 'home.activity.totalDays': 0 }],
])('the member view, %s', (_, expected, changes) => {
  expect(accepts('me', changed(me(), changes))).toBe(expected);
});

const notReady = { state: 'not_provisioned', ...noBalances, nextCursor: null, items: [] };

// The month 15 has the right shape and fails only when the time is parsed. One page holds at most
// 50 movements.
test.each<[string, boolean, Changes]>([
  ['with amounts beyond exact numbers', true, {}],
  ['one point off, beyond exact numbers', false, { availablePoints: '90071992547409930' }],
  ['not ready and empty', true, notReady],
  ['not ready, with a cursor', false, { ...notReady, nextCursor: id }],
  ['not ready, with a movement', false, { ...notReady, items: wallet().items }],
  ['a movement without its level', false, { 'items.0.level': undefined }],
  ['an order number that is a number', false, { 'items.0.orderNumber': 12 }],
  ['a time that is none', false, { 'items.0.createdAt': '2024-15-01T10:00:00Z' }],
  ['51 movements', false, { items: Array(51).fill(wallet().items[0]) }],
])('a wallet page, %s', (_, expected, changes) => {
  expect(accepts('wallet', changed(wallet(), changes))).toBe(expected);
});

test('broken replies are refused with the one told error', () => {
  // A single entry in the list means that no mutation got another error out of the checks, such as
  // a TypeError.
  expect(failuresOnMutations(me(), (reply) => validateData('me', reply))).toEqual([
    'ApiError: MEMBER_API_ERROR',
  ]);
  expect(failuresOnMutations(wallet(), (reply) => validateData('wallet', reply))).toEqual([
    'ApiError: MEMBER_API_ERROR',
  ]);
});
