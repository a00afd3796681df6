import { burstParticles } from './burst';
import { reactionSummary, storeStoryState, validReactionCounts, validStoreStoryPage } from './stories';

const none = { heart: 0, like: 0, laugh: 0, care: 0, wow: 0, sad: 0 };
const now = '2027-01-08T12:00:00Z';

const story = {
  id: 'one',
  storeId: 'vesuvio',
  contentType: 'image',
  description: '',
  durationSeconds: 5,
  viewCount: 0,
  createdAt: now,
  archivedAt: null,
  contentUrl: null,
  thumbnailUrl: null,
};
const page = (...items: object[]) => ({ storeId: 'vesuvio', snapshotAt: now, hasMore: false, items });

test.each<[string, object, boolean]>([
  ['a story', page(story), true],
  ['the same story twice', page(story, story), false],
  ['another store’s story', page({ ...story, storeId: 'perron' }), false],
  ['a story that doesn’t say whether it is archived', page({ ...story, archivedAt: undefined }), false],
  ['a film at a safe address', page({ ...story, contentUrl: 'https://media.zefo.test/forno.webm' }), true],
  ['an address that isn’t', page({ ...story, contentUrl: 'https://user@media.zefo.test/' }), false],
  ['an address without its path', page({ ...story, contentUrl: 'https://media.zefo.test' }), false],
  ['reactions that nobody knows', page({ ...story, reactions: { ...none, angry: 1 } }), false],
])('a page with %s', (_name, given, isValid) => {
  expect(validStoreStoryPage(given, 'vesuvio')).toBe(isValid);
});

test.each([
  ['2027-01-08T12:00:01Z', null, 'older'],
  ['2027-01-07T12:00:00.001Z', null, 'recent'],
  ['2027-01-07T12:00:00Z', null, 'older'],
  [now, now, 'archived'],
])('a story of %s, archived %s, is %s', (createdAt, archivedAt, state) => {
  expect(storeStoryState({ createdAt, archivedAt }, now)).toBe(state);
});

test('sums up the reactions in their order', () => {
  expect(reactionSummary({ ...none, laugh: 1, heart: 3 })).toBe('❤️ 3 · 😄 1');
  expect(reactionSummary(none)).toBe('Nessuna reazione');
  expect(validReactionCounts({ ...none, like: 1.5 })).toBe(false);
});

test('the same reaction always flies the same way', () => {
  const particles = burstParticles('like', 7919, 360);
  expect(particles).toHaveLength(4);
  expect(particles[0]).toEqual({
    id: 0,
    dx: 12,
    rise: 265,
    duration: 2060,
    delay: 7,
    scale: 1.42,
    tilt: 11,
  });
  expect(burstParticles('heart', 7919, 360).slice(0, 4)).toEqual(particles);
});
