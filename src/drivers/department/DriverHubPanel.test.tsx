import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press } from '#dev/testing/screen';
import { DriverHubPanel } from './DriverHubPanel';

test('the owner’s tools wait until it is known who runs the store, also after a failure', async () => {
  const circuit = createCircuit();
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  open(
    (account) => <DriverHubPanel {...account} merchantId={pizzeria.id} onClose={() => {}} />,
    'Marco Esposito',
    circuit,
  );
  expect(canPress('Cassa contanti')).toBe(false);
  await press('Servizio operativo non disponibile. Riprova.');
  await press('Cassa contanti');
  await screen.findByText('Cassa contanti driver (oggi)');
});
