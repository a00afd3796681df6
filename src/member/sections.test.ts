/*
 * Pins which section bodies are accepted, what is left of them, and which questions are sent at
 * all. `sections` holds one valid answer for each view. The validation tests alter parts of it and
 * hand the result to `validateNetworkSection`, while the request tests go through `read`, which
 * serves the same answers from a mock instead of the network. A new view needs an entry in
 * `sections`, and the test over its keys then covers it.
 */
import { ApiError } from '#/core/requests/apiError';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { type NetworkView, readNetworkSection, validateNetworkSection } from './sections';

const origin = 'https://api.zefo.test';
const getToken = async () => 'token';
const { signal } = new AbortController();
const at = '2027-01-01T10:00:00Z';
const memberId = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
/**
 * Holds letters as well as digits, so `toUpperCase` gives a different text, which the lower-case
 * pattern refuses.
 */
const version = '0123456789abcdef0123456789abcdef';
const photo = 'https://api.zefo.test/anna.jpg';

const conversation = {
  id: 'conversation_1',
  title: 'Anna',
  kind: 'direct',
  imageUrl: photo,
  otherMemberId: null,
  lastMessage: 'Ciao',
  at,
  unread: 3,
};
const message = {
  id: 'message-1',
  content: 'Ciao',
  senderName: 'Anna',
  mine: false,
  at,
  mediaType: null,
  senderMemberId: memberId,
  replyTo: { id: 'message-0', senderName: 'Luca', content: 'Dove?', mediaType: null },
  reactions: [{ key: '❤️', count: 2, mine: true }],
};
const place = { latitude: 50.6, longitude: 5.5 };
/**
 * Sits on the edges of what is allowed: an empty title, negative points, and a level on a
 * notification.
 */
const activity = {
  id: 'activity_1',
  kind: 'notification',
  type: 'referral_purchase',
  at,
  title: '',
  message: 'Anna ha ordinato',
  points: '-12',
  level: 2,
  isRead: false,
};
/**
 * `memberId` is left out on purpose: the leaderboard test below expects it to come back as null.
 */
const entry = { id: 'entry_1', name: 'Anna', avatarUrl: null, points: '0', rank: 3, self: false };

/**
 * Several values lie at a limit. `volumeMinor` has more digits than a number holds exactly,
 * `totalFromSales` has the full 15 digits, and `invitedTotal` exceeds the one person listed. The
 * leaderboard jumps from rank 3 to 12, and its `nextRank` has to stay equal to that last rank.
 */
const sections = {
  chat: { state: 'ready', exportedAt: null, items: [conversation] },
  thread: { state: 'ready', title: null, nextCursor: null, items: [message] },
  map: {
    state: 'ready',
    exportedAt: null,
    members: [{ id: memberId, name: 'Anna', avatarUrl: null, ...place, level: 0, self: true }],
    stores: [{ id: 'store', name: 'Da Gino', ...place }],
  },
  topPV: {
    state: 'ready',
    exportedAt: null,
    orderWindow: null,
    items: [{ id: 'store', name: 'Da Gino', imageUrl: null, volumeMinor: '1234567890123456789012345' }],
  },
  referral: {
    state: 'ready',
    invitedTotal: 120,
    totalFromSales: '999999999999999',
    items: [{ id: memberId, name: 'Anna', earned: '0' }],
  },
  activity: { state: 'ready', exportedAt: at, items: [activity] },
  leaderboard: {
    state: 'ready',
    exportedAt: at,
    items: [entry, { ...entry, id: 'entry_2', rank: 12 }],
    myPosition: { ...entry, self: true },
    nextRank: 12,
  },
};

test.each(Object.keys(sections) as NetworkView[])('takes a section whole or not at all: %s', (view) => {
  const validate = (body: unknown) => validateNetworkSection(view, body);
  // The one expected entry means that every failure looks alike to the caller, even those that
  // `validateProgress` throws as a plain error.
  expect(failuresOnMutations(sections[view], validate)).toEqual(['ApiError: MEMBER_API_ERROR']);
});

// Each row breaks a rule of an otherwise valid answer. Some rules span fields: a chat that is
// unavailable still has its item, a map without members still has a store, and a first rank of 12
// no longer lies below the second. `unchanged: false` does not take the short form, so the missing
// title counts. A commission fails here because `isRead` is still false.
test.each<[NetworkView, Record<string, unknown>]>([
  ['chat', { state: 'unavailable' }],
  ['chat', { exportedAt: undefined }],
  ['chat', { 'items.0.otherMemberId': undefined }],
  ['chat', { 'items.0.imageUrl': 'https://anna@api.zefo.test/' }],
  ['thread', { 'items.0.at': null }],
  ['thread', { 'items.0.senderMemberId': memberId.toUpperCase() }],
  ['thread', { unchanged: false, title: undefined }],
  ['thread', { unchanged: true, version: version.toUpperCase() }],
  ['map', { state: 'not_migrated', members: [] }],
  ['map', { 'members.0.latitude': '50.6' }],
  ['topPV', { orderWindow: undefined }],
  ['referral', { 'items.0.earned': '1234567890123456' }],
  ['activity', { exportedAt: null }],
  ['activity', { items: [activity, activity] }],
  ['activity', { 'items.0.kind': 'commission', 'items.0.type': 'commission' }],
  ['activity', { 'items.0.title': 'An\0na' }],
  ['leaderboard', { 'items.0.rank': 12 }],
  ['leaderboard', { nextRank: 13 }],
  ['leaderboard', { 'myPosition.self': false }],
  ['leaderboard', { reason: 'restricted' }],
  ['leaderboard', { items: [] }],
])('refuses %s with %j', (view, change) => {
  expect(() => validateNetworkSection(view, changed(sections[view], change))).toThrow(new ApiError(502));
});

test('gives an unchanged thread without anything that was not asked for', () => {
  const peer = { online: true, lastSeenAt: null };
  // Carries a title and the messages of the full thread besides the short form. Neither may come
  // through: the result is built from `state`, `unchanged`, `version` and `peer`, with the rest
  // set to null or empty.
  const answer = { ...sections.thread, unchanged: true, version, peer, title: 'Anna' };
  expect(validateNetworkSection('thread', answer)).toEqual({
    state: 'ready',
    title: null,
    items: [],
    nextCursor: null,
    unchanged: true,
    version,
    peer,
  });
});

test('orders activities by their moment, whatever zone it was written in', () => {
  // In UTC, a and b are both at 10:00 and c is at 10:30. So c comes first, and a precedes b by id,
  // although a's written hour is the latest.
  const items = [
    { ...activity, id: 'b', at: '2027-01-01T10:00:00Z' },
    { ...activity, id: 'a', at: '2027-01-01T11:00:00+01:00' },
    { ...activity, id: 'c', at: '2027-01-01T10:30:00+00:00', secret: 1 },
  ];
  const { items: ordered } = validateNetworkSection('activity', { ...sections.activity, items });
  expect(ordered.map(({ id }) => id)).toEqual(['c', 'a', 'b']);
  // The unknown `secret` is gone, and the time has the form of `toISOString`, with milliseconds.
  expect(ordered[0]).toEqual({ ...activity, id: 'c', at: '2027-01-01T10:30:00.000Z' });
});

test('names nobody in the leaderboard by more than its fields', () => {
  const answer = changed(sections.leaderboard, { 'items.0.email': 'anna@zefo.test' });
  expect(validateNetworkSection('leaderboard', answer).items[0]).toEqual({ ...entry, memberId: null });
});

/**
 * The optional arguments of `readNetworkSection` in the order conversation, before, search, known;
 * undefined skips one.
 */
type Extra = [string?, string?, { query?: string; afterRank?: number }?, string?];

async function read(view: NetworkView, [conversation, before, search, known]: Extra) {
  const request = jest.fn(async (_url: string, _init: RequestInit) => Response.json(sections[view]));
  const reading = readNetworkSection(
    origin,
    getToken,
    view,
    signal,
    conversation,
    before,
    request,
    search,
    known,
  );
  // Never rejects: a failure becomes text, so a test can look at the error and at the calls of the
  // mock together.
  return { failure: await reading.then(() => undefined, String), request };
}

// Queries are trimmed before they are sent, and a blank one is dropped altogether: ' a b' becomes
// a+b, ' ' leaves only the view. The parameters are compared as one text, so their order counts
// too.
test.each<[NetworkView, Extra, string]>([
  ['chat', [], 'view=chat'],
  ['thread', ['c-1'], 'view=thread&conversationId=c-1'],
  ['thread', ['c-1', 'm-1'], 'view=thread&conversationId=c-1&beforeId=m-1'],
  ['thread', ['c-1', undefined, { query: ' ok ' }], 'view=thread&query=ok&conversationId=c-1'],
  ['thread', ['c-1', undefined, undefined, version], `view=thread&conversationId=c-1&known=${version}`],
  ['leaderboard', [undefined, undefined, { query: ' ' }], 'view=leaderboard'],
  [
    'leaderboard',
    [undefined, undefined, { query: ' a b', afterRank: 51 }],
    'view=leaderboard&query=a+b&afterRank=51',
  ],
])('asks for %s with %j', async (view, extra, query) => {
  const { failure, request } = await read(view, extra);
  expect(failure).toBeUndefined();
  expect(request).toHaveBeenCalledWith(
    `${origin}/api/mobile/v1/network-dashboard?${query}`,
    expect.objectContaining({ headers: expect.objectContaining({ 'Cache-Control': 'no-store' }) }),
  );
});

// A thread takes one form of question at a time, so any two of older page, search and known
// version are refused together. Its query needs two characters after trimming, which ' a ' lacks.
// `afterRank` needs a query that is not blank. The last row is one letter padded to 101
// characters: length is measured before trimming, so it exceeds 100.
test.each<[NetworkView, Extra]>([
  ['thread', []],
  ['thread', ['c 1']],
  ['thread', ['c-1', undefined, { query: ' a ' }]],
  ['thread', ['c-1', 'm-1', { query: 'ab' }]],
  ['thread', ['c-1', undefined, { query: 'ab', afterRank: 1 }]],
  ['thread', ['c-1', 'm-1', undefined, version]],
  ['thread', ['c-1', undefined, undefined, version.toUpperCase()]],
  ['chat', ['c-1']],
  ['chat', [undefined, undefined, undefined, version]],
  ['chat', [undefined, undefined, { query: 'ab' }]],
  ['leaderboard', [undefined, undefined, { query: ' ', afterRank: 51 }]],
  ['leaderboard', [undefined, undefined, { query: 'a'.padEnd(101) }]],
])('never asks for %s with %j', async (view, extra) => {
  const { failure, request } = await read(view, extra);
  expect(failure).toBe('ApiError: MEMBER_API_ERROR');
  // The refusal has to come before anything is sent, not from the answer.
  expect(request).not.toHaveBeenCalled();
});

test('a reading without a token counts as given up', async () => {
  const reading = readNetworkSection(origin, async () => '', 'chat', signal);
  // The message is the same for other statuses, so only the status tells a reading given up from a
  // refused one.
  await expect(reading).rejects.toMatchObject({ status: 408 });
});
