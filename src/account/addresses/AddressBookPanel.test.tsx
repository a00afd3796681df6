/*
 * Drives the address book through its screen against a simulated circuit, whose next answers are
 * set up with circuit.fail. Each test starts from openBook, presses buttons by their Italian
 * labels, and then compares what is shown, what was sent and what stays in the keystore. Request
 * texts are put in a Set, so a size of 1 means that every attempt repeated the same request word
 * for word.
 */
import { screen } from '@testing-library/react-native';
import { Alert } from '#/ui/kit';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { AddressBookPanel } from './AddressBookPanel';

/**
 * Undefined hands out the account's own token, null plays an expired access. It is shared by the
 * tests, so openBook resets it.
 */
let token: string | null | undefined;

async function openBook() {
  token = undefined;
  const { circuit } = open(({ getToken, ...account }) => {
    const given = async () => (token === undefined ? getToken() : token);
    return <AddressBookPanel {...account} getToken={given as typeof getToken} onClose={jest.fn()} />;
  });
  await press('Aggiungi Nuovo Indirizzo');
  await write('Indirizzo', 'Rue Neuve 1');
  // A function, so that each call also sees the requests made since the last one.
  const sent = () =>
    circuit.requests.filter(({ address }) => address.endsWith('personal-address')).map(({ text }) => text);
  return { circuit, sent };
}

test('a change without an answer is sent again as it was, and what was typed since stays to be saved', async () => {
  const { circuit, sent } = await openBook();
  circuit.fail({ path: 'personal-address', kind: 'lost' });
  await press('Salva');
  screen.getByText(/^Nessuna risposta dal servizio/);
  await write('Città', 'Liège');

  // The retry fails for want of a token, yet the unanswered change must stay in the keystore.
  token = null;
  await press('Riprova a salvare');
  screen.getByText(/^Accesso scaduto/);
  expect(keystore.size).toBe(1);

  token = undefined;
  await press('Riprova a salvare');
  // The city typed in between must not slip into the repetition; it stays in the form for a save
  // of its own.
  expect(new Set(sent()).size).toBe(1);
  expect(keystore.size).toBe(0);
  screen.getByText(/^La modifica in attesa è stata salvata\./);
  expect(screen.getByLabelText('Città').props.value).toBe('Liège');
  expect(canPress('Salva')).toBe(true);
});

test('what was refused, or never left the phone, is not kept', async () => {
  const { circuit, sent } = await openBook();
  token = null;
  await press('Salva');
  screen.getByText(/^Accesso scaduto/);
  expect(keystore.size).toBe(0);

  token = undefined;
  circuit.fail({ path: 'personal-address', kind: 'refused', status: 409, code: 'ADDRESS_LIMIT' });
  await press('Salva');
  screen.getByText('Puoi salvare al massimo 20 indirizzi.');
  expect(keystore.size).toBe(0);
  await press('Salva');
  screen.getByText('Rue Neuve 1');
  // Three presses but two different texts: the first never left, and after a refusal the same
  // values go out as a new request.
  expect(new Set(sent()).size).toBe(2);
  expect(screen.queryByText('Nuovo Indirizzo')).toBeNull();
});

test('a repetition that is turned away for the moment lets nobody save the address twice', async () => {
  const { circuit, sent } = await openBook();
  circuit.fail({ path: 'personal-address', kind: 'lost' });
  await press('Salva');
  // A 429 on a repetition does not settle whether the first attempt was carried out, so the change
  // remains open.
  circuit.fail({ path: 'personal-address', kind: 'refused', status: 429, code: 'RATE_LIMITED' });
  await press('Riprova a salvare');
  await press('Riprova a salvare');
  expect(new Set(sent()).size).toBe(1);
});

test('why one address stayed is not said of the next', async () => {
  const { circuit } = await openBook();
  await press('Salva');
  // Answers the question at once with its second button, the one that deletes.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.[1]?.onPress?.());
  circuit.fail({ path: 'personal-address', kind: 'refused', status: 429, code: 'RATE_LIMITED' });
  circuit.fail({ path: 'me', kind: 'refused', status: 503 });
  await press('Elimina Casa');
  expect(screen.queryByRole('alert')).toBeTruthy();
  await press('Aggiungi Nuovo Indirizzo');
  expect(screen.queryByRole('alert')).toBeNull();

  // Now only the reading afterwards fails, so the address must go without an alert.
  circuit.fail({ path: 'me', kind: 'refused', status: 503 });
  await press('Elimina Casa');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.queryByText('Rue Neuve 1')).toBeNull();
});

test('a new address that the book could not show yet counts as saved', async () => {
  const { circuit } = await openBook();
  circuit.fail({ path: 'me', kind: 'refused', status: 503 });
  await press('Salva');
  expect(screen.queryByText('Rue Neuve 1')).toBeNull();
  screen.getByText(/^Operazione confermata\./);
  // Reads the book again without saving a second time.
  await press('Aggiorna');
  screen.getByText('Rue Neuve 1');
  expect(screen.queryByText(/^Operazione confermata\./)).toBeNull();
});
