import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState, Vibration } from 'react-native';
import { shopRequest } from '#/core/requests/shopRequest';
import { PVOrderAlert } from './PVOrderAlert';

const mockRing = {
  rewind: jest.fn<Promise<void>, []>(async () => {}),
  play: jest.fn(),
  pause: jest.fn(),
};
jest.mock('#/platform/sounds', () => ({ createRing: () => mockRing }));
jest.mock('#/core/requests/shopRequest', () => ({ shopRequest: jest.fn() }));

const preferences = {
  soundEnabled: true,
  vibrationEnabled: true,
  quietHoursEnabled: false,
  quietHoursStart: '22:00',
  quietHoursEnd: '08:00',
  mutedTypes: [] as string[],
  timezone: 'Europe/Brussels',
};
const settings = (fields = {}) =>
  jest.mocked(shopRequest).mockResolvedValue({ preferences: { ...preferences, ...fields } });

let appState: (state: string) => void;
let store = 0;

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    appState = listener as typeof appState;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  jest.spyOn(Vibration, 'vibrate').mockImplementation();
  // What an alert remembers outlives it: each test has a store of its own.
  store += 1;
  settings();
});
afterEach(() => jest.useRealTimers());

const received = (...ids: string[]) => ids.map((id) => ({ id, status: 'received' }));
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

function alert(orders: { id: string; status: string }[], props = {}) {
  const about = { actorId: 'a', getToken: async () => 'token', origin: 'https://zefo.test' };
  return <PVOrderAlert {...about} orders={orders} storeId={`store ${store}`} {...props} />;
}

async function open(orders = received('1', '2'), props = {}) {
  render(alert(orders, props));
  await pass(0);
}

async function show(orders: { id: string; status: string }[], props = {}) {
  screen.rerender(alert(orders, props));
  await pass(0);
}

/** How often it rings in the next so many seconds. */
async function rings(seconds: number) {
  mockRing.play.mockClear();
  await pass(seconds * 1000);
  return mockRing.play.mock.calls.length;
}

const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
};

test('rings at once and every four seconds, until no new order waits', async () => {
  await open();
  expect(mockRing.play).toHaveBeenCalledTimes(1);
  expect(await rings(8)).toBe(2);
  await show(received('1'));
  expect(await rings(4)).toBe(1);
  await show([{ id: '1', status: 'accepted' }]);
  expect(await rings(8)).toBe(0);
});

test('what comes while nobody is there rings when somebody is', async () => {
  await open(received('1'), { paused: true });
  expect(await rings(8)).toBe(0);
  act(() => appState('background'));
  await show(received('1'));
  expect(await rings(8)).toBe(0);
  act(() => appState('active'));
  expect(await rings(1)).toBe(1);
});

test('orders seen before stay silent at a desk opened again', async () => {
  await open();
  screen.unmount();
  expect(await rings(8)).toBe(0);
  await open();
  expect(await rings(8)).toBe(0);
  await show(received('1', '2', '3'));
  expect(mockRing.play).toHaveBeenCalledTimes(1);
  expect(await rings(4)).toBe(1);
});

test('the switch holds for the store until it is turned again', async () => {
  await open();
  await press('Disattiva suono ordini');
  expect(await rings(8)).toBe(0);
  screen.unmount();
  await open(received('3'));
  expect(await rings(8)).toBe(0);
  await press('Attiva suono ordini');
  expect(await rings(8)).toBe(0);
  await show(received('3', '4'));
  expect(await rings(4)).toBe(1);
});

test('orders that came in quiet hours don’t ring afterwards', async () => {
  jest.setSystemTime(new Date('2026-01-15T06:59:50Z'));
  settings({ quietHoursEnabled: true });
  await open();
  expect(screen.getByText('Orario silenzioso')).toBeTruthy();
  expect(await rings(20)).toBe(0);
  await show(received('1', '2'));
  expect(screen.queryByText('Orario silenzioso')).toBeNull();
  expect(await rings(8)).toBe(0);
});

test('a sound that fails shakes the phone once, and is tried again when asked', async () => {
  mockRing.rewind.mockRejectedValueOnce(new Error('no sound'));
  await open();
  expect(await rings(8)).toBe(0);
  expect(Vibration.vibrate).toHaveBeenCalledTimes(1);
  await press('Riprova suono ordini');
  expect(mockRing.play).toHaveBeenCalledTimes(1);
  expect(screen.queryByText(/^Suono non disponibile/)).toBeNull();
});

test('without the store’s settings nothing rings, and they are read again when asked', async () => {
  settings({ quietHoursEnd: '24:00' });
  await open();
  expect(await rings(8)).toBe(0);
  settings();
  await press('Riprova suono ordini');
  expect(mockRing.play).toHaveBeenCalledTimes(1);
});

test('settings whose answer got lost are read again by themselves', async () => {
  jest.mocked(shopRequest).mockRejectedValueOnce(new TypeError('Network request failed'));
  await open();
  expect(await rings(8)).toBe(0);
  expect(await rings(16)).toBeGreaterThan(0);
  expect(screen.queryByText(/^Suono non disponibile/)).toBeNull();
});
