import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { notificationDate } from '#/core/formats/notificationDate';
import { translateUI } from '#/i18n/translate';
import * as phone from '#/platform/notifications';
import { Alert } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { press, settled, write } from '#dev/testing/screen';
import { NotificationPanel } from './NotificationPanel';
import { noticesOf } from './notices';

jest.mock('#/platform/notifications');

async function open(name = 'Giulia Ferrari') {
  const circuit = createCircuit();
  const onOpenDestination = jest.fn();
  const account = signedIn(circuit, name);
  render(<NotificationPanel {...account} onClose={jest.fn()} onOpenDestination={onOpenDestination} />);
  await screen.findByText('Preferenze di ricezione');
  return { circuit, onOpenDestination };
}

const sent = ({ requests }: ReturnType<typeof createCircuit>) =>
  requests.map(({ text }) => JSON.parse(text)).filter(({ action }) => !['context', 'list'].includes(action));

test('reads, opens and deletes notices', async () => {
  const { circuit, onOpenDestination } = await open();
  await press('Il tuo ordine è pronto');
  expect(onOpenDestination).toHaveBeenCalledWith({ kind: 'app', target: 'orders' });
  await screen.findByText('Da leggere (1)');

  await press('Segna tutte');
  await screen.findByText('Hai letto tutto');
  expect(screen.queryByText('Segna tutte')).toBeNull();
  expect(circuit.requests.filter(({ text }) => text.includes('"list"'))).toHaveLength(1);

  await press('Vedi tutte');
  await press('Il tuo ordine è pronto');
  expect(onOpenDestination).toHaveBeenCalledTimes(2);
  const [first, second] = screen.getAllByLabelText('Elimina notifica');
  fireEvent.press(first as never);
  fireEvent.press(second as never);
  await screen.findByText('Tutte (3)');
  expect(sent(circuit).map(({ action }) => action)).toEqual(['read', 'readAll', 'delete']);

  circuit.fail({ action: 'delete', kind: 'refused' });
  const [next, other] = screen.getAllByLabelText('Elimina notifica');
  fireEvent.press(next as never);
  await screen.findByText('Aggiornamento non completato. Riprova.');
  // That has moved it to where the first one was pressed.
  fireEvent.press(other as never);
  await settled();
  screen.getByText('Tutte (3)');
});

test('sends one change of the preferences at a time, and shows what the server kept', async () => {
  const { circuit } = await open();
  await press('Preferenze di ricezione');
  fireEvent.press(screen.getByRole('switch', { name: 'Messaggi chat' }));
  fireEvent.press(screen.getByRole('switch', { name: 'Consegne' }));
  await waitFor(() => expect(screen.getByRole('switch', { name: 'Messaggi chat' })).not.toBeChecked());
  fireEvent.press(screen.getByRole('switch', { name: 'Non disturbare di notte' }));

  fireEvent.changeText(await screen.findByLabelText('Inizio quiet hours'), ' 23:15 ');
  await press('Salva orario silenzioso');
  await screen.findByText(/23:15–08:00 · Europe\/Brussels/);
  expect(screen.getByLabelText('Inizio quiet hours')).toHaveDisplayValue('23:15');
  expect(sent(circuit)).toEqual([
    { action: 'updatePreferences', mutedTypes: ['chat'] },
    { action: 'updatePreferences', quietHoursEnabled: true },
    {
      action: 'updatePreferences',
      quietHoursStart: '23:15',
      quietHoursEnd: '08:00',
      timezone: 'Europe/Brussels',
    },
  ]);

  await write('Fuso orario notifiche', 'Liegi');
  await press('Salva orario silenzioso');
  await screen.findByText('Aggiornamento non completato. Riprova.');
  expect(screen.getByText(/23:15–08:00 · Europe\/Brussels/)).toBeTruthy();
});

test('a change whose answer got lost shows as it is, and one that was left fails aloud', async () => {
  const { circuit } = await open();
  await press('Preferenze di ricezione');
  circuit.fail({ action: 'updatePreferences', kind: 'lost' });
  await press('Messaggi chat');
  await waitFor(() => expect(screen.getByRole('switch', { name: 'Messaggi chat' })).not.toBeChecked());
  const isOpen = 'Esito non ricevuto. Controlla l’elenco prima di riprovare.';
  expect(screen.queryByText(isOpen)).toBeNull();
  circuit.fail({ action: 'updatePreferences', kind: 'unreachable' });
  await press('Messaggi chat');
  await screen.findByText(isOpen);

  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  circuit.fail({ action: 'updatePreferences', kind: 'refused' });
  fireEvent.press(screen.getByRole('switch', { name: 'Consegne' }));
  screen.unmount();
  await waitFor(() =>
    expect(alert).toHaveBeenCalledWith('Notifiche', 'Aggiornamento non completato. Riprova.'),
  );
});

test('a failed reading offers another', async () => {
  const circuit = createCircuit();
  circuit.fail({ action: 'list', kind: 'malformed' });
  render(<NotificationPanel {...signedIn(circuit, 'Giulia Ferrari')} onClose={jest.fn()} />);
  await screen.findByText('Notifiche non disponibili. Riprova.');
  expect(screen.queryByText(/Tutte \(|da leggere/)).toBeNull();
  await press('Riprova');
  await screen.findByText('Il tuo ordine è pronto');
  expect(circuit.requests.filter(({ text }) => text.includes('context'))).toHaveLength(1);
});

test.each([
  [{ granted: false, canAskAgain: true, status: 'denied' }, /Attiva gli avvisi/],
  [{ granted: false, canAskAgain: false, status: 'denied' }, /Notifiche bloccate/],
])('tells that the phone shows no notifications: %j', async (permission, text) => {
  jest.mocked(phone.notificationPermission).mockResolvedValueOnce(permission);
  await open();
  expect(screen.getByText(text)).toBeTruthy();
});

test('a notice that doesn’t say whether it was read is there to be read', () => {
  const notice = { id: 'a', type: 'system', title: 'Titolo', message: 'Testo', createdAt: '2027-01-01' };
  expect(noticesOf({ notifications: [notice, { ...notice, title: null }] })).toEqual([notice]);
});

test('writes a time as people read it', () => {
  const date = new Date(2027, 2, 5, 9, 7).toISOString();
  const written = (['it', 'en', 'fr'] as const).map((language) =>
    notificationDate(date, (text) => translateUI(language, text)),
  );
  expect(written).toEqual(['05 mar, 09:07', '05 Mar, 09:07', '05 mars, 09:07']);
  expect(notificationDate('soon', String)).toBe('');
});
