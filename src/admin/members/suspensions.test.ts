import { ApiError } from '#/core/requests/apiError';
import { type OpenKeys, suspendMany } from './suspensions';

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
