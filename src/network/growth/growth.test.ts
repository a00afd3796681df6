import type { NetworkDashboard } from '#/member/networkFormat';
import { networkGrowth, when } from './growth';

const now = Date.parse('2027-01-01T12:00:00Z');
const at = (time: number) => new Date(time).toISOString();
const day = 86_400_000;

test('a person counts once, as new from thirty days ago to a day ahead', () => {
  const person = (id: string, joinedAt: string | null, status = 'active') => ({ id, joinedAt, status });
  const matrix = [
    person('oldest', at(now - 30 * day)),
    person('too old', at(now - 30 * day - 1)),
    person('newest', at(now + day), 'pending'),
    person('too new', at(now + day + 1), 'suspended'),
    person('unknown', null, 'inactive'),
  ];
  const personal = [person('newest', at(now - day), 'active'), person('outside', at(now - day))];
  const { recent, toReactivate } = networkGrowth({ matrix, personal } as NetworkDashboard, now);
  expect(recent.map(({ id }) => id)).toEqual(['newest', 'outside', 'oldest']);
  expect(toReactivate.map(({ id }) => id)).toEqual(['newest', 'unknown']);
});

test('a joining day is the stores’ own', () => {
  expect(when('2026-12-31T23:30:00Z')).toBe('1 gen');
  expect([when(null), when('presto')]).toEqual(['', '']);
});
