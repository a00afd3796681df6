import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from '#/platform/alert';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { type Session, staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { emitTeamChanged } from '../teamChanges';
import { TeamHubPanel } from './TeamHubPanel';

jest.mock('#/platform/files');
jest.mock('#/platform/location');

let circuit: ReturnType<typeof createCircuit>;
beforeEach(() => {
  circuit = createCircuit({ now: () => Date.now() });
});

const none = {
  operationalAccess: false,
  peopleAccess: false,
  schedulingAccess: false,
  supervisionAccess: false,
  payrollAccess: false,
  staffPermissionAccess: false,
};

function show(name = 'Marco Esposito', access: Partial<typeof none> = { operationalAccess: true }) {
  return open(
    (account) => (
      <TeamHubPanel {...account} {...none} {...access} merchantId={pizzeria.id} onClose={() => {}} />
    ),
    name,
    circuit,
  );
}

const lastSession = (name: string) =>
  staffOf(circuit)
    .profiles.find(({ displayName }) => displayName === name)
    ?.sessions.at(-1) as Session;
const sent = (wanted: string) =>
  circuit.requests
    .map(({ text }) => (text ? JSON.parse(text) : {}))
    .filter(({ action }) => action === wanted);

/** Every row has a button that says the same. */
async function confirmEnd() {
  fireEvent.press(screen.getByLabelText('Termina'));
  await settled();
}

test('a manager ends a running shift as of two seconds ago, and it joins those of the day', async () => {
  show();
  await press('Termina Luca Moretti');
  screen.getByText('Terminare il turno di Luca Moretti?');
  const before = Date.now();
  await confirmEnd();
  await screen.findByText('Turno terminato');
  expect(canPress('Termina Luca Moretti')).toBe(false);
  const end = Date.parse(sent('reconcileAttendance')[0].clockOutTime);
  expect(end).toBeGreaterThanOrEqual(before - 2_000);
  expect(end).toBeLessThanOrEqual(Date.now() - 2_000);
  expect(lastSession('Luca Moretti').clockOut).not.toBeNull();
});

test('a shift has ended also where only the answer got lost', async () => {
  show();
  await press('Termina Luca Moretti');
  circuit.fail({ action: 'reconcileAttendance', kind: 'lost' });
  await confirmEnd();
  await screen.findByText('Turno terminato');
  expect(canPress('Termina Luca Moretti')).toBe(false);
  await press('Correggi Antonio Greco');
  expect(screen.queryByText('Turno terminato')).toBeNull();
});

test.each([
  ['that arrived has ended as of that one', 'lost', 0],
  ['that got nowhere ends only now: its worker went on', 'unreachable', 1],
] as const)('a shift that is ended again hours after a try %s', async (_, kind, counted) => {
  show();
  await press('Termina Luca Moretti');
  circuit.fail({ action: 'reconcileAttendance', kind });
  // Neither what became of it nor the day can be read.
  for (const _ of ['look', 'look again', 'day']) circuit.fail({ action: 'operations', kind: 'unreachable' });
  await confirmEnd();
  await screen.findByText('Operazione non confermata. Aggiorna e riprova.');
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 7_200_000);
  await confirmEnd();
  await screen.findByText('Turno terminato');
  expect(lastSession('Luca Moretti').clockOut).toBe(sent('reconcileAttendance')[counted].clockOutTime);
  jest.restoreAllMocks();
});

test('a shift that ended otherwise meanwhile is not told as ended by the store', async () => {
  show();
  await press('Termina Luca Moretti');
  const session = lastSession('Luca Moretti');
  session.clockOut = new Date(Date.parse(session.clockIn) + 60_000).toISOString();
  circuit.fail({ action: 'reconcileAttendance', kind: 'unreachable' });
  await confirmEnd();
  await screen.findByText('Operazione non confermata. Aggiorna e riprova.');
  expect(canPress('Termina Luca Moretti')).toBe(false);
});

test('that the day could not be read is said until it was', async () => {
  show();
  await screen.findByText('In servizio ora');
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  await press('Aggiorna');
  await screen.findByText('Operazione non confermata. Aggiorna e riprova.');
  lastSession('Luca Moretti').clockOut = new Date().toISOString();
  await act(async () => emitTeamChanged());
  await waitFor(() => expect(screen.queryByText(/^Operazione non confermata/)).toBeNull());
});

test('whoever has just clocked in is at work, also by a phone whose clock is behind', async () => {
  lastSession('Luca Moretti').clockIn = new Date(Date.now() + 20_000).toISOString();
  show();
  await press('Termina Luca Moretti');
  await screen.findByText('2 presenti');
});

test('a forgotten shift is closed after the hours that were worked, also at the second try', async () => {
  const session = lastSession('Antonio Greco');
  show();
  await press('Correggi Antonio Greco');
  await write('Ore lavorate', '15');
  expect(canPress('Conferma e chiudi')).toBe(false);
  await write('Ore lavorate', '2,5');
  screen.getByText(/^Chiusura 2h 30m · €/);

  circuit.fail({ action: 'reconcileAttendance', kind: 'unreachable' });
  await press('Conferma e chiudi');
  await screen.findByText('Operazione non confermata. Aggiorna e riprova.');
  // A colleague clocks in meanwhile.
  await act(async () => emitTeamChanged());
  expect(screen.getByLabelText('Ore lavorate').props.value).toBe('2.5');
  await press('Conferma e chiudi');
  await screen.findByText('Turno corretto e chiuso');
  expect(Date.parse(session.clockOut ?? '') - Date.parse(session.clockIn)).toBe(150 * 60_000);
});

test('stars with a note bring the worker points, once', async () => {
  show();
  await press(/^\d+ turn[oi] chius[oi]$/);
  await press('Valuta Fatima El Idrissi');
  await press('4 ★');
  await write('Note valutazione', 'Sala piena, sempre gentile');
  await press('Conferma 4 stelle · 40 punti');
  await screen.findByText('Valutazione confermata: 4 stelle · 40 punti');
  expect(canPress('Valuta Fatima El Idrissi')).toBe(false);
  expect(lastSession('Fatima El Idrissi').reward).toMatchObject({
    stars: 4,
    notes: 'Sala piena, sempre gentile',
  });
});

test('a day that could not be read again after a command hides what is no longer so, until it can', async () => {
  show();
  await press('Termina Luca Moretti');
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  await confirmEnd();
  await screen.findByText('Servizio operativo non disponibile. Riprova.');
  expect(screen.queryByText('In servizio ora')).toBeNull();
  await press('Riprova');
  await screen.findByText('Turno terminato');
});

test('a shift that could not be ended is told of also to whoever has gone on meanwhile', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  show();
  await press('Termina Luca Moretti');
  circuit.fail({ action: 'reconcileAttendance', kind: 'unreachable' });
  fireEvent.press(screen.getByLabelText('Termina'));
  fireEvent.press(screen.getByText('Report'));
  await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
  expect(alert).toHaveBeenCalledWith('Team', 'Operazione non confermata. Aggiorna e riprova.');

  // Of a day that couldn't be read nobody has to know elsewhere.
  await press('Oggi');
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  fireEvent.press(screen.getByLabelText('Aggiorna'));
  fireEvent.press(screen.getByText('Report'));
  await screen.findByText('Puntualità');
  expect(alert).toHaveBeenCalledTimes(1);
});

test('the form for somebody new opens again for the next one', async () => {
  show('Marco Esposito', { peopleAccess: true });
  for (const _ of ['first', 'second']) {
    await press('Persona');
    await press('Annulla');
    expect(screen.queryByText('Aggiungi al team')).toBeNull();
  }
  await press('Persona');
  expect(screen.getByText('Aggiungi al team')).toBeTruthy();
});

test('whoever only works there sees the day, and nothing to decide or that colleagues earn', async () => {
  show('Luca Moretti');
  await screen.findByText('In servizio ora');
  expect(screen.queryByText(/^(Termina|Correggi)$/)).toBeNull();
  await press(/^\d+ turn[oi] chius[oi]$/);
  expect(screen.queryByText('Valuta')).toBeNull();
  expect(screen.getAllByText('—')).not.toHaveLength(0);
});

test('without a right for the day nothing about it is read, and the rest stays closed', async () => {
  show('Marco Esposito', { payrollAccess: true });
  await waitFor(() => expect(canPress('Gestione compensi')).toBe(true));
  expect(['Oggi', 'Persone', 'Turni', 'Permessi', 'Report'].filter(canPress)).toEqual(['Oggi']);
  expect(sent('operations')).toHaveLength(0);
  expect(screen.queryByText(/presenti$/)).toBeNull();
});
