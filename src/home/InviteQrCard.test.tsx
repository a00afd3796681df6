import { screen } from '@testing-library/react-native';
import { Share } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { open, press, settled } from '#dev/testing/screen';
import { InviteQrCard } from './InviteQrCard';

test('a member sends the invite link with their name', async () => {
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('no share sheet'));
  open((account) => <InviteQrCard {...account} />);
  await press('Condividi');
  const [{ message }] = share.mock.lastCall as [{ message: string }];
  expect(message).toMatch(/\/accedi\?ref=[\w-]+\n— Giulia$/);
  screen.getByText('Condivisione non disponibile.');
});

test('without a code it says why', async () => {
  const card = { code: null, needsProfile: false, name: '' };
  open((account) => <InviteQrCard {...account} initial={{ ...card, needsProfile: true }} />);
  screen.getByText('Invita amici');
  screen.unmount();
  open((account) => <InviteQrCard {...account} initial={card} />);
  screen.getByText('Il tuo codice invito non è ancora disponibile.');
  screen.unmount();
  const circuit = createCircuit();
  circuit.fail({ path: 'network-dashboard', kind: 'unreachable' });
  open((account) => <InviteQrCard {...account} />, 'Giulia Ferrari', circuit);
  await settled();
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
});
