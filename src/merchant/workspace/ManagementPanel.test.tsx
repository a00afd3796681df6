import { act, screen, waitFor, within } from '@testing-library/react-native';
import { emitTeamChanged } from '#/staff/teamChanges';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { ManagementPanel } from './ManagementPanel';

jest.mock('#/platform/identity');

type Options = { initialTool?: string; initialSection?: string };

function manage(name: string, options: Options = {}, circuit = createCircuit()) {
  const back = backTable();
  const onExit = jest.fn();
  open(
    (account) => (
      <Back value={back}>
        <ManagementPanel {...account} {...options} onExit={onExit} onOpenStore={() => {}} />
      </Back>
    ),
    name,
    circuit,
  );
  return { circuit, back, onExit };
}

test('the way back leads from a tool to the usual one, and from there out', async () => {
  const { back, onExit } = manage('Luca Moretti', { initialTool: 'dashboard' });
  await press('Cambia');
  await press('Operazioni');
  await press('Consegne');
  expect(await screen.findByText(/^I ticket esterni/)).toBeTruthy();
  act(() => void back.press());
  expect(await screen.findByText('Cassa veloce')).toBeTruthy();
  expect(back.press()).toBe(false);
  await press('Torna indietro');
  expect(onExit).toHaveBeenCalled();
});

test('a department is closed to whoever has no part in it', async () => {
  manage('Giulia Ferrari', { initialSection: 'driver' });
  expect(await screen.findByText('Driver')).toBeTruthy();
  await press('Riprova');
  expect(
    await screen.findByText('Accesso al reparto operativo non disponibile per questo account.'),
  ).toBeTruthy();
});

test('nobody is moved to another store that has come first in the list', async () => {
  const { circuit } = manage('Marco Esposito', { initialTool: 'dashboard' });
  await screen.findByText('Dashboard');
  circuit.stores.reverse();
  act(emitTeamChanged);
  await settled();
  const stores = screen.getByLabelText('Elenco punti vendita');
  expect(within(stores).getByLabelText('Pizzeria Vesuvio')).toBeSelected();
});

test('a tool whose answer was lost opens as soon as somebody looks for it', async () => {
  const circuit = createCircuit();
  circuit.fail({ path: 'delivery', action: 'context', kind: 'unreachable' });
  manage('Marco Esposito', { initialTool: 'stock' }, circuit);
  await screen.findByText('Il punto vendita non è disponibile. Riprova.');
  circuit.fail({ path: 'delivery', action: 'context', kind: 'unreachable' });
  await press('Riprova');
  await press('Cambia');
  await press('Crescita');
  await waitFor(() => expect(canPress('Stock')).toBe(true));
});

test('the tool at work stays while another is looked for', async () => {
  const circuit = createCircuit();
  // Read for the person, and once more for the store.
  for (const _ of [1, 2]) circuit.fail({ path: 'shop', action: 'context', kind: 'unreachable' });
  manage('Marco Esposito', {}, circuit);
  await write('Importo in euro', '33,00');
  await press('Cambia');
  await press('Chiudi');
  expect(screen.getByLabelText('Importo in euro').props.value).toBe('33,00');
});
