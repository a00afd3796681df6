/*
 * Runs the polling hook on a real panel with fake timers, and counts how often it asks for a
 * refresh. The loads are mocks that finish at once, so only the timing is under test. App state
 * changes are played by hand through the listener that the hook registers. Each case moves the
 * clock to just before or onto the moment when a read is due.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { createPanel, type Host } from '../panel/panel';
import { emitOrdersChanged } from '../service/orderChanges';
import type { Shop } from '../shop';
import type { Loads } from './orderLoads';
import { useOrderPolling } from './useOrderPolling';

/**
 * The listener of the latest effect run; calling it stands for the system's event.
 */
let appState: (state: string) => void;

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    appState = listener as typeof appState;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

function poll() {
  const panel = createPanel({ origin: 'https://zefo.test', identity: 'abc' } as Host);
  const loads = { refresh: jest.fn(async () => {}), cancelQuiet: jest.fn() };
  // Set before the hook renders, so that polling starts with the five-minute interval.
  panel.change({ areOrdersKnown: true, page: 'orders' });
  renderHook(() => useOrderPolling({ panel, loads: loads as unknown as Loads } as Shop));
  // The async variant also lets promises settle, without which the next timer would not be armed
  // after a refresh.
  const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
  return { panel, pass, ...loads };
}

test('reads resting orders every five minutes, and live ones every minute', async () => {
  const { panel, pass, refresh } = poll();
  await pass(299);
  expect(refresh).not.toHaveBeenCalled();
  await pass(1);
  expect(refresh).toHaveBeenCalledTimes(1);
  // A live order changes the interval, which restarts the effect: the minute counts from here.
  act(() => panel.change({ orders: [{ id: 'o1', status: 'ready' }] as never }));
  await pass(60);
  expect(refresh).toHaveBeenCalledTimes(2);
});

test('asks again within seconds for orders that could not be read', async () => {
  const { panel, pass, refresh } = poll();
  act(() => panel.change({ areOrdersKnown: false }));
  await pass(10);
  expect(refresh).toHaveBeenCalledTimes(1);
  // The ten-second rhythm ends here, and a full five minutes begin anew.
  act(() => panel.change({ areOrdersKnown: true }));
  await pass(299);
  expect(refresh).toHaveBeenCalledTimes(1);
});

test('a busy round is left out, but a push at that moment is made up for', async () => {
  const { panel, pass, refresh } = poll();
  act(() => panel.change({ working: true }));
  act(emitOrdersChanged);
  expect(refresh).not.toHaveBeenCalled();
  act(() => panel.change({ working: false }));
  // The skipped push left a retry after two seconds, which now finds the panel free.
  await pass(2);
  expect(refresh).toHaveBeenCalledTimes(1);
  await pass(299);
  expect(refresh).toHaveBeenCalledTimes(1);
});

test('rests in the background, and reads at once when the app is back', async () => {
  const { pass, refresh, cancelQuiet } = poll();
  act(() => appState('background'));
  expect(cancelQuiet).toHaveBeenCalled();
  act(emitOrdersChanged);
  // Three resting intervals pass, and neither they nor the push lead to a read.
  await pass(900);
  expect(refresh).not.toHaveBeenCalled();
  act(() => appState('active'));
  expect(refresh).toHaveBeenCalledTimes(1);
});
