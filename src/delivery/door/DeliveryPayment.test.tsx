/*
 * Checks the door payment sheet against a simulated server on fake timers, so the pause of five
 * seconds between two looks passes at once. Each test mounts the sheet through `atTheDoor`, then
 * changes the newest payment on the server side with `pay` or the app's state with `turn`. What
 * the driver sees changes only after the sheet has looked again. `onPaid` is shared by the tests
 * and cleared at each mount.
 */
import { act, screen } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { settings } from '#/core/settings';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { changePayment, type Payment } from '#dev/circuit/areas/shop/payments';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, settled } from '#dev/testing/screen';
import { DeliveryPayment } from './DeliveryPayment';

jest.useFakeTimers();

beforeAll(() => {
  settings.checkoutHost = 'pagamento.zefo.test';
});

const onPaid = jest.fn();
const waiting = 'In attesa del pagamento…';

/** Karim stands at a door where the card is to be paid. */
async function atTheDoor() {
  onPaid.mockClear();
  const circuit = createCircuit();
  const run = runsOf(circuit).find(({ receiptReference }) => receiptReference === '2038');
  if (!run) throw new Error('The run is gone.');
  // Has to be in place before the sheet opens, because the sheet subscribes to `AppState` when it
  // mounts.
  const listen = jest.spyOn(AppState, 'addEventListener');
  open(
    (account) => (
      <DeliveryPayment
        {...account}
        amountMinor={run.amountMinor}
        deliveryId={run.id}
        onClose={() => {}}
        onPaid={onPaid}
      />
    ),
    'Karim Benali',
    circuit,
  );
  const listeners = listen.mock.calls.map(([, listener]) => listener as (state: AppStateStatus) => void);
  const turn = (state: AppStateStatus) =>
    act(async () => {
      for (const listener of listeners) listener(state);
    });
  const payments = circuit.state('payments', () => new Map<string, Payment>());
  // A Map keeps the order of insertion, so the last value is the newest attempt. There must be one
  // already, which is why the tests call this after `settled`.
  const pay = (state: Payment['state']) => changePayment([...payments.values()].at(-1) as Payment, state);
  await settled();
  return { circuit, payments, pay, turn };
}

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('the customer pays by the code, and the driver sees it by itself', async () => {
  const { pay } = await atTheDoor();
  expect(screen.getByText('Incasso con carta · 42.80 €')).toBeOnTheScreen();
  expect(screen.getByText(waiting)).toBeOnTheScreen();
  pay('paid');
  await wait(5_000);
  expect(screen.getByText('Pagato. Puoi consegnare e chiudere il viaggio.')).toBeOnTheScreen();
  expect(canPress('Verifica pagamento')).toBe(false);
  // Time for four more looks. None comes, since a paid state ends the following, so `onPaid` stays
  // at one call.
  await wait(20_000);
  expect(onPaid).toHaveBeenCalledTimes(1);
});

test('a look that fails leaves the code where it is, and the next one comes by itself', async () => {
  const { circuit, pay } = await atTheDoor();
  circuit.fail({ action: 'refreshOnline', kind: 'unreachable' });
  await wait(5_000);
  expect(screen.getByText(/^Pagamento non confermato/)).toBeOnTheScreen();
  expect(screen.getByText(waiting)).toBeOnTheScreen();
  pay('paid');
  await wait(5_000);
  expect(onPaid).toHaveBeenCalledTimes(1);
});

test('a declined card ends the attempt, and only a press begins another', async () => {
  const { pay, payments } = await atTheDoor();
  pay('failed');
  await wait(5_000);
  expect(screen.getByText('Tentativo terminato senza incasso.')).toBeOnTheScreen();
  expect(screen.queryByText(waiting)).toBeNull();
  // Nothing starts a second payment by itself: the count stays at 1 until the press asks with
  // `startOnline`.
  await wait(20_000);
  expect(payments.size).toBe(1);
  await press('Nuovo tentativo');
  expect(screen.getByText(waiting)).toBeOnTheScreen();
  expect(payments.size).toBe(2);
});

test('nothing is asked in the background, and at once on return', async () => {
  const { pay, turn } = await atTheDoor();
  await turn('background');
  pay('paid');
  // Twelve intervals of five seconds, yet the paid state goes unseen: going to the background
  // cleared the timer, and `step` returns early while the app isn't active.
  await wait(60_000);
  expect(onPaid).not.toHaveBeenCalled();
  await turn('active');
  await settled();
  expect(onPaid).toHaveBeenCalledTimes(1);
});
