import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { askForPictures, encodeJpeg, pickPicture } from '#/platform/pictures';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { PVSettingsPanel } from './PVSettingsPanel';
import { readStoreImages, storeImageMessage } from './storeImages';

jest.mock('#/platform/pictures');

const start = (name = 'Marco Esposito') => {
  const circuit = createCircuit();
  const [shop, trattoria] = shopsOf(circuit);
  const storeId = (name === 'Marco Esposito' ? shop : trattoria)?.id as string;
  open((account) => <PVSettingsPanel {...account} storeId={storeId} />, name, circuit);
  return { circuit, storeId };
};

test('a change that somebody else has overtaken is refused, and made on the new state', async () => {
  const { circuit, storeId } = start();
  await screen.findByText('Suono: attivo');
  const alerts = circuit.state(`store alerts ${storeId}`, () => ({ version: 0 }));
  alerts.version = 7;
  await press('Consegne: attivi');
  await screen.findByText(/Ricaricate, riprova/);
  await press('Consegne: attivi');
  await screen.findByText('Consegne: disattivati');
  expect(screen.queryByText(/Ricaricate, riprova/)).toBeNull();
  expect(alerts).toMatchObject({ version: 8, preferences: { mutedTypes: ['new_delivery'] } });
});

test('a change whose answer was lost shows as it was made', async () => {
  const { circuit } = start();
  circuit.fail({ action: 'savePvNotificationSettings', kind: 'lost' });
  await press('Suono: attivo');
  await screen.findByText('Suono: disattivato');
  expect(screen.queryByText(/Salvataggio non riuscito/)).toBeNull();
  await press('Suono: disattivato');
  await screen.findByText('Suono: attivo');

  for (const action of ['savePvNotificationSettings', 'pvNotificationSettings']) {
    circuit.fail({ action, kind: 'lost' });
  }
  await press('Suono: attivo');
  await screen.findByText(/^Esito non ricevuto/);
  await press('Suono: attivo');
  await screen.findByText('Suono: disattivato');
  expect(screen.queryByText(/Ricaricate, riprova/)).toBeNull();
});

test('a time that could not be saved stays as it was typed, until somebody else has set another', async () => {
  const { circuit, storeId } = start();
  await press('Non attivo');
  const field = await screen.findByLabelText('Inizio orario silenzioso');
  const shown = () => screen.getByLabelText('Inizio orario silenzioso').props.value;
  const leave = async () => {
    fireEvent(field, 'blur');
    await settled();
  };
  circuit.fail({ action: 'savePvNotificationSettings', kind: 'unreachable' });
  await write('Inizio orario silenzioso', '21:15');
  await leave();
  await screen.findByText(/^Salvataggio non riuscito/);
  expect(shown()).toBe('21:15');
  await leave();
  const alerts = circuit.state(`store alerts ${storeId}`, () => ({ version: 0, preferences: {} }));
  expect(alerts.preferences).toMatchObject({ quietHoursStart: '21:15' });

  await write('Inizio orario silenzioso', '20:45');
  alerts.version += 1;
  alerts.preferences = { ...alerts.preferences, quietHoursStart: '23:30' };
  await leave();
  await screen.findByText(/Ricaricate, riprova/);
  expect(shown()).toBe('23:30');
});

test('a new logo whose answer gets lost is sent once more, and shows', async () => {
  const { circuit, storeId } = start();
  jest.mocked(askForPictures).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///logo', width: 400, height: 400 });
  const photo = { uri: 'file:///small', width: 400, height: 400, base64: '/9j/4AAQ' };
  jest.mocked(encodeJpeg).mockResolvedValue(photo);
  await screen.findByText('Nessuna immagine');
  const { length } = circuit.requests;
  jest.mocked(askForPictures).mockResolvedValueOnce({ granted: false, canAskAgain: true });
  await press('Aggiungi logo');
  await screen.findByText(/^Permesso negato/);
  expect(circuit.requests).toHaveLength(length);
  circuit.fail({ action: 'saveStoreImage', kind: 'refused', status: 504, code: 'RESULT_UNKNOWN' });
  await press('Aggiungi logo');
  await waitFor(() => expect(canPress('Rimuovi logo')).toBe(true));
  expect(encodeJpeg).toHaveBeenCalledWith('file:///logo', { quality: 0.6, width: undefined });
  expect(screen.getByLabelText('Logo').props.source.uri).toContain(`${storeId}-logo-1.jpg`);

  circuit.fail({ action: 'removeStoreImage', kind: 'lost' });
  await press('Rimuovi logo');
  await screen.findByText('Nessuna immagine');
  expect(screen.queryByText(/Riprova$/)).toBeNull();
});

test('a manager sees the settings and pictures, and changes none', async () => {
  start('Sophie Lambert');
  await screen.findByText('Puoi vedere le impostazioni; le modifica il titolare del PV.');
  await screen.findByText('Puoi vedere logo e copertina; li cambia il titolare del punto vendita.');
  expect(['Suono: attivo', 'Cambia copertina'].some(canPress)).toBe(false);
});

test.each([
  ['http://zefo.test/a', false],
  ['https://marco@zefo.test/a', false],
  ['https://zefo.test', false],
  [undefined, false],
  [null, true],
  ['https://zefo.test/a.jpg', true],
])('a logo at %s is accepted: %s', async (logoUrl, accepted) => {
  const images = { storeId: 's', logoUrl, coverUrl: null, canEdit: true, enabled: true };
  globalThis.fetch = async () => new Response(JSON.stringify(images));
  const read = readStoreImages('https://zefo.test', async () => 'token', 'actor', 's');
  expect(await read.then(() => true).catch((error: Error) => error.message)).toBe(
    accepted || 'INVALID_STORE_IMAGE',
  );
});

test.each([
  ['SOMETHING_NEW', 'Servizio non disponibile. Riprova. (SOMETHING_NEW)'],
  ['AB', 'Servizio non disponibile. Riprova.'],
  ['fetch failed', 'Servizio non disponibile. Riprova.'],
])('a failure called %s reads "%s"', (code, text) => {
  expect(storeImageMessage(new Error(code))).toBe(text);
});
