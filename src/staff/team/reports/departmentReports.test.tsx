/*
 * Opens the team panel as two members of staff who may see the store's day and nothing more, and
 * works it through its visible Italian labels. One test follows what an employee may read about
 * colleagues and about themselves; the other lets the activity list fail and come back. Both share
 * one simulated backend.
 */
import { act, screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, write } from '#dev/testing/screen';
import { emitTeamChanged } from '../../teamChanges';
import { TeamHubPanel } from '../TeamHubPanel';

jest.mock('#/platform/files');
jest.mock('#/platform/location');

const circuit = createCircuit({ now: () => Date.now() });

/** The department for somebody who sees the store's day and decides nothing. */
function show(name: string) {
  const closed = {
    peopleAccess: false,
    schedulingAccess: false,
    supervisionAccess: false,
    payrollAccess: false,
    staffPermissionAccess: false,
  };
  return open(
    (account) => (
      <TeamHubPanel {...account} {...closed} merchantId={pizzeria.id} onClose={() => {}} operationalAccess />
    ),
    name,
    circuit,
  );
}

test('an employee finds colleagues by name, can’t change them, and reads of no pay but their own', async () => {
  show('Luca Moretti');
  await press('Persone');
  expect(canPress('Aggiungi persona')).toBe(false);
  // The spaces and capitals show that the search ignores both.
  await write('Cerca per nome, email o telefono', ' FATIMA ');
  expect(canPress('Apri persona Elena Ricci')).toBe(false);
  await press('Apri persona Fatima El Idrissi');
  // Waits for the person's page to be there; otherwise the checks for what is absent would pass on
  // an empty screen.
  await screen.findByText(/^Storico Turni \(\d+\)$/);
  expect(canPress('Modifica Tariffa Oraria')).toBe(false);
  expect(screen.getAllByText('—').length).toBeGreaterThan(0);
  expect(screen.queryByText(/^€[1-9]/)).toBeNull();

  await press('Torna alle persone');
  // Luca would stay filtered out if the old search were still in place.
  await write('Cerca per nome, email o telefono', '');
  await press('Apri persona Luca Moretti');
  screen.getByText('Turno Attivo - LIVE');
  expect(screen.getAllByText(/^€[1-9]/).length).toBeGreaterThan(0);
});

test('the report stays when nobody says what the staff did, which comes with the next news', async () => {
  show('Marco Esposito');
  // Has to be set before the press that loads the report.
  circuit.fail({ action: 'activity', kind: 'unreachable' });
  await press('Report');
  await screen.findByText('Attività non disponibili. Riprova più tardi.');
  screen.getByText('Dettaglio per Dipendente');
  // The news makes the panel ask again, and this time the activity is answered.
  await act(async () => emitTeamChanged());
  await screen.findByText(/^\d+ azioni$/);
});
