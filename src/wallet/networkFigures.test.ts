import { samplePerson as person, sampleNetwork } from '#dev/testing/sampleNetwork';
import { liveLevel, networkAge, networkPeopleStats, walletEarningLevels } from './networkFigures';

test.each([
  [[5, 7, 0, 0, 0], { level: 2, capacity: 25, count: 7, percent: 28 }],
  [[4, 2, 0, 0, 0], { level: 1, capacity: 5, count: 4, percent: 80 }],
  [[5, 25, 0, 0, 0], { level: 2, capacity: 25, count: 25, percent: 100 }],
  [[0, 0, 0, 0, 0], { level: 1, capacity: 5, count: 0, percent: 0 }],
])('with %j people in its levels the network fills this one', (levels, expected) => {
  expect(liveLevel(sampleNetwork({ levels }))).toMatchObject(expected);
});

test('the next person lands at the first place known to be free', () => {
  const matrix = [
    person('full', 'me', { slot: 1, childCount: 5 }),
    person('unknown', 'me', { slot: 2 }),
    person('free', 'unknown', { level: 2, childCount: 4 }),
  ];
  const landing = (childCount?: number) => liveLevel(sampleNetwork({ matrix, childCount })).landing;
  expect(landing(3)).toEqual({ id: 'me', name: 'Giulia Ferrari', self: true });
  expect(landing()).toEqual({ id: 'free', name: 'Persona free', self: false });
  expect(liveLevel(sampleNetwork({ childCount: 5 })).landing).toBeNull();
});

test('the newest people of a level come first, and whoever has no date last', () => {
  const joined = (id: string, joinedAt: string | null, parentId = 'me') => person(id, parentId, { joinedAt });
  const matrix = [
    joined('undated b', null),
    joined('undated a', null),
    joined('old', '2026-01-01'),
    joined('new', '2026-05-01', 'old'),
    joined('as new', '2026-05-01', 'stranger'),
  ];
  const { feed } = liveLevel(sampleNetwork({ matrix, levels: [4, 0, 0, 0, 0] }));
  expect(feed.map(({ id, parentName }) => [id, parentName])).toEqual([
    ['new', 'Persona old'],
    ['as new', null],
    ['old', 'te'],
    ['undated a', 'te'],
  ]);
});

test('people who bought something are only counted where that is told of everybody', () => {
  const matrix = [person('a', 'me', { purchased: true }), person('b', 'me', { status: 'inactive' })];
  expect(networkPeopleStats(sampleNetwork({ matrix, branchCount: '2' }))).toEqual({
    total: '2',
    purchased: null,
    personal: '12',
    personalPurchased: '3',
    currentActive: '1',
  });
  expect(networkPeopleStats(sampleNetwork({ matrix: matrix.slice(0, 1) })).purchased).toBe('1');
});

test.each([
  [null, '—'],
  ['2026-07-04T12:00:30Z', 'adesso'],
  ['2026-07-04T11:00:01Z', '59 min'],
  ['2026-07-04T11:00:00Z', '1 h'],
  ['2026-07-03T12:00:01Z', '23 h'],
  ['2026-07-03T12:00:00Z', '1 g'],
])('somebody who joined at %s did so %s ago', (instant, age) => {
  expect(networkAge(instant, Date.parse('2026-07-04T12:00:00Z'))).toBe(age);
});

describe('commissions by level', () => {
  const receipt = (id: string, level: number | null, points: string) => {
    return { id, level, points, orderId: null, createdAt: '2026-07-04' };
  };
  const huge = '90000000000000000000000000000000000001';
  const items = [receipt('1', 2, huge), receipt('1', 2, huge), receipt('2', 2, '2'), receipt('3', null, '7')];
  const commissions = { items, nextCursor: '3' };

  test('are the sum of the receipts read so far, each counted once', () => {
    const matrix = [person('a', 'me', { purchased: true }), person('b', 'me')];
    const { levels, ...rest } = walletEarningLevels(sampleNetwork({ commissions, matrix }));
    expect(rest).toEqual({ complete: false, unassigned: '7', count: 3, hasMore: true });
    expect(levels[0]).toEqual({ level: 1, people: 2, purchased: 1, purchasedKnown: false, points: '0' });
    expect(levels[1]).toMatchObject({
      purchasedKnown: true,
      points: '90000000000000000000000000000000000003',
    });
  });

  test('are those of all time where the network tells them', () => {
    const { earnings } = sampleNetwork();
    const commissionByLevel = { levels: ['1', '2', '3', '4', '5'], administrative: '6', unassigned: '0' };
    const figures = walletEarningLevels(
      sampleNetwork({ commissions, earnings: { ...earnings, commissionByLevel } }),
    );
    expect(figures).toMatchObject({ complete: true, administrative: '6', unassigned: '0' });
    expect(figures.levels.map(({ points }) => points)).toEqual(commissionByLevel.levels);
  });
});
