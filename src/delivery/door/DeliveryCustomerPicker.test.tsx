/*
 * Checks the customer picker in two ways: through the screen, against a simulated circuit with one
 * failed search, and directly through the function that merges a member with an earlier delivery.
 */
import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press, write } from '#dev/testing/screen';
import { DeliveryCustomerPicker } from './DeliveryCustomerPicker';
import { customerOf } from './deliveryCustomers';

const onSelect = jest.fn();
const search = 'Cerca nello storico';

test('a customer of an earlier delivery is found by name and taken over', async () => {
  const circuit = createCircuit();
  open(
    (account) => (
      <DeliveryCustomerPicker {...account} merchantId={pizzeria.id} onClose={() => {}} onSelect={onSelect} />
    ),
    'Marco Esposito',
    circuit,
  );
  // Four characters typed, but two once trimmed, which is below the three that a search needs.
  await write('Nome o telefono cliente', ' ab ');
  expect(canPress(search)).toBe(false);
  await write('Nome o telefono cliente', ' silvia gre ');
  // Set before the first press, which therefore shows the error; the second press repeats the same
  // query and succeeds.
  circuit.fail({ action: 'customers', kind: 'unreachable' });
  await press(search);
  expect(await screen.findByText(/^Ricerca non disponibile/)).toBeOnTheScreen();
  await press(search);
  await press('Usa questi dati');
  expect(onSelect).toHaveBeenCalledWith({
    name: 'Silvia Greco',
    phone: '+32 471 90 25 36',
    address: 'Rue Vaudrée 92, 4031 Angleur',
  });
});

test('a member keeps their own name beside an earlier delivery’s address', () => {
  const member = { member_id: 'm', display_name: 'Giulia Ferrari' };
  const row = {
    id: '1',
    customer_name: 'Giulia F.',
    customer_phone: '0470',
    address: 'Quai 1',
    created_at: '',
    amount_minor: 1,
  };
  // The row says "Giulia F.", yet the member's display name wins; only phone and address come from
  // the row.
  expect(customerOf({ member, history: [row] }, row)).toEqual({
    name: 'Giulia Ferrari',
    phone: '0470',
    address: 'Quai 1',
    memberId: 'm',
  });
  // Without a row there is no phone or address to take over, just the name and the member id.
  expect(customerOf({ member, history: [] })).toEqual({ name: 'Giulia Ferrari', memberId: 'm' });
});
