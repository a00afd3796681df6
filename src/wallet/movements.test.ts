import { setAppLanguage } from '#/core/formats/locale';
import { translateUI } from '#/i18n/translate';
import type { WalletMovement } from '#/member/memberFormat';
import { walletLongDate, walletRowDate } from './movementDates';
import { type WalletFilter, walletVisible, wholeHistory } from './movementFilter';
import { walletTotals, weeklyEarnings } from './movementSums';
import {
  walletDetailLabel,
  walletKindColor,
  walletMovementLabel,
  walletRow,
  walletSource,
} from './movements';

const orderId = '3f2a9c1e-5b60-4d2f-8e13-7a4f90c6b101';

function movement(changes: Partial<WalletMovement>): WalletMovement {
  return {
    id: orderId,
    direction: 'credit',
    kind: 'cashback',
    points: '100',
    level: null,
    createdAt: '2026-12-01T10:00:00Z',
    ...changes,
  };
}

test.each([
  ['commission', 0, 'Commissioni amministrative'],
  ['commission', 2, 'Commissione · Liv. 2'],
  ['cashback', 0, 'Cashback'],
  ['constructor', null, 'Movimento NB'],
])('a "%s" of level %s is called %s', (kind, level, label) => {
  expect(walletMovementLabel({ kind, level })).toBe(label);
});

test('a known kind looks the same in both directions, any other one follows its direction', () => {
  const looks = (kind: string, direction: WalletMovement['direction']) => [
    walletRow({ kind, direction }),
    walletKindColor(kind, direction),
    walletDetailLabel(kind),
  ];
  expect(looks('expiry', 'credit')).toEqual([
    { icon: 'TrendingDown', tone: 'primary', sign: '-' },
    '#34d399',
    'NB scaduti',
  ]);
  expect(looks('toString', 'debit')).toEqual([
    { icon: 'Coins', tone: 'primary', sign: '-' },
    '#f43f5e',
    'Movimento NB',
  ]);
});

test.each([
  [{ sourceName: 'Luca', merchantName: 'Vesuvio', orderId }, 'Luca'],
  [{ merchantName: 'Vesuvio', orderId }, 'Vesuvio · Ordine #3F2A9C1E'],
  [{ merchantName: 'Vesuvio' }, 'Vesuvio'],
  [{ sourceName: '', merchantName: '', description: 'Bonus', orderId }, 'Bonus'],
  [{ orderId }, 'Ordine #3F2A9C1E'],
  [{}, 'Origine non disponibile'],
])('%j comes from "%s"', (changes, source) => {
  expect(walletSource(movement(changes))).toBe(source);
});

test.each([
  ['it', '05 mar 2026, 07:04', '5 marzo 2026, 07:04'],
  ['fr', '05 mars 2026, 07:04', '5 mars 2026, 07:04'],
  ['en', '05 Mar 2026, 07:04', '5 March 2026, 07:04'],
] as const)('writes dates in the language "%s", in the time zone of the phone', (language, short, long) => {
  const at = new Date(2026, 2, 5, 7, 4).toISOString();
  const t = (text: string) => translateUI(language, text);
  expect([walletRowDate(at, t), walletLongDate(at, t), walletRowDate('soon', t)]).toEqual([short, long, '']);
});

describe('the filter', () => {
  const sunday = new Date(2026, 11, 20, 15).getTime();
  const at = (...parts: [number, number, number, number, number]) => new Date(...parts).toISOString();
  const ids = (items: WalletMovement[], filter: Partial<WalletFilter>) =>
    walletVisible(items, { ...wholeHistory, ...filter }, sunday).map(({ id }) => id);

  test('steps through the calendar', () => {
    const items = [
      movement({ id: 'tomorrow', createdAt: at(2026, 11, 21, 0, 0) }),
      movement({ id: 'today', createdAt: at(2026, 11, 20, 0, 0) }),
      movement({ id: 'monday', createdAt: at(2026, 11, 14, 0, 0) }),
      movement({ id: 'before', createdAt: at(2026, 11, 13, 23, 59) }),
      movement({ id: 'november', createdAt: at(2026, 10, 30, 23, 59) }),
    ];
    expect(ids(items, { date: 'today' })).toEqual(['today']);
    expect(ids(items, { date: 'week' })).toEqual(['today', 'monday']);
    expect(ids(items, { date: 'month' })).toEqual(['tomorrow', 'today', 'monday', 'before']);
  });

  test('knows small amounts from large ones', () => {
    const items = ['99', '100', '499', '500'].map((points) => movement({ id: points, points }));
    expect(ids(items, { amount: 'small' })).toEqual(['99']);
    expect(ids(items, { amount: 'medium' })).toEqual(['100', '499']);
    expect(ids(items, { amount: 'large' })).toEqual(['500']);
  });

  test('finds a movement by its label, order or date', () => {
    const items = [
      movement({ id: 'cashback', createdAt: at(2026, 2, 5, 7, 4) }),
      movement({ id: 'spend', kind: 'spend', direction: 'debit', orderId }),
    ];
    expect(ids(items, { query: '  CASH ' })).toEqual(['cashback']);
    expect(ids(items, { query: '3f2a9C' })).toEqual(['spend']);
    expect(ids(items, { query: '05/03/2026' })).toEqual(['cashback']);
    expect(ids(items, { query: '   ' })).toEqual(['cashback', 'spend']);
    expect(ids(items, { query: 'cash', direction: 'spent' })).toEqual([]);
  });

  test('finds a movement by the label that it has in the app’s language', () => {
    setAppLanguage('fr');
    expect(ids([movement({ id: 'spend', kind: 'spend' }), movement({})], { query: 'dépensé' })).toEqual([
      'spend',
    ]);
    setAppLanguage('it');
  });
});

test('adds up what came and went, exactly', () => {
  const large = '12345678901234567890123456789012345678';
  const items = [movement({ points: large }), movement({ direction: 'debit', points: `${large}0` })];
  expect(walletTotals(items)).toEqual({
    received: large,
    spent: `${large}0`,
    net: '-111111110111111111011111111101111111102',
    count: 2,
  });
});

test('sums up four weeks of earnings, and says when the movements at hand do not reach back', () => {
  const now = Date.parse('2026-12-20T12:00:00Z');
  const ago = (days: number, changes: Partial<WalletMovement> = {}) =>
    movement({ createdAt: new Date(now - days * 86_400_000).toISOString(), ...changes });
  const recent = [
    ago(-1),
    ago(0),
    ago(7, { points: '5' }),
    ago(8, { kind: 'transfer' }),
    ago(27.9, { points: '999999999999999999' }),
    ago(20, { points: '1000000000000000000' }),
  ];
  expect(weeklyEarnings(recent, orderId, now)).toEqual({
    weeks: [999999999999999999n, 0n, 5n, 100n],
    total: 1000000000000000104n,
    partial: true,
  });
  expect(weeklyEarnings(recent, null, now).partial).toBe(false);
  expect(weeklyEarnings([...recent, ago(28)], orderId, now).partial).toBe(false);
});
