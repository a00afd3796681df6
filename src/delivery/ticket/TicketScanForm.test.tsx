import { screen } from '@testing-library/react-native';
import { pickPicture } from '#/platform/pictures';
import { ZefoTicket } from '#/platform/zefoTicket';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { keystore } from '#dev/testing/keystore';
import { open, press } from '#dev/testing/screen';
import { DeliveryPanel } from '../DeliveryPanel';

jest.mock('#/platform/identity');
jest.mock('#/platform/links');
jest.mock('#/platform/toast');
jest.mock('#/platform/pictures');
jest.mock('#/platform/zefoTicket', () => ({
  ZefoTicket: { recognize: jest.fn(), load: jest.fn(), sharedPhoto: jest.fn() },
}));

const photos = jest.mocked(ZefoTicket as NonNullable<typeof ZefoTicket>);
const text = 'Client: Elena Marchal\nAdresse client: Rue Darchis 12\n4000 Liège\nTotal 31,50';

function openStore() {
  const circuit = createCircuit();
  open(
    ({ origin, getToken }) => <DeliveryPanel getToken={getToken} onClose={() => {}} origin={origin} />,
    'Marco Esposito',
    circuit,
  );
  return circuit;
}

const pick = () => press('Oppure carica una foto/PDF già esistente');

beforeEach(() => {
  keystore.clear();
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///picked.jpg', width: 9, height: 9 });
  photos.recognize.mockResolvedValue(JSON.stringify({ uri: 'file:///kept.jpg', fingerprint: 'f1', text }));
  photos.sharedPhoto.mockResolvedValue('/9j/AAAA');
});

test('the server’s reading wins over the phone’s, which stays when that fails', async () => {
  const circuit = openStore();
  await pick();
  await screen.findByText('Dati essenziali estratti — verifica il ticket');
  expect(screen.queryByDisplayValue('Elena Marchal')).toBeNull();

  circuit.fail({ action: 'scanExtract', kind: 'refused', code: 'TICKET_AI_UNAVAILABLE' });
  await pick();
  await screen.findByText(
    'Lettura AI non riuscita (TICKET_AI_UNAVAILABLE). Foto conservata: completa i dati a mano.',
  );
  for (const value of ['Elena Marchal', 'Rue Darchis 12, 4000 Liège', '31.50'])
    screen.getByDisplayValue(value);
});

test('a photo that the server lacks can be saved again, and goes on its run', async () => {
  const circuit = openStore();
  circuit.fail({ action: 'scanDraftSave', kind: 'refused', code: 'INVALID_PHOTO' });
  await pick();
  await screen.findByText(
    'Foto conservata sul telefono, salvataggio sul server non riuscito (INVALID_PHOTO): completa i dati o riprova.',
  );
  await press('Riprova salvataggio foto');
  expect(screen.queryByText('Riprova salvataggio foto')).toBeNull();

  circuit.fail({ action: 'photoSave', kind: 'unreachable' });
  await press('Crea corsa e invia al driver');
  await screen.findAllByText(/^Consegna registrata, foto non allegata/);
  await press('Riallega foto del ticket');
  await screen.findAllByText('Foto del ticket allegata alla consegna.');
  expect(runsOf(circuit).find(({ fingerprint }) => fingerprint === 'f1')?.photo).toBe('/9j/AAAA');
});

test('a photo that can’t be read leaves the form as it is', async () => {
  photos.recognize.mockRejectedValue(new Error('no photo'));
  openStore();
  await pick();
  await screen.findByText('Foto non leggibile. Riprova con un’altra immagine.');
});
