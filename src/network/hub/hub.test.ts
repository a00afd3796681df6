import type { NetworkDashboard } from '#/member/networkFormat';
import { back, type NetworkPlace, pageOf, toPerson, toPersonInMatrix } from './networkPlace';
import { networkPersonDetail } from './personDetail';

test('the way back leads through the people, then up to the first page', () => {
  const ids = Array.from({ length: 23 }, (_, i) => `person ${i}`);
  let place: NetworkPlace = ids.reduce(toPerson, pageOf('personal'));
  expect(toPerson(place, 'person 22')).toBe(place);
  expect(place.history).toEqual(ids.slice(2, 22));
  for (let i = 0; i < 21; i++) place = back(place, 'stats');
  expect(place).toEqual(pageOf('personal'));
  place = back(place, 'stats');
  expect(place.kind).toBe('matrix');
  expect(back(place, 'stats').kind).toBe('stats');
});

test('from outside, a person opens in the matrix, and closes when open already', () => {
  const place = toPersonInMatrix(toPerson(pageOf('stats'), 'a'), 'b');
  expect(place).toEqual({ kind: 'matrix', person: 'b', history: ['a'] });
  expect(toPersonInMatrix(place, 'b')).toEqual(pageOf('matrix'));
});

test('a person shows with the one above and the five places below', () => {
  const entry = (id: string, parentId: string, level: number, slot: number | null) => ({
    id,
    parentId,
    level,
    slot,
  });
  const network = {
    state: 'ready',
    memberId: 'me',
    matrix: [entry('a', 'me', 1, 1), entry('b', 'a', 2, 4), entry('c', 'a', 2, null), entry('d', 'x', 5, 1)],
    personal: [{ id: 'b' }, { id: 'far' }],
  } as NetworkDashboard;
  const detail = (id: string) => networkPersonDetail(network, id);
  expect(detail('a')).toMatchObject({ parent: null, parentIsSelf: true, personal: false });
  expect(detail('a')?.positions?.map(({ person }) => person?.id)).toEqual([
    undefined,
    undefined,
    undefined,
    'b',
    undefined,
  ]);
  expect(detail('b')).toMatchObject({ parent: { id: 'a' }, parentIsSelf: false, personal: true });
  expect(detail('d')?.positions).toBeNull();
  expect(detail('far')).toMatchObject({ matrix: null, parent: null, positions: null });
  expect(detail('nobody')).toBeNull();
});
