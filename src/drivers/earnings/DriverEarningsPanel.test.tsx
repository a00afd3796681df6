import { screen } from '@testing-library/react-native';
import { addRun, runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Run } from '#dev/circuit/town/deliveries';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press } from '#dev/testing/screen';
import { driverEuro } from '../driverEuro';
import { DriverEarningsPanel } from './DriverEarningsPanel';
import { barHeights, kilometres } from './driverEarnings';

test.each([
  [0, '€0.00'],
  [-5, '€-0.05'],
  [-250, '€-2.50'],
  ['-0', '€0.00'],
  ['007', '€0.07'],
  ['123456789012345678901', '€1234567890123456789.01'],
  [12.5, '—'],
  ['', '—'],
  [null, '—'],
  ['1e3', '—'],
])('%p cents are %s', (amount, written) => expect(driverEuro(amount)).toBe(written));

test('bars show the days against the best one, and kilometres round up from the middle', () => {
  const days = (...amounts: number[]) =>
    barHeights(amounts.map((earningsMinor) => ({ key: '2027-03-07', earningsMinor })));
  expect([days(0, 0), days(0, 900, 450, -3)]).toEqual([
    [2, 2],
    [2, 100, 50, 2],
  ]);
  expect([kilometres(250), kilometres('1949'), kilometres(null)]).toEqual(['0.3', '1.9', '0.0']);
});

/** Karim has brought more orders of the pizzeria than a page holds. */
function openEarnings() {
  const circuit = createCircuit();
  const karim = circuit.person('Karim Benali').userId;
  const isHis = ({ state, driverUserId, merchantId }: Run) =>
    state === 'delivered' && driverUserId === karim && merchantId === pizzeria.id;
  const sample = runsOf(circuit).find(isHis) as Run;
  const deliveredAt = circuit.now();
  for (let place = 1; place <= 20; place++) {
    addRun({ ...sample, id: crypto.randomUUID(), address: `Rue Grétry ${place}`, deliveredAt }, circuit);
  }
  const count = runsOf(circuit).filter(isHis).length;
  const opened = open(
    (account) => <DriverEarningsPanel {...account} merchantId={pizzeria.id} onClose={() => {}} />,
    'Karim Benali',
    circuit,
  );
  return { ...opened, count };
}

test('the next page adds its runs, and one that fails leaves the others', async () => {
  const { circuit, count } = openEarnings();
  await press('Tutto lo storico');
  expect(await screen.findByText('Tutte le corse (20+)')).toBeOnTheScreen();
  circuit.fail({ action: 'driverEarnings', kind: 'refused', status: 503, code: 'SERVICE_UNAVAILABLE' });
  await press('Carica altre consegne');
  expect(await screen.findByText(/^Servizio operativo non disponibile/)).toBeOnTheScreen();
  await press('Riprova');
  expect(await screen.findByText(`Tutte le corse (${count})`)).toBeOnTheScreen();
  expect(canPress('Carica altre consegne')).toBe(false);
  await press('Rue Grétry 20');
  expect(screen.getByText('Punteggio')).toBeOnTheScreen();
});

test('nothing stays on screen for somebody who may see it no more', async () => {
  const { circuit } = openEarnings();
  await screen.findByText('Guadagno di oggi');
  circuit.fail({ action: 'driverEarnings', kind: 'refused', code: 'FORBIDDEN' });
  await press('Tutto lo storico');
  expect(await screen.findByText(/^Questo account non è abilitato/)).toBeOnTheScreen();
  expect(screen.queryByText('Guadagno di oggi')).toBeNull();
  await press('Riprova');
  expect(await screen.findByText('Tutte le corse (20+)')).toBeOnTheScreen();
});
