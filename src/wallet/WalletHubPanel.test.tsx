import { act, screen, waitFor } from '@testing-library/react-native';
import { type ComponentProps, Profiler } from 'react';
import { NativeBackProvider } from '#/ui/NativeBack';
import { orderBelow } from '#dev/circuit/areas/network/orders';
import { ordersOf } from '#dev/circuit/areas/shop/orders';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { atLunch } from '#dev/testing/clock';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { WalletHubPanel } from './WalletHubPanel';

let pressBack: () => boolean;
jest.mock('#/platform/hardwareBack', () => ({
  onHardwareBack: (pressed: () => boolean) => {
    pressBack = pressed;
    return () => {};
  },
}));

const interval = 30_000;
const onClearOrder = jest.fn();
const drawn = jest.fn();

function show(props: Partial<ComponentProps<typeof WalletHubPanel>> = {}, circuit = createCircuit()) {
  return open(
    (account) => (
      <NativeBackProvider>
        <Profiler id="wallet" onRender={drawn}>
          <WalletHubPanel {...account} onClearOrder={onClearOrder} transfersEnabled {...props} />
        </Profiler>
      </NativeBackProvider>
    ),
    undefined,
    circuit,
  );
}

const back = () => act(async () => void pressBack());
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

describe('a silent reading', () => {
  // At midnight there is something new without anybody's doing.
  beforeEach(() => jest.useFakeTimers({ now: Date.parse(atLunch) }));
  afterEach(() => jest.useRealTimers());

  test('that brings nothing new draws nothing', async () => {
    const { circuit } = show();
    await pass(100);
    drawn.mockClear();
    const asked = circuit.requests.length;
    await pass(interval);
    expect(circuit.requests.length).toBe(asked + 1);
    expect(drawn).not.toHaveBeenCalled();
  });

  test('begins the history anew with another balance, unless somebody reads in it', async () => {
    const { circuit } = show();
    const newest = () => screen.getAllByLabelText(/^Dettaglio movimento /)[0]?.props.accessibilityLabel;
    async function earn() {
      orderBelow(circuit, circuit.person('Giulia Ferrari'), 1);
      await pass(interval);
    }
    await pass(100);
    const first = newest();
    await earn();
    const second = newest();
    expect(second).not.toBe(first);

    await press(second);
    await earn();
    expect(newest()).toBe(second);
    await press('Indietro');
    expect(newest()).not.toBe(second);
  });

  test('that fails changes nothing, and one that comes through leaves a failure on screen', async () => {
    const { circuit } = show();
    await pass(100);
    circuit.fail({ path: 'wallet', kind: 'unreachable' });
    await pass(interval);
    expect(canPress('Storico completo')).toBe(true);
    circuit.fail({ path: 'wallet', kind: 'refused', status: 403 });
    await press('Aggiorna saldo');
    await pass(100);
    screen.getByText('Il tuo account non è ancora abilitato a questi dati.');
    expect(canPress('Storico completo')).toBe(false);
    await pass(interval);
    screen.getByText('Il tuo account non è ancora abilitato a questi dati.');
    expect(canPress('Storico completo')).toBe(true);
    await press('Riprova');
    await pass(100);
    expect(screen.queryByText('Il tuo account non è ancora abilitato a questi dati.')).toBeNull();
  });
});

test('the back key leaves the sub-pages first, then the whole history, then returns to the order', async () => {
  const circuit = createCircuit();
  const orderId = ordersOf(circuit).find((order) => order.collection)?.collection?.id as string;
  const onBackToOrder = jest.fn();
  show({ orderId, onBackToOrder }, circuit);
  await press('Invia');
  await press('Ricevi punti · Il mio QR →');
  screen.getByText('Il tuo QR ZEFO');
  await back();
  await settled();
  expect(canPress('Ricevi punti · Il mio QR →')).toBe(true);
  await back();
  await press('Mostra tutti i movimenti');
  expect(onClearOrder).toHaveBeenCalled();
  expect(onBackToOrder).not.toHaveBeenCalled();
  await back();
  expect(onBackToOrder).toHaveBeenCalledTimes(1);
});

test('nothing is sent where transfers are off, or without a wallet', async () => {
  show({ transfersEnabled: false });
  await press('Invia');
  screen.getByText('Trasferimenti disattivati in questo ambiente. Puoi consultare la rubrica.');
  expect(canPress('Ricevi punti · Il mio QR →')).toBe(true);
  expect(canPress('Invia tramite codice o QR →')).toBe(false);
});

test('the balance beside the receipt is the one after the transfer', async () => {
  const { circuit } = show();
  const marco = circuit.person('Marco Esposito').memberId as string;
  await press('Invia');
  await press('Invia tramite codice o QR →');
  await write('Codice ZEFO del destinatario', marco);
  await press('Invia 100 punti');
  await press('Verifica destinatario');
  await waitFor(() => expect(canPress('Conferma invio')).toBe(true), { timeout: 3_000 });
  await press('Conferma invio');
  await screen.findByText('Trasferimento completato');
  await screen.findByText('−100 NB');
});

test('a refresh that fails takes neither a transfer being written nor the member’s own code', async () => {
  const { circuit } = show();
  await press('Invia');
  await press('Invia tramite codice o QR →');
  await write('Punti da inviare', '7');
  circuit.fail({ path: 'wallet', kind: 'unreachable' });
  await press('Aggiorna saldo');
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(screen.getByLabelText('Punti da inviare').props.value).toBe('7');

  await press('Riprova');
  await back();
  await press('Ricevi punti · Il mio QR →');
  circuit.fail({ path: 'wallet', kind: 'unreachable' });
  await press('Aggiorna saldo');
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(screen.queryByText('Profilo ZEFO non ancora attivo.')).toBeNull();
});
