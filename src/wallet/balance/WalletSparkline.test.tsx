import { fireEvent, render, screen } from '@testing-library/react-native';
import type { WalletPage } from '#/member/memberFormat';
import { WalletSparkline } from './WalletSparkline';

const movement = (id: string, daysAgo: number, points: string): WalletPage['items'][number] => ({
  id,
  direction: 'credit',
  kind: 'cashback',
  points,
  level: null,
  createdAt: new Date(Date.now() - daysAgo * 86_400_000).toISOString(),
});

test('tells a week’s earnings from all of them', () => {
  const items = [movement('new', 1, '300'), movement('old', 8, '100')];
  const page: WalletPage = { state: 'ready', balancePoints: '400', nextCursor: null, items };
  render(<WalletSparkline getToken={async () => ''} initial={page} origin="" />);
  screen.getByText('NB · 4,00 €');
  screen.getByText('Ultimo movimento: +300 NB');
  const bar = screen.getByLabelText('1 sett. fa: +100 NB');
  fireEvent.press(bar);
  screen.getByText('1 SETT. FA');
  screen.getByText('NB · 1,00 €');
  fireEvent.press(bar);
  screen.getByText('RICARICA ULTIME 4 SETTIMANE');
});
