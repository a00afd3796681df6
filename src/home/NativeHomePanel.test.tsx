import { screen } from '@testing-library/react-native';
import { homeSettings } from '#dev/circuit/areas/home/settings';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press } from '#dev/testing/screen';
import { NativeHomePanel } from './NativeHomePanel';

jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));

type Changes = Partial<Parameters<typeof NativeHomePanel>[0]>;

function openHome(circuit = createCircuit(), changes: Changes = {}) {
  const nowhere = () => {};
  return open(
    (account) => (
      <NativeHomePanel
        {...account}
        onAllStores={nowhere}
        onNotifications={nowhere}
        onOpenStore={nowhere}
        onOrders={nowhere}
        {...changes}
      />
    ),
    'Giulia Ferrari',
    circuit,
  );
}

test('shows what the administrators let it show', async () => {
  const circuit = createCircuit();
  Object.assign(homeSettings(circuit), {
    show_balance: false,
    show_stores_map: false,
    show_daily_feed: false,
  });
  openHome(circuit);
  await screen.findByText('Nuovi nella tua rete');
  expect(screen.queryByText(/^Bentornato/)).toBeNull();
  expect(screen.queryByText('Mappa dei negozi')).toBeNull();
  expect(screen.queryByText('Altre offerte')).toBeNull();
  screen.getByText('Adesso per te');
});

test('does without what can’t be read, and says so', async () => {
  const circuit = createCircuit();
  for (const path of ['me', 'me']) circuit.fail({ path, kind: 'unreachable' });
  for (const path of ['shop', 'notifications']) circuit.fail({ path, kind: 'refused', status: 503 });
  openHome(circuit);
  await screen.findByText('Impossibile caricare i negozi');
  screen.getByText('Notifiche non disponibili.');
  screen.getByText('Sezioni Home aggiuntive non ancora disponibili.');
  screen.getByText(/^Sezioni aggiuntive non disponibili \(.+\)\. Riprova\.$/);
  await screen.findByText('Bentornato Giulia');

  await press('Aggiorna sezioni Home');
  await screen.findByText('Nuovi nella tua rete');
  expect(screen.queryByText(/^Sezioni aggiuntive/)).toBeNull();
});

test('a notice is opened, and leaves', async () => {
  const opened = jest.fn();
  openHome(undefined, { onOpenDestination: opened });
  await press('Apri ciò che è successo');
  expect(opened).toHaveBeenCalledTimes(1);
  expect(canPress('Apri ciò che è successo')).toBe(false);
});
