/*
 * Tests the approval card against a simulated backend, here called a circuit, which holds the
 * drivers and can be told to fail a given action. The tests prepare that circuit, open the card,
 * press its buttons by their accessible names and then compare the screen with the records in the
 * circuit.
 */
import { act, screen } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { showToast } from '#/platform/toast';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf, newDriver } from '#dev/circuit/town/drivers';
import { pizzeria } from '#dev/circuit/town/stores';
import { canPress, open, press } from '#dev/testing/screen';
import { PendingDriversCard } from './PendingDriversCard';

jest.mock('#/platform/toast');

/**
 * A test that needs other drivers or a failure prepares its own circuit first, because the card
 * reads as soon as it opens. The circuit is returned for looking at the records afterwards.
 */
function show(circuit = createCircuit()) {
  const none = () => {};
  open(
    (account) => <PendingDriversCard {...account} merchantId={pizzeria.id} onOpenDrivers={none} />,
    'Marco Esposito',
    circuit,
  );
  return circuit;
}

/**
 * A function and not a constant, so that each call gives a new applicant with an id of their own.
 */
const lea = () =>
  newDriver(pizzeria.id, { userId: crypto.randomUUID(), name: 'Léa Martin', status: 'pending' });

test('an applicant is approved with one press, and the card goes until somebody else applies', async () => {
  const circuit = show();
  await screen.findByText('Nuovo driver da approvare');
  await press('Approva Yanis Leroy');
  expect(driversOf(circuit).find(({ name }) => name === 'Yanis Leroy')?.status).toBe('approved');
  expect(screen.queryByText('Yanis Leroy')).toBeNull();
  expect(showToast).toHaveBeenCalledWith('Operazione confermata. Stato aggiornato.');

  driversOf(circuit).push(lea());
  // Has the card read again at once, where its own interval would take a minute.
  act(emitEndedElsewhere);
  await screen.findByText('Léa Martin');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a second tap approves nobody who has only come up under the finger', async () => {
  const circuit = createCircuit();
  // With a second applicant waiting, the card stays after the first approval and her row moves up.
  driversOf(circuit).push(lea());
  show(circuit);
  await press('Approva Yanis Leroy');
  await screen.findByText('Nuovo driver da approvare');
  expect(canPress('Approva Léa Martin')).toBe(false);
  // The block lasts a moment only: this later press does count.
  await press('Approva Léa Martin');
  expect(driversOf(circuit).at(-1)?.status).toBe('approved');
});

test('an approval without an answer is kept, and nobody else is approved before it', async () => {
  const circuit = createCircuit();
  // Here the applicant stays listed, and the button must remain off.
  circuit.fail({ action: 'driverLifecycle', kind: 'unreachable' });
  show(circuit);
  await press('Approva Yanis Leroy');
  expect(await screen.findByRole('alert')).toHaveTextContent(/^Esito non confermato/);
  expect(canPress('Approva Yanis Leroy')).toBe(false);
});

test('an approval whose answer got lost is still spoken of when the applicant has gone', async () => {
  const circuit = createCircuit();
  // Unlike the unreachable case, the applicant is gone from the list afterwards, so the alert
  // alone has to keep the card on the screen.
  circuit.fail({ action: 'driverLifecycle', kind: 'lost' });
  show(circuit);
  await press('Approva Yanis Leroy');
  expect(screen.queryByText('Yanis Leroy')).toBeNull();
  expect(screen.getByRole('alert')).toHaveTextContent(/^Esito non confermato/);
});
