import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { emitMoneyPush } from '#/core/pushes/foregroundPushes';
import { orderBelow } from '#dev/circuit/areas/network/orders';
import { open, settled } from '#dev/testing/screen';
import { playChaChing } from '../chaChing';
import { LivePulse } from './LivePulse';

jest.mock('../chaChing', () => ({ playChaChing: jest.fn() }));

beforeEach(() => {
  AppState.currentState = 'active';
  jest.useFakeTimers({ now: Date.parse('2027-01-08T12:00:00+01:00') });
  jest.mocked(playChaChing).mockClear();
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const chip = () => screen.queryByText(/^\+\d+,\d\d\s€$/);

test('stands still at first, and rings for what comes in later', async () => {
  const { circuit } = open((account) => <LivePulse {...account} />);
  await settled();
  screen.getByText('ora');
  expect(chip()).toBeNull();

  orderBelow(circuit, circuit.person('Giulia Ferrari'), 3);
  await pass(20_000);
  expect(chip()).not.toBeNull();
  expect(jest.mocked(playChaChing).mock.calls).toEqual([[[3]]]);
  await pass(2_400);
  expect(chip()).toBeNull();
  await pass(60_000);
  expect(playChaChing).toHaveBeenCalledTimes(1);
});

test('a money push is looked into at once, and a failure leaves the figures', async () => {
  const { circuit } = open((account) => <LivePulse {...account} />);
  await settled();
  const [total] = screen.getAllByLabelText(/^[\d.]+,\d\d\s€$/);
  orderBelow(circuit, circuit.person('Giulia Ferrari'), 1);
  circuit.fail({ path: 'wallet', kind: 'unreachable' });
  act(() => emitMoneyPush(1));
  await settled();
  screen.getByText('Dati non disponibili. Controlla la connessione e riprova.');
  screen.getByLabelText(total?.props.accessibilityLabel);
  act(() => emitMoneyPush(1));
  await settled();
  expect(playChaChing).toHaveBeenCalledWith([1]);
  expect(screen.queryByText(/^Dati non disponibili/)).toBeNull();
});

test('an answer that brings nothing new is fresh all the same', async () => {
  const { circuit } = open((account) => <LivePulse {...account} />);
  await settled();
  AppState.currentState = 'background';
  jest.setSystemTime(Date.now() + 7_200_000);
  await pass(20_000);
  screen.getByText('2 h fa');
  AppState.currentState = 'active';
  circuit.fail({ path: 'wallet', kind: 'late', milliseconds: 500 });
  await pass(20_000);
  await pass(500);
  screen.getByText('ora');
});
