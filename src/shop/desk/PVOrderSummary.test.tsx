import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { shopRequest } from '#/core/requests/shopRequest';
import { PVOrderSummary } from './PVOrderSummary';

jest.mock('#/core/requests/shopRequest', () => ({ shopRequest: jest.fn() }));

const ask = jest.mocked(shopRequest);
const amounts = { revenueMinor: '2000', averageMinor: '2000', nbIssued: '100', nbUsed: '0' };
const summary = {
  actorId: 'a',
  storeId: 's',
  merchantId: 'm',
  name: 'Pizzeria Vesuvio',
  imageUrl: null,
  asOf: '2026-07-03T17:00:00Z',
  day: '2026-07-03',
  stockPoints: '100',
  stockLedgerPoints: '90',
  stockReconciled: false,
  forecast: { issuedPoints: '70', daysSpanned: 7 },
  lastMovement: { points: '0', at: '2026-07-03T16:00:00Z' },
  today: { orders: 3, paidOrders: 1, ...amounts },
  alerts: { newOrders: 0, unpaidCompleted: 1, unpaidMinor: '900', pointsToVerify: 1 },
};

const card = (props = {}) => (
  <PVOrderSummary actorId="a" getToken={async () => ''} origin="https://zefo.test" storeId="s" {...props} />
);

test('shows the day whole or not at all, and reads it again when something changes', async () => {
  ask.mockResolvedValue(summary);
  render(card());
  expect(screen.getByLabelText('Aggiornamento riepilogo PV')).toBeTruthy();
  await act(async () => {});
  expect(screen.getAllByRole('alert').map(({ props }) => [props.children].flat().join(''))).toEqual([
    'Scorta da verificare: il saldo non coincide con i movimenti registrati.',
    '1 ordini completati da incassare · 9,00 €',
    '1 ordine pagato · punti da verificare',
  ]);
  expect(screen.queryByText('ULTIMO MOVIMENTO')).toBeNull();

  ask.mockResolvedValue({ ...summary, storeId: 'another' });
  screen.rerender(card({ refreshKey: 'an order moved' }));
  expect(screen.queryByText('Pizzeria Vesuvio')).toBeNull();
  await act(async () => {});
  ask.mockResolvedValue(summary);
  fireEvent.press(screen.getByRole('button', { name: 'Riprova riepilogo PV' }));
  await act(async () => {});
  expect(screen.getByText('Pizzeria Vesuvio')).toBeTruthy();

  ask.mockClear();
  screen.rerender(card({ paused: true, refreshKey: 'another' }));
  expect(screen.getByLabelText('Aggiornamento riepilogo PV')).toBeTruthy();
  expect(ask).not.toHaveBeenCalled();
});
