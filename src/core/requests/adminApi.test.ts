/*
 * Runs createAdminApi against a scripted global fetch. The helper hands out replies in the order
 * given and records each request's actor header and body, so a test can prove both what was sent
 * and in which order. The token getter is shared by the tests and cleared before each, which drops
 * its calls but keeps its answer.
 */
import { createAdminApi } from './adminApi';

const origin = 'https://zefo.test';
const path = '/api/mobile/v1/admin-reads';
const getToken = jest.fn(async () => 'token');

/** Answers the requests in turn, and keeps what they were. */
function answering(...answers: [status: number, body: string][]) {
  const requests: { actor: string | undefined; body: unknown }[] = [];
  globalThis.fetch = async (_, init) => {
    const headers = init?.headers as Record<string, string>;
    requests.push({ actor: headers['X-Zefo-Actor'], body: JSON.parse(String(init?.body)) });
    // The request is recorded first, so length - 1 is the index of its own answer: the first
    // request takes answers[0].
    const [status, body] = answers[requests.length - 1] as [number, string];
    return new Response(body, { status });
  };
  return requests;
}

beforeEach(() => getToken.mockClear());
afterEach(() => jest.useRealTimers());

test('asks once for whom it acts, and names that actor from then on', async () => {
  const requests = answering([200, '{"actorId":7}'], [200, '[1]'], [200, 'null']);
  const api = createAdminApi(origin, getToken, path);
  expect([await api.call({ action: 'audit' }), await api.call({ action: 'kpi' })]).toEqual([[1], null]);
  expect(requests).toEqual([
    { actor: undefined, body: { action: 'context' } },
    { actor: '7', body: { action: 'audit' } },
    { actor: '7', body: { action: 'kpi' } },
  ]);
});

test('asks again after a context that failed or named nobody', async () => {
  // The first call spends the 500 on its context and sends no audit. The second gets a context
  // without an actorId, so its audit goes out unnamed and receives 1. The third must ask again,
  // learns "a", and only its audit carries that actor: five requests in all.
  const requests = answering([500, '{}'], [200, '{}'], [200, '1'], [200, '{"actorId":"a"}'], [200, '2']);
  const api = createAdminApi(origin, getToken, path);
  await expect(api.call({ action: 'audit' })).rejects.toThrow('SERVICE_UNAVAILABLE');
  await api.call({ action: 'audit' });
  await api.call({ action: 'audit' });
  expect(requests.map(({ actor }) => actor)).toEqual([undefined, undefined, undefined, undefined, 'a']);
});

test.each([
  [403, '{"error":"ADMIN_READ_FORBIDDEN"}', 'ADMIN_READ_FORBIDDEN'],
  [500, 'null', 'SERVICE_UNAVAILABLE'],
  [502, '<html>', 'JSON'],
])('a reply of %i with %s fails with %s', async (status, body, message) => {
  answering([200, '{"actorId":"a"}'], [status, body]);
  await expect(createAdminApi(origin, getToken, path).call({ action: 'audit' })).rejects.toThrow(message);
});

test('asks for no token at an address that is no bare origin', async () => {
  const api = createAdminApi(`${origin}/`, getToken, path);
  await expect(api.call({ action: 'audit' })).rejects.toThrow('INVALID_ORIGIN');
  api.close();
  await expect(api.call({ action: 'audit' })).rejects.toThrow('RESULT_UNKNOWN');
  expect(getToken).not.toHaveBeenCalled();
});

test('ends after 15 seconds also when no token comes, and at once when it is closed', async () => {
  jest.useFakeTimers();
  const never = () => new Promise<string>(() => {});
  const late = createAdminApi(origin, never, path).call({ action: 'audit' });
  const closed = createAdminApi(origin, never, path);
  const left = closed.call({ action: 'audit' });
  // Closing comes before the clock moves, so the first rejection can't be owed to the time limit;
  // the other call needs the full 15 seconds.
  closed.close();
  await expect(left).rejects.toThrow('RESULT_UNKNOWN');
  jest.advanceTimersByTime(15_000);
  await expect(late).rejects.toThrow('RESULT_UNKNOWN');
});
