import { act, screen, waitFor } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import * as client from '#/drivers/runs/deliveryClient';
import { openLink } from '#/platform/links';
import { showToast } from '#/platform/toast';
import { Alert } from '#/ui/kit';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { start } from '#dev/circuit/areas/delivery/steps';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { cafe, pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled } from '#dev/testing/screen';
import { DeliveryPanel } from './DeliveryPanel';
import { emitDeliveryChanged } from './deliveryChanges';

jest.mock('#/platform/links', () => ({ openLink: jest.fn(async () => {}) }));
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

const none = () => {};
const onStore = jest.fn();

const draft = {
  merchantId: pizzeria.id,
  driverUserId: null,
  requestKey: 'r1',
  address: 'Rue Neuvice 18',
  customerName: '',
  customerPhone: '',
  amountMinor: 0,
  paymentMode: 'cash',
  notes: '',
};

function openDeliveries(
  name: string,
  initialMerchant?: string,
  circuit = createCircuit(),
  initialDelivery?: string,
) {
  return open(
    ({ origin, getToken }) => (
      <DeliveryPanel
        asDriver={name === 'Karim Benali'}
        getToken={getToken}
        initialDelivery={initialDelivery}
        initialMerchant={initialMerchant}
        onClose={none}
        onStore={onStore}
        origin={origin}
      />
    ),
    name,
    circuit,
  );
}

const ticket = (circuit: ReturnType<typeof createCircuit>, reference: string) => {
  const run = runsOf(circuit).find(({ receiptReference }) => receiptReference === reference);
  if (!run) throw new Error(`No ticket ${reference}`);
  return run;
};

beforeEach(() => {
  keystore.clear();
  jest.clearAllMocks();
});

test('a driver takes a run to its customer, one step after the other', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  const run = ticket(circuit, '2041');
  await press(/Rue Hors-Château 41/);
  await press('Prendi questo ticket');
  expect(run.driverUserId).not.toBeNull();
  await press('Inizia navigazione');
  expect(openLink).toHaveBeenCalledWith(expect.stringContaining('Hors-Ch%C3%A2teau'));

  const alert = jest.spyOn(Alert, 'alert').mockImplementation(none);
  await press('Ho incassato i contanti');
  expect([alert.mock.lastCall?.[1], run.cashCollectedAt]).toEqual(['Hai ricevuto 31.50 €?', null]);
  await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  await screen.findByText('CONSEGNATO');
  // It stands where the finger still is.
  expect(canPress('CONSEGNATO')).toBe(false);
  await press('CONSEGNATO');
  expect(run.state).toBe('delivered');
  expect(showToast).toHaveBeenLastCalledWith('Corsa chiusa');
});

test('a step that was taken goes on, and says so for as long as the queue can’t be read after it', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  const told = /^Operazione confermata/;
  await press(/Rue Hors-Château 41/);
  circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Prendi questo ticket');
  await screen.findByText('Inizia navigazione');
  expect(screen.queryByText(told)).toBeNull();

  for (let readings = 0; readings < 3; readings++) circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Inizia navigazione');
  expect(openLink).toHaveBeenCalled();
  await screen.findByText(told);
  await act(async () => emitDeliveryChanged());
  await screen.findByText('Ho incassato i contanti');
  expect(screen.queryByText(told)).toBeNull();
});

test('nobody is told to repeat a step once the queue shows that it was taken', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  await press(/Rue Hors-Château 41/);
  circuit.fail({ action: 'claim', kind: 'lost' });
  for (let readings = 0; readings < 3; readings++) circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Prendi questo ticket');
  await screen.findByText(/^Risposta non confermata/);
  await act(async () => emitDeliveryChanged());
  await screen.findByText('Inizia navigazione');
  expect(screen.queryByText(/^Risposta non confermata/)).toBeNull();
});

test('that the queue could not be read is said until it was', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  await screen.findByText(/Rue Hors-Château 41/);
  circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Aggiorna consegne');
  await screen.findByText(/^Risposta non confermata/);
  await act(async () => emitDeliveryChanged());
  await settled();
  expect(screen.queryByText(/^Risposta non confermata/)).toBeNull();
});

test('whoever has the phone next neither sees where a run goes nor hears that a queue was not read', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(none);
  let giveUp = none;
  const until = new Promise<void>((resolve) => {
    giveUp = resolve;
  });
  await press(/Rue Hors-Château 41/);
  await press('Prendi questo ticket');
  circuit.fail({ action: 'queue', kind: 'lost', until });
  circuit.fail({ action: 'queue', kind: 'unreachable' });
  await press('Inizia navigazione');
  screen.unmount();
  giveUp();
  await settled();
  expect(ticket(circuit, '2041').state).toBe('in_transit');
  expect(openLink).not.toHaveBeenCalled();
  expect(alert).not.toHaveBeenCalled();
});

test('a refused step says why, with the reference for support', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  circuit.fail({ action: 'claim', kind: 'refused', code: 'GPS_REQUIRED' });
  await press(/Rue Hors-Château 41/);
  await press('Prendi questo ticket');
  expect(
    await screen.findByText(/^Con la tariffa a km .* Riferimento assistenza: [0-9a-f-]{36}$/),
  ).toBeOnTheScreen();
  expect(ticket(circuit, '2041').driverUserId).toBeNull();
});

test.each([
  ['lost', 'Inizia navigazione', 0],
  ['timed out', 'Inizia navigazione', 0],
  ['unreachable', 'Prendi questo ticket', 1],
] as const)('after a claim whose reply is %s the driver goes on with “%s”', async (kind, next, warnings) => {
  const { circuit } = openDeliveries('Karim Benali');
  circuit.fail({ action: 'claim', kind });
  await press(/Rue Hors-Château 41/);
  await press('Prendi questo ticket');
  await screen.findByText(next);
  await waitFor(() => expect(canPress(next)).toBe(true), { timeout: 3_000 });
  expect(screen.queryAllByText(/^Risposta non confermata/)).toHaveLength(warnings);
});

test('a run that another driver took first goes, and is not offered again', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  await press(/Rue Hors-Château 41/);
  ticket(circuit, '2041').driverUserId = ticket(circuit, '2039').driverUserId;
  await press('Prendi questo ticket');
  await settled();
  expect(screen.queryByText(/Rue Hors-Château 41/)).toBeNull();
});

test('a second tap on a delivered run does not deliver the next one', async () => {
  const circuit = createCircuit();
  const runs = ['2038', '2040'].map((reference) => ticket(circuit, reference));
  for (const run of runs) {
    run.paymentMode = 'already_paid';
    start(run, circuit);
  }
  openDeliveries('Karim Benali', undefined, circuit);
  await press('CONSEGNATO');
  await settled();
  expect(runs.map(({ state }) => state).sort()).toEqual(['delivered', 'in_transit']);
  expect(screen.getByText('CONSEGNATO')).toBeOnTheScreen();
  expect(canPress('CONSEGNATO')).toBe(false);
});

test('the store hears that a run is on its driver’s phone, also when the first word was lost', async () => {
  const circuit = createCircuit();
  const run = ticket(circuit, '2040');
  circuit.fail({ action: 'received', kind: 'unreachable' });
  openDeliveries('Karim Benali', undefined, circuit);
  await screen.findAllByText(/Quai de Rome 58/);
  await settled();
  expect(run.receivedAt).toBeNull();
  await act(async () => emitDeliveryChanged());
  await settled();
  expect(run.receivedAt).not.toBeNull();
});

test('a driver is told once of what the store has paid, and not of what it paid before', async () => {
  const { circuit } = openDeliveries('Karim Benali');
  await screen.findByText('Consegne live');
  await settled();
  expect(screen.queryByText('Pagamento ricevuto')).toBeNull();
  async function pay(reference: string) {
    ticket(circuit, reference).paidAt = circuit.now();
    await act(async () => emitDeliveryChanged());
  }
  // The store marks one run after the other.
  await pay('2034');
  await screen.findByText('€3.50 · 1 consegna');
  await pay('2031');
  await screen.findByText('€7.00 · 2 consegne');
  await press('OK');
  await act(async () => emitDeliveryChanged());
  await settled();
  expect(screen.queryByText('Pagamento ricevuto')).toBeNull();
  await pay('2017');
  await screen.findByText('€3.50 · 1 consegna');
});

test('a store notes that it paid a driver, and takes that back', async () => {
  const { circuit } = openDeliveries('Marco Esposito');
  const run = ticket(circuit, '2034');
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(none);
  async function confirm(button: string, told: string | RegExp) {
    await press(button);
    await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
    expect((await screen.findAllByText(told)).length).toBeGreaterThan(0);
  }
  await press(/^Chiuse oggi/);
  await press(/Rue Saint-Laurent 117/);
  for (const [button, told, isPaid] of [
    ['Registra compenso pagato', 'Compenso registrato come pagato.', true],
    ['Annulla registrazione compenso pagato', /^Registrazione pagamento annullata/, false],
  ] as const) {
    await confirm(button, told);
    expect(run.paidAt !== null).toBe(isPaid);
  }

  circuit.fail({ action: 'nativeDeliveryPaid', kind: 'lost' });
  for (let readings = 0; readings < 3; readings++) circuit.fail({ action: 'queue', kind: 'unreachable' });
  await confirm('Registra compenso pagato', /^Risposta non confermata/);
  await act(async () => emitDeliveryChanged());
  await screen.findByText('Annulla registrazione compenso pagato');
  expect(screen.queryByText(/^Risposta non confermata/)).toBeNull();

  for (let readings = 0; readings < 3; readings++) circuit.fail({ action: 'queue', kind: 'unreachable' });
  await confirm('Annulla registrazione compenso pagato', /^Operazione confermata/);
  await act(async () => emitDeliveryChanged());
  await waitFor(() => expect(screen.queryByText(/^Operazione confermata/)).toBeNull());
  screen.getAllByText(/^Registrazione pagamento annullata/);
});

test('whoever comes for a run that was closed today finds it open', async () => {
  const circuit = createCircuit();
  openDeliveries('Marco Esposito', pizzeria.id, circuit, ticket(circuit, '2034').id);
  await screen.findByText('Rachid Amrani · #2034');
});

test('a draft that can’t be read keeps nobody from the queue, and goes when it is let go', async () => {
  const circuit = createCircuit();
  const read = jest.spyOn(keystore, 'get').mockReturnValue('{');
  openDeliveries('Marco Esposito', undefined, circuit);
  await screen.findAllByText(/Rue Hors-Château 41/);
  expect(canPress('Annulla bozza e ricomincia')).toBe(true);
  read.mockRestore();
  await press('Annulla bozza e ricomincia');
  expect(canPress('Annulla bozza e ricomincia')).toBe(false);
});

test('a phone that doesn’t tell of its draft keeps nobody from the queue, and brings the draft back later', async () => {
  const circuit = createCircuit();
  const silence = jest.spyOn(keystore, 'get').mockImplementation(() => {
    throw new Error('Keystore is busy');
  });
  openDeliveries('Marco Esposito', undefined, circuit);
  await screen.findAllByText(/Rue Hors-Château 41/);
  expect(canPress('Annulla bozza e ricomincia')).toBe(false);
  // What was written now would give way to it.
  expect(screen.getByLabelText('Indirizzo di consegna')).toBeDisabled();
  silence.mockReturnValue(JSON.stringify(draft));
  await screen.findByDisplayValue('Rue Neuvice 18');

  // Once it was read, another silence takes it from nobody.
  silence.mockClear().mockImplementation(() => {
    throw new Error('Keystore is busy');
  });
  await act(async () => emitEndedElsewhere());
  await waitFor(() => expect(silence).toHaveBeenCalled());
  await settled();
  screen.getByDisplayValue('Rue Neuvice 18');
});

test('a draft takes along whatever stands around the screen to its own store', async () => {
  const kept = jest.spyOn(keystore, 'get').mockReturnValue(JSON.stringify(draft));
  openDeliveries('Marco Esposito', cafe.id);
  await screen.findByDisplayValue('Rue Neuvice 18');
  expect(onStore.mock.calls).toEqual([[pizzeria.id]]);
  kept.mockRestore();
});

test('who looks after a store’s team opens it, though they work no deliveries', async () => {
  const read = client.readDeliveryContext;
  jest.spyOn(client, 'readDeliveryContext').mockImplementationOnce(async (...given) => ({
    ...(await read(...given)),
    merchants: [],
  }));
  openDeliveries('Marco Esposito');
  await press('Driver / Team · Pizzeria Vesuvio');
  expect(await screen.findByText('Driver · Team')).toBeOnTheScreen();
});
