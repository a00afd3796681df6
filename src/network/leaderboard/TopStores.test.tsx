import { screen } from '@testing-library/react-native';
import { setAppLanguage } from '#/core/formats/locale';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press } from '#dev/testing/screen';
import { NetworkSectionsPanel } from '../NetworkSectionsPanel';

test('the stores that sell most, read again at a press', async () => {
  const onShop = jest.fn();
  // The comma is fixed, whatever the language groups by.
  setAppLanguage('en');
  const circuit = createCircuit();
  circuit.fail({ path: 'network-dashboard', kind: 'unreachable' });
  open((account) => <NetworkSectionsPanel {...account} kind="topPV" onShop={onShop} />, undefined, circuit);
  await screen.findByText('Dati non disponibili. Riprova.');
  expect(canPress('Esplora i negozi →')).toBe(false);

  await press('Aggiorna');
  const [first, second] = await screen.findAllByText(/^€[\d.]+,\d\d vendite$/);
  expect(amount(first)).toBeGreaterThan(amount(second));
  expect(screen.queryByText('Dati non disponibili. Riprova.')).toBeNull();
  await press('Esplora i negozi →');
  expect(onShop).toHaveBeenCalled();
});

const amount = (text?: { props: { children?: string } }) => Number(text?.props.children?.replace(/\D/g, ''));
