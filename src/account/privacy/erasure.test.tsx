import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { balanceOf, transferPoints } from '#dev/circuit/town/ledger';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { canPress, open, press, write } from '#dev/testing/screen';
import { DeleteAccountPanel } from './DeleteAccountPanel';
import { ERASURE_WORD } from './eraseAccount';

const field = 'Scrivi ELIMINA per confermare';
const confirm = 'Elimina il mio account';

/** Giulia has given her points away, unless told otherwise, and stands before the last step. */
async function begin({ points = false } = {}) {
  const circuit = createCircuit();
  const [giulia, luca] = ['Giulia Ferrari', 'Luca Moretti'].map(
    (name) => memberOf(circuit.person(name), circuit) as Member,
  ) as [Member, Member];
  if (!points) transferPoints(giulia, luca, balanceOf(giulia, circuit), circuit);
  const onDone = jest.fn();
  open((account) => <DeleteAccountPanel {...account} onDone={onDone} />, 'Giulia Ferrari', circuit);
  await press('Continua');
  return { circuit, onDone };
}

test('only the very word erases the account, and a cancelled one is forgotten', async () => {
  const { onDone } = await begin();
  for (const word of ['elimina', 'ELIMINA ', '']) {
    await write(field, word);
    expect(canPress(confirm)).toBe(false);
  }
  await write(field, ERASURE_WORD);
  await press('Annulla');
  await press('Continua');
  expect(canPress(confirm)).toBe(false);
  await write(field, ERASURE_WORD);
  await press(confirm);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('an account with points stays, and says why', async () => {
  const { onDone } = await begin({ points: true });
  await write(field, ERASURE_WORD);
  await press(confirm);
  screen.getByText('Hai ancora Nubix sul wallet. Usali o trasferiscili prima di eliminare l’account.');
  expect(onDone).not.toHaveBeenCalled();
});

test('a refused sign-in is no erasure, unless one before it may have succeeded', async () => {
  const { circuit, onDone } = await begin();
  await write(field, ERASURE_WORD);
  circuit.fail({ path: 'personal-erasure', kind: 'refused', status: 401, code: 'UNAUTHENTICATED' });
  await press(confirm);
  screen.getByText('Accesso scaduto. Esci e accedi di nuovo.');
  expect(onDone).not.toHaveBeenCalled();

  circuit.fail({ path: 'personal-erasure', kind: 'lost' });
  await press(confirm);
  screen.getByText(/^Nessuna risposta dal servizio/);
  await press('Annulla');
  await press('Continua');
  await write(field, ERASURE_WORD);
  await press(confirm);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('a success that confirms nothing leaves the outcome open', async () => {
  const { circuit, onDone } = await begin();
  await write(field, ERASURE_WORD);
  circuit.fail({ path: 'personal-erasure', kind: 'malformed' });
  await press(confirm);
  screen.getByText(/^Nessuna risposta dal servizio/);
  expect(onDone).not.toHaveBeenCalled();
});
