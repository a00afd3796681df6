/*
 * Drives the stories panel through its screen against a simulated service, the circuit, whose
 * answers can be made to fail on demand. The tests cover publishing across lost answers, the
 * filters and the list of who reacted, a list that can't be read again, and an account that can't
 * publish. Each test opens the panel on a circuit of its own, and `emitStoryReactionsChanged`
 * makes the panel read its list again without a press.
 */
import { act, screen } from '@testing-library/react-native';
import { askForPictures, encodeJpeg, pickPicture } from '#/platform/pictures';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { storiesOf } from '#dev/circuit/areas/shop/stories';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { emitStoryReactionsChanged } from '../storyChanges';
import { PVStoriesPanel } from './PVStoriesPanel';

// Jest lifts this call above the imports, so whatever imports the module gets the mock as well,
// not just this test.
jest.mock('#/platform/pictures');

function start(name = 'Marco Esposito', place = 0) {
  const circuit = createCircuit();
  const store = shopsOf(circuit)[place];
  const storeId = store?.id as string;
  open(
    (account) => <PVStoriesPanel {...account} onClose={() => {}} storeId={storeId} storeName="Il negozio" />,
    name,
    circuit,
  );
  // `stories` is a function so that each call looks at what the circuit holds at that moment,
  // before and after publishing.
  return { circuit, stories: () => storiesOf(storeId, circuit) };
}

test('a photo stays while customers react, and is published once though its answer was lost', async () => {
  jest.mocked(askForPictures).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///photo', width: 4000, height: 3000 });
  const photo = { uri: 'file:///small', width: 1280, height: 960, base64: '/9j/4AAQ' };
  jest.mocked(encodeJpeg).mockResolvedValue(photo);
  const { circuit, stories } = start();
  const before = stories().length;

  await press('🖼️ Galleria');
  await write('Descrizione della storia', 'Oggi forno aperto');
  expect(encodeJpeg).toHaveBeenCalledWith('file:///photo', { quality: 0.8, width: 1280 });
  // The panel reads its list again on this event; the chosen photo and its text have to outlive
  // that.
  act(emitStoryReactionsChanged);
  await settled();

  // The loop runs once per letter, so two failures are queued before the button is pressed.
  for (const _ of 'ab') circuit.fail({ action: 'publishStory', kind: 'lost' });
  await press('Pubblica Storia');
  await screen.findByText(/^Connessione interrotta: non so se la storia è stata pubblicata/);
  // The text is edited before the second attempt, yet the story that shows in the end has the
  // first wording, and there is just one more than before.
  await write('Descrizione della storia', 'Oggi forno aperto!');
  await press('Pubblica Storia');
  await screen.findByText('✅ Storia pubblicata!');
  screen.getByText(/^L’invio precedente era già arrivato/);
  await screen.findByText('Oggi forno aperto');
  expect(stories()).toHaveLength(before + 1);
});

test('the list is sifted by age, and tells who reacted', async () => {
  start();
  await screen.findByText('Sabato la Diavola ha fatto il pieno.');
  await press('Ultime 24 ore');
  expect(screen.queryByText('Sabato la Diavola ha fatto il pieno.')).toBeNull();
  await press('Archiviate');
  await screen.findByText('Nessuna storia per questo filtro.');
  // "Archiviate" left no card on the screen, and the reactions button sits on a card, so a filter
  // that has stories comes first.
  await press('Precedenti');
  await press('Chi ha reagito e visto');
  await screen.findByText('Hanno reagito');
  await press('Chi ha reagito e visto');
  expect(screen.queryByText('Hanno reagito')).toBeNull();
});

test('a list that was not read again says so, and goes once the stories are switched off', async () => {
  const { circuit } = start();
  await screen.findByText('Sabato la Diavola ha fatto il pieno.');
  circuit.fail({ action: 'storeStories', kind: 'unreachable' });
  act(emitStoryReactionsChanged);
  await screen.findByText('Storie non disponibili. Riprova.');
  screen.getByText('Sabato la Diavola ha fatto il pieno.');
  // An unreachable service leaves the earlier stories below the message; this refusal has to take
  // the create card away.
  circuit.fail({ action: 'storeStories', kind: 'refused', code: 'STORIES_DISABLED' });
  act(emitStoryReactionsChanged);
  await screen.findByText(/^Le storie sono state disattivate/);
  // With the next answer delayed by 500 ms, this checks that merely asking again doesn't bring the
  // create card back.
  circuit.fail({ action: 'storeStories', kind: 'late', milliseconds: 500 });
  await press('Aggiorna');
  expect(screen.queryByText('Crea Nuova Storia')).toBeNull();
});

test('a manager sees the stories and publishes none', async () => {
  start('Sophie Lambert', 1);
  await screen.findByText('La pubblicazione delle storie non è ancora attiva su questo servizio.');
  expect(canPress('🖼️ Galleria')).toBe(false);
});
