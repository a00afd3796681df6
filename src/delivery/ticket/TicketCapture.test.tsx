import { act, screen } from '@testing-library/react-native';
import { canPress, open, press, write } from '#dev/testing/screen';
import { TicketCapture } from './TicketCapture';

jest.mock('#/platform/pictures');
jest.mock('#/platform/zefoTicket', () => ({
  get ZefoTicket() {
    return mockPhotos;
  },
}));

let mockPhotos: { load: jest.Mock } | null;

const scan = (text: string) => JSON.stringify({ uri: 'file:///kept.jpg', fingerprint: 'f1', text });

function start(kept: string | null, delivery = false) {
  mockPhotos = { load: jest.fn().mockResolvedValue(kept) };
  const onUse = jest.fn();
  open(() => <TicketCapture delivery={delivery} onClose={() => {}} onUse={onUse} scope="till" />);
  return onUse;
}

test('without its part of the app it says so, and has no camera', async () => {
  mockPhotos = null;
  open(() => <TicketCapture onClose={() => {}} onUse={() => {}} scope="till" />);
  await screen.findByText('Lettura ticket disponibile nella nuova versione Android.');
  expect([canPress('Torna alla cassa'), canPress('Consenti fotocamera')]).toEqual([true, false]);
});

test('the last photo comes back with what was read on it', async () => {
  const onUse = start(scan('Ticket #7\nCliente: Giulia\nTotale 12,40'));
  await screen.findByText('Controlla il totale e scegli il cliente prima di preparare l’ordine.');
  await press('Usa ticket in cassa');
  expect(onUse).toHaveBeenCalledWith({
    amount: '12.40',
    name: 'Giulia',
    address: '',
    phone: '',
    fingerprint: 'f1',
    reference: '7',
    notes: '',
  });
});

test('the till wants a total, a delivery doesn’t', async () => {
  start(scan(''));
  await screen.findByText('Foto salvata. Testo non leggibile: inserisci totale e cliente.');
  // A button that has just come takes no press.
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  expect(canPress('Usa ticket in cassa')).toBe(false);
  await write('Totale letto dal ticket', '5');
  expect(canPress('Usa ticket in cassa')).toBe(true);
  screen.unmount();

  const onUse = start(scan(''), true);
  await press('Usa ticket per consegna');
  expect(onUse).toHaveBeenCalled();
});
