import { screen } from '@testing-library/react-native';
import type { ReadyNetwork } from '#/member/networkFormat';
import { copyText } from '#/platform/clipboard';
import { open, press } from '#dev/testing/screen';
import { NetworkOverviewPanel } from './NetworkOverviewPanel';

jest.mock('#/platform/clipboard', () => ({ copyText: jest.fn(async () => {}) }));

const member = {
  state: 'ready',
  memberId: '3ae7c94d-0f18-4b62-9d75-81bc6f20a507',
  name: 'Anna Rossi',
  career: { level: 'Leader', directPurchased: 2, networkPurchased: 3, next: null },
  qualification: 'Manager',
  personalTotal: '4',
  levels: [0, 0, 0, 0, 0],
  matrix: [],
} as unknown as ReadyNetwork;

function show(data: Partial<ReadyNetwork> = {}, shareCode: string | null = 'ANNA') {
  const nothing = { onRetryCode() {}, onStats() {}, onPersonal() {}, onPerson() {} };
  open(() => <NetworkOverviewPanel {...nothing} data={{ ...member, ...data }} shareCode={shareCode} />);
}

test('each code says what it is for, and the invitation can be copied', async () => {
  show();
  screen.getByText(/Manager$/);
  screen.getByText('Il livello è vuoto: condividi il QR per il primo ingresso');
  await press('QR: invito e cassa');
  await press('QR invito');
  await press('Copia Link');
  expect(copyText).toHaveBeenCalledWith(expect.stringMatching(/\/accedi\?ref=ANNA$/));
  screen.getByText('Copiato!');
  await press('QR: invito e cassa');
  expect(screen.queryByText('ANNA')).toBeNull();
});

test('the till’s code needs neither an invite code nor a whole profile', async () => {
  show({ profileComplete: false }, null);
  await press('QR: invito e cassa');
  await press('QR invito');
  screen.getByText('Invita amici');
  await press('QR: invito e cassa');
  await press('QR: invito e cassa');
  await press('QR cassa');
  screen.getByText(member.memberId, { exact: false });
});
