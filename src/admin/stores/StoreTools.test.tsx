/*
 * Runs the administrators' store screens against a simulated circuit, pressing and writing as a
 * person would. Each test then checks the texts on the screen, and where it matters also the
 * requests sent or the state of the circuit. Failures are set up with circuit.fail before the
 * press that is to meet them, so their order relative to the presses counts.
 */
import { screen } from '@testing-library/react-native';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { applicationsOf, decide } from '#dev/circuit/areas/store/applications';
import { open, press, settled, write } from '#dev/testing/screen';
import { PvFeaturesAdmin } from './PvFeaturesAdmin';
import { PvManagementAdmin } from './PvManagementAdmin';
import { StoriesAdmin } from './StoriesAdmin';

/**
 * Picks the recorded requests with this action, in the order they were sent, so the last is the
 * latest attempt. A request without a body is read as an empty object, since JSON.parse would
 * throw on an empty string.
 */
const commands = (circuit: { requests: { text: string }[] }, action: string) =>
  circuit.requests.map(({ text }) => JSON.parse(text || '{}')).filter((sent) => sent.action === action);

// Follows one store through a reason that is too short, a refusal, a block and its reversal.
test('an administrator blocks a store for a reason, and takes it back in', async () => {
  const { circuit } = open(
    (account) => <PvManagementAdmin {...account} initialSearch="Vesuvio" />,
    'Chiara Romano',
  );
  const [shop] = shopsOf(circuit);
  await press('Blocca');
  // Five characters with its spaces but two without them: the message shows that outer spaces
  // don't count towards the minimum.
  await write('Motivo dell’intervento', ' no  ');
  await press('Conferma');
  expect(screen.getByText('Inserisci un motivo di almeno 5 caratteri.')).toBeTruthy();
  expect(commands(circuit, 'block')).toEqual([]);

  await write('Motivo dell’intervento', ' Documento scaduto ');
  // The refusal leaves the sheet open with its reason, so the second confirmation below works
  // without writing it again.
  circuit.fail({ action: 'block', kind: 'refused', code: 'PV_NOT_FOUND' });
  await press('Conferma');
  await screen.findByText('Punto vendita non trovato.');
  await settled();
  // Lets the block succeed and the reading of the list fail, so the changed button must come from
  // the answer to the block itself.
  circuit.fail({ path: '/admin-pv', action: 'list', kind: 'refused', status: 503 });
  await press('Conferma');
  await screen.findByText('Punto vendita bloccato');
  // The last command is the second attempt, and its reason has lost the outer spaces.
  expect(commands(circuit, 'block').at(-1)).toEqual({
    action: 'block',
    merchantId: shop?.merchantId,
    reason: 'Documento scaduto',
  });
  expect(shop?.enabled).toBe(false);

  // The list says so though it couldn't be read again.
  await screen.findByText('Punti vendita non disponibili. Controlla la connessione e riprova.');
  await screen.findByText('Riattiva');
  // Taken back in, it drops out of the tab that shows.
  await press(/^Bloccati/);
  await press('Riattiva');
  await write('Motivo dell’intervento', 'Documenti arrivati');
  // Here the command takes effect but its answer is lost. The screen must still report the store
  // as active again, and the circuit agrees.
  circuit.fail({ action: 'unblock', kind: 'lost' });
  await press('Conferma');
  await screen.findByText('Punto vendita riattivato');
  expect(shop?.enabled).toBe(true);
});

// The approval must both be announced and empty the queue, which held one application.
test('an application is decided once its reason is long enough', async () => {
  const { circuit } = open((account) => <PvManagementAdmin {...account} />, 'Chiara Romano');
  await screen.findByText('Nuove Candidature PV (1)');
  await press('Approva');
  await write('Motivo', 'Documenti in ordine');
  await press('Conferma');
  await screen.findByText('Candidatura approvata');
  await screen.findByText('Nessuna candidatura da esaminare.');
  expect(circuit.stores.map(({ name }) => name)).toContain('Le Fournil d’Emma');
});

test('an application that a colleague has approved meanwhile leaves the queue', async () => {
  const { circuit } = open((account) => <PvManagementAdmin {...account} />, 'Chiara Romano');
  await press('Rifiuta');
  const applicationId = applicationsOf(circuit)[0]?.id ?? '';
  // Decided directly in the circuit while the sheet is open, so the screen still offers a
  // rejection that can no longer be made. The refusal must be explained and the stale entry must
  // go.
  decide({ applicationId, decision: 'approve', reason: 'Documenti in ordine' }, circuit);
  await write('Motivo', 'Documenti mancanti');
  await press('Conferma');
  await screen.findByText('Candidatura già approvata: non si può rifiutare.');
  await screen.findByText('Nessuna candidatura da esaminare.');
});

test('stories that were switched though the answer got lost are said to be', async () => {
  const { circuit } = open((account) => <StoriesAdmin {...account} />, 'Chiara Romano');
  circuit.fail({ action: 'set', kind: 'lost' });
  // The switch is found by its spoken label, which joins 'Storie' and the name of the store. It
  // was on, so the message speaks of switching off.
  await press('Storie Pizzeria Vesuvio');
  await screen.findByText('Storie disattivate per Pizzeria Vesuvio.');
});

test('functions that got no answer are sent once more under the same key, and what is said of them goes in time', async () => {
  const { circuit } = open((account) => <PvFeaturesAdmin {...account} />, 'Chiara Romano');
  await press('Pizzeria Vesuvio');
  // Its functions stand far below what was pressed, and name it too.
  expect(screen.getAllByText('Pizzeria Vesuvio')).toHaveLength(2);
  // The explanation is no alert.
  expect(screen.queryByRole('alert')).toBeNull();
  await press('Marketing/Ads');
  // Both failures stand ready before the first save. After it the outcome counts as unknown and
  // the changes are still marked as unsaved.
  circuit.fail({ action: 'set', kind: 'unreachable' });
  circuit.fail({ action: 'set', kind: 'unreachable' });
  await press('Salva configurazione');
  await screen.findByText('Esito non ricevuto. Aggiorna l’elenco prima di riprovare.');
  expect(screen.getByText('Modifiche non salvate')).toBeTruthy();
  // Reading again clears the message but must keep the edited functions, since the next save
  // follows without another switch.
  await press('Aggiorna');
  expect(screen.queryByText(/^Esito non ricevuto/)).toBeNull();
  await press('Salva configurazione');
  await screen.findByText('Funzioni PV aggiornate.');
  // The catalogue has eleven functions, and ten are on once this change is saved.
  expect(screen.getByText('10/11 attive')).toBeTruthy();
  await settled();
  const [first, second] = commands(circuit, 'set');
  // Compares the whole bodies, so a new key or other data in the repeated request would fail here.
  expect(second).toEqual(first);
  // A further edit makes the success message out of date, so it has to vanish.
  await press('Marketing/Ads');
  expect(screen.queryByText('Funzioni PV aggiornate.')).toBeNull();
});
