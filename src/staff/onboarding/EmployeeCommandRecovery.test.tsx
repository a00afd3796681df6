/*
 * Plays one command through every turn of the recovery card: its answer is lost, the resumed
 * command is refused, closing it is declined, and the next attempt is confirmed. NewPerson joins
 * useEmployeeCommand to the card, and each fault is set on the circuit before the press that
 * should meet it. The size of the keystore tells whether the phone still keeps the command.
 */
import { screen } from '@testing-library/react-native';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press } from '#dev/testing/screen';
import type { EmployeeScope } from '../lifecycle/employeeClient';
import { EmployeeCommandRecovery } from './EmployeeCommandRecovery';
import { useEmployeeCommand } from './useEmployeeCommand';

jest.mock('#/platform/files');

/**
 * Succeeds at once with nothing in it, so that the outcome depends on the command alone.
 */
const refresh = jest.fn<Promise<Ended>, []>(async () => ({}));

/** A screen that adds one person to the store's team. */
function NewPerson({ getToken, ...scope }: EmployeeScope & { getToken: GetToken }) {
  const command = useEmployeeCommand(scope, getToken, refresh, () => {});
  const add = () =>
    command.send(
      {
        action: 'createEmployee',
        merchantId: scope.merchantId,
        requestKey: '10000000-0000-4000-8000-00000000000a',
        expectedRevision: '0',
        fields: {
          displayName: 'Anna Conti',
          email: '',
          phone: '',
          rateMinor: 1_500,
          expectedStart: '17:00',
          expectedEnd: '22:00',
        },
      },
      'Anna Conti',
    );
  return (
    <>
      <Button message="Aggiungi" onPress={add} />
      <EmployeeCommandRecovery command={command} />
    </>
  );
}

const circuit = createCircuit();
const show = () =>
  open(
    ({ origin, actorId, getToken }) => (
      <NewPerson
        actorId={actorId}
        getToken={getToken}
        merchantId={pizzeria.id}
        mode="manager"
        origin={origin}
      />
    ),
    'Marco Esposito',
    circuit,
  );

test('a command whose answer was lost is resumed; a refused one closes in two steps', async () => {
  show();
  circuit.fail({ action: 'createEmployee', kind: 'lost' });
  await press('Aggiungi');
  await screen.findByText('Anna Conti');
  // With the answer lost, nobody knows whether the command arrived, so closing it is not offered
  // yet.
  expect(canPress('Chiudi invio rifiutato')).toBe(false);
  circuit.fail({
    action: 'createEmployee',
    kind: 'refused',
    status: 409,
    code: 'EMPLOYEE_REVISION_CONFLICT',
  });
  await press('Riprendi richiesta conservata');
  await press('Chiudi invio rifiutato');
  // The first press only asks the question; the command must stay kept until that is answered.
  expect(keystore.size).toBe(1);
  await press('Mantieni richiesta');
  await press('Riprendi richiesta conservata');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  // Only the confirmation empties the keystore.
  expect(keystore.size).toBe(0);
  // Sent once and resumed twice, the command must still have added just one person.
  const added = staffOf(circuit).profiles.filter(({ displayName }) => displayName === 'Anna Conti');
  expect(added).toHaveLength(1);
});
