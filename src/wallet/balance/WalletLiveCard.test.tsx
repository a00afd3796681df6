import { act, render, screen } from '@testing-library/react-native';
import { keystore } from '#dev/testing/keystore';
import { clearRememberedBalances, restoreBalance, saveBalance, TREND_FADE_MS } from './lastBalance';
import { WalletLiveCard } from './WalletLiveCard';

const card = (balance: bigint, changes: { actor?: string; held?: bigint } = {}) => (
  <WalletLiveCard
    actor="giulia"
    available={balance}
    balance={balance}
    busy={false}
    held={0n}
    onRefresh={() => {}}
    ready
    {...changes}
  >
    {null}
  </WalletLiveCard>
);

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const kept = () => keystore.get('zefo.wallet-last-balance.giulia');

beforeEach(() => {
  jest.useFakeTimers();
  keystore.clear();
  clearRememberedBalances();
});
afterEach(() => jest.useRealTimers());

test('shows for nine seconds what has changed since the last run of the app', async () => {
  const first = render(card(1200n));
  await pass(0);
  expect(screen.queryByText(/^[+−].* NB$/)).toBeNull();
  first.unmount();
  clearRememberedBalances();

  const { rerender } = render(card(1500n));
  await pass(0);
  screen.getByText('+300 NB');
  await pass(TREND_FADE_MS - 1);
  rerender(card(1400n));
  await pass(0);
  await pass(TREND_FADE_MS - 1);
  screen.getByText('−100 NB');
  await pass(1);
  expect(screen.queryByText('−100 NB')).toBeNull();
  expect(kept()).toBe('1400');
});

test('keeps the newest balance, though an older one still waits for what was kept', async () => {
  const { rerender } = render(card(1n));
  rerender(card(2n));
  await pass(0);
  expect(kept()).toBe('2');
});

test('tells one member from another, and writes amounts of any size', async () => {
  const amount = 12_345_678_901_234_567_890_123_456_789_012_345_678n;
  const { rerender } = render(card(500n));
  await pass(0);
  rerender(card(amount, { actor: 'marco', held: 250n }));
  await pass(0);
  expect(screen.queryByText(/^[+−].* NB$/)).toBeNull();
  screen.getByText('12.345.678.901.234.567.890.123.456.789.012.345.678');
  screen.getByText(/^123\.456\..*,78 € di sconto · .*678 disponibili, 250 prenotati$/);
});

test('takes what it can’t read for none', async () => {
  await saveBalance('a/b c', 10n ** 18n);
  expect(keystore.get('zefo.wallet-last-balance.a_b_c')).toBe('1000000000000000000');
  await expect(restoreBalance('a/b c')).resolves.toBeNull();
});
