import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { deleteItem, setItem } from '#/platform/secureStorage';
import { Alert, View } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { availableTo, hold, transfersOf } from '#dev/circuit/town/ledger';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { TransferPanel } from './TransferPanel';
import { pendingTransferKey } from './transfers/pendingTransfer';

jest.useFakeTimers();

const people = createCircuit();
const giulia = people.person('Giulia Ferrari').memberId as string;
const marco = people.person('Marco Esposito').memberId as string;
const luca = people.person('Luca Moretti').memberId as string;

const onClose = jest.fn();
const show = (circuit = createCircuit()) =>
  open((account) => <TransferPanel {...account} onClose={onClose} />, undefined, circuit);

async function review(recipient: string, points: string) {
  await write('Codice ZEFO del destinatario', recipient);
  await write('Punti da inviare', points);
  await press('Verifica destinatario');
}

function madeIn(circuit: ReturnType<typeof createCircuit>) {
  const sender = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  return transfersOf(sender, circuit).filter(({ at }) => at > started);
}
const started = Date.now() - 1;

async function pressable(name: string) {
  await waitFor(() => expect(canPress(name)).toBe(true));
  return screen.getByText(name);
}

const toVerify = 'Un invio è da verificare. Recupera il suo esito prima di crearne un altro.';
const isOpen = 'Esito da verificare. Riprova lo stesso invio: non verrà duplicato.';

test('sends what was reviewed, once, and shows the receipt', async () => {
  const { circuit } = show();
  await review(` ${marco.toUpperCase()} `, '99999999');
  screen.getByText('Controlla il destinatario e inserisci punti interi positivi entro il saldo disponibile.');
  await press('Invia 100 punti');
  await press('Verifica destinatario');
  await press('Modifica');
  await write('Punti da inviare', '12000');
  await press('Verifica destinatario');
  screen.getByText('12.000 punti');
  screen.getByText('Marco Esposito');
  expect([canPress('Conferma invio'), canPress('Modifica')]).toEqual([false, true]);
  const confirm = await pressable('Conferma invio');
  fireEvent.press(confirm);
  fireEvent.press(confirm);
  await screen.findByText('Trasferimento completato');
  screen.getByText(/^Ricevuta: [\da-f-]{36}$/);
  expect(madeIn(circuit)).toMatchObject([{ recipientId: marco, points: 12_000n }]);
  expect(keystore.size).toBe(0);
});

test('a lost answer leaves nothing but the same transfer, on every screen', async () => {
  const { circuit, account } = show();
  circuit.fail({ action: 'send', kind: 'lost' });
  await review(marco, '500');
  await press('Conferma invio');
  await screen.findByText(isOpen);
  expect(canPress('Modifica')).toBe(false);

  screen.unmount();
  render(
    <View>
      <TransferPanel {...account} key="overlay" onClose={onClose} />
      <TransferPanel {...account} key="wallet" onClose={onClose} />
    </View>,
  );
  expect(await screen.findAllByText(toVerify)).toHaveLength(2);
  expect(screen.queryByText('Verifica destinatario')).toBeNull();
  await press('Verifica e riprova lo stesso invio');
  expect(await screen.findAllByText('Trasferimento completato')).toHaveLength(2);
  expect(madeIn(circuit)).toHaveLength(1);
  expect(keystore.size).toBe(0);
});

test('a screen that finds another transfer on the phone sends nothing, and takes that one over', async () => {
  const { circuit, account } = show();
  await review(marco, '500');
  const command = { recipientId: luca, points: '70', requestKey: 'another' };
  const other = JSON.stringify({ memberId: giulia, command, displayName: 'Luca Moretti' });
  keystore.set(pendingTransferKey(account.origin, giulia), other);
  await press('Conferma invio');
  await screen.findByText(toVerify);
  screen.getByText('70 punti');
  screen.getByText('Luca Moretti');
  expect(madeIn(circuit)).toEqual([]);
});

test('a transfer that was refused for good gives way to a new one, within the balance of now', async () => {
  const { circuit } = show();
  await review(marco, '500');
  const sender = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  hold(sender, Number(availableTo(sender, circuit)) - 100, circuit);
  await press('Conferma invio');
  await screen.findByText('Saldo insufficiente. Nessun nuovo trasferimento eseguito.');
  await screen.findByText('Disponibili: 100 punti');
  expect(screen.getByLabelText('Codice ZEFO del destinatario').props.value).toBe(marco);
  expect(keystore.size).toBe(0);
  await press('Invia 100 punti');
  await press('Verifica destinatario');
  await press('Conferma invio');
  await screen.findByText('Trasferimento completato');
});

test('sends nothing that the phone can’t keep, and says when it can’t forget what was made', async () => {
  const { circuit, account } = show();
  await review(marco, '500');
  jest.mocked(setItem).mockRejectedValueOnce(new Error('Full'));
  await press('Conferma invio');
  await screen.findByText('Impossibile salvare la richiesta sul dispositivo. Nessun invio eseguito.');
  expect([canPress('Modifica'), madeIn(circuit).length]).toEqual([true, 0]);
  jest.mocked(deleteItem).mockRejectedValueOnce(new Error('Full'));
  await press('Conferma invio');
  await screen.findByText(/^Trasferimento completato. La ricevuta è valida;/);

  screen.unmount();
  render(<TransferPanel {...account} onClose={onClose} />);
  await press('Verifica e riprova lo stesso invio');
  await screen.findByText('Trasferimento completato');
  expect([keystore.size, madeIn(circuit).length]).toEqual([0, 1]);
});

test('whoever has left the screen is told of a transfer that did not go through', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const { circuit } = show();
  await review(marco, '500');
  circuit.fail({ action: 'send', kind: 'refused', status: 409, code: 'TRANSFER_RECIPIENT_UNAVAILABLE' });
  fireEvent.press(await pressable('Conferma invio'));
  screen.unmount();
  await waitFor(() =>
    expect(alert).toHaveBeenCalledWith(
      'Invio non eseguito',
      'Marco Esposito: 500 punti\n\nDestinatario non disponibile. Nessun nuovo trasferimento eseguito.',
      undefined,
    ),
  );
});

test('whoever is back before their points have arrived gets the receipt', async () => {
  const { circuit, account } = show();
  await review(marco, '500');
  circuit.fail({ action: 'send', kind: 'late', milliseconds: 500 });
  fireEvent.press(await pressable('Conferma invio'));
  await settled();
  screen.unmount();
  render(<TransferPanel {...account} onClose={onClose} />);
  await screen.findByText('Trasferimento completato');
  await press('Torna indietro');
  expect(onClose).toHaveBeenCalled();
});

const unreadable =
  'Richiesta salvata da verificare: non creare un altro invio. Torna indietro e richiedi la verifica del trasferimento precedente.';

test.each([
  ['a transfer that can’t be read', (key: string) => key, '{}', unreadable],
  ['a transfer of an earlier version', () => `zefo-transfer-circuit.zefo.test-${giulia}`, 'x', unreadable],
  [
    'a damaged text',
    (key: string) => key,
    '{',
    'Trasferimenti non disponibili. Controlla l’accesso e riprova.',
  ],
])('finds %s, touches nothing and offers only the way back', async (_, keyFrom, stored, text) => {
  const key = keyFrom(pendingTransferKey('https://circuit.zefo.test', giulia));
  keystore.set(key, stored);
  show();
  await screen.findByText(text);
  expect(screen.queryByText('Verifica destinatario')).toBeNull();
  expect(keystore.get(key)).toBe(stored);
  await press('Torna indietro');
  expect(onClose).toHaveBeenCalled();
});

test('a key that the circuit knows from another transfer stops the sending', async () => {
  const { circuit } = show();
  await review(marco, '500');
  circuit.fail({ action: 'send', kind: 'refused', status: 409, code: 'TRANSFER_REQUEST_CONFLICT' });
  await press('Conferma invio');
  await screen.findByText(/^Chiave e richiesta non corrispondono/);
  expect(canPress('Verifica e riprova lo stesso invio')).toBe(false);
  expect(keystore.size).toBe(1);
});
