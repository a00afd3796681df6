import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { changeEvent } from './changeEvent';
import { type ReadingOptions, useReading } from './useReading';

type Reply = { store: string; orders: { id: number }[] };

/** A service that answers when the test says so. */
function service() {
  const asked: { signal: AbortSignal; answer(reply: Reply): void; refuse(failure: Error): void }[] = [];
  const read = (signal: AbortSignal) =>
    new Promise<Reply>((answer, refuse) => {
      asked.push({ signal, answer, refuse });
    });
  return { asked, read, last: () => asked.at(-1) };
}

const board = (store: string, ...ids: number[]): Reply => ({ store, orders: ids.map((id) => ({ id })) });
const offline = new Error('no network');
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

let appChanges: (state: AppStateStatus) => void;

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  const listeners = new Set<(state: AppStateStatus) => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) } as never;
  });
  appChanges = (state) => {
    AppState.currentState = state;
    for (const listener of listeners) listener(state);
  };
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

function use(options: Omit<ReadingOptions<Reply>, 'read'>) {
  const { asked, read, last } = service();
  let draws = 0;
  const hook = renderHook(
    (changed: Partial<ReadingOptions<Reply>>) => {
      draws += 1;
      return useReading({ read, ...options, ...changed });
    },
    { initialProps: {} },
  );
  return {
    ...hook,
    asked,
    shown: () => hook.result.current,
    draws: () => draws,
    answer: (reply: Reply) => act(async () => last()?.answer(reply)),
    refuse: () => act(async () => last()?.refuse(offline)),
  };
}

test('another store is read anew: nothing of the old one shows, nor its late reply', async () => {
  const { asked, shown, answer, rerender } = use({ about: ['vesuvio'] });
  await answer(board('vesuvio', 1));
  act(() => void shown().read());
  rerender({ about: ['centrale'] });
  expect(shown()).toMatchObject({ loading: true });
  expect(shown().value).toBeUndefined();
  expect(asked[1]?.signal.aborted).toBe(true);
  await act(async () => asked[1]?.answer(board('vesuvio', 2)));
  expect(shown().value).toBeUndefined();
  await answer(board('centrale'));
  expect(shown()).toMatchObject({ value: { store: 'centrale' }, loading: false });
  rerender({ about: ['centrale'] });
  expect(asked).toHaveLength(3);
});

test('what was read elsewhere shows until it is asked for again, or about another store', async () => {
  const { asked, shown, answer, rerender } = use({ about: ['vesuvio'], initial: board('vesuvio', 1) });
  expect(shown()).toMatchObject({ value: board('vesuvio', 1), loading: false });
  expect(asked).toHaveLength(0);
  act(() => void shown().read());
  await answer(board('vesuvio', 2));
  expect(shown().value).toEqual(board('vesuvio', 2));
  rerender({ about: ['centrale'] });
  expect(shown()).toMatchObject({ value: undefined, loading: true });
});

test('another filter reads again, while what was shown stays', async () => {
  const { asked, shown, answer, rerender } = use({ about: ['vesuvio'], again: ['today'] });
  await answer(board('vesuvio', 1));
  rerender({ again: ['today'] });
  expect(asked).toHaveLength(1);
  rerender({ again: ['week'] });
  expect(asked).toHaveLength(2);
  expect(shown()).toMatchObject({ value: board('vesuvio', 1), loading: true });
  await answer(board('vesuvio', 1, 2));
  expect(shown()).toMatchObject({ value: board('vesuvio', 1, 2), loading: false });
});

test('a poll that brings nothing new draws nothing; what is new keeps the parts that are not', async () => {
  const { shown, answer, draws } = use({ every: 30_000 });
  await answer(board('vesuvio', 1));
  const { value, readAt } = shown();
  const drawn = draws();
  await pass(30_000);
  await answer(board('vesuvio', 1));
  expect(draws()).toBe(drawn);
  await pass(30_000);
  await answer(board('vesuvio', 1, 2));
  expect(shown().value?.orders[0]).toBe(value?.orders[0]);
  expect(shown().readAt).toBe(readAt + 60_000);
});

test('polls wait for a slow reply, rest in the background, and catch up on return', async () => {
  const { asked, answer, unmount } = use({ every: 4000 });
  await pass(9000);
  expect(asked).toHaveLength(1);
  await answer(board('vesuvio'));
  await pass(0);
  expect(asked).toHaveLength(2);
  await answer(board('vesuvio'));

  act(() => appChanges('background'));
  await pass(3000);
  act(() => appChanges('active'));
  expect(asked).toHaveLength(2);
  await pass(1000);
  expect(asked).toHaveLength(3);
  await answer(board('vesuvio'));
  act(() => appChanges('background'));
  await pass(60_000);
  expect(asked).toHaveLength(3);
  act(() => appChanges('active'));
  expect(asked).toHaveLength(4);
  unmount();
  await pass(60_000);
  expect(asked).toHaveLength(4);
});

test.each(['during a reading', 'in the background'])(
  'polls go on once the clock is put back %s',
  async (when) => {
    const { asked, answer } = use({ every: 4000 });
    if (when === 'in the background') {
      await answer(board('vesuvio'));
      act(() => appChanges('background'));
    }
    jest.setSystemTime(Date.now() - 11 * 3_600_000);
    if (when === 'in the background') act(() => appChanges('active'));
    else await answer(board('vesuvio'));
    await pass(4000);
    expect(asked).toHaveLength(2);
  },
);

test('while not enabled it reads nothing, and afterwards what it missed', async () => {
  const changed = changeEvent();
  const { asked, shown, answer, rerender } = use({ on: changed.on, enabled: false });
  expect(shown().loading).toBe(false);
  expect(asked).toHaveLength(0);
  rerender({ enabled: true });
  expect(shown().loading).toBe(true);
  await answer(board('vesuvio'));
  rerender({ enabled: false });
  rerender({ enabled: true });
  expect(asked).toHaveLength(1);
  rerender({ enabled: false });
  changed.emit();
  expect(asked).toHaveLength(1);
  rerender({ enabled: true });
  expect(asked).toHaveLength(2);
  expect(shown()).toMatchObject({ value: { store: 'vesuvio' }, loading: false });
});

test('an event during a visible reading begins it again, still visibly', async () => {
  const changed = changeEvent();
  const { asked, shown, answer } = use({ on: [changed.on] });
  act(() => changed.emit());
  expect(asked[0]?.signal.aborted).toBe(true);
  expect(shown().loading).toBe(true);
  await answer(board('vesuvio'));
  expect(shown().loading).toBe(false);
});

test('whoever waits for a reading that another one overtakes waits for that one', async () => {
  const changed = changeEvent();
  const { asked, shown, answer } = use({ on: changed.on });
  await answer(board('vesuvio'));
  const ended = jest.fn();
  act(() => void shown().read().then(ended));
  act(() => changed.emit());
  await act(async () => asked[1]?.answer(board('vesuvio')));
  expect(ended).not.toHaveBeenCalled();
  await answer(board('vesuvio', 1));
  expect(ended).toHaveBeenCalled();
});

test.each([
  // What shows after: a visible failure, a silent success, a silent failure.
  { options: {}, shows: ['old offline', 'new', 'new'] },
  { options: { afterFailure: 'drop' }, shows: ['offline', 'new', 'new'] },
  { options: { whenSilent: 'leave' }, shows: ['old offline', 'new offline', 'new offline'] },
  { options: { whenSilent: 'tell' }, shows: ['old offline', 'new', 'new offline'] },
  { options: { whenSilent: 'tell', afterFailure: 'drop' }, shows: ['offline', 'new', 'offline'] },
] as const)('failures with $options', async ({ options, shows }) => {
  const { shown, answer, refuse } = use(options);
  const text = () => [shown().value?.store, shown().failure && 'offline'].filter(Boolean).join(' ');
  await answer(board('old'));
  act(() => void shown().read());
  await refuse();
  const seen = [text()];
  act(() => void shown().refresh());
  await answer(board('new'));
  seen.push(text());
  act(() => void shown().refresh());
  await refuse();
  expect([...seen, text()]).toEqual(shows);
  act(() => void shown().read());
  expect(shown()).toMatchObject({ failure: undefined, loading: true });
});

test('the rows of one search go when the next one fails, not when the same does', async () => {
  const { shown, answer, refuse, rerender } = use({ again: ['pizza'], afterFailure: 'dropOther' });
  await answer(board('vesuvio'));
  act(() => void shown().read());
  await refuse();
  expect(shown()).toMatchObject({ value: board('vesuvio'), failure: offline });
  rerender({ again: ['sushi'] });
  await refuse();
  expect(shown()).toMatchObject({ value: undefined, failure: offline });
});

test('what a command has changed is not undone by a reading that began before it', async () => {
  const { asked, shown, answer } = use({});
  await answer(board('vesuvio', 1, 2));
  act(() => void shown().refresh());
  act(() => shown().change((now) => ({ ...now, orders: now.orders.slice(1) })));
  await act(async () => asked[1]?.answer(board('vesuvio', 1, 2)));
  expect(shown().value).toEqual(board('vesuvio', 2));
  await answer(board('vesuvio', 2, 3));
  expect(shown().value).toEqual(board('vesuvio', 2, 3));
});
