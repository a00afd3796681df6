/*
 * Checks the permissions welcome with simulated phone answers: first the screen that asks for
 * notifications and location, then the hook that decides whether it appears, and last the storage
 * key for having asked. The simulated answers are shared state, which a test changes midway to
 * play a person who grants something.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import * as location from '#/platform/location';
import * as notifications from '#/platform/notifications';
import { openPhoneSettings } from '#/platform/phoneSettings';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { PermissionsWelcome } from './PermissionsWelcome';
import { permissionsAskedKey } from './permissions';
import { usePermissionsWelcome } from './usePermissionsWelcome';

jest.mock('#/platform/location');
jest.mock('#/platform/notifications');
jest.mock('#/platform/phoneSettings');

const granted = { granted: true, canAskAgain: true, status: 'granted' };
const open = { granted: false, canAskAgain: true, status: 'undetermined' };
const blocked = { granted: false, canAskAgain: false, status: 'denied' };
type Answer = typeof granted;

/**
 * Changes what the phone reports when queried, not what asking returns; a mocked request therefore
 * calls this itself to make its grant visible.
 */
function phoneAllows(push: Answer, place: Answer) {
  jest.mocked(notifications.notificationPermission).mockResolvedValue(push);
  jest.mocked(location.locationPermission).mockResolvedValue(place);
}

const onDone = jest.fn();
/**
 * Waits until both permissions show a state, so that no test presses before the phone has
 * answered.
 */
async function show() {
  render(<PermissionsWelcome onDone={onDone} />);
  await waitFor(() =>
    expect(screen.getAllByText(/^(Attivata|Da attivare|Bloccata dal telefono)$/)).toHaveLength(2),
  );
}

beforeEach(() => {
  jest.clearAllMocks();
  phoneAllows(open, open);
});

test('one press asks for both, and goes on when both are given', async () => {
  await show();
  const ask = jest.mocked(location.askForLocation).mockImplementation(async () => {
    phoneAllows(granted, granted);
    return granted;
  });
  const button = screen.getByText('Attiva tutto');
  // The second press comes while the first is still at work and must not ask again.
  fireEvent.press(button);
  fireEvent.press(button);
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(notifications.askForNotifications).toHaveBeenCalledTimes(1);
  expect(ask).toHaveBeenCalledTimes(1);
});

test('what the phone no longer asks for leads to its settings', async () => {
  // Location can't be asked for any more, so the press asks for notifications only and then points
  // to the settings, without opening them unasked.
  phoneAllows(open, blocked);
  await show();
  jest.mocked(notifications.askForNotifications).mockImplementation(async () => {
    phoneAllows(granted, blocked);
    return granted;
  });
  fireEvent.press(screen.getByText('Attiva tutto'));
  await screen.findByText(/^Il telefono non mostra più la richiesta/);
  expect(location.askForLocation).not.toHaveBeenCalled();
  expect(openPhoneSettings).not.toHaveBeenCalled();

  jest.mocked(openPhoneSettings).mockRejectedValue(new Error('no settings'));
  fireEvent.press(screen.getByText('Apri le impostazioni del telefono'));
  await screen.findByText(/^Impossibile aprire le impostazioni\./);
  expect(onDone).not.toHaveBeenCalled();

  phoneAllows(granted, granted);
  // Plays the return from the settings: the signal makes the screen read the permissions again,
  // and the old alert goes.
  act(emitEndedElsewhere);
  await screen.findByText('Continua');
  expect(screen.queryByRole('alert')).toBeNull();
});

// Notifications are granted in each row, so the location answer and the earlier asking decide.
// Storing fails on purpose: `finish` must still close the welcome.
test.each([
  ['never asked, something missing', false, open, true],
  ['asked before', true, open, false],
  ['never asked, all given', false, granted, false],
])('the welcome shows once: %s', async (_, wasAsked, place, shows) => {
  phoneAllows(granted, place);
  if (wasAsked) keystore.set(permissionsAskedKey('zefo|1'), '1');
  jest.mocked(storage.setItem).mockRejectedValue(new Error('full'));
  const { result } = renderHook(() => usePermissionsWelcome('zefo|1'));
  // Undefined means not yet known, as the stored mark and the permissions are still being read.
  expect(result.current.show).toBeUndefined();
  await waitFor(() => expect(result.current.show).toBe(shows));
  act(() => result.current.finish());
  expect(result.current.show).toBe(false);
  expect(storage.setItem).toHaveBeenCalledWith('zefo.permissions-asked.zefo_1', '1');
});

// The bar becomes an underscore and the subject's part is cut to 120 characters: 'a_' and 118 of
// the 200 letters.
test('the key of a long subject is cut', () => {
  expect(permissionsAskedKey(`a|${'b'.repeat(200)}`)).toBe(`zefo.permissions-asked.a_${'b'.repeat(118)}`);
});
