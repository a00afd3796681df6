/*
 * Drives the administration by what stands on the screen: who gets in, how tabs, tiles, search and
 * back lead about, what the reports show, and what happens to half-written text. The line “area ·
 * tool” tells which tool is open. Each test opens a console of its own through openConsole, but
 * all share one circuit and its list of requests. That is why the test of who gets in has to come
 * first: it expects no admin reading in that list, and a later console would have put some there.
 */
import { act, screen } from '@testing-library/react-native';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, pause, press, write } from '#dev/testing/screen';
import { AdminHubPanel } from './AdminHubPanel';

// Jest lifts this above the imports, so the panel gets the mocked toast although it is imported
// earlier.
jest.mock('#/platform/toast');

/** Nothing here changes it, and its ledger takes a while to add up. */
const circuit = createCircuit();

/**
 * The default person is an administrator; a test that wants somebody turned away names another
 * one.
 */
function openConsole(name = 'Chiara Romano') {
  const back = backTable();
  const onClose = jest.fn();
  open(
    (account) => (
      <Back value={back}>
        <AdminHubPanel {...account} onClose={onClose} />
      </Back>
    ),
    name,
    circuit,
  );
  return { onClose, goBack: () => act(() => back.press()) };
}

test('lets nobody in but administrators, and reads nothing for the others', async () => {
  openConsole('Marco Esposito');
  // Trying again must not get further either, so the requests are looked at only after this.
  await press('Riprova');
  expect(await screen.findByText(/^L’amministrazione richiede il ruolo/)).toBeTruthy();
  expect(circuit.requests.some(({ address }) => address.includes('admin-reads'))).toBe(false);
});

test('a tab shows its tools and leaves the open one, a tile opens it, and back leads out by the first one', async () => {
  const { onClose, goBack } = openConsole();
  await press('Sistema');
  // Pressing the tab changed the tools on offer, but the first tool is still the open one.
  expect(screen.getByText('Operazioni · Centro operativo')).toBeTruthy();
  await press('Laboratorio test');
  expect(screen.getByText('Sistema · Laboratorio test')).toBeTruthy();
  await press('Saldi, scostamenti e invarianti del registro.');
  expect(screen.getByText('Sistema · Integrità Nubix')).toBeTruthy();
  // One step leads straight to the first tool and not through “Laboratorio test”, open in between;
  // from the first tool the next step leads out.
  goBack();
  expect(screen.getByText('Operazioni · Centro operativo')).toBeTruthy();
  expect(onClose).not.toHaveBeenCalled();
  goBack();
  expect(onClose).toHaveBeenCalled();
});

test('the search leads to tools, and to members by their name', async () => {
  openConsole();
  await press('Player e rete');
  // The spaces around the name must be gone in the suggestion that is pressed next.
  await write('Ricerca universale amministrazione', ' Giulia Ferrari ');
  await press('Cerca «Giulia Ferrari» nei Player');
  expect(screen.getByText('Player e rete · Schede Player')).toBeTruthy();
  expect(await screen.findByText('Giulia Ferrari')).toBeTruthy();
  // Opening the result has to empty the search, which leaves nothing to clear.
  expect(canPress('Cancella ricerca')).toBe(false);
  // The word is no part of the tool's name, so the search has to know more of a tool than its
  // title.
  await write('Ricerca universale amministrazione', 'iban');
  await press('Prelievi');
  expect(screen.getByText('Operazioni · Prelievi')).toBeTruthy();
});

test('an identifier opens the audit in place of its form, until the tool is opened again', async () => {
  openConsole();
  const [store] = circuit.stores;
  await press('Finanza e crescita');
  await press('Sostenibilità NB');
  await press('Punto vendita');
  // A name is no identifier: the form has to say so and stay, while the real one passes below
  // despite the space before it.
  await write('Identificativo ZEFO', 'pizzeria');
  await press('Consulta →');
  expect(screen.getByText('Inserisci un ID ZEFO valido.')).toBeTruthy();
  await write('Identificativo ZEFO', ` ${store?.id}`);
  await press('Consulta →');
  expect(await screen.findByText('Scadenze e sottrazioni')).toBeTruthy();
  expect(screen.queryByLabelText('Identificativo ZEFO')).toBeNull();
  // Pressing the tool that is already open starts it over: the form is back, and empty.
  await press('Sostenibilità NB');
  expect(screen.getByLabelText('Identificativo ZEFO').props.value).toBe('');
  expect(screen.getByText('ID punto vendita ZEFO')).toBeTruthy();
});

// Area, tool, and a text of its report. Waiting for the text shows that the report was read, not
// just that its tool opened.
test.each([
  ['Punti vendita', 'Accesso e PIN', 'Pizzeria Vesuvio'],
  ['Finanza e crescita', 'Transazioni', 'Volume ultimi 7 giorni'],
  ['Finanza e crescita', 'Analisi e grafici', 'Top 10 città'],
  ['Sistema', 'Salute operativa', 'Informazioni, non allarmi'],
  ['Sistema', 'Integrità Nubix', 'Nessuna violazione trovata'],
  ['Sistema', 'Sicurezza', 'Regole applicate'],
  ['Sistema', 'Registro azioni', 'Punto vendita bloccato'],
])('%s: %s reads its report', async (area, tool, found) => {
  openConsole();
  await press(area);
  await press(tool);
  expect(await screen.findByText(found)).toBeTruthy();
});

test('a report that fails keeps what it had shown', async () => {
  openConsole();
  await press('Sistema');
  await press('Sicurezza');
  await screen.findByText('Regole applicate');
  // Set only after the first report is there, so that the refusal meets the second reading and
  // there is something to keep.
  circuit.fail({ kind: 'refused', path: 'admin-reads', code: 'ADMIN_READ_FORBIDDEN' });
  await press('Aggiorna');
  expect(await screen.findByText('Questo account non ha i permessi necessari.')).toBeTruthy();
  expect(screen.getByText('Regole applicate')).toBeTruthy();
});

test('another tool asks before it takes a half-written reason along, until that is taken back', async () => {
  openConsole();
  await press('Problemi consegna');
  await press('Risolvi');
  await write('Come è stato risolto', 'Cliente');
  await press('Centro');
  await press('Annulla');
  // With the reason taken back nothing is left to lose, so this press leads on at once.
  await press('Centro');
  expect(screen.getByText('Operazioni · Centro operativo')).toBeTruthy();
});

test('the arrow asks before it takes a half-written answer along, and the back key leads to its list', async () => {
  const { onClose, goBack } = openConsole();
  await press('Supporto clienti');
  await press('Punti della cena non accreditati');
  await write('Nota interna', 'Chiamare la banca');
  // The arrow on the screen aims out of the whole console, unlike the back key below, which closes
  // just the open request.
  await press('Indietro');
  expect(onClose).not.toHaveBeenCalled();
  goBack();
  await press('Punti della cena non accreditati');
  // The note has outlived the way to the list and back, so going there needs no question.
  expect(screen.getByLabelText('Nota interna').props.value).toBe('Chiamare la banca');
  await pause();
  // The note is still not sent, yet this press leaves: the arrow has asked before.
  await press('Indietro');
  expect(onClose).toHaveBeenCalled();
});
