/*
 * Counts how often `useIdentity` asks a mocked client for credentials when that client reports
 * valid ones but no user.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useAuth0 } from 'react-native-auth0';
import { useIdentity } from './identity';

jest.mock('react-native-auth0', () => ({ useAuth0: jest.fn() }));

test.each([
  ['asks until the network answers', 'NO_NETWORK', 3],
  ['leaves credentials alone that can’t be renewed', 'RENEW_FAILED', 1],
])('after a start that found nobody it %s', async (_, type, times) => {
  jest.useFakeTimers();
  const getCredentials = jest.fn().mockRejectedValue({ type });
  const client = { user: null, isLoading: false, hasValidCredentials: async () => true, getCredentials };
  jest.mocked(useAuth0).mockReturnValue(client as unknown as ReturnType<typeof useAuth0>);
  renderHook(useIdentity);
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  // From here the next call succeeds, and a success ends the looking: the minute adds one call
  // after NO_NETWORK, and none after RENEW_FAILED.
  getCredentials.mockResolvedValue({});
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(getCredentials).toHaveBeenCalledTimes(times);
  jest.useRealTimers();
});
