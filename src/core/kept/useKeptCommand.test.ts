import { act, renderHook } from '@testing-library/react-native';
import { useReading } from '../screen/useReading';
import type { CommandRules } from './commandRun';
import { useKeptCommand } from './useKeptCommand';

type Rules = CommandRules<string, string, void>;

/** One person's wishes, kept in memory. */
function rulesWith(changes: Partial<Rules>): Rules {
  const store = {
    key: 'wishes',
    restore: async () => null,
    persist: async () => true,
    clear: async () => true,
    discard: async () => {},
  };
  return {
    store,
    record: (wish) => wish,
    send: async () => {},
    isFinal: () => false,
    message: (failure) => `Esito non confermato: ${failure}`,
    refresh: async () => ({}),
    tell: () => {},
    ...changes,
  };
}

const open = async (changes: Partial<Rules>) => {
  const screen = renderHook(() => useKeptCommand(rulesWith(changes)));
  await act(async () => {});
  return screen;
};

test('what ends after its screen was left is read where it shows, and the next command goes on from there', async () => {
  let end = () => {};
  const send = jest.fn(() => new Promise<void>((resolve) => (end = resolve)));
  const left = await open({ send });
  await act(async () => void left.result.current.send('caffè'));
  left.unmount();
  const read = jest.fn(async () => 'state');
  renderHook(() => useReading({ read, every: 60_000 }));
  await act(async () => {});
  await act(async () => end());
  expect(read).toHaveBeenCalledTimes(2);

  const next = await open({});
  await act(async () => void left.result.current.send('cornetto'));
  expect([send.mock.calls.length, next.result.current.busy]).toEqual([2, true]);
});

test('that nothing was sent is said also when the phone doesn’t answer right after it', async () => {
  const { store } = rulesWith({});
  const restore = jest.fn(store.restore);
  const persist = () => Promise.reject(new Error('No room'));
  const { result } = await open({ store: { ...store, key: 'wishes of a full phone', restore, persist } });
  restore.mockRejectedValueOnce(new Error('No answer'));
  await act(async () => void (await result.current.send('caffè')));
  expect(result.current).toMatchObject({
    ready: false,
    message: expect.stringContaining('Nessun invio eseguito'),
  });
});

test('whoever gives a command while the phone doesn’t tell what it keeps hears that nothing was sent', async () => {
  jest.useFakeTimers();
  const { store } = rulesWith({});
  const restore = jest.fn(store.restore);
  for (const _ of ['opening', 'press']) restore.mockRejectedValueOnce(new Error('No answer'));
  const { result } = await open({ store: { ...store, key: 'wishes of a silent phone', restore } });
  await act(async () => void (await result.current.send('caffè')));
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  jest.useRealTimers();
  expect(result.current).toMatchObject({
    ready: true,
    message: expect.stringContaining('Nessun invio eseguito'),
  });
});
