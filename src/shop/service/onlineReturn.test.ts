import { act, renderHook } from '@testing-library/react-native';
import { launchLink, onLink } from '#/platform/links';
import { isOnlineReturn, ONLINE_RETURN_URL, useOnlineReturn } from './onlineReturn';

jest.mock('#/platform/links');

const launched = jest.mocked(launchLink);
let follow = (_link: string) => {};

beforeEach(() => {
  launched.mockResolvedValue(null);
  jest.mocked(onLink).mockImplementation((received) => {
    follow = received;
    return () => {
      follow = () => {};
    };
  });
});

test.each([
  ['zarorevo://orders', true],
  ['zarorevo://orders/', true],
  ['zarorevo://orders/1', false],
  ['zarorevo://orders?paid=1', false],
  ['zarorevo://orders:1', false],
  ['zarorevo://referral', false],
  ['https://orders', false],
  [null, false],
])('%p is the return from payment: %p', (link, expected) => {
  expect(isOnlineReturn(link)).toBe(expected);
});

test('the launch link counts once, for whoever signs in first', async () => {
  launched.mockResolvedValue(ONLINE_RETURN_URL);
  const returned = jest.fn();
  const { rerender } = renderHook(({ who }: { who?: string }) => useOnlineReturn(who, returned), {
    initialProps: {},
  });
  await act(async () => {});
  expect(returned).not.toHaveBeenCalled();
  rerender({ who: 'anna' });
  await act(async () => {});
  rerender({ who: 'anna' });
  await act(async () => {});
  expect(returned).toHaveBeenCalledTimes(1);
  rerender({ who: 'bruno' });
  await act(async () => {});
  expect(returned).toHaveBeenCalledTimes(1);
});

test('a link that comes while the app runs outweighs the one that launched it', async () => {
  let launch = (_link: string) => {};
  launched.mockReturnValue(
    new Promise((resolve) => {
      launch = resolve;
    }),
  );
  const returned = jest.fn();
  const { unmount } = renderHook(() => useOnlineReturn('anna', returned));
  follow('zarorevo://referral?code=1');
  launch(ONLINE_RETURN_URL);
  await act(async () => {});
  expect(returned).not.toHaveBeenCalled();
  follow(ONLINE_RETURN_URL);
  expect(returned).toHaveBeenCalledTimes(1);
  unmount();
  follow(ONLINE_RETURN_URL);
  expect(returned).toHaveBeenCalledTimes(1);
});
