/*
 * Two team controls are driven here through the words on screen, with mocks standing behind them.
 * The first test moves fake time forward and counts calls of `refresh`; the second queues position
 * readings and server answers, then checks the command handed to `call`. Within each test the
 * mocks are used up in order and the counts add up, so a step moved or added changes what later
 * expectations see.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { CashRequestError } from '#/core/requests/commands';
import { press } from '#dev/testing/screen';
import { readClockPosition } from '../attendance/clockPosition';
import { TeamClockGeofenceNb } from './TeamClockGeofenceNb';
import { TeamStoreQrNb } from './TeamStoreQrNb';

jest.mock('../attendance/clockPosition');

const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));

test('a store’s code is read anew every ten seconds, at once if it is over, and called stale when it can’t be', async () => {
  jest.useFakeTimers();
  const refresh = jest.fn().mockResolvedValue({ storeQr: 'next' });
  const expiring = (time: number) => ({
    storeQr: 'first',
    storeQrExpiresAt: new Date(Date.now() + time).toISOString(),
  });
  const stale = 'Codice non aggiornato: controlla la connessione. Non farlo scansionare.';
  const { unmount } = render(<TeamStoreQrNb initial={expiring(60_000)} refresh={refresh} />);
  await pass(9_999);
  expect(refresh).not.toHaveBeenCalled();
  refresh.mockRejectedValueOnce(new Error());
  await pass(1);
  screen.getByText(stale);
  await pass(10_000);
  expect(screen.queryByText(stale)).toBeNull();
  // The tick at 30 seconds falls in the background and must not ask, so the total stays at two:
  // the rejected call at 10 seconds and the good one at 20.
  AppState.currentState = 'background';
  await pass(10_000);
  AppState.currentState = 'active';
  unmount();
  await pass(20_000);
  expect(refresh).toHaveBeenCalledTimes(2);

  // An expiry one millisecond in the past brings the third call without waiting out the first
  // interval.
  render(<TeamStoreQrNb initial={expiring(-1)} refresh={refresh} />);
  await pass(0);
  expect(refresh).toHaveBeenCalledTimes(3);
  jest.useRealTimers();
});

test('the store’s place is saved only from a phone that knows well where it is', async () => {
  const call = jest.fn().mockResolvedValue({});
  const state = { enabled: false, radiusM: 100, hasPosition: true };
  const host = { call, merchantId: 'store', onRefresh: async () => {}, onLateFailure: () => {} };
  render(<TeamClockGeofenceNb {...host} state={state} />);
  const here = { latitude: 50.63, longitude: 5.57 };
  const position = jest.mocked(readClockPosition);
  for (const [place, text] of [
    [undefined, /^Posizione non disponibile/],
    [{ ...here, accuracy: 50.1 }, /^Posizione poco precisa/],
  ] as const) {
    position.mockResolvedValueOnce(place);
    await press('Usa la mia posizione');
    await screen.findByText(text);
  }
  expect(call).not.toHaveBeenCalled();
  // Exactly 50 is accepted where 50.1 was refused, which pins the limit as inclusive.
  position.mockResolvedValueOnce({ ...here, accuracy: 50 });
  await press('Usa la mia posizione');
  await screen.findByText('Posizione del locale salvata.');
  const command = { action: 'clockGeofence', merchantId: 'store', enabled: false, radiusM: 100 };
  expect(call).toHaveBeenLastCalledWith({ ...command, position: here });

  call.mockRejectedValueOnce(new CashRequestError('GEOFENCE_NEEDS_POSITION'));
  await press('150 m');
  await screen.findByText('Prima salva la posizione del locale.');
  await press('Verifica posizione');
  await screen.findByText('Verifica posizione attivata.');
  // The refused 150 m leaves no trace: `state` is still the prop given at the start, so the switch
  // sends radius 100 and no position.
  expect(call).toHaveBeenLastCalledWith({ ...command, enabled: true });
});
