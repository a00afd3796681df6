import { act, render, screen } from '@testing-library/react-native';
import * as scanner from '#/ui/qr/CustomerQRScanner';
import { press, write } from '#dev/testing/screen';
import { TableQRPanel } from './TableQRPanel';

jest.mock('#/ui/qr/CustomerQRScanner', () => ({ CustomerQRScanner: jest.fn(() => null) }));

const camera = jest.mocked(scanner.CustomerQRScanner);
const onStore = jest.fn();
const page = (active = true) => (
  <TableQRPanel active={active} onClose={() => {}} onStore={onStore} stores={[{ id: 'S1', name: 'Forno' }]} />
);

test('a code leads to the menu of its store; a wrong one after it does not', async () => {
  render(page());
  await press('Scansiona QR tavolo');
  act(() => camera.mock.lastCall?.[0].onScan('https://zefo.test/?pv=S1&table=4'));
  expect(screen.getByText('Forno')).toBeTruthy();
  await press('Apri menu del negozio');
  expect(onStore.mock.calls).toEqual([['S1']]);

  await press('Inserisci codice manualmente');
  await write('Link del QR tavolo', 'tavolo 4');
  await press('Conferma codice');
  expect(screen.getByText(/^QR tavolo non valido/)).toBeTruthy();
  expect(screen.queryByText('Forno')).toBeNull();

  await press('Inserisci codice manualmente');
  expect(screen.getByLabelText('Link del QR tavolo').props.value).toBe('');
  await write('Link del QR tavolo', 'https://zefo.test/?pv=S9&table=4');
  await press('Conferma codice');
  expect(screen.getByText('Negozio non disponibile in questo elenco')).toBeTruthy();
  expect(screen.queryByText('Apri menu del negozio')).toBeNull();
});

test('the camera closes with its page, and stays closed', async () => {
  render(page());
  await press('Scansiona QR tavolo');
  screen.rerender(page(false));
  camera.mockClear();
  screen.rerender(page());
  expect(camera).not.toHaveBeenCalled();
});
