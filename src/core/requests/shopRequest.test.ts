import { ShopRequestError, shopRequest } from './shopRequest';

const origin = 'https://api.zefo.test';
const id = '0b0e7a52-7c1f-4f5e-9a53-1d2c3b4a5f60';
const sent = jest.fn();
const getToken = jest.fn(async () => 'token');

beforeEach(() => {
  sent.mockReset();
  getToken.mockClear();
  globalThis.fetch = sent;
});

test.each([
  [400, '{}', 'SERVICE_UNAVAILABLE', undefined],
  [500, `{"error":"SLOT_FULL","requestId":"${id}"}`, 'SLOT_FULL', id],
  [500, `{"error":"SLOT_FULL","requestId":"${id.toUpperCase()}"}`, 'SLOT_FULL', undefined],
])('%i %s is a refusal', async (status, body, message, requestId) => {
  sent.mockResolvedValue(new Response(body, { status }));
  const failure = await shopRequest(origin, getToken, { action: 'slots' }).catch((error) => error);
  expect(failure).toBeInstanceOf(ShopRequestError);
  const { message: code, requestId: reference } = failure as ShopRequestError;
  expect([code, reference]).toEqual([message, requestId]);
});

test('a page in place of an answer is no refusal', async () => {
  sent.mockResolvedValue(new Response('<html>', { status: 502 }));
  const failure = await shopRequest(origin, getToken, { action: 'slots' }).catch((error) => error);
  expect(failure).not.toBeInstanceOf(ShopRequestError);
});

test('a cancelled caller sends nothing, or ends what was sent', async () => {
  await expect(shopRequest(origin, getToken, { action: 'context' }, '', AbortSignal.abort())).rejects.toThrow(
    'RESULT_UNKNOWN',
  );
  expect([getToken.mock.calls.length, sent.mock.calls.length]).toEqual([1, 0]);

  const caller = new AbortController();
  sent.mockImplementation(
    (_url, { signal }) =>
      new Promise((_resolve, reject) => {
        signal.addEventListener('abort', () => reject(new Error('cancelled by the transport')));
        caller.abort();
      }),
  );
  const running = shopRequest(origin, getToken, { action: 'context' }, '', caller.signal);
  await expect(running).rejects.toThrow('cancelled by the transport');
});

test('gives up at the time limit, a slow token included', async () => {
  const never = () => new Promise<string>(() => {});
  await expect(shopRequest(origin, never, { action: 'context' }, '', undefined, 5)).rejects.toThrow(
    'RESULT_UNKNOWN',
  );
});
