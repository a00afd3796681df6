/*
 * Exercises the phone request and the number rules with an HTTP answer passed in by each test, so
 * nothing reaches a network. `send` fixes the origin, the token and the check command, leaving the
 * answer, the phone and the signal to vary.
 */
import { normalizePhone, phoneVerificationRequest, samePhone } from './phoneVerification';

const origin = 'https://api.zefo.test';
const command = { action: 'check', phone: '+32470123456', code: '1234' } as const;

function send(answer: () => Promise<Response>, phone: string = command.phone, signal?: AbortSignal) {
  return phoneVerificationRequest(origin, async () => 'token', { ...command, phone }, signal, answer);
}

/**
 * Builds a new Response on each call, because a body can be read only once. Without `body` the
 * response is empty, as for the 504 and 404 below.
 */
const reply = (status: number, body?: unknown) => async () => new Response(JSON.stringify(body), { status });

test('gives what the check found, and nothing else', async () => {
  const found = { phone: command.phone, codeSent: false, verified: true };
  await expect(send(reply(200, { ...found, operator: 'x' }))).resolves.toEqual(found);
});

test.each([
  ['a refused code', reply(400, { error: 'INVALID_CODE' }), 'INVALID_CODE', false],
  ['a service that timed out', reply(504), 'RESULT_UNKNOWN', true],
  ['a service without the check', reply(404), 'PHONE_VERIFICATION_UNAVAILABLE', false],
  ['a success that says too little', reply(200, { phone: '', codeSent: true }), 'RESULT_UNKNOWN', true],
  ['no connection', () => Promise.reject(new TypeError('Network request failed')), 'RESULT_UNKNOWN', true],
])('%s', async (_, answer, message, retryable) => {
  await expect(send(answer)).rejects.toMatchObject({ name: 'PhoneVerificationError', message, retryable });
});

test('a number without a country is not sent, and a cancelled check stays open', async () => {
  const request = jest.fn(reply(200, {}));
  await expect(send(request, '470123456')).rejects.toMatchObject({ message: 'INVALID_PHONE' });
  expect(request).not.toHaveBeenCalled();

  const leaving = new AbortController();
  // This answer never settles, so the rejection can come only from the abort.
  const sent = send(() => new Promise(() => {}), command.phone, leaving.signal);
  leaving.abort();
  await expect(sent).rejects.toMatchObject({ message: 'RESULT_UNKNOWN', retryable: true });
});

// The accepted rows cover a trunk zero, a plus and "00". The padded row has 10 digits and 31
// spaces, 41 characters, and the limit of 40 counts before trimming. The next two have 7 and 16
// digits, just outside 8 to 15.
test.each([
  ['0470/12.34 56', '+32470123456'],
  ['+32 470 12 34 56', '+32470123456'],
  ['0032 470 123 456', '+32470123456'],
  ['470123456', null],
  ['0470+123456', null],
  ['0470 12 34 5a', null],
  [`0470123456${' '.repeat(31)}`, null],
  ['+3247012', null],
  ['+3247012345678901', null],
  ['+0470123456', null],
])('%j is the number %s', (typed, number) => {
  expect(normalizePhone(typed)).toBe(number);
});

test('two texts are the same phone only when both are one', () => {
  expect(samePhone('0470 12 34 56', '+32470123456')).toBe(true);
  // Equal texts aren't enough: both normalize to null, which never counts as a match.
  expect(samePhone('casa', 'casa')).toBe(false);
});
