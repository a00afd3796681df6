import { screen } from '@testing-library/react-native';
import { readNetworkSection } from '#/member/sections';
import { open, press } from '#dev/testing/screen';
import { NetworkReferralPeople } from './NetworkReferralPeople';

jest.mock('#/member/sections');

const read = jest.mocked(readNetworkSection) as unknown as jest.Mock;

test('whom a member invited, and what their orders brought', async () => {
  read.mockRejectedValueOnce(new Error('no network'));
  read.mockResolvedValue({
    state: 'ready',
    invitedTotal: 120,
    totalFromSales: '999999999999999',
    items: [{ id: 'anna', name: 'Anna Rossi', earned: '1234567' }],
  });
  open((account) => <NetworkReferralPeople {...account} />);
  await screen.findByText('Inviti non disponibili. Controlla la connessione e riprova.');
  await press('Riprova');
  expect(screen.getByText('999.999.999.999.999 NB')).toBeTruthy();
  expect(screen.getByText('1.234.567 NB')).toBeTruthy();
  expect(screen.getByText('Mostrate le prime 1 persone su 120.')).toBeTruthy();
});

test('an invitation that can’t be told yet', async () => {
  read.mockResolvedValue({ state: 'not_migrated', invitedTotal: 0, totalFromSales: '0', items: [] });
  open((account) => <NetworkReferralPeople {...account} />);
  await screen.findByText('Le attribuzioni degli inviti non sono ancora disponibili.');
});
