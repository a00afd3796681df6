import { act, screen, waitFor } from '@testing-library/react-native';
import { getItem, setItem } from '#/platform/secureStorage';
import { Alert } from '#/ui/kit';
import { Back, backTable } from '#/ui/NativeBack';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { DeliveryPanel } from '../DeliveryPanel';
import { emitDeliveryChanged } from '../deliveryChanges';

jest.mock('#/platform/identity');
jest.mock('#/platform/links');
jest.mock('#/platform/toast');

const send = 'Crea corsa e invia al driver';
const resume = 'Riprendi invio della consegna';
const address = 'Rue Léopold 37, 4000 Liège';

const back = backTable();

function openStore(circuit = createCircuit()) {
  open(
    ({ origin, getToken }) => (
      <Back value={back}>
        <DeliveryPanel getToken={getToken} onClose={() => {}} origin={origin} />
      </Back>
    ),
    'Marco Esposito',
    circuit,
  );
  return circuit;
}

async function fillIn(amount = '28,50') {
  await write('Indirizzo di consegna', address);
  await write('Totale €', amount);
}

const made = (circuit: ReturnType<typeof createCircuit>) =>
  runsOf(circuit).filter((run) => run.address === address).length;

const isDraftKept = () => [...keystore.keys()].some((key) => key.startsWith('zefo.delivery.'));

/** Keeps the replies of the open screen back until the returned function is called; the next screen gets its own. */
function holdReplies(circuit: ReturnType<typeof createCircuit>) {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  globalThis.fetch = async (...request) => {
    const reply = await circuit.fetch(...request);
    await released;
    return reply;
  };
  return release;
}

beforeEach(() => keystore.clear());

test('another store and the back key ask before a run that was begun is lost, and not once it was sent', async () => {
  const circuit = openStore();
  await fillIn();
  for (const store of ['Pizzeria Vesuvio', 'Caffè della Cattedrale']) await press(store);
  screen.getByDisplayValue(address);
  await fillIn('30');
  await press(/Karim Benali$/);
  circuit.fail({ action: 'queue', kind: 'late', milliseconds: 300 });
  await press('Aggiorna');
  expect(await act(async () => back.press())).toBe(true);
  await press(send);
  await screen.findByText(/^Corsa inviata a Karim Benali/);
  expect(back.press()).toBe(false);
});

test('a run whose reply is lost waits on the phone, and is made once', async () => {
  const circuit = openStore();
  await fillIn();
  let giveUp = () => {};
  const until = new Promise<void>((resolve) => {
    giveUp = resolve;
  });
  circuit.fail({ action: 'create', kind: 'lost' });
  circuit.fail({ action: 'create', kind: 'lost', until });
  await press(send);
  await screen.findAllByText('Connessione interrotta: recupero della stessa consegna…');
  giveUp();
  await screen.findAllByText('Risposta non confermata. Riprova la stessa operazione.');
  expect([isDraftKept(), canPress(resume), canPress('Caffè della Cattedrale')]).toEqual([true, true, false]);

  screen.unmount();
  openStore(circuit);
  expect(await screen.findByDisplayValue(address)).toBeDisabled();
  await press(resume);
  await screen.findByText('Corsa in bacheca — in attesa che un driver la prenda…');
  expect([made(circuit), isDraftKept()]).toEqual([1, false]);
});

test('a run that the phone can’t keep is not sent, and a draft that it doesn’t tell at once is not given up', async () => {
  const circuit = openStore();
  await fillIn();
  const busy = new Error('Keystore busy');
  const writing = jest.mocked(setItem).getMockImplementation();
  jest.mocked(setItem).mockRejectedValue(busy);
  await press(send);
  await screen.findAllByText(/^Impossibile salvare la richiesta/);
  expect([made(circuit), canPress(send)]).toEqual([0, true]);

  jest.mocked(setItem).mockImplementation(writing);
  for (let tries = 0; tries < 2; tries++) circuit.fail({ action: 'create', kind: 'unreachable' });
  await press(send);
  await waitFor(() => expect(canPress(resume)).toBe(true), { timeout: 5_000 });
  screen.unmount();
  const reading = jest.mocked(getItem).getMockImplementation();
  jest.mocked(getItem).mockRejectedValue(busy);
  openStore(circuit);
  await settled();
  expect([canPress('Annulla bozza e ricomincia'), canPress(send)]).toEqual([false, false]);
  jest.mocked(getItem).mockImplementation(reading);
  await waitFor(() => expect(canPress(resume)).toBe(true), { timeout: 5_000 });
  await press(resume);
  expect(made(circuit)).toBe(1);
});

test('who has left before the reply was lost hears that the draft waits', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const circuit = openStore();
  await fillIn();
  circuit.fail({ action: 'create', kind: 'lost' });
  circuit.fail({ action: 'create', kind: 'lost' });
  await press(send);
  screen.unmount();
  await waitFor(() => expect(alert.mock.lastCall?.[1]).toMatch(/Bozza conservata: usa Riprendi invio/));
});

test('who comes back while a run is still being sent has the form again once it is made', async () => {
  const circuit = openStore();
  await fillIn();
  const release = holdReplies(circuit);
  await press(send);
  screen.unmount();
  openStore(circuit);
  await waitFor(() => expect(canPress(resume)).toBe(true));
  release();
  await waitFor(() => expect(canPress('Caffè della Cattedrale')).toBe(true));
  await fillIn('12');
  await press(send);
  await screen.findByText('Corsa in bacheca — in attesa che un driver la prenda…');
  expect([made(circuit), isDraftKept()]).toEqual([2, false]);
});

test('a run whose screen was left takes no later draft with it', async () => {
  const circuit = openStore();
  await fillIn();
  const release = holdReplies(circuit);
  await press(send);
  screen.unmount();
  openStore(circuit);
  await press('Annulla bozza e ricomincia');
  await fillIn('12');
  circuit.fail({ action: 'create', kind: 'lost' });
  circuit.fail({ action: 'create', kind: 'lost' });
  await press(send);
  await screen.findAllByText('Risposta non confermata. Riprova la stessa operazione.');
  release();
  for (let turns = 0; turns < 20; turns++) await settled();
  expect([isDraftKept(), canPress(resume)]).toEqual([true, true]);
});

test('a run that exists is no failure, and the next one has a key of its own', async () => {
  const circuit = openStore();
  await fillIn();
  for (const action of ['context', 'queue', 'queue', 'queue']) circuit.fail({ action, kind: 'unreachable' });
  await press(send);
  await screen.findAllByText(/^Consegna registrata e in coda\./);
  expect(isDraftKept()).toBe(false);
  await act(async () => emitDeliveryChanged());
  await waitFor(() => expect(screen.queryByText(/^Consegna registrata e in coda\./)).toBeNull());

  await fillIn('12');
  await press(send);
  await screen.findByText('Corsa in bacheca — in attesa che un driver la prenda…');
  expect(made(circuit)).toBe(2);
});

test.each([
  ['DUPLICATE_TICKET', /^Ticket già presente/, send],
  ['IDEMPOTENCY_CONFLICT', /^La bozza non corrisponde/, resume],
])('after %s the form is free or waits', async (code, text, next) => {
  const circuit = openStore();
  await fillIn();
  circuit.fail({ action: 'create', kind: 'refused', code });
  await press(send);
  await screen.findAllByText(text);
  expect([canPress(next), isDraftKept()]).toEqual([true, next === resume]);
});

test('a draft that was let go leaves room for another, also when its run exists', async () => {
  const circuit = openStore();
  await fillIn();
  circuit.fail({ action: 'create', kind: 'lost' });
  circuit.fail({ action: 'create', kind: 'lost' });
  await press(send);
  for (let readings = 0; readings < 4; readings++) circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Annulla bozza e ricomincia');
  await screen.findAllByText(/^Bozza annullata/);
  await screen.findAllByText(/^Operazione confermata/);
  expect([isDraftKept(), made(circuit)]).toEqual([false, 1]);
  await fillIn('12');
  await press(send);
  expect(made(circuit)).toBe(2);
});
