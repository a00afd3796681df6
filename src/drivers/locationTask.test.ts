import { askForLocation } from '#/platform/location';
import { askForBackgroundLocation, startPositionTask, stopPositionTask } from '#/platform/locationUpdates';
import { keystore } from '#dev/testing/keystore';
import { reportPosition } from './driverPositions';
import {
  startDriverBackgroundLocation,
  stopDriverBackgroundLocation,
  stopDriverReportsOf,
} from './locationTask';

jest.mock('#/platform/backgroundTask', () => ({ defineBackgroundTask: jest.fn() }));
jest.mock('#/platform/identity', () => ({ tokenWithoutScreen: async () => 'token' }));
jest.mock('#/platform/location', () => ({ askForLocation: jest.fn(async () => ({ granted: true })) }));
jest.mock('#/platform/locationUpdates', () => ({
  askForBackgroundLocation: jest.fn(async () => true),
  startPositionTask: jest.fn(async () => {}),
  stopPositionTask: jest.fn(async () => {}),
}));
jest.mock('./driverPositions', () => ({ reportPosition: jest.fn(async () => ({})) }));

const [, task] = jest.requireMock('#/platform/backgroundTask').defineBackgroundTask.mock.calls[0];
const place = 'zefo.driver.location.target';
const target = { origin: 'https://zefo.test', clientId: 'app', actorId: 'karim', merchantId: 'vesuvio' };
const at = (latitude: number) => ({ coords: { latitude, longitude: 5.57, accuracy: 8 } });

/** Tells which of the system's tasks runs in the end: the last start or stop decides. */
const isRunning = () => {
  const [started = 0] = jest.mocked(startPositionTask).mock.invocationCallOrder.slice(-1);
  const [stopped = 0] = jest.mocked(stopPositionTask).mock.invocationCallOrder.slice(-1);
  return started > stopped;
};

beforeEach(() => jest.clearAllMocks());

test('of all positions delivered together the last is reported, for the store of the last start', async () => {
  await startDriverBackgroundLocation(target);
  await startDriverBackgroundLocation({ ...target, merchantId: 'cattedrale' });
  await task({ locations: [at(50.1), at(50.2), at(50.3)] });
  const scope = expect.objectContaining({ origin: target.origin, actorId: 'karim' });
  expect(jest.mocked(reportPosition).mock.calls).toEqual([[scope, 'cattedrale', 50.3, 5.57, 8]]);
});

test.each([
  ['{', [at(50)]],
  [JSON.stringify({ ...target, merchantId: 7 }), [at(50)]],
  [JSON.stringify(target), []],
])(
  'with the target %s and the positions %j nothing is reported, and nothing fails',
  async (stored, locations) => {
    keystore.set(place, stored);
    await task({ locations });
    expect(reportPosition).not.toHaveBeenCalled();
  },
);

test('a refused permission leaves what runs as it is', async () => {
  await startDriverBackgroundLocation(target);
  jest.mocked(askForBackgroundLocation).mockResolvedValueOnce(false);
  const other = { ...target, merchantId: 'cattedrale' };
  expect(await startDriverBackgroundLocation(other)).toBe('background-denied');
  jest.mocked(askForLocation).mockResolvedValueOnce({ granted: false, canAskAgain: false });
  expect(await startDriverBackgroundLocation(other)).toBe('foreground-denied');
  expect([isRunning(), keystore.get(place)]).toEqual([true, JSON.stringify(target)]);
});

test('whatever was wished last holds, however long the questions to the driver take', async () => {
  let allow = (_granted: boolean) => {};
  const asked = new Promise<boolean>((resolve) => {
    allow = resolve;
  });
  jest.mocked(askForBackgroundLocation).mockReturnValueOnce(asked);
  const start = startDriverBackgroundLocation(target);
  await stopDriverBackgroundLocation();
  allow(true);
  expect([await start, isRunning(), keystore.has(place)]).toEqual(['unavailable', false, false]);

  void stopDriverBackgroundLocation();
  expect(await startDriverBackgroundLocation(target)).toBe('started');
  expect([isRunning(), keystore.has(place)]).toEqual([true, true]);
});

test('the reports end for the driver who is known to be offline, and for no other', async () => {
  await startDriverBackgroundLocation(target);
  const { clientId, ...driver } = target;
  await stopDriverReportsOf({ ...driver, merchantId: 'cattedrale' });
  expect(keystore.has(place)).toBe(true);
  await stopDriverReportsOf(driver);
  expect([isRunning(), keystore.has(place)]).toEqual([false, false]);
});
