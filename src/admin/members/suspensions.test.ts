import { ApiError } from '#/core/requests/apiError';
import { asWritten } from '#/i18n/filled';
import { type OpenKeys, suspendMany, suspensionsDone } from './suspensions';

test('a suspension keeps its key until the service has answered, also when the phone has no token', async () => {
  const call = jest.fn<Promise<unknown>, [{ action: string; requestKey?: unknown }]>();
  const lost = new Error('RESULT_UNKNOWN');
  for (const failure of [lost, lost, new ApiError(401)]) call.mockRejectedValueOnce(failure);
  const keys: OpenKeys = new Map();
  const members = [{ memberId: 'm1', email: 'luca@zefo.test' }];
  for (let tries = 0; tries < 3; tries++) await suspendMany({ call, close() {} }, members, 'Abuso', keys);
  expect(new Set(call.mock.calls.map(([{ requestKey }]) => requestKey)).size).toBe(1);
  expect(keys.size).toBe(0);
});

test('on a dead line nobody waits for each member in turn', async () => {
  jest.useFakeTimers();
  const call = jest.fn(async () => {
    jest.setSystemTime(Date.now() + 15_000);
    throw new Error('RESULT_UNKNOWN');
  });
  const members = ['luca', 'emma', 'karim'].map((name) => ({ memberId: name, email: `${name}@zefo.test` }));
  const failed = await suspendMany({ call, close() {} }, members, 'Abuso', new Map());
  expect(call).toHaveBeenCalledTimes(2);
  expect(suspensionsDone(asWritten, 3, failed)).toMatch(
    /luca@zefo.test: Esito non.*karim@zefo.test: non sospeso/,
  );
  jest.useRealTimers();
});
