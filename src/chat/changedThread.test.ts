import type { ChatThread } from '#/member/sectionRecords';
import { changedThread } from './changedThread';

const message = {
  id: 'm1',
  content: 'Ciao',
  senderName: 'Luca',
  mine: false,
  at: '2026-05-12T09:00:00Z',
  mediaType: null,
};
const heart = { key: 'heart', count: 2, mine: true };
const like = { key: 'like', count: 1, mine: false };
const thread: ChatThread = {
  state: 'ready',
  title: null,
  nextCursor: 'm0',
  items: [
    { ...message, reactions: [heart, like] },
    { ...message, id: 'm2' },
  ],
};

test.each([
  [
    'like',
    [
      { ...heart, count: 1, mine: false },
      { ...like, count: 2, mine: true },
    ],
  ],
  ['wow', [{ ...heart, count: 1, mine: false }, like, { key: 'wow', count: 1, mine: true }]],
  [null, [{ ...heart, count: 1, mine: false }, like]],
  ['heart', [heart, like]],
])('the reaction %s takes the place of the one before', (reaction, reactions) => {
  const { items } = changedThread(thread, { action: 'react', messageId: 'm1', reaction });
  expect(items).toEqual([{ ...message, reactions }, thread.items[1]]);
});

test('a deleted message goes, or leaves nothing but its place', () => {
  const after = (scope: 'me' | 'all') =>
    changedThread(thread, { action: 'delete', messageId: 'm1', scope }).items.map(({ id, content }) => [
      id,
      content,
    ]);
  expect(after('me')).toEqual([['m2', 'Ciao']]);
  expect(after('all')).toEqual([
    ['m1', ''],
    ['m2', 'Ciao'],
  ]);
});
