/*
 * Plays whole visits to a store's driver console against a simulated service, the circuit, and
 * checks both what stands on the screen and what was sent. Each test opens the screen through
 * show, or hands show a circuit that it has prepared first. Failures are queued with circuit.fail
 * for one action and are used up in the order in which they were queued, so that order is part of
 * each scenario. Some tests change the circuit's own data behind the screen to play a colleague.
 * The wanted outcome is mostly about money and messages: nothing is counted, paid or sent twice,
 * and nothing unknown is shown as none.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf } from '#dev/circuit/town/drivers';
import { pizzeria } from '#dev/circuit/town/stores';
import { open, press, settled, write } from '#dev/testing/screen';
import { setPendingDriverChat } from '../pendingChat';
import { DriverCommandHome } from './DriverCommandHome';

// Both hooks answer false throughout, so no test waits on something that has just changed or
// appeared.
jest.mock('#/core/screen/useJustChanged', () => ({
  useJustChanged: () => false,
  useJustAppeared: () => false,
}));
jest.mock('#/platform/pictures');

/**
 * A circuit is passed in when a failure or a pending chat must be in place before the first
 * reading. Otherwise each call gets a fresh one, and the tests share no data.
 */
function show(canManage = true, circuit = createCircuit()) {
  const onOpen = jest.fn();
  open(
    (account) => (
      <DriverCommandHome {...account} canManage={canManage} merchantId={pizzeria.id} onOpen={onOpen} />
    ),
    'Marco Esposito',
    circuit,
  );
  return { circuit, onOpen };
}

/**
 * Commands of one action in the order they were sent. Attempts that failed as unreachable are in
 * here too, which is what lets tests compare a retry with its first try. A request without a body
 * becomes an empty object and drops out.
 */
const sent = ({ requests }: ReturnType<typeof createCircuit>, action: string) =>
  requests.map(({ text }) => (text ? JSON.parse(text) : {})).filter((command) => command.action === action);

const rateField = 'Tariffa driver in euro';

test('a typed rate goes out before the pay rule that was pressed on leaving its field', async () => {
  const { circuit } = show();
  const [field] = await screen.findAllByLabelText(rateField);
  if (!field) throw new Error('No driver');
  expect(field.props.value).toBe('3,5');
  fireEvent.changeText(field, '4,20');
  fireEvent(field, 'blur');
  // Pressed without waiting after the blur, so the save of the rate is still on its way when the
  // pay rule changes.
  const [byWay] = screen.getAllByText('A km');
  if (byWay) fireEvent.press(byWay);
  await settled();
  await settled();
  const rates = sent(circuit, 'driverSave').map(({ payMode, rateMinor }) => [payMode, rateMinor]);
  // The comma is the decimal sign: '4,20' goes out as 420 minor units. The second command carries
  // 30, so the typed amount does not spill over into the rate of the other rule.
  expect(rates).toEqual([
    ['per_delivery', 420],
    ['per_km', 30],
  ]);
  expect(driversOf(circuit)[0]?.pay).toEqual({ mode: 'per_km', rateMinor: 30 });
});

test('one’s own changes in a row are taken for no colleague’s', async () => {
  const { circuit } = show();
  // Two drivers' rates and then a pay rule change with no pause between them. Each save alters
  // what the next one is compared with, and that difference must not be mistaken for somebody
  // else's change.
  for (const field of (await screen.findAllByLabelText(rateField)).slice(0, 2)) {
    fireEvent.changeText(field, '4,20');
    fireEvent(field, 'blur');
  }
  const [byWay] = screen.getAllByText('A km');
  if (byWay) fireEvent.press(byWay);
  await waitFor(() => expect(driversOf(circuit)[0]?.pay.mode).toBe('per_km'));
});

test('a rate whose answer was lost shows as the service has it', async () => {
  const { circuit } = show();
  const [field] = await screen.findAllByLabelText(rateField);
  if (!field) throw new Error('No driver');
  // Inside this test the name stands for a message and hides the imported helper open.
  const open = 'Esito non ricevuto. Controlla la tariffa prima di ripetere.';
  // With 'lost' the service has stored 4,20 and only the answer is missing, so the field shows 4,2
  // and no message remains. With 'unreachable' 5,10 never arrived: the field goes back to 4,2 and
  // the message stays.
  for (const [rate, kind] of [
    ['4,20', 'lost'],
    ['5,10', 'unreachable'],
  ] as const) {
    circuit.fail({ action: 'driverSave', kind });
    fireEvent.changeText(field, rate);
    fireEvent(field, 'blur');
    // One turn is not enough: the failed save and the reading after it must both be through before
    // the field is compared.
    for (let turn = 0; turn < 4; turn++) await settled();
    expect(screen.queryAllByText(open)).toHaveLength(kind === 'lost' ? 0 : 1);
    expect(screen.getAllByLabelText(rateField)[0]).toHaveProp('value', '4,2');
  }
});

test('a rate that is still being typed when a tool opens is saved', async () => {
  const { circuit } = show();
  const [field] = await screen.findAllByLabelText(rateField);
  // No blur follows. Opening a tool takes the driver cards off the screen, and the typed 3,9 must
  // still go out as 390.
  if (field) fireEvent.changeText(field, '3,9');
  await press('Cassa contanti');
  await settled();
  expect(sent(circuit, 'driverSave')).toMatchObject([{ payMode: 'per_delivery', rateMinor: 390 }]);
});

test('a new rate brings nobody back whom a colleague has removed', async () => {
  const { circuit } = show();
  const field = (await screen.findAllByLabelText(rateField))[2];
  const ines = driversOf(circuit).find(({ name }) => name === 'Inès Claessens');
  // Changed in the circuit only: the screen still shows the driver as active when the new rate is
  // sent.
  Object.assign(ines ?? {}, { status: 'removed' });
  if (field) fireEvent.changeText(field, '3,6');
  if (field) fireEvent(field, 'blur');
  expect(await screen.findByText('Disabilitato')).toBeOnTheScreen();
  expect(ines?.status).toBe('removed');
});

test('a rate that a colleague has changed meanwhile is seen before it is undone', async () => {
  const { circuit } = show();
  const [field] = await screen.findAllByLabelText(rateField);
  const [karim] = driversOf(circuit);
  if (!field || !karim) throw new Error('No driver');
  fireEvent.changeText(field, '3,6');
  // The colleague's 4,00 arrives while 3,6 is typed but not yet saved.
  karim.pay = { mode: 'per_delivery', rateMinor: 400 };
  // The list is read again below the finger.
  await act(async () => emitEndedElsewhere());
  await settled();
  // Saving is refused here although the list has already been read again, because the person typed
  // against the old rate. The field then shows 4, and 400 stays stored.
  fireEvent(field, 'blur');
  await screen.findByText(/^Questo driver è stato modificato nel frattempo/);
  await waitFor(() => expect(field).toHaveProp('value', '4'));
  expect(karim.pay.rateMinor).toBe(400);

  // Now 4 has been seen, so the same 3,6 counts as a deliberate change. The list is read before
  // the rate is sent, and when that reading fails nothing is saved.
  fireEvent.changeText(field, '3,6');
  circuit.fail({ action: 'drivers', kind: 'unreachable' });
  fireEvent(field, 'blur');
  await screen.findByText('Tariffa non salvata.');
  // The typed text outlives the failure, so leaving the field again is enough to store 360.
  fireEvent(field, 'blur');
  await waitFor(() => expect(karim.pay.rateMinor).toBe(360));
});

test('a driver with open runs stays, and one without goes', async () => {
  const { circuit } = show();
  // The second driver has open runs, which is why this first removal is refused.
  const [, paolo] = await screen.findAllByLabelText('Rimuovi driver');
  if (paolo) fireEvent.press(paolo);
  await press('Conferma');
  expect(await screen.findByText('Chiudi o riassegna le consegne aperte prima.')).toBeOnTheScreen();
  await press('Rimuovi driver');
  await press('Conferma');
  expect(await screen.findByText('Inès Claessens disabilitato per questo punto vendita.')).toBeOnTheScreen();
  expect(await screen.findByText('Disabilitato')).toBeOnTheScreen();
  // Both removals went out with enabled false, so the refusal is the service's answer and not a
  // check on the screen.
  expect(sent(circuit, 'driverSave').map(({ enabled }) => enabled)).toEqual([false, false]);
});

test('who does not run the store sees the drivers, and is told what is the owner’s', async () => {
  const { circuit, onOpen } = show(false);
  await screen.findByText('Karim Benali');
  await press('Mappa Live');
  expect(screen.getByRole('alert')).toHaveTextContent('La mappa live è riservata al titolare.');
  // Without the right to manage, payments lead to another section through onOpen instead of
  // opening the tool in place.
  await press('Pagamenti');
  expect(onOpen).toHaveBeenCalledWith('compensation');
  expect(screen.queryByLabelText('Rimuovi driver')).toBeNull();
  // The roster is not even asked for, which is more than hiding it.
  expect(sent(circuit, 'driverRoster')).toEqual([]);
});

test('drivers and payouts that could not be read are never none, and a press reads them again', async () => {
  const circuit = createCircuit();
  // Queued before the screen opens, so that it meets the very first reading of the list.
  circuit.fail({ action: 'drivers', kind: 'unreachable' });
  show(true, circuit);
  const again = 'Elenco driver non disponibile. Riprova.';
  await screen.findByText(again);
  expect(screen.queryByText('Nessun driver approvato')).toBeNull();
  await press('Pagamenti');
  // The dash stands for an unknown figure. An empty list would claim that there is nobody to pay.
  expect(screen.getByText('—')).toBeOnTheScreen();
  expect(screen.queryByText('Nessun driver approvato')).toBeNull();
  await press(again);
  await press('Indietro');
  await screen.findByText('Karim Benali');
  await settled();
  // The second half has the drivers but not their earnings, and the same dash must appear until a
  // press on the message has read them.
  circuit.fail({ action: 'driverEarnings', kind: 'unreachable' });
  await press('Pagamenti');
  const failed = await screen.findByText('Servizio operativo non disponibile. Riprova.');
  expect(screen.getByText('—')).toBeOnTheScreen();
  fireEvent.press(failed);
  await settled();
  expect(screen.queryByText('—')).toBeNull();
});

test('payouts are marked one by one, and a failure leaves the rest unpaid', async () => {
  const { circuit } = show();
  await press('Apri situazione pagamenti di Paolo Rinaldi');
  await screen.findByText('Segna tutto come pagato');
  circuit.fail({ action: 'nativeDeliveryPaid', kind: 'unreachable' });
  await press('Segna tutto come pagato');
  expect(await screen.findByText('Servizio operativo non disponibile. Riprova.')).toBeOnTheScreen();
  // This time the payment succeeds and only the reading after it fails. The screen must say that
  // the operation is confirmed and offer to read again, not call the payment failed.
  circuit.fail({ action: 'driverEarnings', kind: 'unreachable' });
  await press('Segna tutto come pagato');
  await press(/^Operazione confermata/);
  expect(await screen.findByText('Segnato come pagato')).toBeOnTheScreen();
  expect(await screen.findByText('Da pagare (0)')).toBeOnTheScreen();
  expect(screen.getAllByText('€0.00').length).toBeGreaterThan(1);
});

test('a payout whose reply got lost is not called failed any more once the account shows it', async () => {
  const { circuit } = show();
  await press('Apri situazione pagamenti di Paolo Rinaldi');
  await screen.findByText('Da pagare (2)');
  // Two payouts are due. The first one gets its answer with a delay of zero, which uses up the
  // first entry in the queue, and the second is paid but its answer is lost.
  circuit.fail({ action: 'nativeDeliveryPaid', kind: 'late', milliseconds: 0 });
  circuit.fail({ action: 'nativeDeliveryPaid', kind: 'lost' });
  // The account stays unreadable for three readings, so the screen cannot find out by itself that
  // the second payout went through.
  for (let readings = 0; readings < 3; readings++) {
    circuit.fail({ action: 'driverEarnings', kind: 'unreachable' });
  }
  await press('Segna tutto come pagato');
  // Pressing the message reads the account again. It now shows nothing due, and the message has to
  // go with it.
  fireEvent.press(await screen.findByText(/^Servizio operativo/));
  await screen.findByText('Da pagare (0)');
  expect(screen.queryByText(/^Servizio operativo/)).toBeNull();
});

test('cash counts once, however often its return is confirmed', async () => {
  const { circuit } = show();
  await press('Cassa contanti');
  await press('Ricevuto');
  // The settlement does not arrive, but the panel keeps its request key under the driver and the
  // amount that were seen.
  circuit.fail({ action: 'settle', kind: 'unreachable' });
  await press(/^Conferma: ricevuti/);
  await screen.findByText('Esito non ricevuto. Riprova.');
  await press('Ricevuto');
  await press(/^Conferma: ricevuti/);
  expect(await screen.findByText(/^Cassa chiusa — €36\.00 da Karim Benali\.$/)).toBeOnTheScreen();
  // Amount and driver are unchanged at the second confirmation, so the same key goes out and the
  // service can tell a repeat from new cash.
  const [first, second] = sent(circuit, 'settle');
  expect(second.requestKey).toBe(first.requestKey);
});

test('cash that was counted without an answer is not called open any more once it shows as brought', async () => {
  const { circuit } = show();
  await press('Cassa contanti');
  await press('Ricevuto');
  // The service counts the cash, and only its answer is missing.
  circuit.fail({ action: 'settle', kind: 'lost' });
  const summary = { action: 'summary', kind: 'unreachable' } as const;
  // What is looked at before goes through.
  circuit.fail({ ...summary, kind: 'late', milliseconds: 0 });
  // Meets the reading that receive makes after the failure. Without it the panel would learn at
  // once that the cash is in, and no message would appear.
  circuit.fail(summary);
  await press(/^Conferma: ricevuti/);
  await screen.findByText('Esito non ricevuto. Riprova.');
  // A later reading shows €36.00 as brought in today. That is more than before, so isClosed holds
  // and the note disappears.
  await act(async () => emitEndedElsewhere());
  await screen.findByText('✓ €36.00 già rientrati');
  expect(screen.queryByText('Esito non ricevuto. Riprova.')).toBeNull();
});

test('cash that a driver has taken since is not confirmed unseen', async () => {
  const { circuit } = show();
  await press('Cassa contanti');
  await press('Ricevuto');
  const run = runsOf(circuit).find(
    ({ paymentMode, cashCollectedAt }) => paymentMode === 'cash' && !cashCollectedAt,
  );
  // A further cash run is put on the driver after the first press, so they now hold more than the
  // €36.00 on the button.
  Object.assign(run ?? {}, {
    driverUserId: circuit.person('Karim Benali').userId,
    cashCollectedAt: circuit.now(),
  });
  await press('Conferma: ricevuti €36.00');
  // receive reads the balance before it settles, finds another amount and stops, so no settlement
  // leaves the device.
  expect(sent(circuit, 'settle')).toEqual([]);
  await press('Ricevuto');
  // The changed amount needs both presses again, and the pattern accepts any sum but the old one.
  await press(/^Conferma: ricevuti €(?!36\.00)/);
  expect(await screen.findByText(/^Cassa chiusa/)).toBeOnTheScreen();
});

test('somebody who came for a driver’s message finds that chat, and writes to all', async () => {
  const circuit = createCircuit();
  const { userId } = circuit.person('Karim Benali');
  // Set before the screen opens, because the console picks it up in an effect when it mounts.
  setPendingDriverChat(pizzeria.id, userId);
  show(true, circuit);
  const chosen = await screen.findByRole('button', { name: /Karim Benali/, selected: true });
  expect(within(chosen).getByText(/Karim/)).toBeOnTheScreen();
  await press('Messaggio a tutti');
  await write('Messaggio per tutti i driver', 'Stasera si chiude alle 22');
  await press('Pausa');
  await screen.findByText('Inviato a 3 driver.');
  // One lost answer is bridged without the person: the single press on 'Invia a tutti' leads to
  // two requests.
  circuit.fail({ action: 'broadcast', kind: 'lost' });
  await press('Invia a tutti');
  await screen.findByText('Stasera si chiude alle 22');
  await write('Messaggio per tutti i driver', 'Stasera si chiude alle 22');
  await press('Urgente');
  await press('Invia a tutti');
  // The skipped entry is the notice sent by 'Pausa'. The next two are the message and its
  // automatic repeat, equal down to the key.
  const [, first, again, next] = sent(circuit, 'broadcast');
  expect(again).toEqual(first);
  expect(next).toMatchObject({ body: first.body, priority: 'urgent' });
  // Same words but another priority make a new message, so it may not share the key, or it could
  // pass for a repeat.
  expect(next.requestKey).not.toBe(first.requestKey);
  await act(async () => {});
});

test('a notice without an answer is sent once at first, and anew when it is given hours later', async () => {
  const circuit = createCircuit();
  setPendingDriverChat(pizzeria.id, circuit.person('Karim Benali').userId);
  show(true, circuit);
  await press('Messaggio a tutti');
  // Two losses use up the first try and its automatic repeat, so the person gets to see that the
  // outcome is unknown.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'broadcast', kind: 'lost' });
  await press('Pausa');
  await screen.findByText(/^Esito non ricevuto/);
  await press('Pausa');
  await screen.findByText('Inviato a 3 driver.');
  for (const _ of ['first', 'second']) circuit.fail({ action: 'broadcast', kind: 'lost' });
  await press('Pausa');
  await screen.findByText(/^Esito non ricevuto/);
  // The clock is held three hours ahead, which is long enough for the same notice to count as a
  // new one.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * 3_600_000);
  await press('Pausa');
  await screen.findByText('Inviato a 3 driver.');
  jest.restoreAllMocks();
  const keys = sent(circuit, 'broadcast').map(({ requestKey }) => requestKey);
  // Each key is replaced by the place where it first occurs. Requests 0 to 2 share a key: the try,
  // its repeat and the second press. After that success a new key serves 3 and 4, and three hours
  // later the press gets its own, 5.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 0, 3, 3, 5]);
});
