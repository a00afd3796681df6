/*
 * Covers cashRequest from the command to its reply or failure, then the helpers for messages,
 * amounts and identifiers. Fetch is replaced by one mock and the clock is faked before each test,
 * so replies, hanging work and time limits are all under the test's control. A failure is either a
 * CashRequestError, when the server gave a readable refusal, or another error that leaves the
 * outcome open or shows that nothing was sent.
 */
import { ApiError } from './apiError';
import { CashRequestError, cashAmount, cashRequest, cashRequestMessage, cashUuid } from './commands';

const origin = 'https://api.zefo.test';
const id = '0b0e7a52-7c1f-4f5e-9a53-1d2c3b4a5f60';
const sent = jest.fn();
/**
 * Every call gets the same Response object, and its body can be read only once, so a test that
 * sends twice needs a fresh answer if the second reply matters.
 */
const answer = (status: number, body: string) => sent.mockResolvedValue(new Response(body, { status }));
const getToken = jest.fn(async () => 'token');

beforeEach(() => {
  jest.useFakeTimers();
  sent.mockReset();
  getToken.mockClear();
  globalThis.fetch = sent;
});
afterEach(() => jest.useRealTimers());

test('sends one command with the token and the actor, without cookies or redirects', async () => {
  answer(200, '{"merchants":[]}');
  const command = { action: 'context' };
  await expect(cashRequest(origin, getToken, command, id, 'delivery')).resolves.toEqual({ merchants: [] });
  const [url, request] = sent.mock.calls[0];
  expect(url).toBe('https://api.zefo.test/api/mobile/v1/delivery');
  expect(request).toMatchObject({
    method: 'POST',
    body: '{"action":"context"}',
    credentials: 'omit',
    redirect: 'error',
    headers: { Authorization: 'Bearer token', 'Content-Type': 'application/json', 'X-Zefo-Actor': id },
  });
  // The shared reply was already read above, so this call may fail; the catch lets it, since only
  // the recorded headers count. An empty actor must leave the header out, not send it blank.
  await cashRequest(origin, getToken, command, '').catch(() => {});
  expect(sent.mock.calls[1][1].headers).not.toHaveProperty('X-Zefo-Actor');
});

// The first three lead to the right host but are not spelled as a bare origin: a trailing slash,
// capitals, the default port. The last is not https.
test.each([
  'https://api.zefo.test/',
  'https://API.zefo.test',
  'https://api.zefo.test:443',
  'http://api.zefo.test',
])('refuses the origin %s before it asks for a token', async (wrong) => {
  await expect(cashRequest(wrong, getToken, { action: 'x' })).rejects.toThrow('INVALID_ORIGIN');
  expect(getToken).not.toHaveBeenCalled();
});

// CashRequestError keeps a request id only if it is 36 lower-case hex digits and hyphens, so the
// one in capitals is dropped while its code stays.
test.each([
  ['a refusal', 403, `{"error":"FORBIDDEN","requestId":"${id}"}`, 'FORBIDDEN', id],
  [
    'an id in capitals',
    403,
    `{"error":"FORBIDDEN","requestId":"${id.toUpperCase()}"}`,
    'FORBIDDEN',
    undefined,
  ],
  ['a code that is no text', 500, '{"error":7}', 'SERVICE_UNAVAILABLE', undefined],
  ['null', 500, 'null', 'SERVICE_UNAVAILABLE', undefined],
])('%s is the server’s answer', async (_name, status, body, code, requestId) => {
  answer(status, body);
  const failure = await cashRequest(origin, getToken, { action: 'x' }).catch((error) => error);
  expect(failure).toBeInstanceOf(CashRequestError);
  expect(failure).toMatchObject({ message: code });
  expect((failure as CashRequestError).requestId).toBe(requestId);
});

test.each([200, 502])('a page of HTML with status %d leaves the outcome open', async (status) => {
  answer(status, '<html>');
  const failure = await cashRequest(origin, getToken, { action: 'x' }).catch((error) => error);
  expect(failure).not.toBeInstanceOf(CashRequestError);
  expect(cashRequestMessage(failure)).toBe('Servizio operativo non disponibile. Riprova.');
});

test('an answer from another address is a failure', async () => {
  const elsewhere = new Response('{}');
  // The property is a read-only getter on Response, so an own property has to shadow it.
  Object.defineProperty(elsewhere, 'redirected', { value: true });
  sent.mockResolvedValue(elsewhere);
  await expect(cashRequest(origin, getToken, { action: 'x' })).rejects.toThrow('REDIRECTED');
});

// The longer limit needs both the delivery area and a scan action: the same scanExtract under cash
// ends after 15 seconds.
test.each([
  ['delivery', 'scanExtract', 45_000],
  ['delivery', 'context', 15_000],
  ['cash', 'scanExtract', 15_000],
] as const)('%s %s ends after %d ms, whatever hangs', async (area, action, limit) => {
  const stuckToken = () => new Promise<string>(() => {});
  const failure = jest.fn();
  // The handler is attached before time advances, so the rejection is never unhandled, and the
  // mock shows that nothing failed a millisecond early.
  cashRequest(origin, stuckToken, { action }, undefined, area).catch(failure);
  await jest.advanceTimersByTimeAsync(limit - 1);
  expect(failure).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(failure).toHaveBeenCalledWith(new Error('RESULT_UNKNOWN'));
  expect(sent).not.toHaveBeenCalled();
});

test('a body that never ends is cut off too', async () => {
  // The status has arrived here but the text never settles, so the limit must also span the
  // reading of the body.
  sent.mockResolvedValue({ ok: true, status: 200, text: () => new Promise(() => {}) });
  const failure = jest.fn();
  cashRequest(origin, getToken, { action: 'x' }).catch(failure);
  await jest.advanceTimersByTimeAsync(15_000);
  expect(failure).toHaveBeenCalledWith(new Error('RESULT_UNKNOWN'));
  expect(sent.mock.calls[0][1].signal.aborted).toBe(true);
});

test('the getter’s own failure passes through', async () => {
  const noToken = async () => {
    throw new ApiError(401);
  };
  await expect(cashRequest(origin, noToken, { action: 'x' })).rejects.toEqual(new ApiError(401));
});

test('a text names the request for whoever helps', () => {
  expect(cashRequestMessage(new CashRequestError('FORBIDDEN', id))).toBe(
    `Questo account non è abilitato a questo reparto. ID assistenza: ${id}`,
  );
  // A bare string is not an Error and has no code. The next case uses the name of an inherited
  // object member, which must not be found among the texts.
  expect(cashRequestMessage('FORBIDDEN')).toBe('Servizio operativo non disponibile. Riprova.');
  expect(cashRequestMessage(new Error('toString'))).toBe('Servizio operativo non disponibile. Riprova.');
});

test.each([
  [' 12,5 ', 1250],
  ['0,50', 50],
  ['0,05', 5],
  ['7.5', 750],
  ['50000', 5_000_000],
])('%j is %d cents', (text, cents) => expect(cashAmount(text)).toBe(cents));

// The first is 5,000,001 cents, one above the highest amount; zero falls below the lowest, 1 cent.
test.each(['50000,01', '0', '0,00', '123456', '1,234', ',5', '5,', '', '1e3'])('%j is no amount', (text) => {
  expect(() => cashAmount(text)).toThrow('INVALID_AMOUNT');
});

// The pattern is anchored and demands the hyphens, so braces around an identifier or missing
// hyphens fail just as capitals do.
test('only lower-case identifiers pass', () => {
  expect([id, id.toUpperCase(), `{${id}}`, id.replaceAll('-', '')].map(cashUuid)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
