import { act, screen } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { newSession, staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { open, press, settled } from '#dev/testing/screen';
import { type LiveStore, liveCounts } from './liveCounts';
import { PVLivePanel } from './PVLivePanel';

const now = Date.parse('2026-12-17T21:00:00+01:00');

test('counts what is open, on its way, present and owed', () => {
  const store: LiveStore = {
    operations: {
      profiles: [{ kind: 'employee' }, { kind: 'driver' }, { kind: 'driver' }],
      history: [
        { kind: 'delivery', payout_minor: '1250', paid: false },
        { kind: 'delivery', payout_minor: null, paid: false },
        { kind: 'delivery', payout_minor: 400, paid: true },
        { kind: 'shift', payout_minor: 900, paid: false },
      ],
      attendance: [
        { clock_in: '2026-12-17T17:30:00+01:00', clock_out: null },
        { clock_in: '2026-12-16T22:00:00+01:00', clock_out: null },
        { clock_in: '2026-12-17T10:00:00+01:00', clock_out: '2026-12-17T15:00:00+01:00' },
      ],
    },
    deliveries: [
      { state: 'pending' },
      { state: 'in_transit', payout_minor: 500 },
      { state: 'delivered', payout_minor: 674, driver_paid: false },
      { state: 'delivered', payout_minor: 300, driver_paid: true },
    ],
    orders: ['received', 'ready', 'completed', 'cancelled'].map((status) => ({ status })),
  };
  expect(liveCounts(store, now)).toMatchObject({
    openOrders: 2,
    activeDeliveries: 2,
    present: 1,
    toCheck: 1,
    employees: 1,
    drivers: 2,
    owed: '19.24',
    orders: 4,
  });
});

test('shows all of a reading or none of it', async () => {
  const circuit = createCircuit();
  const storeId = shopsOf(circuit)[0]?.id;
  circuit.fail({ path: 'shop', action: 'orders', kind: 'unreachable' });
  open(
    (account) => <PVLivePanel {...account} merchantId={pizzeria.id} storeId={storeId} />,
    'Marco Esposito',
    circuit,
  );
  await screen.findByText('Situazione live non disponibile. Riprova senza modificare dati.');
  expect(screen.queryByText('Ordini aperti')).toBeNull();
  await press('Aggiorna');
  await screen.findByText('Ordini aperti');
});

test('whoever has just clocked in is present, and no shift to be checked', async () => {
  const { circuit } = open(
    (account) => <PVLivePanel {...account} merchantId={pizzeria.id} />,
    'Marco Esposito',
  );
  await screen.findByText('Ordini aperti');
  const { profiles } = staffOf(circuit);
  for (const profile of profiles) if (profile.merchantId === pizzeria.id) profile.sessions = [];
  await press('Aggiorna');
  await screen.findByText('Ordini aperti');
  const clockIn = new Date(Date.now() + 1).toISOString();
  profiles
    .find(({ merchantId }) => merchantId === pizzeria.id)
    ?.sessions.push(newSession({ clockIn, rateMinor: null }));
  await settled();
  act(emitEndedElsewhere);
  await settled();
  expect(screen.getByText('1')).toBeTruthy();
  expect(screen.queryByText(/^Turni aperti da verificare/)).toBeNull();
});
