/*
 * Checks on a faked clock that the watch on a new run skips its four-second looks while a slower
 * refresh is still under way.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { useDispatchWatch } from './useDispatchWatch';

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
});
afterEach(() => jest.useRealTimers());

test('on a slow line a look at the queue comes to its end before the next one begins', async () => {
  let ended = 0;
  const refresh = jest.fn(async () => {
    const mine = refresh.mock.calls.length;
    await new Promise((resolve) => setTimeout(resolve, 6_000));
    if (mine === refresh.mock.calls.length) ended++;
  });
  const desk = { refresh } as unknown as DeliveryDesk;
  const { result } = renderHook(() => useDispatchWatch(desk));
  act(() => result.current.start({ id: 'run', driverId: null, driverName: '' }));
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  // Looks begin at 4, 12, 20 and 28 seconds and take six each, so at 30 the fourth is still open.
  // An end counts only if no later look began meanwhile.
  expect([refresh.mock.calls.length, ended]).toEqual([4, 3]);
});
