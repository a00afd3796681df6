/*
 * Drives the scheduling panel against a simulated service, with the clock held at one moment. The
 * first four tests publish one offer for three days and then look at which createOpenShift
 * requests left, while storing, sending or reading goes wrong on the way. The others check that
 * data which is old or was not read is neither confirmed nor shown as if it were current.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { writeText } from '#/platform/files';
import { Alert } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { rotaOf } from '#dev/circuit/town/rota';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { emitTeamChanged } from '../teamChanges';
import { EmployeeSchedulingPanel } from './EmployeeSchedulingPanel';
import { dayLabel } from './labels';

jest.mock('#/platform/files');

// A Wednesday.
const now = Date.parse('2027-01-06T09:00:00Z');
/**
 * Holds no action, so that the same refusal can meet the publishing of a day in one test and the
 * reading of the schedule in another.
 */
const refusal = { kind: 'refused', status: 409, code: 'SCHEDULING_NOT_FUTURE' } as const;
/**
 * Three Mondays later than the fixed clock and in its month. Their order matters, since the tests
 * compare them with the requests in the order of sending.
 */
const days = ['2027-01-11', '2027-01-18', '2027-01-25'];

beforeEach(() => void jest.spyOn(Date, 'now').mockReturnValue(now));
afterEach(() => jest.restoreAllMocks());

/**
 * Opens the manager's store and gives the dates of the offers sent. sent is a function because the
 * circuit's requests keep growing: each call reads them anew.
 */
async function openStore() {
  const circuit = createCircuit({ now: () => now });
  open(
    (account) => <EmployeeSchedulingPanel {...account} mode="manager" onClose={() => {}} />,
    'Marco Esposito',
    circuit,
  );
  await press('Pizzeria Vesuvio');
  await screen.findByText('Calendario Turni');
  // Publishing begins with a press on this button, so the heading alone is not enough to wait for.
  await waitFor(() => expect(canPress('Pubblica Turno Scoperto')).toBe(true));
  const sent = () =>
    circuit.requests
      .map(({ text }) => JSON.parse(text))
      .filter(({ action }) => action === 'createOpenShift')
      .map(({ fields }) => fields.date);
  return { circuit, sent };
}

/**
 * Ends with the press and does not wait for the outcome, so that each test can look at the state
 * in between. The 3 in the last button also proves that every day was taken.
 */
async function publish() {
  await press('Pubblica Turno Scoperto');
  await press('Pizzaiolo');
  await press('Confermo che le informazioni di questa offerta sono ancora valide.');
  await press('Continua');
  for (const day of days) await press(dayLabel(day));
  await press('Continua');
  await press('Continua');
  await press(/^Confermo i dati/);
  await press('Pubblica al team (3)');
}

test('an offer that the phone couldn’t keep goes out once when it is offered anew', async () => {
  const { sent } = await openStore();
  // Fails one write only: the first offer cannot be kept, the second can.
  jest.mocked(writeText).mockRejectedValueOnce(new Error());
  await publish();
  await screen.findByText("3 giorni dell'offerta ancora da pubblicare");
  await publish();
  await waitFor(() => expect(screen.queryByText(/ancora da pubblicare/)).toBeNull());
  // Lets the remaining work end first, or a day sent twice could come too late for the comparison.
  await settled();
  expect(sent()).toEqual(days);
});

test('after the refusal of a day no later one leaves', async () => {
  const { circuit, sent } = await openStore();
  const { receive } = circuit;
  // The failure is named by action alone, so it is set only once the second day's request arrives;
  // set earlier, it could meet the first day.
  circuit.receive = async (request) => {
    if (request.text.includes(`"date":"${days[1]}"`)) circuit.fail({ action: 'createOpenShift', ...refusal });
    return receive(request);
  };
  await publish();
  await screen.findByText('Il turno deve iniziare nel futuro.');
  await screen.findByText('2 giorni dell’offerta non sono stati pubblicati: offrili di nuovo.');
  await press('Chiudi invio rifiutato');
  await screen.findByText(/^Invio rifiutato chiuso/);
  // The second day left and was refused, the third never left: these are the 2 days of the
  // message.
  expect(sent()).toEqual(days.slice(0, 2));
  expect(screen.queryByText(/ancora da pubblicare/)).toBeNull();
});

test('whoever leaves an offer on its way hears which of its days must be offered again', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const { circuit } = await openStore();
  // The late answer leaves time to unmount the screen while the first day is on its way, which
  // leaves 2 days to offer again.
  circuit.fail({ action: 'createOpenShift', kind: 'late', milliseconds: 500 });
  await publish();
  screen.unmount();
  expect(alert.mock.lastCall?.[1]).toBe('2 giorni dell’offerta non sono stati pubblicati: offrili di nuovo.');
});

test('the next day waits until the schedule was read again', async () => {
  const { circuit, sent } = await openStore();
  // Taken before publishing, so that the count at the end shows exactly three more.
  const { length } = rotaOf(circuit).openShifts;
  circuit.fail({ action: 'schedule', ...refusal });
  await publish();
  await screen.findByText('Operazione confermata. L’elenco non è aggiornato: premi Aggiorna.');
  // The first day was confirmed, but the reading after it was refused, so the other two are held
  // back until the list is refreshed.
  expect(sent()).toEqual(days.slice(0, 1));
  await press('Aggiorna turni');
  await waitFor(() => expect(rotaOf(circuit).openShifts).toHaveLength(length + 3));
  expect(sent()).toEqual(days);
});

test('what was to be confirmed on other data can’t be confirmed any more', async () => {
  const { circuit } = await openStore();
  await press('2027-01-11');
  await press('Assegna turno');
  await press('Verifica operazione');
  expect(screen.getByText('Controlla data, orari e campi obbligatori.')).toBeTruthy();
  await press('Emma Dubois');
  // An end before the start of 18:00 falls on the next day, which the summary marks with (+1).
  await write('Fine (HH:MM)', '01:00');
  await press('Verifica operazione');
  expect(screen.getByText('lunedì 11 gennaio · 18:00 → 01:00 (+1)')).toBeTruthy();

  // A change notice with the same data behind it must leave the confirmation possible; only the
  // second one, after the data changed, may block it.
  act(emitTeamChanged);
  await waitFor(() => expect(canPress('Conferma operazione')).toBe(true));
  // Empties the circuit's own array in place, so that the next reading differs from the one the
  // draft was made on.
  rotaOf(circuit).openShifts.length = 0;
  act(emitTeamChanged);
  await screen.findByText('La bozza usa dati precedenti. Chiudi e riapri con i dati aggiornati.');
  await settled();
  expect(canPress('Conferma operazione')).toBe(false);
});

test('no month shows the shifts of another one under its name', async () => {
  const circuit = createCircuit({ now: () => now });
  open(
    (account) => <EmployeeSchedulingPanel {...account} fixedTab="open" mode="self" onClose={() => {}} />,
    'Luca Moretti',
    circuit,
  );
  await screen.findAllByText('Candidati Ora');
  circuit.fail({ action: 'schedule', kind: 'unreachable' });
  await press('Mese successivo');
  await settled();
  expect(screen.queryByText('Candidati Ora')).toBeNull();
  // A month that could not be read must not be called empty either.
  expect(screen.queryByText('Nessun turno scoperto al momento')).toBeNull();
  await press('Mese precedente');
  await screen.findAllByText('Candidati Ora');
});

test('nobody is said to be missing in a week that was not read', async () => {
  const { circuit } = await openStore();
  await press('Settimana');
  // Proves that the word does show in a week that was read; without this the last check could pass
  // for nothing.
  expect(screen.queryAllByText('scoperto')).not.toEqual([]);
  circuit.fail({ action: 'schedule', kind: 'unreachable' });
  await press('Periodo successivo');
  await screen.findByText(/^Dati non disponibili/);
  expect(screen.queryAllByText('scoperto')).toEqual([]);
});
