import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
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
  await screen.findByText('La tua rete');
  expect(screen.queryByText('Iscrizione e inviti')).toBeNull();
  circuit.fail({ path: 'network-dashboard', kind: 'unreachable' });
  act(() => emitNetworkChanged());
  await screen.findByText('Dati non disponibili. Controlla la connessione e riprova.');
  expect(screen.queryByText('La tua rete')).toBeNull();
  fireEvent.press(screen.getByText('Riprova'));
  await screen.findByText('La tua rete');
});

test('who has no profile yet, or was invited, finds the enrolment', async () => {
  open('Davide Conti');
  await screen.findByText('Iscrizione e inviti');
  fireEvent.press(screen.getByText('Stats'));
  expect(screen.queryByText('Iscrizione e inviti')).toBeNull();
  fireEvent.press(screen.getByText('Vai all’iscrizione'));
  expect(screen.getByText('Iscrizione e inviti')).toBeTruthy();
  screen.unmount();
  open('Giulia Ferrari', { referralCode: 'MARCO' });
  expect(screen.getByText('Iscrizione e inviti')).toBeTruthy();
  await screen.findByText('La tua rete');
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
  await screen.findByText('La tua rete');
  expect(onReferralConsumed).toHaveBeenCalledWith('MARCO');
});

function Wallet({ onOpened }: { onOpened(): void }) {
  useEffect(onOpened, [onOpened]);
  return <Text>Saldo</Text>;
}

test('the wallet opens and closes over the pages, and stays the same while the network comes in', async () => {
  const opened = jest.fn();
  open('Giulia Ferrari', { startWallet: true, walletNode: <Wallet onOpened={opened} /> });
  screen.getByText('Saldo');
  await screen.findByLabelText('QR: invito e cassa');
  expect(opened).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('La tua rete')).toBeNull();
  fireEvent.press(screen.getByLabelText('Wallet'));
  expect(screen.queryByText('Saldo')).toBeNull();
  screen.getByText('La tua rete');
});
