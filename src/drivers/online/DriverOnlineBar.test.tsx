/*
 * Opens the bar against a simulated circuit and checks two things side by side: what the screen
 * says, and which commands reached the store in which order. The location calls are mocked, so a
 * test moves the driver by hand through the listener that the watch was given. Tests play the
 * store's side by changing the circuit's driver record directly or by making a chosen action fail.
 * The mocks are set before each test with the permissions granted, and single tests then take some
 * of that away.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { settings } from '#/core/settings';
import { askForLocation, type Position } from '#/platform/location';
import { startPositionTask, stopPositionTask, watchPosition } from '#/platform/locationUpdates';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { circuitOrigin } from '#dev/circuit/machine/wire';
import type { Driver } from '#dev/circuit/town/drivers';
import { driversOf } from '#dev/circuit/town/drivers';
import { pizzeria, restaurant } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { open, press, settled } from '#dev/testing/screen';
import { DriverOnlineBar } from './DriverOnlineBar';
import { DISCLOSURE_KEY } from './goingOnline';

jest.mock('#/platform/identity');
jest.mock('#/platform/location', () => ({ askForLocation: jest.fn() }));
jest.mock('#/platform/locationUpdates');

/**
 * Filled only when the code under test calls watchPosition, so a test has to let the driver go
 * online before it moves them.
 */
let move: (position: Position) => void;

beforeEach(() => {
  settings.clientId = 'app';
  jest.mocked(askForLocation).mockResolvedValue({ granted: true, canAskAgain: true });
  const phone = jest.requireMock('#/platform/locationUpdates');
  phone.askForBackgroundLocation.mockResolvedValue(true);
  phone.isLocationOn.mockResolvedValue(true);
  // mockReset also forgets recorded calls, so the check that the task was stopped can't pass on a
  // call from an earlier test. It drops a rejection that a test has set as well.
  phone.stopPositionTask.mockReset().mockResolvedValue(undefined);
  phone.startPositionTask.mockReset().mockResolvedValue(undefined);
  jest.mocked(watchPosition).mockImplementation(async (_pace, listener) => {
    move = listener;
    return () => {};
  });
});

/**
 * A test can pass its own circuit, either to prepare it before the bar opens or to open the bar a
 * second time on the same state.
 */
function show(merchantId = pizzeria.id, circuit = createCircuit()) {
  const none = () => {};
  const opened = open(
    (account) => (
      <DriverOnlineBar
        {...account}
        merchantId={merchantId}
        merchantName="Il locale"
        onAvailability={none}
        onChat={none}
      />
    ),
    'Karim Benali',
    circuit,
  );
  // This is the circuit's own record, not a copy for the test: changing it changes what the store
  // answers next. The cast hides an undefined, so the merchant must be one that the person is
  // registered with.
  const driver = driversOf(circuit).find(
    (one) => one.userId === opened.account.actorId && one.merchantId === merchantId,
  ) as Driver;
  return { circuit, driver };
}

/**
 * Keeps the order of the requests and drops all actions but these four, so that readings don't
 * disturb an expectation. A request without a body counts as an empty action. Attempts that were
 * made to fail are counted too.
 */
const commands = (circuit: ReturnType<typeof createCircuit>) =>
  circuit.requests
    .map(({ text }) => (text ? JSON.parse(text).action : ''))
    .filter((action) => ['preferences', 'setOnline', 'report', 'clear'].includes(action));

test('nothing goes out before the disclosure was accepted; then the driver is online and seen', async () => {
  const { circuit, driver } = show(restaurant.id);
  await press('Offline');
  // Declining must leave no trace: no command goes out, and the system isn't even asked for the
  // location.
  await press('Non ora');
  expect(commands(circuit)).toEqual([]);
  expect(askForLocation).not.toHaveBeenCalled();

  await press('Offline');
  await press('Accetto');
  await screen.findByText('GPS attivo');
  expect(keystore.get(DISCLOSURE_KEY)).toBe('yes');
  move({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  // This second move follows at once and must not cause a second report, so below there is one
  // 'report' and the store still holds latitude 50.64.
  move({ latitude: 50.65, longitude: 5.57, accuracy: 9 });
  await settled();
  expect(commands(circuit)).toEqual(['preferences', 'setOnline', 'report']);
  expect(driver.position).toMatchObject({ latitude: 50.64 });

  // Going offline has to undo three things at once: the declared standing, the position that the
  // store holds and the text on the screen. The background task must be stopped as well.
  await press('Online e disponibile');
  await screen.findByText('Offline');
  expect([driver.declaredOnline, driver.position, screen.queryByText('GPS attivo')]).toEqual([
    false,
    null,
    null,
  ]);
  expect(stopPositionTask).toHaveBeenCalled();
});

test('who went online with another phone accepts the disclosure on this one before it shares anything', async () => {
  keystore.delete(DISCLOSURE_KEY);
  const circuit = createCircuit();
  const { userId } = circuit.person('Karim Benali');
  // The store already calls the driver online before the bar opens, while this phone's keystore
  // holds no accepted disclosure.
  for (const driver of driversOf(circuit)) driver.declaredOnline = driver.userId === userId;
  show(pizzeria.id, circuit);
  await screen.findByText('Posizione del driver');
  expect(screen.queryByText('GPS attivo')).toBeNull();
  await press('Accetto');
  await screen.findByText('GPS attivo');
  // Accepting only starts the sharing on this phone. The driver was online already, so neither
  // 'preferences' nor 'setOnline' may be sent again.
  expect(commands(circuit)).toEqual([]);
});

test.each(['DRIVER_REVISION_CONFLICT', 'IDEMPOTENCY_CONFLICT'])(
  'going online that got no answer goes on from where the driver stands, after %s',
  async (code) => {
    keystore.set(DISCLOSURE_KEY, 'yes');
    const { circuit, driver } = show();
    // The first sending gets no answer, so the bar can't know its outcome and keeps the command
    // for resuming.
    circuit.fail({ action: 'setOnline', kind: 'unreachable' });
    await press('Offline');
    await screen.findByText(/^Invio conservato: disponibilità\. Esito non confermato/);
    // The record moves on by one revision meanwhile, so the kept command rests on a standing that
    // is out of date.
    driver.revision += 1;
    // The resumed command is refused with a 409. The driver must still end up online from that
    // single press, without starting over.
    circuit.fail({ action: 'setOnline', kind: 'refused', status: 409, code });
    await press('Riprendi invio');
    await screen.findByText('Online e disponibile');
    expect(driver.declaredOnline).toBe(true);
  },
);

test('who leaves the screen on the way online is online all the same, and can go offline again', async () => {
  keystore.set(DISCLOSURE_KEY, 'yes');
  const { circuit, driver } = show(restaurant.id);
  // The delay of 50 ms holds the first of the two commands open while the screen goes away, so
  // 'setOnline' has to be sent after the unmounting.
  circuit.fail({ action: 'preferences', kind: 'late', milliseconds: 50 });
  await press('Offline');
  screen.unmount();
  await waitFor(() => expect(driver.declaredOnline).toBe(true));
  await settled();

  show(restaurant.id, circuit);
  await press('Online e disponibile');
  await screen.findByText('Offline');
  // The first two commands come from going online, the last two from going offline on the second
  // screen: 'setOnline' again, then 'clear' for the position.
  expect(commands(circuit)).toEqual(['preferences', 'setOnline', 'setOnline', 'clear']);
});

test('without the permission for a closed app the position is shared from the screen, and no more is said', async () => {
  // The rejected background task must not end the sharing. It falls back to the open app, and the
  // bar says so.
  jest.mocked(startPositionTask).mockRejectedValue(new Error('LOCATION_OFF'));
  keystore.set(DISCLOSURE_KEY, 'yes');
  const { circuit } = show();
  await press('Offline');
  const onlyHere = /^Posizione condivisa solo con l’app aperta/;
  await screen.findByText(onlyHere);
  const now = jest.spyOn(Date, 'now');
  const start = circuit.now();
  circuit.fail({ action: 'report', kind: 'unreachable' });
  move({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  await screen.findByText('Posizione non inviata: riprovo automaticamente.');
  // A minute after the start the next report is due, and its success must bring back the earlier
  // text in place of the error.
  now.mockReturnValue(start + 60_000);
  move({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  expect(await screen.findByText(onlyHere)).toBeOnTheScreen();
  // Somebody puts the phone's clock back.
  now.mockReturnValue(start - 3_600_000);
  // The clock now stands an hour before the start, so the time since the last report is negative.
  // A plain check for enough elapsed time would hold reports back for more than an hour; the third
  // report below shows that this one went out.
  move({ latitude: 50.65, longitude: 5.57, accuracy: 9 });
  await settled();
  expect(commands(circuit).filter((action) => action === 'report')).toHaveLength(3);
  now.mockRestore();
});

test('who was removed meanwhile is no longer called online once the store refuses their position', async () => {
  keystore.set(DISCLOSURE_KEY, 'yes');
  const { driver } = show();
  await press('Offline');
  await screen.findByText('Online e disponibile');
  // Only the store knows of the removal at this point. The bar learns of it when the next report
  // is refused.
  driver.status = 'removed';
  move({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  await screen.findByText('Disponibilità e candidatura');
});

test('back in the app a driver is shared as the phone’s settings allow by then, and no more once removed', async () => {
  const phone = jest.requireMock('#/platform/locationUpdates');
  phone.askForBackgroundLocation.mockReset().mockResolvedValue(false);
  phone.locationReach.mockResolvedValue(1);
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  // Replays a return to the foreground by calling the listeners registered since the spy was
  // cleared. act lets the state changes they cause settle before the test goes on.
  const comeBack = () =>
    act(async () => {
      for (const [, listener] of listen.mock.calls) (listener as (state: AppStateStatus) => void)('active');
    });
  keystore.set(DISCLOSURE_KEY, 'yes');
  const { driver } = show();
  await press('Offline');
  await screen.findByText(/^Posizione condivisa solo con l’app aperta/);
  await comeBack();
  // The reach is still 1, as before, so coming back must not ask the driver a second time.
  expect(phone.askForBackgroundLocation).toHaveBeenCalledTimes(1);

  // Now the reach rises from 1 to 2, as after a change in the phone's settings, and coming back
  // alone must switch to full sharing.
  phone.askForBackgroundLocation.mockResolvedValue(true);
  phone.locationReach.mockResolvedValue(2);
  await comeBack();
  expect(await screen.findByText('GPS attivo')).toBeOnTheScreen();

  driver.status = 'removed';
  await comeBack();
  await screen.findByText('Disponibilità e candidatura');
  expect(screen.queryByText('GPS attivo')).toBeNull();
});

test.each([
  ['is read to be offline', false],
  ['can’t be read', true],
])('what an earlier screen left running for a driver who %s goes on: %s', async (_standing, goesOn) => {
  const circuit = createCircuit();
  const place = 'zefo.driver.location.target';
  const { userId: actorId } = circuit.person('Karim Benali');
  const target = { origin: circuitOrigin, clientId: 'app', actorId, merchantId: pizzeria.id };
  // Puts a sharing target in place as an earlier screen would have left it, before the bar is
  // opened.
  keystore.set(place, JSON.stringify(target));
  if (goesOn) circuit.fail({ action: 'status', kind: 'refused', status: 503, code: 'SERVICE_UNAVAILABLE' });
  show(pizzeria.id, circuit);
  await screen.findByText(goesOn ? 'Disponibilità e candidatura' : 'Offline');
  await settled();
  // A failed reading proves nothing about the driver, so the target stays. Only a reading that
  // says offline may remove it.
  expect(keystore.has(place)).toBe(goesOn);
});
