import { act, screen, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import * as camera from '#/platform/camera';
import { clockQr } from '#dev/circuit/town/clockQr';
import { openSession, staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, settled } from '#dev/testing/screen';
import { emitTeamChanged, onTeamChanged } from '../teamChanges';
import { EmployeeAttendancePanel } from './EmployeeAttendancePanel';

jest.mock('#/platform/files');
jest.mock('#/platform/location', () => ({ locationPermission: async () => ({ granted: false }) }));
jest.mock('#/platform/camera', () => ({
  cameraPermission: async () => ({ granted: true, canAskAgain: true }),
  askForCamera: jest.fn(),
  QrCamera: jest.fn(() => null),
}));

const listen = jest.spyOn(AppState, 'addEventListener');
AppState.currentState = 'active';

async function goTo(state: AppStateStatus) {
  AppState.currentState = state;
  act(() => {
    for (const [, changed] of listen.mock.calls) changed(state);
  });
  await settled();
}

async function scan(text: string) {
  await press('Timbra Uscita');
  await screen.findByText('Accendi luce');
  act(() => jest.mocked(camera.QrCamera).mock.lastCall?.[0].onText(text));
  await settled();
}

async function openClock() {
  const opened = open(
    (account) => <EmployeeAttendancePanel {...account} onClose={() => {}} />,
    'Luca Moretti',
  );
  await press(/^Luca Moretti ·/);
  await screen.findByText('Turno in corso');
  const { circuit, account } = opened;
  const luca = staffOf(circuit).profiles.find(({ userId }) => userId === account.actorId);
  if (!luca) throw new Error('Luca works nowhere.');
  return { luca, code: () => clockQr(pizzeria, circuit.now()).storeQr };
}

test('a clocking is confirmed on what was read since somebody came back to the app', async () => {
  const { luca, code } = await openClock();
  await scan('a4d81f6e-903b-4c57-b2e8-16f7c05d3b01');
  screen.getByText('Questo non è il QR di timbratura. Inquadra il QR mostrato nel locale.');
  expect(screen.queryByText('Conferma timbratura')).toBeNull();
  await goTo('background');
  await goTo('active');
  expect(screen.queryByText(/^Questo non è il QR/)).toBeNull();

  await scan(code());
  expect(canPress('Conferma timbratura')).toBe(true);
  await goTo('background');
  expect(screen.queryByText('Conferma timbratura')).toBeNull();
  screen.getByText(/^Stato non aggiornato/);
  expect(canPress('Timbra Uscita')).toBe(false);

  await goTo('active');
  await scan(code());
  const teamChanged = jest.fn();
  const end = onTeamChanged(teamChanged);
  await press('Conferma timbratura');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  expect(openSession(luca)).toBeNull();
  expect(teamChanged).toHaveBeenCalledTimes(1);
  end();
  await press('Regole di condotta');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
});

test('a session that its manager has changed can’t be ended from here', async () => {
  const { luca, code } = await openClock();
  const session = openSession(luca);
  if (session) session.revision = 1;
  await press('Aggiorna timbratura');
  await scan(code());
  screen.getByText('Controlla i dati prima di confermare.');
  expect(screen.queryByText('Conferma timbratura')).toBeNull();
});

test('a shift that its manager has ended runs no longer, unless somebody is about to end it here', async () => {
  const { luca, code } = await openClock();
  await scan(code());
  const session = openSession(luca);
  if (!session) throw new Error('Luca’s shift is over.');
  session.clockOut = new Date().toISOString();
  await act(async () => emitTeamChanged());
  screen.getByText('Conferma timbratura');
  await press('Annulla conferma');
  await act(async () => emitTeamChanged());
  await waitFor(() => expect(screen.queryByText('Turno in corso')).toBeNull());
});

test('the scanner stays open while the clock is read again for what ended elsewhere', async () => {
  await openClock();
  await press('Timbra Uscita');
  await screen.findByText('Accendi luce');
  act(() => emitEndedElsewhere());
  screen.getByText('Accendi luce');
  await settled();
  screen.getByText('Accendi luce');
});
