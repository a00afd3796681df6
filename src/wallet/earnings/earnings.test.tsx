import { render, screen, waitFor } from '@testing-library/react-native';
import { Circle } from 'react-native-svg';
import { sampleNetwork } from '#dev/testing/sampleNetwork';
import { canPress, open, press } from '#dev/testing/screen';
import { NetworkEarnings } from './NetworkEarnings';
import { WalletEarningsContent } from './WalletEarningsContent';
import { WalletEarningsPanel } from './WalletEarningsPanel';

const receipts = () => screen.queryAllByText(/^Riferimento ordine: /).length;

test('commissions come page by page, and a page that fails takes all of them along', async () => {
  const { circuit } = open((account) => <WalletEarningsPanel {...account} />);
  await screen.findByText('Dettaglio commissioni');
  expect(receipts()).toBe(50);
  const [firstLevel] = screen.getAllByText(/^[\d.,]+\s€ · \d+ NB$/).map((amount) => amount.children);

  await press('Altre commissioni →');
  await waitFor(() => expect(receipts()).toBe(100));
  expect(screen.getAllByText(/^[\d.,]+\s€ · \d+ NB$/)[0]?.children).toEqual(firstLevel);

  circuit.fail({ path: 'network-dashboard', kind: 'unreachable' });
  await press('Altre commissioni →');
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(receipts()).toBe(0);
  await press('Riprova');
  await screen.findByText('Dettaglio commissioni');
  expect(receipts()).toBe(50);
  expect(canPress('Aggiorna')).toBe(true);
});

test('without its totals, commissions are those read so far, and unknown buyers are not counted', () => {
  const commission = { id: '1', points: '7', level: null, orderId: null, createdAt: '2026-07-04' };
  const data = sampleNetwork({ commissions: { items: [commission], nextCursor: '1' } });
  render(<WalletEarningsContent busy={false} data={{ ...data, matrix: [] }} onMore={() => {}} />);
  screen.getByText(/^1 commissioni caricate · Altre pagine disponibili\. Il livello è quello/);
  screen.getByText('7 NB · Livello non registrato');
  screen.getByText('Riferimento ordine: Ordine non registrato');
  screen.getByText('Verso Leader');
});

test('a month is looked at, each digit of its points shown', async () => {
  const huge = '12345678901234567890123456789012345678';
  const month = (number: number, cashback: string) => ({
    month: `2026-0${number}`,
    cashback,
    commission: '0',
  });
  const monthlyEarnings = [1, 2, 3, 4, 5, 6].map((number) => month(number, number === 2 ? huge : '10'));
  const { earnings } = sampleNetwork();
  render(<NetworkEarnings data={{ earnings: { ...earnings, cashback: huge }, monthlyEarnings }} />);
  screen.getByText('12.345.678.901.234.567.890.123.456.789.012.346.378');
  screen.getByText('giu 2026');
  screen.getByText('Cashback: 10 NB');
  await press('Ricarica 2026-02');
  screen.getByText('feb 2026');
  screen.getByText('Cashback: 12.345.678.901.234.567.890.123.456.789.012.345.678 NB');
  expect(screen.getByLabelText('Ricarica 2026-02').props.accessibilityState.selected).toBe(true);
});

test('nothing earned has no shares', () => {
  const nothing = { cashback: '0', commission: '0', monthlyCashback: '0', monthlyCommission: '0' };
  const view = render(<NetworkEarnings data={{ earnings: nothing }} />);
  expect(view.UNSAFE_queryAllByType(Circle)).toHaveLength(0);
  screen.getByText('0');
});
