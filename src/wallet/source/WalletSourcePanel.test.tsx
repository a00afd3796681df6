import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press } from '#dev/testing/screen';
import type { WalletSnapshot } from '../sourceSnapshot';
import { WalletSourcePanel } from './WalletSourcePanel';

const exportedAt = '2026-12-20T00:00:00.000Z';
const counted = { earned: '700', spent: '300', pending: '0', personalPoints: '12', groupPoints: '34' };

function snapshot(expiresAt: number): WalletSnapshot {
  const promoNextExpiryAt = new Date(expiresAt).toISOString();
  const promotion = { promoPoints: '5', promoNextExpiryAt, promoNextExpiryDays: 0 };
  const at = '2026-11-25T00:00:00.000Z';
  return {
    state: 'ready',
    exportedAt,
    stats: { balance: '400', ...counted, ...promotion },
    transactions: [{ id: 'one', type: 'cashback', points: '600', at }],
    recognitions: [
      { id: 'new', kind: 'level_up', title: 'Leader', message: '', at, isRead: false },
      { id: 'old', kind: 'achievement', title: 'Primo ordine', message: 'Bravo!', at, isRead: null },
    ],
  };
}

const show = (props: Pick<Parameters<typeof WalletSourcePanel>[0], 'mode' | 'initial'>) =>
  open((account) => <WalletSourcePanel {...account} {...props} />, undefined, createCircuit());

test('shows the weeks before the export, and a promotion that has run out', async () => {
  show({ initial: snapshot(Date.now() - 1_000) });
  screen.getByText('Scadenza trascorsa. Il saldo promozionale attuale non è verificato.');
  screen.getByText('Ricarica ultime 4 settimane');
  await press('Settimana 1');
  screen.getByText('3 sett. prima');
  expect(screen.getAllByText('6,00 €')).toHaveLength(1);
  await press('Settimana 1');
  screen.getByText('Ricarica ultime 4 settimane');
});

test('without records it says why, and shows dashes', () => {
  const absent = { exportedAt: null, stats: null, transactions: [], recognitions: [] };
  show({ initial: { state: 'not_migrated', ...absent } });
  screen.getByText('Dati originali non ancora migrati.');
  expect(screen.getAllByText('n.d.')).toHaveLength(5);
  expect(canPress('Settimana 1')).toBe(false);
});

test('marks only promotions to a level that were never read', () => {
  show({ mode: 'recognitions', initial: snapshot(0) });
  screen.getByText('Bravo!');
  expect(screen.getAllByText('Non letta nella fonte')).toHaveLength(1);
});

test('reads the records by itself, and again when that failed', async () => {
  const circuit = createCircuit();
  circuit.fail({ path: 'wallet', kind: 'refused', status: 503 });
  open((account) => <WalletSourcePanel {...account} />, undefined, circuit);
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  await press('Riprova');
  await screen.findByText(/^Fonte originale · /);
});
