/*
 * Checks the unread counts of `useTabBadges` with both sources mocked and the clock faked. Chat
 * counts come from `readNetworkSection`, notices from `cashRequest`, and each test changes one of
 * these or the hook's props before it compares the two badges. `use` waits for the first reading,
 * so the starting point is 7 messages and 2 notices.
 */
import { act, renderHook } from '@testing-library/react-native';
import { cashRequest } from '#/core/requests/commands';
import type { ChatListSection } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import type { Tab } from './navigation';
import { useTabBadges } from './useTabBadges';

jest.mock('#/core/requests/commands', () => ({
  ...jest.requireActual('#/core/requests/commands'),
  cashRequest: jest.fn(),
}));
jest.mock('#/member/sections');
const inbox = jest.mocked(cashRequest);
const chat = jest.mocked(readNetworkSection);

const actorId = '0b0e7a52-7c1f-4f5e-9a53-1d2c3b4a5f60';

/**
 * The cast is needed because the items carry only `unread`, the one field that the hook adds up.
 */
const conversations = (...unread: number[]) =>
  ({ items: unread.map((count) => ({ unread: count })) }) as unknown as ChatListSection;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  chat.mockResolvedValue(conversations(2, 0, 5));
  // Of the three notices one is read, one is unread and one lacks `isRead`; the last counts as
  // unread, so "Altro" shows 2.
  inbox.mockImplementation(async (_origin, _token, { action }) =>
    action === 'context' ? { actorId } : { notifications: [{ isRead: true }, { isRead: false }, {}] },
  );
});
afterEach(() => jest.useRealTimers());

const getToken = async () => 'token';

async function use() {
  const hook = renderHook(
    ({ tab, on }: { tab: Tab; on: boolean }) =>
      useTabBadges('https://api.zefo.test', getToken, on, 'anna', tab),
    { initialProps: { tab: 'Home', on: true } },
  );
  await act(async () => {});
  return hook;
}

test('counts unread messages and notifications, each minute and at every change of tab', async () => {
  const { result, rerender } = await use();
  expect(result.current).toEqual({ Chat: 7, Altro: 2 });
  await act(() => jest.advanceTimersByTimeAsync(59_999));
  expect(chat).toHaveBeenCalledTimes(1);
  // One millisecond before the minute is over, so the second call can come only from the change of
  // tab.
  rerender({ tab: 'Chat', on: true });
  expect(chat).toHaveBeenCalledTimes(2);
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(chat).toHaveBeenCalledTimes(3);
});

test('a source that fails keeps its count', async () => {
  const { result } = await use();
  chat.mockRejectedValue(new Error('no network'));
  // An answer without `notifications` is no failure: it counts as an empty list and brings "Altro"
  // to 0, while the rejected chat reading keeps its 7.
  inbox.mockResolvedValue({ actorId });
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(result.current).toEqual({ Chat: 7, Altro: 0 });
});

test('nobody signed in has no badges, whatever still arrives', async () => {
  const { result, rerender } = await use();
  let arrive: (list: ChatListSection) => void = () => {};
  chat.mockReturnValue(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  // Starts a reading that is still open when the next rerender switches the hook off. The 3 that
  // arrives afterwards must not show up.
  rerender({ tab: 'Rete', on: true });
  rerender({ tab: 'Rete', on: false });
  await act(async () => arrive(conversations(3)));
  expect(result.current).toEqual({ Chat: 0, Altro: 0 });
});
