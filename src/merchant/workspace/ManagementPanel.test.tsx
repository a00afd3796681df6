import { act, screen, waitFor, within } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { emitTeamChanged } from '#/staff/teamChanges';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { signedIn } from '#dev/circuit/machine/signedIn';
import { cafe, pizzeria, type Store } from '#dev/circuit/town/stores';
import { canPress, open, pause, press, settled, write } from '#dev/testing/screen';
import { ManagementPanel } from './ManagementPanel';
import { PVWorkspacePanel } from './PVWorkspacePanel';

jest.mock('#/platform/identity');
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

type Options = Partial<ComponentProps<typeof ManagementPanel>>;

function manage(name: string, options: Options = {}, circuit = createCircuit()) {
  const back = backTable();
  const onExit = jest.fn();
  const onMerchant = jest.fn();
  open(
    (account) => (
      <Back value={back}>
        <ManagementPanel
          {...account}
          {...options}
          onExit={onExit}
          onMerchant={onMerchant}
          onOpenStore={() => {}}
        />
      </Back>
    ),
    name,
    circuit,
  );
  return { circuit, back, onExit, onMerchant };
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

test('a department that could not be read is not said to be closed', async () => {
  const circuit = createCircuit();
  circuit.fail({ path: 'delivery', action: 'context', kind: 'unreachable' });
  manage('Marco Esposito', { initialSection: 'driver' }, circuit);
  await screen.findByText(/^Consegne e reparti operativi/);
  expect(screen.queryByText(/^Accesso al reparto/)).toBeNull();
  await press('Riprova');
  await screen.findByText('Cambia');
});

test('a store that could not be read is not said to be gone, and opens with the next answer', async () => {
  const circuit = createCircuit();
  for (let area = 0; area < 6; area++) circuit.fail({ action: 'context', kind: 'unreachable' });
  manage('Marco Esposito', { initialTool: 'dashboard', initialMerchant: cafe.id }, circuit);
  await screen.findByText(/^Punto vendita e ordini/);
  expect(screen.queryByText(/^Il punto vendita selezionato non è più/)).toBeNull();
  await press('Riprova');
  const stores = await screen.findByLabelText('Elenco punti vendita');
  expect(within(stores).getByLabelText('Caffè della Cattedrale')).toBeSelected();
});

/** Somebody at the till of the pizzeria, with customers found, who goes to the café. */
async function moveTill(circuit = createCircuit()) {
  const till = manage('Marco Esposito', { initialTool: 'cash' }, circuit);
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  await write('Nome o codice cliente', 'gi');
  await press('Cerca cliente');
  await waitFor(() => expect(canPress('Giulia Ferrari')).toBe(true));
  await press('Caffè della Cattedrale');
  return till;
}

test('a store that is chosen at the till is the one of every other tool', async () => {
  const { onMerchant } = await moveTill();
  expect(canPress('Giulia Ferrari')).toBe(true);
  expect(onMerchant.mock.calls).toEqual([[cafe.id]]);
  await press('Cambia');
  await press('Crescita');
  await press('Dashboard');
  const stores = await screen.findByLabelText('Elenco punti vendita');
  expect(within(stores).getByLabelText('Caffè della Cattedrale')).toBeSelected();
  await press('Apri ordini del negozio');
  await screen.findByText('Ordini del negozio');
  await press('Pizzeria Vesuvio');
  expect(onMerchant).toHaveBeenLastCalledWith(pizzeria.id);
});

test('the till stays open when the store goes from which it was taken, and closes with its own', async () => {
  const { circuit } = await moveTill();
  async function leave(...stores: Store[]) {
    const { roles } = circuit.person('Marco Esposito');
    for (const role of roles) if (role.kind === 'owner') role.stores = stores.map(({ id }) => id);
    act(emitTeamChanged);
    await settled();
  }
  await leave(cafe);
  expect(canPress('Giulia Ferrari')).toBe(true);
  await leave(pizzeria);
  await screen.findByText('Il punto vendita selezionato non è più disponibile per questo account.');
});

test('where an old request has held the stock, the other tools go on as well', async () => {
  const { circuit } = manage('Marco Esposito', { initialTool: 'stock' });
  await press('Caffè della Cattedrale');
  await write('Quantità punti stock', '500');
  circuit.fail({ action: 'request', kind: 'lost' });
  await press('Richiedi ricarica manuale');
  await waitFor(() => expect(canPress('Riprova la stessa richiesta')).toBe(true));
  screen.unmount();
  manage('Marco Esposito', { initialTool: 'stock' }, circuit);
  await screen.findByText('La richiesta precedente risulta già registrata.');
  await press('Chiudi');
  const stores = await screen.findByLabelText('Elenco punti vendita');
  expect(within(stores).getByLabelText('Caffè della Cattedrale')).toBeSelected();
});

test('where a saved sale of another store was refused for good, the other tools go on as well', async () => {
  const { circuit } = manage('Marco Esposito', { initialTool: 'cash' });
  await waitFor(() => expect(canPress('Scansiona QR')).toBe(true));
  await write('Nome o codice cliente', 'Giulia Ferrari');
  await press('Cerca cliente');
  await write('Importo in euro', '12');
  circuit.fail({ action: 'create', kind: 'unreachable' });
  await press('Prepara ordine');
  await screen.findByText('Riprendi ordine');
  screen.unmount();
  manage('Marco Esposito', { initialTool: 'cash', initialMerchant: cafe.id }, circuit);
  circuit.fail({ action: 'create', kind: 'refused', status: 409, code: 'INSUFFICIENT_STOCK' });
  await press('Riprendi ordine');
  await screen.findByText('Scorta punti del negozio insufficiente.');
  await press('Torna indietro');
  const stores = await screen.findByLabelText('Elenco punti vendita');
  expect(within(stores).getByLabelText('Pizzeria Vesuvio')).toBeSelected();
});

test('the first tool stays, though a right is read later that would come before it', async () => {
  const workspace = (account: ReturnType<typeof signedIn>, supervisionAccess: boolean) => (
    <PVWorkspacePanel
      {...account}
      merchantId={pizzeria.id}
      merchantName="Pizzeria Vesuvio"
      onAccessRevoked={() => {}}
      onStore={() => {}}
      operationalAccess={false}
      payrollAccess={false}
      peopleAccess={false}
      schedulingAccess
      shopContext={null}
      supervisionAccess={supervisionAccess}
    />
  );
  const { account } = open((own) => workspace(own, false), 'Luca Moretti');
  const shown = () => screen.findByRole('button', { name: /Cambia$/ });
  expect(await shown()).toHaveTextContent(/Team/);
  screen.rerender(workspace(account, true));
  await settled();
  expect(await shown()).toHaveTextContent(/Team/);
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

test('another store or tool opens at the second press while a form is not saved', async () => {
  manage('Marco Esposito', { initialTool: 'data' });
  await write('Telefono', '+32 4 222 00 00');
  await press('Caffè della Cattedrale');
  screen.getByDisplayValue('+32 4 222 00 00');
  await write('Telefono', '+32 4 222 00 01');
  await press('Cambia');
  await press('Crescita');
  await press('Dashboard');
  screen.getByDisplayValue('+32 4 222 00 01');
  await pause();
  await press('Dashboard');
  expect(screen.queryByDisplayValue('+32 4 222 00 01')).toBeNull();
});
