import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Fault } from '#dev/circuit/machine/faults';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { NetworkHubPanel, type NetworkHubPanelProps } from './NetworkHubPanel';
import { emitNetworkChanged } from './networkChanges';

function open(name: string, props: Partial<NetworkHubPanelProps> = {}, fault?: Fault) {
  const circuit = createCircuit();
  if (fault) circuit.fail(fault);
  const { origin, getToken } = signedIn(circuit, name);
  const account = { origin, getToken, subject: circuit.person(name).subject };
  const nothing = { onReferralConsumed: async () => {}, onShop: jest.fn(), onWallet: jest.fn() };
  render(<NetworkHubPanel {...account} {...nothing} enrollmentEnabled {...props} />);
  return circuit;
}

test('a member sees who they are, also after somebody joined', async () => {
  const circuit = open('Giulia Ferrari');
  await screen.findByText('Giulia Ferrari');
  expect(screen.getByText('Attivo')).toBeTruthy();
  expect(screen.queryByText('Iscrizione e inviti')).toBeNull();
  circuit.fail({ path: 'network-dashboard', kind: 'unreachable' });
  act(() => emitNetworkChanged());
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(screen.queryByText('Giulia Ferrari')).toBeNull();
  fireEvent.press(screen.getByText('Riprova'));
  await screen.findByText('Giulia Ferrari');
});

test('who has no profile yet, or was invited, finds the enrolment', async () => {
  open('Davide Conti');
  await screen.findByText('Iscrizione e inviti');
  screen.unmount();
  open('Giulia Ferrari', { referralCode: 'MARCO' });
  expect(screen.getByText('Iscrizione e inviti')).toBeTruthy();
  await screen.findByText('Giulia Ferrari');
  screen.unmount();
  open('Davide Conti', { referralCode: 'MARCO', enrollmentEnabled: false });
  await screen.findByText('Invito conservato. La registrazione al circuito non è ancora attivata.');
  expect(screen.queryByText('Iscrizione e inviti')).toBeNull();
});

test('an invitation is forgotten once it has led a member here, and waits for whoever is none', async () => {
  const onReferralConsumed = jest.fn(async () => {});
  open('Davide Conti', { referralCode: 'MARCO', onReferralConsumed });
  await screen.findByText('Iscrizione e inviti');
  await screen.findByText('Riprova');
  expect(onReferralConsumed).not.toHaveBeenCalled();
  screen.unmount();
  open('Giulia Ferrari', { referralCode: 'MARCO', onReferralConsumed });
  await screen.findByText('Giulia Ferrari');
  expect(onReferralConsumed).toHaveBeenCalledWith('MARCO');
});

test('opened on the wallet it shows the wallet alone', () => {
  open('Giulia Ferrari', { startWallet: true, walletNode: <Text>Saldo</Text> });
  expect(screen.getByText('Saldo')).toBeTruthy();
  expect(screen.queryByLabelText('Caricamento rete')).toBeNull();
});
