/*
 * Drives the cash till through its visible texts against a simulated service that can be told to
 * fail a given action. The tests look at the screen, at the purchases booked for the member and at
 * the keystore, where an unfinished sale waits. The circuit and the keystore outlive an unmounted
 * panel, so unmounting and opening again stands for an app that died. A fault has to be set before
 * the press that should meet it.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Alert } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Fault } from '#dev/circuit/machine/faults';
import { purchasesBy } from '#dev/circuit/town/ledger';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { cafe } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { CashPanel } from './CashPanel';
import { createOrder, newSale } from './cashSale';
import { openTill as openOtherTill } from './savedSale';

// The scanner draws nothing here but records its props, which lets a test call onScan itself with
// any text.
jest.mock('#/ui/qr/CustomerQRScanner', () => ({ CustomerQRScanner: jest.fn(() => null) }));

// The tests share one keystore: a sale left behind by one would be offered for resuming in the
// next.
beforeEach(() => keystore.clear());

const giulia = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';
/**
 * The key depends on origin and account, so each cashier on a device has a copy of their own.
 * Every UTF-16 unit becomes four hex digits: "a" gives 0061 and "." gives 002e.
 */
const savedKey = ({ origin, actorId }: { origin: string; actorId: string }) =>
  `zefo.cash.v1.${[...`${origin}.${actorId}`].map((c) => c.charCodeAt(0).toString(16).padStart(4, '0')).join('')}`;

/** The till of the pizzeria, and what Giulia has bought there since it opened. */
function openTill(name = 'Luca Moretti', circuit = createCircuit()) {
  const member = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const before = purchasesBy(member, circuit).length;
  // This counts on the newest purchase standing first: with 3 before and 4 now, slice(0, 1) is the
  // one just booked.
  const bought = () => purchasesBy(member, circuit).slice(0, purchasesBy(member, circuit).length - before);
  const onClose = jest.fn();
  // Only the panel's own memory is lost here. Another name opens the till for a different account
  // on the same device.
  const again = (person = name) => {
    screen.unmount();
    return open((account) => <CashPanel {...account} onClose={onClose} />, person, circuit);
  };
  const panel = open((account) => <CashPanel {...account} onClose={onClose} />, name, circuit);
  return { ...panel, bought, again };
}

async function enter(amount: string, points = '0') {
  // Scanning is possible only once the till has loaded and a store is chosen; until then searching
  // is disabled too.
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  await write('Nome o codice cliente', giulia);
  await press('Cerca cliente');
  await screen.findByText(/^Cliente selezionato: /);
  await write('Importo in euro', amount);
  await write('Punti da utilizzare', points);
  await press('Prepara ordine');
}

test('a member pays with cash and points, and the next customer follows at once', async () => {
  const { bought, account } = openTill();
  await enter('20,5', '300');
  await screen.findByText('17,50 €');
  // The copy is there before any cash is confirmed, and it holds the amount before points: 20,5 is
  // 2050 cents, of which 300 points leave 1750 to pay.
  expect(keystore.get(savedKey(account))).toContain('"grossMinor":2050,"pointsSpent":300,"requestKey"');
  await press('Confermo: contanti ricevuti');
  await screen.findByText('Incasso registrato e punti contabilizzati.');
  expect(bought()).toMatchObject([{ amountMinor: 1750, pointsSpent: 300, atTill: true }]);
  expect(keystore.size).toBe(0);

  await press('Prossimo cliente');
  await enter('8');
  await press('Confermo: contanti ricevuti');
  await screen.findByText('Incasso registrato e punti contabilizzati.');
  expect(bought()).toHaveLength(2);
});

const unconfirmed =
  'Operazione non confermata. Riprova sullo stesso ordine; non registrare una seconda vendita.';

// With "unreachable" the service did nothing; with "lost" it did the work and only the answer is
// missing. The cashier reads the same message for both, so resuming must end in one booking either
// way.
test.each([
  ['create', 'unreachable'],
  ['create', 'lost'],
  ['confirm', 'unreachable'],
  ['confirm', 'lost'],
] as const)('one booking when the answer to "%s" is %s and the app dies', async (action, kind) => {
  const { circuit, bought, again } = openTill();
  circuit.fail({ action, kind } satisfies Fault);
  await enter('12', '100');
  if (action === 'confirm') await press('Confermo: contanti ricevuti');
  await screen.findByText(unconfirmed);

  // The sale is saved under Luca's key, so Emma has nothing to resume.
  again('Emma Dubois');
  await press('Torna indietro');
  expect(canPress('Riprendi ordine')).toBe(false);

  again();
  await press('Riprendi ordine');
  // Only in this case was the sale booked before the app died, so no more cash may be asked for.
  // The other three still need the confirmation.
  if (action === 'confirm' && kind === 'lost') {
    await screen.findByText('Questo ticket è già contabilizzato. Non richiedere un altro pagamento.');
  } else {
    await press('Confermo: contanti ricevuti');
    await screen.findByText('Incasso registrato e punti contabilizzati.');
  }
  expect(bought()).toMatchObject([{ amountMinor: 1100, pointsSpent: 100 }]);
});

test('after a sale that was begun at another store, the next customer buys at this one', async () => {
  const { circuit } = openTill('Marco Esposito');
  circuit.fail({ action: 'create', kind: 'unreachable' });
  await enter('12');
  await screen.findByText(unconfirmed);
  screen.unmount();
  // The panel now prefers the cafe, yet the saved sale is finished for the store where it was
  // begun. Only the customer after it buys at the cafe.
  open((own) => <CashPanel {...own} merchant={cafe.id} onClose={jest.fn()} />, 'Marco Esposito', circuit);
  await press('Riprendi ordine');
  await press('Confermo: contanti ricevuti');
  await press('Prossimo cliente');
  await enter('8');
  expect(circuit.requests.at(-1)?.text).toContain(`"merchantId":"${cafe.id}"`);
});

test('under another name stands nobody of the last search', async () => {
  openTill();
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  await write('Nome o codice cliente', 'gi');
  await press('Cerca cliente');
  await waitFor(() => expect(canPress('Giulia Ferrari')).toBe(true));
  await write('Nome o codice cliente', 'Marco');
  expect(canPress('Giulia Ferrari')).toBe(false);
});

test('what the service refuses for good can be mended and sent again', async () => {
  openTill();
  // 1000 points are fewer than the 1200 cents due, so the form lets them through and the service
  // refuses. No order exists then: the copy goes and the fields stay open. 600 points are accepted
  // and leave 6,00 €.
  await enter('12', '1000');
  await screen.findByText('Punti oltre il limite consentito dal negozio.');
  expect(keystore.size).toBe(0);
  await write('Punti da utilizzare', '600');
  await press('Prepara ordine');
  await screen.findByText('6,00 €');
  await press('Annulla ordine e libera punti');
  await screen.findByText('Ordine annullato. I punti sono nuovamente disponibili.');
  expect(keystore.size).toBe(0);
});

test('nothing wrong is saved or sent', async () => {
  const { circuit } = openTill();
  // A zero amount, one point more than the 1200 cents, no points entered and negative points must
  // all be stopped before anything is saved.
  for (const [amount, points] of [
    ['0', '0'],
    ['12', '1201'],
    ['12', ''],
    ['12', '-1'],
  ]) {
    await enter(amount as string, points);
    await screen.findByText('Controlla importo e codice cliente.');
  }
  expect(keystore.size).toBe(0);
  // Searching reaches the service as well, so only requests to create an order count.
  expect(circuit.requests.filter(({ text }) => text.includes('"create"'))).toEqual([]);
});

test('a sale that is refused over and over can be let go, unless the service holds it', async () => {
  const { circuit } = openTill();
  circuit.fail({ action: 'create', kind: 'timed out' });
  await enter('12');
  await screen.findByText(unconfirmed);
  // Without an answer the order may exist, and here it does, so deleting is not offered yet.
  expect(canPress('Elimina operazione salvata')).toBe(false);
  circuit.fail({ action: 'create', kind: 'refused', status: 400, code: 'INVALID_CUSTOMER' });
  await press('Riprendi ordine');
  // The refusal brings the button, but giving up still finds the open order and keeps the sale,
  // which can then be resumed and cancelled properly.
  await press('Elimina operazione salvata');
  await screen.findByText(/^Questo ordine è ancora aperto/);
  await press('Riprendi ordine');
  await screen.findByText('12,00 €');
  expect(canPress('Elimina operazione salvata')).toBe(false);
  await press('Annulla ordine e libera punti');
  await press('Prossimo cliente');

  // This time nothing was created before the refusal, so giving up does remove the copy.
  circuit.fail({ action: 'create', kind: 'refused', status: 400, code: 'INVALID_CUSTOMER' });
  await enter('12');
  await press('Elimina operazione salvata');
  await screen.findByText('Prepara ordine');
  expect(keystore.size).toBe(0);
});

test('an order that was cancelled without an answer is not asked to be paid again and again', async () => {
  const { circuit, bought } = openTill();
  await enter('12');
  circuit.fail({ action: 'cancel', kind: 'lost' });
  await press('Annulla ordine e libera punti');
  await screen.findByText(/^Annullamento non confermato/);
  // The service has already cancelled the order, and confirming brings that to light. The copy
  // must go then, or each opening would lead back to an order that cannot be paid.
  await press('Confermo: contanti ricevuti');
  await screen.findByText('Ordine annullato. Chiudi e riapri la cassa.');
  expect(keystore.size).toBe(0);
  await press('Prossimo cliente');
  await enter('12');
  await press('Confermo: contanti ricevuti');
  await screen.findByText('Incasso registrato e punti contabilizzati.');
  expect(bought()).toHaveLength(1);
});

test('whoever has left the till hears that the order they took cash for had been cancelled', async () => {
  const told = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const { circuit } = openTill();
  await enter('12');
  circuit.fail({ action: 'cancel', kind: 'lost' });
  await press('Annulla ordine e libera punti');
  await waitFor(() => expect(canPress('Confermo: contanti ricevuti')).toBe(true));
  fireEvent.press(screen.getByText('Confermo: contanti ricevuti'));
  // The panel is gone before the answer comes, so the message can reach the cashier only through
  // an alert.
  screen.unmount();
  await waitFor(() =>
    expect(told).toHaveBeenCalledWith('Cassa veloce', 'Ordine annullato. Chiudi e riapri la cassa.'),
  );
});

test('whoever has left the till is not told to confirm again what was booked', async () => {
  const told = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  // If Alert.alert is already spied on, spyOn returns the same mock, and calls from the test
  // before would still count.
  told.mockClear();
  const { circuit, bought } = openTill();
  await enter('12');
  circuit.fail({ action: 'confirm', kind: 'lost' });
  fireEvent.press(screen.getByText('Confermo: contanti ricevuti'));
  screen.unmount();
  // The emptied keystore shows that the booking was noticed after closing; checking the alert any
  // earlier would prove nothing.
  await waitFor(() => expect(keystore.size).toBe(0));
  expect(bought()).toHaveLength(1);
  expect(told).not.toHaveBeenCalled();
});

test('a sale that was still under way when the till opened again is not to be resumed', async () => {
  const { circuit, again } = openTill();
  await enter('12');
  await screen.findByText('12,00 €');
  circuit.fail({ action: 'confirm', kind: 'late', milliseconds: 300 });
  await press('Confermo: contanti ricevuti');
  again();
  // The late answer leaves the copy in place while the till reopens, so the sale shows as one to
  // resume. Once it is settled, the same panel must return to a new order by itself.
  await screen.findByText('Riprendi ordine');
  await screen.findByText('Prepara ordine');
  await enter('8');
  await screen.findByText('8,00 €');
});

test('that a code names nobody is not said of the customer who is chosen then', async () => {
  openTill();
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  await write('Nome o codice cliente', 'gi');
  await press('Cerca cliente');
  await press('Scansiona QR');
  // The callback is called outside any rendered event, so act is needed to apply its state changes
  // before the next line reads the screen.
  act(() => jest.mocked(CustomerQRScanner).mock.lastCall?.[0].onScan('tavolo 4'));
  screen.getByText(/^Questo QR non identifica/);
  await press('Giulia Ferrari');
  expect(screen.queryByText(/^Questo QR non identifica/)).toBeNull();
});

test('a damaged copy keeps the till closed only until it is deleted', async () => {
  const { account, again } = openTill();
  // The JSON breaks off, so opening fails rather than passing over a sale that may be pending.
  keystore.set(savedKey(account), '{"actorId"');
  again();
  await screen.findByText('Cassa non disponibile. Verifica abilitazione e connessione.');
  await press('Elimina operazione salvata');
  await enter('12');
  await screen.findByText('12,00 €');
});

test('a key that another till of the account has used gives way to the order that took it', async () => {
  const { account } = openTill();
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  const { origin, getToken, actorId } = account;
  const { context } = await openOtherTill(origin, getToken);
  const entered = {
    merchantId: context.merchants[0]?.id ?? '',
    customerId: giulia,
    amount: '5',
    points: '0',
  };
  // Both tills were opened before either sold, so they hold the same free key, and this order uses
  // it up. The 12,00 € sale is then refused, and giving it up puts the 5,00 € order in its place.
  await createOrder({ origin, getToken, actorId }, newSale(context, entered));

  await enter('12');
  await press('Elimina operazione salvata');
  await press('Riprendi ordine');
  await screen.findByText('5,00 €');
  await press('Annulla ordine e libera punti');
  await press('Prossimo cliente');
  await enter('12');
  await screen.findByText('12,00 €');
});
