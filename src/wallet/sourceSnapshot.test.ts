import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { walletSnapshot, walletSourceWeeks } from './sourceSnapshot';

const exportedAt = '2026-12-20T00:00:00Z';
const daysBefore = (days: number) => new Date(Date.parse(exportedAt) - days * 86_400_000).toISOString();

const transaction = (id: string, type: string, points: string, days: number) => ({
  id,
  type,
  points,
  at: daysBefore(days),
  member: 'left out',
});

const snapshot = {
  state: 'ready',
  exportedAt,
  stats: {
    balance: '9'.repeat(38),
    earned: '700',
    spent: '300',
    pending: '0',
    personalPoints: '12',
    groupPoints: '34',
    promoPoints: '5',
    promoNextExpiryAt: '2027-02-01',
    promoNextExpiryDays: 3650,
  },
  transactions: [
    transaction('tomorrow', 'cashback', '70', -1),
    transaction('old', 'cashback', '70', 28),
    transaction('ten', 'purchase', '100', 10),
    transaction('two', 'cashback', '300', 2),
    transaction('debit', 'cashback', '-300', 2),
    transaction('transfer', 'transfer', '300', 2),
  ],
  recognitions: [
    {
      id: 'two',
      kind: 'level_up',
      title: 'Leader',
      message: '',
      at: '2026-12-01T10:00:00+02:00',
      isRead: false,
    },
    { id: 'one', kind: 'achievement', title: 'Primo', message: '', at: '2026-12-02', isRead: null },
  ],
};

test('gives the newest first, instants in one form, and nothing that it does not know', () => {
  const { transactions, recognitions, exportedAt: at } = walletSnapshot(snapshot);
  expect(at).toBe('2026-12-20T00:00:00.000Z');
  expect(transactions.map(({ id }) => id)).toEqual(['tomorrow', 'two', 'debit', 'transfer', 'ten', 'old']);
  expect(transactions[1]).toEqual({ id: 'two', type: 'cashback', points: '300', at: daysBefore(2) });
  expect(recognitions.map(({ at }) => at)).toEqual(['2026-12-02T00:00:00.000Z', '2026-12-01T08:00:00.000Z']);
});

test('refuses a snapshot whole, always with its own error', () => {
  expect(failuresOnMutations(snapshot, walletSnapshot)).toEqual(['Error: INVALID_WALLET_SNAPSHOT']);
});

test.each([
  { 'stats.promoNextExpiryDays': null },
  { 'stats.promoNextExpiryDays': 3651 },
  { 'stats.promoPoints': '0', 'stats.promoNextExpiryAt': undefined },
  { 'stats.balance': '1'.repeat(39) },
  { 'transactions.1.id': 'two' },
  { 'transactions.0.id': 'a.b' },
  { 'recognitions.0.isRead': null },
  { 'recognitions.1.isRead': false },
  { state: 'not_migrated', exportedAt: null, stats: null, recognitions: [] },
])('refuses %j', (changes) => {
  expect(() => walletSnapshot(changed(snapshot, changes))).toThrow('INVALID_WALLET_SNAPSHOT');
});

test('sums up what came in during the four weeks before the export', () => {
  expect(walletSourceWeeks(walletSnapshot(snapshot))).toEqual({
    weeks: ['0', '0', '100', '300'],
    total: '400',
    ratios: [0, 0, 0.3333, 1],
  });
  const absent = { state: 'unavailable', exportedAt: null, stats: null, transactions: [], recognitions: [] };
  expect(walletSourceWeeks(walletSnapshot(absent))).toMatchObject({ total: '0', ratios: [0, 0, 0, 0] });
});
