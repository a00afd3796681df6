/*
 * Drives the home settings and the matrix repair as an administrator would, by pressing and
 * writing on the rendered screen, against a test circuit that holds the stored switches. The tests
 * make chosen requests fail, change stored values behind the screen's back, and then check the
 * visible texts, the requests sent and what is stored. A failure has to be set up before the press
 * that sets off the request it is meant for.
 */
import { act, screen } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { homeSettings } from '#dev/circuit/areas/home/settings';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { HomeConfigAdmin } from './HomeConfigAdmin';
import { MatrixAdmin } from './MatrixAdmin';

test('only the sections that were switched are published', async () => {
  const { circuit } = open((account) => <HomeConfigAdmin {...account} />, 'Chiara Romano');
  // Two presses bring the switch back to its stored value, so there must be nothing to publish.
  await press('Footer');
  await press('Footer');
  expect(canPress('Nessuna modifica')).toBe(false);
  await press('Pubblicità da scorrere');
  await press('Storie dei negozi');
  // A colleague's switch is read by itself: it takes none of these away, and none of them turns it back.
  homeSettings(circuit).show_reorder = false;
  act(emitEndedElsewhere);
  await settled();
  await screen.findByText('12 / 14 sezioni visibili');
  // The first attempt is refused, so the second press on the same button has to send the same
  // changes again.
  circuit.fail({ action: 'homeSave', kind: 'refused', code: 'INVALID_HOME_SETTINGS' });
  await press('Salva modifiche');
  await screen.findByText('Impostazioni non valide. Ricarica e riprova.');
  await press('Salva modifiche');
  await screen.findByText('Configurazione Home pubblicata.');
  // A request without a body has no JSON to parse; '{}' gives it an object whose action is
  // undefined, and the filter below drops it.
  const sent = circuit.requests.map(({ text }) => JSON.parse(text || '{}'));
  const [first, second] = sent.filter(({ action }) => action === 'homeSave');
  expect(second.settings).toEqual({ show_stories: false, show_ads: false });
  // The refused attempt used up its key: the next attempt must carry a new one.
  expect(second.requestKey).not.toBe(first.requestKey);
  expect(homeSettings(circuit)).toMatchObject({ show_ads: false, show_footer: true, show_reorder: false });
  expect(canPress('Nessuna modifica')).toBe(false);
});

test('what a colleague has turned back since is published again', async () => {
  const { circuit } = open((account) => <HomeConfigAdmin {...account} />, 'Chiara Romano');
  const publish = async () => {
    await press('Pubblicità da scorrere');
    await press('Salva modifiche');
  };
  circuit.fail({ action: 'homeSave', kind: 'lost' });
  // One publish has to use up both losses, since the later publish in this test must succeed.
  circuit.fail({ action: 'homeSave', kind: 'lost' });
  await publish();
  await screen.findByText('Esito non ricevuto. Ricarica per vedere lo stato reale.');
  // Plays the colleague: the stored value is on again, whatever became of the lost request.
  homeSettings(circuit).show_ads = true;
  await press('Ricarica');
  // After the reload the switch starts from on, so this press turns it off once more, and that
  // counts as a change to send.
  await publish();
  await screen.findByText('Configurazione Home pubblicata.');
  expect(homeSettings(circuit).show_ads).toBe(false);
});

test('what was published is saved, even if it cannot be read again', async () => {
  const { circuit } = open((account) => <HomeConfigAdmin {...account} />, 'Chiara Romano');
  await press('Footer');
  // Set up after the first reading, so it hits the one that follows the save. The save itself
  // succeeds.
  circuit.fail({ action: 'home', kind: 'refused', status: 503 });
  await press('Salva modifiche');
  await screen.findByText('Impostazioni non disponibili. Controlla la connessione e riprova.');
  expect(screen.getByText('Nessuna modifica')).toBeTruthy();
});

test('the matrix is repaired for a reason, and then has nothing to repair', async () => {
  open((account) => <MatrixAdmin {...account} />, 'Chiara Romano');
  await press('Prepara correzione');
  // Six characters as typed but two once trimmed, so a check on the raw length would wrongly let
  // it through the minimum of five.
  await write('Motivo della correzione', ' no   ');
  expect(canPress('Conferma correzione')).toBe(false);
  await write('Motivo della correzione', 'Contatori fermi a ieri');
  await press('Conferma correzione');
  // The pattern wants a number that doesn't start with 0, so a repair that realigned nothing fails
  // the test.
  await screen.findByText(/^Correzione eseguita: [1-9]\d* valori riallineati\.$/);
  await screen.findByText('Nessuna anomalia');
  expect(screen.queryByText('Correggi i dati')).toBeNull();
});
