/*
 * Drives the photo editor against a simulated circuit, with the phone's picture functions mocked.
 * By default permission is granted, a photo is picked and its encoding succeeds; a test overrides
 * one step or arms a fault just before the press it is meant for. The circuit is shared by the
 * whole file, so what one test sets there can reach the next.
 */
import { render, screen } from '@testing-library/react-native';
import * as pictures from '#/platform/pictures';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { press, settled } from '#dev/testing/screen';
import { AvatarEditor } from './AvatarEditor';

jest.mock('#/platform/pictures');

const circuit = createCircuit();
const photo = { uri: 'file:///a.jpg', width: 900, height: 900 };

async function open(name: string, props = {}) {
  const { origin, getToken } = signedIn(circuit, name);
  render(<AvatarEditor getToken={getToken} origin={origin} {...props} />);
  // Checked before anything has settled: the one button is there from the start, but can't be
  // pressed until the reading has ended.
  expect(screen.getByRole('button')).toBeDisabled();
  await settled();
}

const sent = () => circuit.requests.filter(({ address }) => address.endsWith('personal-avatar'));

beforeEach(() => {
  // Empties the log in place. The circuit's people and their photos stay as the last test left
  // them.
  circuit.requests.length = 0;
  jest.mocked(pictures.askForPictures).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(pictures.pickPicture).mockResolvedValue(photo);
  jest.mocked(pictures.encodeJpeg).mockResolvedValue({ ...photo, base64: '/9j/AAAA' });
});

test('a photo is set, its lost answer asked for again, and removed', async () => {
  await open('Emma Dubois', { fallbackUri: 'https://zefo.test/emma.jpg' });
  expect(screen.getByLabelText('Foto profilo').props.source.uri).toBe('https://zefo.test/emma.jpg');
  circuit.fail({ path: 'personal-avatar', kind: 'lost' });
  await press('Aggiungi foto profilo');
  await press('Riprova');
  const [first, second] = sent();
  // The retry repeats the same body to the letter, so the service can recognise a photo whose
  // answer was lost.
  expect(second?.text).toBe(first?.text);
  expect(screen.getByLabelText('Foto profilo').props.source.uri).toMatch(/^data:/);
  expect(screen.queryByLabelText('Riprova')).toBeNull();
  await press('Rimuovi foto profilo');
  screen.getByLabelText('Aggiungi foto profilo');
});

test('what can’t be picked sends nothing, and picking none says nothing', async () => {
  await open('Emma Dubois');
  screen.getByLabelText('Nessuna foto profilo');
  jest.mocked(pictures.askForPictures).mockResolvedValueOnce({ granted: false, canAskAgain: false });
  await press('Aggiungi foto profilo');
  screen.getByText(/^Permesso negato/);
  // Permission and picking succeed again here, as the earlier override held for one call; now the
  // encoding fails.
  jest.mocked(pictures.encodeJpeg).mockRejectedValueOnce(new Error());
  await press('Aggiungi foto profilo');
  screen.getByText('Foto non utilizzabile. Scegline un’altra.');
  jest.mocked(pictures.pickPicture).mockResolvedValueOnce(null);
  await press('Aggiungi foto profilo');
  // Also shows that a new attempt takes away the message of the one before.
  expect(screen.queryByRole('alert')).toBeNull();
  expect(sent()).toEqual([]);
});

test('a refused photo is not offered again; a failed reading leaves the controls', async () => {
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await open('Emma Dubois');
  screen.getByText(/^Dati non disponibili/);
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await press('Riprova');
  expect(screen.queryByRole('alert')).toBeNull();
  circuit.fail({ path: 'personal-avatar', kind: 'refused', status: 413, code: 'INVALID_AVATAR' });
  await press('Aggiungi foto profilo');
  screen.getByText('Foto non valida o troppo grande. Scegline un’altra.');
  // Resending and reading again share this label, so neither button may be left.
  expect(screen.queryByLabelText('Riprova')).toBeNull();
});

test('a photo that was set shows though it can’t be read again', async () => {
  await open('Emma Dubois');
  // Armed after the first reading, so it meets the one that follows the upload; the photo shown
  // must then come from what was sent.
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await press('Aggiungi foto profilo');
  expect(screen.getByLabelText('Foto profilo').props.source.uri).toMatch(/^data:/);
  // Leaves the shared circuit without the photo set here.
  await press('Rimuovi foto profilo');
});

test('without the service there is only a word about it', async () => {
  circuit.person('Davide Conti').linked = true;
  await open('Davide Conti');
  screen.getByText('La foto profilo non è ancora attiva su questo servizio.');
  expect(screen.queryByRole('button')).toBeNull();
});
