/*
 * Drives the hook through rendered screens and a fake store, and checks what a person is told when
 * a send, the phone's storage or the refresh afterwards goes slowly or fails. Each test overrides
 * a few rules and then steps promises or fake timers by hand. State is shared between hooks whose
 * stores have the same key, so the tests after the first name keys of their own.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useCurrentReading } from '../screen/useCurrentReading';
import { type Ended, useReading } from '../screen/useReading';
import type { CommandRules } from './commandRun';
import { useKeptCommand } from './useKeptCommand';

type Rules = CommandRules<string, string, void>;

/** One person's wishes, kept in memory. */
function rulesWith(changes: Partial<Rules>): Rules {
  // Holds nothing: `restore` gives null even after `persist`, so an opening finds no command
  // waiting.
  const store = {
    key: 'wishes',
    restore: async () => null,
    persist: async () => true,
    clear: async () => true,
    discard: async () => {},
  };
  // `changes` comes last and replaces whole entries, so a test that alters one part of the store
  // has to spread the rest itself.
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
  // Lets the promises started by mounting settle before the test goes on.
  await act(async () => {});
  return screen;
};

test('what ends after its screen was left is read where it shows, and the next command goes on from there', async () => {
  let end = () => {};
  const send = jest.fn(() => new Promise<void>((resolve) => (end = resolve)));
  const left = await open({ send });
  // Not awaited inside `act`: this sending stays pending until `end` is called, and waiting for it
  // here would hang.
  await act(async () => void left.result.current.send('caffè'));
  left.unmount();
  const read = jest.fn(async () => 'state');
  // With a minute between readings, the second read can only come from the command's end.
  renderHook(() => useReading({ read, every: 60_000 }));
  await act(async () => {});
  await act(async () => end());
  expect(read).toHaveBeenCalledTimes(2);

  const next = await open({});
  // Sent through the screen that was left, yet `next` turns busy, as both use the key "wishes".
  // This sending is never ended.
  await act(async () => void left.result.current.send('cornetto'));
  expect([send.mock.calls.length, next.result.current.busy]).toEqual([2, true]);
});

test('that nothing was sent is said also when the phone doesn’t answer right after it, and it is asked again', async () => {
  jest.useFakeTimers();
  const { store } = rulesWith({});
  const restore = jest.fn(store.restore);
  const persist = () => Promise.reject(new Error('No room'));
  const refresh = () => new Promise<Ended>((end) => setTimeout(end, 5_000, {}));
  const full = { ...store, key: 'wishes of a full phone', restore, persist };
  const { result } = await open({ store: full, refresh });
  // Queued after the opening, so that the failure meets the reading that follows the failed
  // `persist`.
  restore.mockRejectedValueOnce(new Error('No answer'));
  act(() => void result.current.send('caffè'));
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(result.current).toMatchObject({
    ready: false,
    message: expect.stringContaining('Nessun invio eseguito'),
  });
  // As long as `pauseAfter(1)`: 2000 × 2^0 = 2000 ms.
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  jest.useRealTimers();
  expect(result.current.ready).toBe(true);
});

test('whoever gives a command while the phone doesn’t tell what it keeps hears that nothing was sent', async () => {
  jest.useFakeTimers();
  const { store } = rulesWith({});
  const restore = jest.fn(store.restore);
  // One failure for the opening, one for the press; later calls answer null again.
  for (const _ of ['opening', 'press']) restore.mockRejectedValueOnce(new Error('No answer'));
  const { result } = await open({ store: { ...store, key: 'wishes of a silent phone', restore } });
  await act(async () => void (await result.current.send('caffè')));
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  jest.useRealTimers();
  expect(result.current).toMatchObject({
    ready: true,
    message: expect.stringContaining('Nessun invio eseguito'),
  });
});

test('that the list is out of date is said until it was read, whoever asked for that', async () => {
  const read = jest.fn(async () => 'list');
  const { store } = rulesWith({});
  const { result } = renderHook(() => {
    const list = useCurrentReading({ read });
    const { read: refresh, invalidate } = list;
    const command = useKeptCommand(
      rulesWith({ store: { ...store, key: 'listed wishes' }, refresh, invalidate }),
    );
    return { list, command };
  });
  await act(async () => {});
  read.mockRejectedValueOnce(new Error('No answer'));
  await act(async () => void (await result.current.command.send('caffè')));
  expect(result.current.command.message).toContain('premi Aggiorna');
  // Read through the list, not the command, and still the command's message changes.
  await act(async () => void (await result.current.list.read()));
  expect(result.current.command.message).toBe('Operazione confermata. Stato aggiornato.');
});
