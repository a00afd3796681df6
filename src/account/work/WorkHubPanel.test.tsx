/*
 * Walks through the work hub by the labels that a person reads, against a circuit that plays the
 * service. work() opens it for somebody by name and gives back what a test needs: the phone's back
 * button, the onClose that tells when the hub was left, and the circuit. Some tests alter the
 * circuit's data directly and then call emitTeamChanged, because the screen learns of such a
 * change only by reading again.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { Modal } from 'react-native';
import { emitTeamChanged } from '#/staff/teamChanges';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { staffOf } from '#dev/circuit/town/staff';
import { open, press, settled } from '#dev/testing/screen';
import { WorkHubPanel } from './WorkHubPanel';

/**
 * Without an initialPage the hub begins at 'home'. A test passes a circuit of its own when
 * something has to be set up before the first reading.
 */
function work(name: string, initialPage?: 'shifts', circuit = createCircuit()) {
  const back = backTable();
  const onClose = jest.fn();
  open(
    (account) => (
      <Back value={back}>
        <WorkHubPanel {...account} initialPage={initialPage} onClose={onClose} />
      </Back>
    ),
    name,
    circuit,
  );
  async function goBack() {
    // The phone gives the button to the uppermost window alone.
    const [window] = screen.UNSAFE_queryAllByType(Modal).slice(-1);
    // With no window open slice(-1) yields nothing, and the press goes to the back table, where
    // the hub has put its own way back.
    act(() => void (window ? window.props.onRequestClose() : back.press()));
    // Leaving a page on which one can clock in reads the store again, so the test waits for that
    // before it looks.
    await settled();
  }
  return { goBack, onClose, circuit };
}

test('the way back leads from each of an employee’s pages to the hub, and out of it', async () => {
  const { goBack, onClose } = work('Luca Moretti');
  // Each way is a row of labels to press one after the other, starting from the hub.
  const ways = [
    ['La mia supervisione'],
    ['Attivazione Team'],
    ['I miei turni'],
    ['I miei turni', 'Programmazione'],
  ];
  for (const way of [...ways, ['I miei turni', 'Apri timbratura personale'], ['Servizio']]) {
    for (const door of way) await press(door);
    // Makes sure that the doors led away; otherwise the hub's title would be found below even if
    // no press had done anything.
    expect(screen.queryByText('Lavoro e servizio')).toBeNull();
    await goBack();
    // “Programmazione” lies one level deeper: the first step back closes it, the second leaves the
    // shifts. Clocking in needs just one, as the hub opens it with 'home' to come back to.
    if (way.includes('Programmazione')) await goBack();
    expect(await screen.findByText('Lavoro e servizio')).toBeTruthy();
  }
  expect(onClose).not.toHaveBeenCalled();
  await goBack();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('the way back leads from each of a store’s tools to the others', async () => {
  const { goBack, onClose } = work('Marco Esposito');
  await press('Servizio');
  // “Chiudi servizio” stands on the service form alone, so it tells whether the tools are showing.
  for (const door of ['Situazione del servizio', 'Punto vendita', 'Team', 'Consegne e Driver']) {
    await press(door);
    expect(screen.queryByText('Chiudi servizio')).toBeNull();
    await goBack();
    // A department first leads to the rest of its store.
    if (!screen.queryByText('Chiudi servizio')) await goBack();
    expect(await screen.findByText('Chiudi servizio')).toBeTruthy();
  }
  // Pressed on the service form, a store leads to the person's own doors, hence the other title.
  await press('Caffè della Cattedrale');
  expect(await screen.findByText('Lavoro e servizio')).toBeTruthy();
  // Once on its chip and once as the heading; a store that is not chosen has the chip alone.
  expect(screen.getAllByText('Caffè della Cattedrale')).toHaveLength(2);
  // What a person does on the way reads the day anew, of the store that they chose.
  await press('La mia supervisione');
  await goBack();
  expect(await screen.findAllByText('Caffè della Cattedrale')).toHaveLength(2);
  expect(onClose).not.toHaveBeenCalled();
});

test('the workspace leads from a shift to the list, and back out', async () => {
  const { goBack, onClose } = work('Luca Moretti', 'shifts');
  // 'shifts' opens the workspace, not the page of that name, so the way back ends outside the hub
  // and not at its doors.
  expect(await screen.findByText('€15.20/H')).toBeTruthy();
  expect(screen.getByText('Guadagno stimato')).toBeTruthy();
  await press('Turni');
  await press(/→/);
  expect(screen.getByText('Dettaglio turno')).toBeTruthy();
  await goBack();
  expect(screen.getByText('Ultimi Turni')).toBeTruthy();
  await goBack();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('the workspace leads to all that somebody asked for, and back to the tab that they came from', async () => {
  const { goBack } = work('Luca Moretti', 'shifts');
  await press('Aperti');
  await press('Candidati Ora');
  // It would take along what is being written.
  expect(screen.queryByText('Turni e disponibilità')).toBeNull();
  await goBack();
  await press('Turni e disponibilità');
  expect(await screen.findByText('Richieste e storia')).toBeTruthy();
  await goBack();
  // The tab “Aperti” is open again although another page had taken the workspace's place:
  // WorkHubPanel keeps the tab, not the workspace.
  expect(await screen.findByText(/^Turni Disponibili/)).toBeTruthy();
});

test('the store that shows stays, though another one comes first from now on', async () => {
  const { circuit } = work('Marco Esposito', 'shifts');
  await settled();
  expect(screen.getAllByText('Pizzeria Vesuvio')).toHaveLength(2);
  // Now another store is the first in the list. A hub that took the first one at each reading
  // would switch to it, and “Pizzeria Vesuvio” would be left on its chip alone.
  circuit.stores.reverse();
  act(emitTeamChanged);
  await settled();
  expect(screen.getAllByText('Pizzeria Vesuvio')).toHaveLength(2);
});

test('a shift that its manager ends is over in its open detail, too', async () => {
  const { circuit } = work('Luca Moretti');
  await press('I miei turni');
  await press('Turni');
  await press(/in corso/i);
  expect(screen.getByText('In corso...')).toBeTruthy();
  for (const { sessions } of staffOf(circuit).profiles) {
    // Only sessions without an end get one, by the circuit's clock; those already over keep
    // theirs.
    for (const session of sessions) session.clockOut ??= new Date(circuit.now()).toISOString();
  }
  act(emitTeamChanged);
  // The detail was opened before the change, so this holds only if it follows the day that is read
  // anew.
  await waitFor(() => expect(screen.queryByText('In corso...')).toBeNull());
  expect(screen.getByText('Dettaglio Turno')).toBeTruthy();
});

test('the workspace leads to the other stores at which somebody works', async () => {
  const { goBack, onClose } = work('Marco Esposito', 'shifts');
  await press('Caffè della Cattedrale');
  expect(await screen.findAllByText('Caffè della Cattedrale')).toHaveLength(2);
  expect(screen.getAllByText('Pizzeria Vesuvio')).toHaveLength(1);
  // Choosing a store is no step of its own: a single press still leads out.
  await goBack();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a failure names itself, and the same store is read again', async () => {
  const circuit = createCircuit();
  // Set before work() opens the screen, since the first reading starts right then.
  circuit.fail({ action: 'operations', kind: 'refused', status: 403, code: 'FORBIDDEN' });
  work('Luca Moretti', 'shifts', circuit);
  expect(await screen.findByText(/^Questo account non è abilitato/)).toBeTruthy();
  await press('Riprova');
  expect(await screen.findByText('Turno in corso')).toBeTruthy();
});

// With no stores there is never a day to show, so the waiting screen stays, and back closes the
// hub at once.
test('whoever works nowhere is told so, and can leave', async () => {
  const { goBack, onClose } = work('Giulia Ferrari', 'shifts');
  expect(await screen.findByText(/^Nessun punto vendita operativo/)).toBeTruthy();
  await goBack();
  expect(onClose).toHaveBeenCalledTimes(1);
});
