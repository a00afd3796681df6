/*
 * Exercises the background reports of a driver's position without a phone: the system's task, the
 * permission questions, the token and the sending are mocked, while the target is looked up in a
 * test keystore. The callback that locationTask registers when it is loaded is captured once and
 * then called by hand, as the system would do with new positions. Several tests start a target,
 * change one circumstance, and compare whether the task still runs with whether the target is
 * still stored, since the two must end together.
 */
import { CashRequestError } from '#/core/requests/commands';
import { askForLocation } from '#/platform/location';
import { askForBackgroundLocation, startPositionTask, stopPositionTask } from '#/platform/locationUpdates';
import { keystore } from '#dev/testing/keystore';
import { reportPosition } from './driverPositions';
import { readDriverContext } from './lifecycle/driverClient';
import type { DriverContext } from './lifecycle/driverRecords';
import {
  checkDriverReports,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocation,
  stopDriverReportsOf,
} from './locationTask';

jest.mock('#/platform/backgroundTask', () => ({ defineBackgroundTask: jest.fn() }));
jest.mock('#/platform/identity', () => ({
  // Gives a token only while the asked subject is the one signed in. Jest lifts these factories
  // above the imports and lets them use outer variables only if their names begin with "mock"; the
  // value is read at the call, after it has been set.
  tokenWithoutScreen: async (_domain: string, _client: string, subject: string) =>
    subject === mockSignedIn ? `${subject}’s` : null,
}));
jest.mock('#/platform/location', () => ({ askForLocation: jest.fn(async () => ({ granted: true })) }));
jest.mock('#/platform/locationUpdates', () => ({
  askForBackgroundLocation: jest.fn(async () => true),
  startPositionTask: jest.fn(async () => {}),
  stopPositionTask: jest.fn(async () => {}),
}));
jest.mock('./lifecycle/driverClient');
jest.mock('./driverPositions', () => ({ reportPosition: jest.fn(async () => ({})) }));

let mockSignedIn = 'karim@id';
/**
 * Taken while the module loads: locationTask registers its task once, on import, and clearAllMocks
 * in beforeEach would have wiped the recorded call. The skipped first argument is the task's name.
 */
const [, task] = jest.requireMock('#/platform/backgroundTask').defineBackgroundTask.mock.calls[0];
/**
 * Must equal targetPlace in locationTask, which isn't exported.
 */
const place = 'zefo.driver.location.target';
const target = {
  origin: 'https://zefo.test',
  clientId: 'app',
  subject: 'karim@id',
  actorId: 'karim',
  merchantId: 'vesuvio',
};
/**
 * Longitude and accuracy are fixed, so the latitude alone tells one position from another.
 */
const at = (latitude: number) => ({ coords: { latitude, longitude: 5.57, accuracy: 8 } });

/** Tells which of the system's tasks runs in the end: the last start or stop decides. */
const isRunning = () => {
  // Jest numbers calls across all mocks, so the two orders can be compared. A start first stops
  // the old task: stop 3 and start 4 mean running. With no calls at all, 0 > 0 is false.
  const [started = 0] = jest.mocked(startPositionTask).mock.invocationCallOrder.slice(-1);
  const [stopped = 0] = jest.mocked(stopPositionTask).mock.invocationCallOrder.slice(-1);
  return started > stopped;
};

/** How the signed-in person drives for the target's store. */
const standing = (changes: object = {}, actorId = 'karim') => {
  const driver = { merchantId: 'vesuvio', status: 'approved', roleEnabled: true, declaredOnline: true };
  // The cast is needed because the registration holds just the fields that matter here, not a
  // whole DriverView.
  return { enabled: true, actorId, registrations: [{ ...driver, ...changes }] } as unknown as DriverContext;
};

beforeEach(() => {
  // Forgets recorded calls but keeps the factories' implementations, so isRunning judges by the
  // current test alone.
  jest.clearAllMocks();
  mockSignedIn = 'karim@id';
});

// The second start overwrites the stored target, hence 'cattedrale'; the task takes the last of
// the three positions, hence 50.3.
test('of all positions delivered together the last is reported, for the store of the last start', async () => {
  await startDriverBackgroundLocation(target);
  await startDriverBackgroundLocation({ ...target, merchantId: 'cattedrale' });
  await task({ locations: [at(50.1), at(50.2), at(50.3)] });
  const scope = expect.objectContaining({ origin: target.origin, actorId: 'karim' });
  expect(jest.mocked(reportPosition).mock.calls).toEqual([[scope, 'cattedrale', 50.3, 5.57, 8]]);
});

// In turn: text that isn't JSON, a target whose merchantId is no text, and a valid target with no
// position to report.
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

test('the next person’s token and position never go out for the driver who has signed out', async () => {
  await startDriverBackgroundLocation(target);
  // tokenWithoutScreen now answers null for karim, which makes the task stop itself and delete his
  // target.
  mockSignedIn = 'giulia@id';
  await task({ locations: [at(50)] });
  expect(reportPosition).not.toHaveBeenCalled();
  expect([isRunning(), keystore.has(place)]).toEqual([false, false]);
});

// A context with enabled false is no evidence against the driver: the check returns before it
// looks at the registrations, so even an empty list ends nothing.
test.each([
  ['removed by the store', standing({ status: 'removed' }), false],
  ['taken offline elsewhere', standing({ declaredOnline: false }), false],
  ['online still', standing(), true],
  ['unknown, since the service rests', { ...standing(), enabled: false, registrations: [] }, true],
  ['not the one who is signed in', standing({}, 'giulia'), false],
])('a driver who is %s is found out without their screen, and shared on: %s', async (_, context, goesOn) => {
  await startDriverBackgroundLocation(target);
  await checkDriverReports(target.origin, Promise.resolve(context));
  expect([isRunning(), keystore.has(place)]).toEqual([goesOn, goesOn]);

  // Nor does it take anybody to open the app.
  await startDriverBackgroundLocation(target);
  // The second way to the same verdict: a refused report makes the task read the context itself
  // and run the same check. The start before it is needed because the first half may have ended
  // the reports.
  jest.mocked(reportPosition).mockRejectedValueOnce(new CashRequestError('FORBIDDEN'));
  jest.mocked(readDriverContext).mockResolvedValueOnce(context);
  await task({ locations: [at(50)] });
  expect([isRunning(), keystore.has(place)]).toEqual([goesOn, goesOn]);
});

test('what was read before the driver went online again ends nothing', async () => {
  let tell = (_context: DriverContext) => {};
  const reading = new Promise<DriverContext>((resolve) => {
    tell = resolve;
  });
  // The check notes the count of wishes before it waits for the reading. The start that follows
  // raises the count, so the late "offline" answer no longer applies; with the two calls swapped
  // the reports would end.
  const checked = checkDriverReports(target.origin, reading);
  await startDriverBackgroundLocation(target);
  tell(standing({ declaredOnline: false }));
  await checked;
  expect(isRunning()).toBe(true);
});

test('a refused permission leaves what runs as it is', async () => {
  await startDriverBackgroundLocation(target);
  // A refusal returns before the stored target or the running task is touched, so 'vesuvio' stays
  // in place although 'cattedrale' was asked for.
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
  // Holds the start at the permission question while the stop overtakes it. Once allowed, the
  // start finds a newer wish and gives 'unavailable' without storing anything.
  jest.mocked(askForBackgroundLocation).mockReturnValueOnce(asked);
  const start = startDriverBackgroundLocation(target);
  await stopDriverBackgroundLocation();
  allow(true);
  expect([await start, isRunning(), keystore.has(place)]).toEqual(['unavailable', false, false]);

  // The reverse order, with the stop left unawaited on purpose: it takes its turn first, and the
  // later start prevails.
  void stopDriverBackgroundLocation();
  expect(await startDriverBackgroundLocation(target)).toBe('started');
  expect([isRunning(), keystore.has(place)]).toEqual([true, true]);
});

test('the reports end for the driver who is known to be offline, and for no other', async () => {
  await startDriverBackgroundLocation(target);
  const { clientId, ...driver } = target;
  // Same person but another store: the stored merchantId differs, so nothing may end. The second
  // call matches and ends both task and target.
  await stopDriverReportsOf({ ...driver, merchantId: 'cattedrale' });
  expect(keystore.has(place)).toBe(true);
  await stopDriverReportsOf(driver);
  expect([isRunning(), keystore.has(place)]).toEqual([false, false]);
});
