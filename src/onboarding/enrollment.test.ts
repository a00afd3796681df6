import { changed, failuresOnMutations } from '#dev/testing/mutations';
import {
  type EnrollmentReferrer,
  enrollmentContextData,
  enrollmentMessage,
  enrollmentReferrerInfo,
  enrollmentRequest,
  enrollmentResult,
  ensureInviteCode,
  identityEnrollmentRequest,
  inviteCode,
  phoneInput,
  sponsorLabel,
} from './enrollment';

const origin = 'https://api.zefo.test';
const user = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
const member = '9f3b6a21-04cd-4e87-b15a-d2780c6e4b11';
const getToken = async () => 'token';

const context = {
  actorUserId: user,
  memberId: member,
  enabled: true,
  privacyUrl: 'https://zefo.test/privacy?lang=it',
  termsUrl: 'https://zefo.test/terms',
  privacyVersion: '3',
  termsVersion: '2',
};
/**
 * Slot 5 is the highest that passes, so the case with 6 lies just outside the range.
 */
const result = {
  memberId: member,
  parentId: null,
  requestedSponsorId: null,
  slot: 5,
  spillover: false,
  state: 'pending',
};

/**
 * Each call takes the next answer off the list. Once the list is empty the reply is {} with status
 * 200, which counts as answered but fails the checks.
 */
function answering(...answers: { status?: number; body: unknown }[]) {
  return jest.fn(async (_url: string, _init: RequestInit) => {
    const { status, body } = answers.shift() ?? { body: {} };
    return new Response(JSON.stringify(body), { status });
  });
}

// Each row holds a title, the check, the reply and whether it should pass. The invite rows wrap
// their check, because inviteCode also needs the member that the code should belong to.
test.each<[string, (reply: unknown) => unknown, unknown, boolean]>([
  ['an open context', enrollmentContextData, context, true],
  [
    'a closed context without documents',
    enrollmentContextData,
    { actorUserId: user, memberId: null, enabled: false },
    true,
  ],
  ['no word on membership', enrollmentContextData, changed(context, { memberId: undefined }), false],
  [
    'a document without encryption',
    enrollmentContextData,
    { ...context, privacyUrl: 'http://zefo.test/p' },
    false,
  ],
  [
    'a document at a fragment',
    enrollmentContextData,
    { ...context, termsUrl: 'https://zefo.test/#terms' },
    false,
  ],
  ['an empty version', enrollmentContextData, { ...context, termsVersion: '' }, false],
  ['a position', enrollmentResult, result, true],
  ['no slot', enrollmentResult, { ...result, slot: null }, true],
  ['a sixth slot', enrollmentResult, { ...result, slot: 6 }, false],
  ['an unknown state', enrollmentResult, { ...result, state: 'done' }, false],
  [
    'the invite of somebody else',
    (reply) => inviteCode(reply, member),
    { memberId: user, code: 'A'.repeat(24) },
    false,
  ],
  ['a short invite', (reply) => inviteCode(reply, member), { memberId: member, code: 'A'.repeat(23) }, false],
])('checks %s', (_, check, reply, isSound) => {
  // A sound reply must come back as the very same object. Rows that should pass can therefore only
  // use checks that return the reply; inviteCode returns just the code.
  if (isSound) expect(check(reply)).toBe(reply);
  else expect(() => check(reply)).toThrow('INVALID_RESPONSE');
});

test('broken replies are refused with the one told error', () => {
  // A list with this single entry means that no changed reply failed in another way, such as a
  // TypeError while reading it.
  expect(failuresOnMutations(context, enrollmentContextData)).toEqual(['Error: INVALID_RESPONSE']);
  expect(failuresOnMutations(result, enrollmentResult)).toEqual(['Error: INVALID_RESPONSE']);
});

// Status 409 makes both replies refusals. The first names its code; the empty one has none and
// must give the general code.
test('a refusal gives the server’s code, or says that the service is away', async () => {
  const ask = (body: unknown) =>
    enrollmentRequest(origin, getToken, 'enroll', user, {}, undefined, answering({ status: 409, body }));
  await expect(ask({ error: 'ENROLLMENT_DISABLED' })).rejects.toThrow('ENROLLMENT_DISABLED');
  await expect(ask({})).rejects.toThrow('SERVICE_UNAVAILABLE');
});

test('the identity’s profile is made for its subject', async () => {
  const request = answering({ body: { userId: user } });
  const made = identityEnrollmentRequest(origin, getToken, 'Davide Conti', 'zefo|1', undefined, request);
  await expect(made).resolves.toBe(user);
  // The subject travels in a header and only the name in the body, which is compared as exact
  // text.
  expect(request.mock.calls[0]).toEqual([
    `${origin}/api/mobile/v1/identity-enrollment`,
    expect.objectContaining({
      headers: expect.objectContaining({ 'X-Zefo-Subject': 'zefo|1' }),
      body: '{"displayName":"Davide Conti"}',
    }),
  ]);
});

test('an invite code is asked for by the member it belongs to', async () => {
  const code = 'ABCDEFGHJKLMNPQRSTUVWX23';
  // The order matters: the first answer is for the context, the second for the invite.
  const request = answering({ body: context }, { body: { memberId: member, code } });
  await expect(ensureInviteCode(origin, getToken, member, undefined, request)).resolves.toBe(code);
  // The first request can't name an actor, since the user id is only learned from its reply. The
  // second one carries that id.
  expect(request.mock.calls.map(([, { headers }]) => new Headers(headers).get('X-Zefo-Actor'))).toEqual([
    null,
    user,
  ]);

  // With memberId null the signed-in person isn't a member, so it can't match the member asked
  // for.
  const stranger = answering({ body: { ...context, memberId: null } });
  await expect(ensureInviteCode(origin, getToken, member, undefined, stranger)).rejects.toThrow(
    'ENROLLMENT_FORBIDDEN',
  );
  // One call means that the refusal came after the context and that no invite was requested.
  expect(stranger).toHaveBeenCalledTimes(1);
});

test('cancelling while the token is fetched sends nothing', async () => {
  globalThis.fetch = jest.fn();
  const leaving = new AbortController();
  // This token never arrives, so only the abort can end the waiting.
  const asked = enrollmentReferrerInfo(origin, () => new Promise(() => {}), 'ANNA', leaving.signal);
  leaving.abort();
  await expect(asked).rejects.toThrow('CANCELLED');
  expect(fetch).not.toHaveBeenCalled();
});

test('a sponsor’s username may have accents', async () => {
  const sponsor = { found: true, memberId: member, name: 'Amélie Renard', username: 'amélie.renard' };
  // enrollmentReferrerInfo takes no client, so the answer has to come through the global fetch.
  globalThis.fetch = answering({ body: sponsor }) as typeof fetch;
  await expect(enrollmentReferrerInfo(origin, getToken, 'AMELIE')).resolves.toEqual(sponsor);
});

// The shortest number has six characters: "12345" is one too few, "123456" just passes. Outer
// spaces are dropped, inner signs are kept, and a letter spoils the whole entry.
test.each([
  ['  ', null],
  ['12345', false],
  [' 123456 ', '123456'],
  ['+32 (0)470.12-34', '+32 (0)470.12-34'],
  ['0470 12 34 a', false],
])('the phone field %j holds %j', (typed, held) => {
  expect(phoneInput(typed)).toBe(held);
});

test('a sponsor is named as well as is known', () => {
  const sponsor = (name: string, username?: string): EnrollmentReferrer => ({
    found: true,
    memberId: member,
    name,
    username,
  });
  // An empty name counts as unknown and gives way to the code, while the username is still added.
  expect(sponsorLabel(sponsor('', 'anna'), 'X1')).toBe('X1 (@anna)');
  expect(sponsorLabel(sponsor('Anna'), 'X1')).toBe('Anna');
  expect(sponsorLabel({ found: false }, 'X1')).toBe('X1');
});

// The same word is understood as a code in an Error but not as a bare string, which gets the
// sentence for an open outcome.
test('a failure without a code of its own leaves the outcome open', () => {
  expect(enrollmentMessage(new Error('CONSENT_WITHDRAWN'))).toMatch(/^I consensi vanno verificati/);
  expect(enrollmentMessage('CONSENT_WITHDRAWN')).toMatch(/^Esito da verificare/);
});
