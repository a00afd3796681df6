/*
 * Checks the profile change at its three stages: the rules for single fields, the whole command as
 * kept on the phone, and the exchange with the service. The service is replaced by functions that
 * return ready-made responses, so no network is used. The failure cases look at the retryable mark
 * as well as the message, since it tells an open outcome from a definite refusal.
 */
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  personalProfileCommand,
  sendPersonalProfile,
  validatePersonalProfileChanges,
} from './personalProfile';

const origin = 'https://api.zefo.test';
/**
 * An empty phone, a null address and an empty list are all valid changes, and the key may mix
 * upper and lower case. Revision 0 is the lowest allowed.
 */
const command = {
  requestKey: '5A1C0D3E-7b42-4f19-8e60-2c9d4b7a1f05',
  expectedRevision: 0,
  changes: { phone: '', address: null, dietary_preferences: [] },
};

/**
 * Counts in UTC days, as the birth date rule does, so that 0 is today and 1 is tomorrow for both.
 */
function day(offset: number): string {
  return new Date(Date.now() + offset * 86_400_000).toISOString().slice(0, 10);
}

// Several rows sit just past a limit: 31 entries where 30 are allowed, 81 characters where 80 are,
// and 29 February in a year without one. "constructor" is there because every plain object
// inherits that name, so a lookup that ignored ownership would find something to call.
test.each<[Record<string, unknown>, boolean]>([
  [{ full_name: ' ' }, false],
  [{ full_name: null }, false],
  [{ city: 'Liège\n\t' }, true],
  [{ city: 'Liège\u0001' }, false],
  [{ birth_date: day(0) }, true],
  [{ birth_date: day(1) }, false],
  [{ birth_date: '2023-02-29' }, false],
  [{ household_size: 30 }, true],
  [{ household_size: '3' }, false],
  [{ favorite_cuisines: Array(31).fill('thai') }, false],
  [{ favorite_cuisines: ['x'.repeat(81)] }, false],
  [{ avatar_url: 'https://zefo.test/photos/1.jpg' }, true],
  [{ avatar_url: 'https://giulia@zefo.test/1.jpg' }, false],
  [{ avatar_url: 'https://zefo.test/my photo.jpg' }, false],
  [{ marketing_consent: null }, false],
  [{ username: 'giulia' }, false],
  [{ constructor: 'x' }, false],
  [{}, false],
])('the change %j passes: %s', (changes, passes) => {
  if (passes) expect(validatePersonalProfileChanges(changes)).toEqual(changes);
  else expect(() => validatePersonalProfileChanges(changes)).toThrow('INVALID_PERSONAL_PROFILE');
});

test('a kept command that is not whole is refused', () => {
  expect(personalProfileCommand(command)).toEqual(command);
  // Each variation spoils one part of a valid command: an unknown key, a negative revision, a key
  // that is no UUID, and no changes at all.
  for (const change of [{ extra: 1 }, { expectedRevision: -1 }, { requestKey: '1' }, { changes: {} }]) {
    expect(() => personalProfileCommand({ ...command, ...change })).toThrow('INVALID_SAVED_COMMAND');
  }
  // Damaged commands must come down to this one error; a TypeError from reading a missing part
  // would show up as a second entry.
  expect(failuresOnMutations(command, personalProfileCommand)).toEqual([
    'PersonalProfileError: INVALID_SAVED_COMMAND',
  ]);
});

/**
 * Builds a fresh Response on each call, because a body can be read just once. Without a body
 * argument the response is empty, as in the 504 case.
 */
const reply = (status: number, body?: unknown) => async () => new Response(JSON.stringify(body), { status });

test('gives the new revision', async () => {
  const request = jest.fn(reply(200, { applied: true, revision: 4 }));
  await expect(sendPersonalProfile(origin, async () => 'token', command, request)).resolves.toBe(4);
});

// A success that doesn't confirm the change properly, with applied false or a revision below 1,
// leaves the outcome open and may be sent again. The 409 is a definite answer, and repeating the
// same command would not help.
test.each([
  ['nothing applied', reply(200, { applied: false, revision: 4 }), 'RESULT_UNKNOWN', true],
  ['no revision', reply(200, { applied: true, revision: 0 }), 'RESULT_UNKNOWN', true],
  [
    'a change from elsewhere',
    reply(409, { error: 'PERSONAL_PROFILE_CHANGED' }),
    'PERSONAL_PROFILE_CHANGED',
    false,
  ],
  ['a service that timed out', reply(504), 'RESULT_UNKNOWN', true],
])('%s', async (_, answer, message, retryable) => {
  const sent = sendPersonalProfile(origin, async () => 'token', command, answer);
  await expect(sent).rejects.toMatchObject({ name: 'PersonalProfileError', message, retryable });
});

test('after 15 seconds the outcome is open, and a token that came too late sends nothing', async () => {
  jest.useFakeTimers();
  const request = jest.fn(reply(200, { applied: true, revision: 4 }));
  const slowToken = () => new Promise<string>((resolve) => setTimeout(() => resolve('token'), 20_000));
  // The expectation is attached before the clock moves, so the rejection at 15 seconds already has
  // a handler and isn't reported as unhandled.
  const sent = expect(sendPersonalProfile(origin, slowToken, command, request)).rejects.toMatchObject({
    message: 'RESULT_UNKNOWN',
  });
  // Passes both the limit at 15 seconds and the token at 20, which shows that waiting for the
  // token counts towards the limit and that a late token starts no request.
  await jest.advanceTimersByTimeAsync(20_000);
  await sent;
  expect(request).not.toHaveBeenCalled();
  jest.useRealTimers();
});
