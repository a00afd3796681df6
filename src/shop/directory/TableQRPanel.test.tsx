import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as scanner from '#/ui/qr/CustomerQRScanner';
import { TableQRPanel } from './TableQRPanel';

jest.mock('#/ui/qr/CustomerQRScanner', () => ({ CustomerQRScanner: jest.fn(() => null) }));

const camera = jest.mocked(scanner.CustomerQRScanner);
const onStore = jest.fn();
const page = (active = true) => (
  <TableQRPanel active={active} onClose={() => {}} onStore={onStore} stores={[{ id: 'S1', name: 'Forno' }]} />
);

const press = (name: string) => fireEvent.press(screen.getByText(name));

test('a code leads to the menu of its store; a wrong one after it does not', () => {
  render(page());
  press('Scansiona QR tavolo');
  act(() => camera.mock.lastCall?.[0].onScan('https://zefo.test/?pv=S1&table=4'));
  expect(screen.getByText('Forno')).toBeTruthy();
  press('Apri menu del negozio');
  expect(onStore.mock.calls).toEqual([['S1']]);

  press('Inserisci codice manualmente');
  fireEvent.changeText(screen.getByLabelText('Link del QR tavolo'), 'tavolo 4');
  press('Conferma codice');
  expect(screen.getByText(/^QR tavolo non valido/)).toBeTruthy();
  expect(screen.queryByText('Forno')).toBeNull();

  press('Inserisci codice manualmente');
  expect(screen.getByLabelText('Link del QR tavolo').props.value).toBe('');
  fireEvent.changeText(screen.getByLabelText('Link del QR tavolo'), 'https://zefo.test/?pv=S9&table=4');
  press('Conferma codice');
  expect(screen.getByText('Negozio non disponibile in questo elenco')).toBeTruthy();
  expect(screen.queryByText('Apri menu del negozio')).toBeNull();
});

test('the camera closes with its page, and stays closed', () => {
  render(page());
  press('Scansiona QR tavolo');
  screen.rerender(page(false));
  camera.mockClear();
  screen.rerender(page());
  expect(camera).not.toHaveBeenCalled();
});
