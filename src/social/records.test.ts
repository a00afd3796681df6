/*
 * Checks the readers, commands and texts of friends, positions and meet-ups, along with routes and
 * the map's fit. The fixtures on top are replies that the readers accept; tests spoil them by path
 * to see whether a view is refused whole, loses a row or keeps a marked guess. Two tests go
 * through a circuit that answers in place of the service, and each creates its own. The remaining
 * tests call functions on plain values and look mainly at the limits where a result changes.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { distanceLabel, distanceMeters } from './distance';
import { networkMapFit } from './map/networkMapFit';
import { ageLabel, positionStale } from './map/positionAge';
import { meetupCommand, meetupMessage, sendMeetupCommand } from './meetupCommands';
import { type Meetup, readMeetup, validateMeetupView } from './meetups';
import { busyMessage, offerRemaining } from './meetupTimes';
import { parseRoute } from './roadRoute';
import { sendSocialCommand, socialCommand } from './socialCommands';
import { readSocial, validateSocialView } from './socialView';

const key = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
const at = '2027-01-01T10:00:00Z';
const now = Date.parse(at);
const { signal } = new AbortController();

const friend = { memberId: key, name: 'Luca', conversationId: null };
/**
 * The store has a numeric id, no name and a picture without https, to show what the reader makes
 * of them: a text, an empty name and null.
 */
const social = {
  accountId: key,
  state: 'ready',
  share: { isSharing: true, visibility: 'friends_only', revision: 4 },
  friends: [friend],
  incoming: [],
  outgoing: [],
  players: [],
  stores: [{ id: 17, name: null, latitude: 50, longitude: 5, imageUrl: 'http://a.test/b.jpg' }],
};

/**
 * Obeys the joined rules of a live meet-up: 250 is the price of a coffee, and a pending offer has
 * an end but no start.
 */
const live: Meetup = {
  id: key,
  role: 'offerer',
  status: 'pending',
  offerType: 'coffee',
  cost: 250,
  otherName: 'Luca',
  createdAt: at,
  expiresAt: '2027-01-01T10:12:00Z',
  startedAt: null,
  myDone: false,
  otherDone: false,
  conversationId: null,
  myPoint: null,
  otherPoint: null,
};
const entry = {
  id: key,
  otherName: 'Luca',
  offerType: 'drink',
  cost: 400,
  role: 'receiver',
  status: 'completed',
  pointsAwarded: 400,
  at,
};
const meetups = { accountId: key, state: 'ready', live, history: [entry] };

test('a share that cannot be read is guessed and marked, and never hides the rest', () => {
  expect(validateSocialView(social)).toEqual({
    ...social,
    stores: [{ id: '17', name: '', latitude: 50, longitude: 5, imageUrl: null }],
  });
  // A revision of 3.5 isn't whole, so the share fails its check. The two sound fields are kept,
  // the revision falls back to 0, and the note quotes what came.
  const spoilt = validateSocialView(changed(social, { 'share.revision': 3.5 }));
  expect(spoilt.share).toEqual({ isSharing: true, visibility: 'friends_only', revision: 0 });
  expect(spoilt.shareNote).toContain('3.5');
  // JSON.stringify gives no text for undefined, so an absent share is noted as a word, with the
  // quotes of JSON around it.
  expect(validateSocialView(changed(social, { share: undefined }))).toMatchObject({
    share: { isSharing: false, visibility: 'everyone' },
    shareNote: '"assente"',
  });
});

test('bad rows of friends are dropped from the first two hundred; a view that is not ready has none', () => {
  const friends = Array.from({ length: 250 }, (_, place) => (place === 9 ? {} : friend));
  // The cut comes before the check: the first 200 of 250 rows are taken, and the empty one among
  // them leaves 199. Checking first would give 200.
  expect(validateSocialView({ ...social, friends }).friends).toHaveLength(199);
  // The friend that is still in the list contradicts a state other than ready.
  expect(() => validateSocialView({ ...social, state: 'unavailable' })).toThrow(':notready');
  const failures = failuresOnMutations(social, validateSocialView);
  // A failure that isn't one of the reader's own refusals, such as a TypeError from reading into a
  // bad value, would stay in this list.
  expect(failures.filter((failure) => !failure.startsWith('Error: INVALID_SOCIAL_RESPONSE:'))).toEqual([]);
});

// Each change breaks one rule of a reply that passes otherwise. A point may be null but not
// undefined, and a state other than ready can't come with the meet-ups that are still there.
test.each([
  ['a started offer that waits', { 'live.startedAt': at }],
  ['a coffee at another price', { 'live.cost': 400 }],
  ['an absent point', { 'live.myPoint': undefined }],
  ['a stranger account', { 'history.0.otherId': 'x' }],
  ['a meet-up without the area', { state: 'unavailable' }],
])('a meet-up view is refused whole for %s', (_name, change) => {
  expect(() => validateMeetupView(changed(meetups, change))).toThrow('INVALID_MEETUP_RESPONSE');
});

test('what a past meet-up tells of the chat is kept as far as it can be read', () => {
  // unread isn't whole and otherMemberId is no uuid, so these two are left out while the rest of
  // the chat stays.
  const chat = { lastMessage: 'a'.repeat(500), unread: 2.5, blocked: true, otherMemberId: 'x' };
  const [kept] = validateMeetupView({ ...meetups, history: [{ ...entry, ...chat }] }).history;
  expect(kept).toEqual({ ...entry, lastMessage: 'a'.repeat(300), blocked: true });
  expect(failuresOnMutations(meetups, validateMeetupView)).toEqual(['Error: INVALID_MEETUP_RESPONSE']);
});

// In turn: a key that no command has, a place sent while sharing is turned off, and a latitude
// without its longitude.
test.each([
  { action: 'sendFriendRequest', receiverMemberId: key, extra: 1 },
  { action: 'setLocation', isSharing: false, expectedRevision: 1, latitude: 1, longitude: 1 },
  { action: 'setLocation', isSharing: true, expectedRevision: 1, latitude: 1 },
])('a command with %j is not sent', (fields) => {
  expect(() => socialCommand({ requestKey: key, ...fields })).toThrow('INVALID_SAVED_COMMAND');
});

test('a meet-up goes from the offer to the points, and a busy one is told why', async () => {
  const circuit = createCircuit();
  const giulia = signedIn(circuit, 'Giulia Ferrari');
  const luca = signedIn(circuit, 'Luca Moretti');
  // Each call makes a new request key, so the second offer is a request of its own and not a
  // repeat of the first.
  const send = (who: typeof luca, fields: object) =>
    sendMeetupCommand(
      who.origin,
      who.getToken,
      meetupCommand({ requestKey: crypto.randomUUID(), ...fields }),
    );
  const view = (who: typeof luca) => readMeetup(who.origin, who.getToken, signal);
  const offer = {
    action: 'offer',
    receiverMemberId: circuit.person('Luca Moretti').memberId,
    offerType: 'coffee',
  };

  await send(giulia, offer);
  await expect(send(giulia, offer)).rejects.toMatchObject({ message: 'MEETUP_BUSY', retryable: false });
  // The receiver finds the offer as his live meet-up, and both sides use its id from here on.
  const connectionId = (await view(luca)).live?.id;
  await send(luca, { action: 'respond', connectionId, accept: true });
  // One side's word isn't enough: the meet-up is completed when the other has said it too.
  expect(await send(luca, { action: 'done', connectionId })).toMatchObject({ completed: false });
  // Strikes one request. The first "done" from the other side is refused as retryable, and the
  // next one completes the meet-up.
  circuit.fail({ path: 'personal-meetup', kind: 'refused', status: 503 });
  await expect(send(giulia, { action: 'done', connectionId })).rejects.toMatchObject({ retryable: true });
  expect(await send(giulia, { action: 'done', connectionId })).toMatchObject({ completed: true });
  expect((await view(luca)).history[0]).toMatchObject({ status: 'completed', pointsAwarded: 250 });
});

test('friends are asked and answered, and a position needs the newest revision', async () => {
  const circuit = createCircuit();
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const { incoming, share } = await readSocial(origin, getToken, signal);
  // The test depends on who is first in this list, since it looks for that name among the friends
  // afterwards.
  const requestId = incoming[0]?.requestId as string;
  const answer = { requestKey: key, action: 'respondFriendRequest', requestId, accept: true } as const;
  await sendSocialCommand(origin, getToken, answer);
  expect((await readSocial(origin, getToken, signal)).friends.map(({ name }) => name)).toContain(
    'Emma Dubois',
  );
  // A revision above the one just read is refused as well: the number has to match, not merely be
  // recent.
  const old = { action: 'setLocation', isSharing: false, expectedRevision: share.revision + 1 } as const;
  const stale = sendSocialCommand(origin, getToken, { requestKey: crypto.randomUUID(), ...old });
  await expect(stale).rejects.toThrow('SOCIAL_CHANGED');
});

test('texts of times, distances and refusals', () => {
  // Minutes are rounded up, so 60,000 ms is one minute and 60,001 is two. Below a minute there is
  // a text without a number, and at zero the offer has ended.
  const left = (ms: number) => offerRemaining(new Date(now + ms).toISOString(), now);
  expect([0, 59_999, 60_000, 60_001].map(left)).toEqual([
    'Scaduta',
    'Scade tra meno di un minuto',
    'Scade tra 1 minuto',
    'Scade tra 2 minuti',
  ]);
  expect(busyMessage(live, undefined, now)).toBe(
    'Hai già un’offerta in attesa (scade tra 12 minuti). Chiudila o annullala prima di farne un’altra.',
  );
  // 9,999 metres are below ten kilometres and keep a decimal, which rounds to 10.0; 12,345 metres
  // have none.
  expect([0, 999, 1234, 9999, 12_345].map(distanceLabel)).toEqual([
    '0 m',
    '999 m',
    '1.2 km',
    '10.0 km',
    '12 km',
  ]);
  const degree = [
    { latitude: 0, longitude: 0 },
    { latitude: 1, longitude: 0 },
  ] as const;
  expect(distanceMeters(...degree)).toBe(111_195);
  // A code without a text of its own is shown in brackets after the general sentence; null has no
  // code to show.
  expect(meetupMessage(new Error('INVALID_ORIGIN'))).toBe(
    'Servizio non disponibile. Riprova. (INVALID_ORIGIN)',
  );
  expect(meetupMessage(null)).toBe('Servizio non disponibile. Riprova.');
  const hour = 3_600_000;
  // Ages are cut, not rounded: 2.99 minutes still count as now, 47.99 hours are 47, and days begin
  // at 48.
  expect([2.99 / 60, 59 / 60, 47.99, 48].map((hours) => ageLabel(at, now + hours * hour, 'it'))).toEqual([
    'Posizione aggiornata ora',
    'Posizione di 59 min fa',
    'Posizione di 47 h fa',
    'Posizione di 2 giorni fa',
  ]);
  // Exactly ten minutes is not stale yet.
  expect([600_000, 600_001].map((age) => positionStale(at, now + age))).toEqual([false, true]);
});

test('a route keeps its ends, and none is drawn with a point off the Earth', () => {
  const route = (coordinates: number[][]) => ({ routes: [{ distance: 812.5, geometry: { coordinates } }] });
  const line = (count: number) => Array.from({ length: count }, (_, place) => [5 + place / 1e4, 50]);
  const thinned = [2, 120, 121, 1001].map((count) => parseRoute(route(line(count)))?.points.length);
  // Up to 120 points stay as they are. 121 need step 2, which keeps indices 0 to 120 by twos, 61
  // points. 1001 need step 9: 112 points up to index 999, and the end makes 113.
  expect(thinned).toEqual([2, 120, 61, 113]);
  expect(parseRoute(route(line(1001)))).toMatchObject({ meters: 813 });
  expect(parseRoute(route(line(1001)))?.points.at(-1)?.longitude).toBe(5.1);
  // One point makes no line, a longitude of 200 doesn't exist, and 7 is no pair.
  for (const bad of [
    line(1),
    [
      [5, 50],
      [200, 50],
    ],
    [[5, 50], 7 as never],
  ])
    expect(parseRoute(route(bad))).toBeNull();
});

test('the map shows points on both sides of the 180th meridian together', () => {
  const at180 = [179, -179].map((longitude) => ({ latitude: 0, longitude }));
  const view = networkMapFit(at180, 400);
  // 180 and -180 are the same meridian, so the sign is left open. A plain average of the
  // longitudes would give 0, on the other side of the Earth.
  expect(Math.abs(view?.center.longitude ?? 0)).toBeCloseTo(180);
  expect(view?.zoom).toBe(7);
  const [one] = at180 as [(typeof at180)[0]];
  expect(networkMapFit([one], 400)?.zoom).toBe(13);
  // The same place given twice is fitted as an area without size and gets closer than a single
  // point does.
  expect(networkMapFit([one, one], 400)?.zoom).toBe(18);
  expect(networkMapFit([], 400)).toBeNull();
  expect(() => networkMapFit([one], 99)).toThrow('INVALID_MAP_VIEWPORT');
});
