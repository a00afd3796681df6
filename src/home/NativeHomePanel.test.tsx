import { act, screen, waitFor } from '@testing-library/react-native';
import { emitOrdersChanged } from '#/shop/service/orderChanges';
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

  circuit.fail({ path: 'shop', action: 'orders', kind: 'refused', status: 503 });
  await press('Aggiorna sezioni Home');
  await screen.findByText('Nuovi nella tua rete');
  expect(screen.queryByText(/^Sezioni aggiuntive/)).toBeNull();
  expect(screen.queryByText('Impossibile caricare i negozi')).toBeNull();
  screen.getByText('Ordini recenti non disponibili.');
  screen.getByText('Aggiornamento non completato. Riprova.');

  await press('Aggiorna sezioni Home');
  expect(screen.queryByText(/non disponibili\.|non completato/)).toBeNull();

  circuit.fail({ path: 'shop', action: 'orders', kind: 'refused', status: 503 });
  await press('Aggiorna sezioni Home');
  await screen.findByText(/non completato/);
  act(emitOrdersChanged);
  await waitFor(() => expect(screen.queryByText(/non completato/)).toBeNull());
});

test('a notice that comes late joins an order, and pushes nothing down where there is none', async () => {
  jest.useFakeTimers();
  const circuit = createCircuit();
  const late = { path: 'notifications', action: 'list', kind: 'late', milliseconds: 5_000 } as const;
  circuit.fail(late);
  openHome(circuit);
  await screen.findByText('Scopri i negozi', {}, { timeout: 4_000 });
  screen.getByText('Il tuo ordine');
  expect(screen.queryByText('Notifiche non disponibili.')).toBeNull();
  await screen.findByText('È successo qualcosa', {}, { timeout: 5_000 });

  screen.unmount();
  circuit.fail(late);
  circuit.fail({ path: 'shop', action: 'orders', kind: 'refused', status: 503 });
  openHome(circuit);
  await screen.findByText('Scopri i negozi', {}, { timeout: 4_000 });
  await act(() => jest.advanceTimersByTimeAsync(6_000));
  expect(screen.queryByText('È successo qualcosa')).toBeNull();
  circuit.fail(late);
  await press('Aggiorna sezioni Home');
  await screen.findByText('È successo qualcosa', {}, { timeout: 4_000 });
  jest.useRealTimers();
});

test('a notice is opened, and leaves', async () => {
  const opened = jest.fn();
  openHome(undefined, { onOpenDestination: opened });
  await press('Apri ciò che è successo');
  expect(opened).toHaveBeenCalledTimes(1);
  expect(canPress('Apri ciò che è successo')).toBe(false);
});
