import { ApiError } from '#/core/requests/apiError';
import { readMember } from './memberViews';

const origin = 'https://api.zefo.test';
const id = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
const getToken = async () => 'token';
const movement = {
  id,
  direction: 'debit',
  kind: 'order',
  points: '5',
  level: null,
  createdAt: '2024-03-01T10:00:00Z',
};
/**
 * Held and available points are left out, which a ready wallet allows.
 */
const page = { state: 'ready', balancePoints: '5', nextCursor: null, items: [{ ...movement, orderId: id }] };

/**
 * A string goes out as it is, so a test can also answer with something that is no JSON.
 */
function answering(body: unknown, status = 200) {
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  return jest.fn(async (_url: string, _init: RequestInit) => new Response(text, { status }));
}

const signal = () => new AbortController().signal;
const refusal = (status: number) => expect.objectContaining({ name: 'ApiError', status });

// The empty `beforeId` means the first page and leaves no trace in the address.
test('asks for one order’s movements, and takes nobody else’s', async () => {
  const request = answering(page);
  await expect(
    readMember(origin, 'wallet', getToken, signal(), '', request, undefined, false, id),
  ).resolves.toEqual(page);
  expect(request).toHaveBeenCalledWith(
    `${origin}/api/mobile/v1/wallet?orderId=${id}`,
    expect.objectContaining({
      method: 'GET',
      headers: { Authorization: 'Bearer token', Accept: 'application/json' },
      credentials: 'omit',
      redirect: 'error',
    }),
  );

  // The page is sound as a wallet page, yet one movement without the order's id is enough to
  // refuse it whole.
  const foreign = answering({ ...page, items: [...page.items, { ...movement, orderId: null }] });
  const reading = readMember(origin, 'wallet', getToken, signal(), null, foreign, undefined, false, id);
  await expect(reading).rejects.toEqual(refusal(502));
});

test('refuses arguments that no view takes, and sends nothing', async () => {
  const request = answering(page);
  // Each call breaks one condition. The empty string is refused for `commissionBeforeId` and
  // `orderId`, which are compared with undefined, whereas an empty `beforeId` would pass. The
  // slash after the origin is refused by viewText, as readMember itself does not look at the
  // origin.
  const refused = [
    readMember(`${origin}/`, 'me', getToken, signal(), null, request),
    readMember(origin, 'me', getToken, signal(), id, request),
    readMember(origin, 'wallet', getToken, signal(), 'next', request),
    readMember(origin, 'wallet', getToken, signal(), null, request, id),
    readMember(origin, 'network-dashboard', getToken, signal(), null, request, ''),
    readMember(origin, 'wallet', getToken, signal(), null, request, undefined, true),
    readMember(origin, 'wallet', getToken, signal(), null, request, undefined, false, ''),
  ];
  for (const reading of refused) await expect(reading).rejects.toEqual(refusal(400));
  expect(request).not.toHaveBeenCalled();
});

test('tells apart what went wrong', async () => {
  const read = (request: ReturnType<typeof answering>, token = getToken) =>
    readMember(origin, 'wallet', token, signal(), null, request);
  await expect(read(answering({}, 403))).rejects.toEqual(refusal(403));
  await expect(read(answering({}))).rejects.toEqual(refusal(502));
  await expect(read(answering(page), async () => '')).rejects.toEqual(refusal(401));
  // JSON.parse throws its own error here, and readMember passes it on unchanged.
  await expect(read(answering('<html>'))).rejects.not.toBeInstanceOf(ApiError);
});

test('a read cancelled while the token is fetched ends at once and sends nothing', async () => {
  const request = answering(page);
  const leaving = new AbortController();
  // The promise replaces this placeholder as soon as it is made, so the test decides when the
  // token arrives.
  let give = (_token: string) => {};
  const token = new Promise<string>((resolve) => {
    give = resolve;
  });
  const reading = readMember(origin, 'wallet', () => token, leaving.signal, null, request);
  leaving.abort();
  await expect(reading).rejects.toEqual(refusal(408));
  // The token comes after the read has ended and must not start the request any more.
  give('late');
  await token;
  expect(request).not.toHaveBeenCalled();
});

test('a read that takes 12 seconds has failed', async () => {
  jest.useFakeTimers();
  const reading = readMember(origin, 'wallet', getToken, signal(), null, () => new Promise(() => {}));
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes.
  const failure = expect(reading).rejects.toEqual(refusal(408));
  await jest.advanceTimersByTimeAsync(12_000);
  await failure;
  jest.useRealTimers();
});
