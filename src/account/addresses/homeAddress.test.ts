/*
 * Tests the address book and its link to the profile: first homeAddressCommand on plain data, then
 * reading, syncing and deleting against a test circuit, then the checks on incoming books and
 * outgoing addresses. The fixtures are variations on one valid entry, so each case differs from it
 * in the point being tested.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  addressMessage,
  addressPayload,
  type PersonalAddress,
  readAddresses,
  sendAddressCommand,
  validateAddressView,
} from './addresses';
import { homeAddressCommand, syncHomeAddress } from './homeAddress';

const key = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
/**
 * Once trimmed, this matches the entry below, which is why the first expectation is null.
 */
const home = { address: ' Rue Neuve 1 ', city: 'Liège', postalCode: '4000', phone: '' };
const entry: PersonalAddress = {
  id: key,
  label: 'Casa',
  address: 'Rue Neuve 1',
  city: 'Liège',
  postalCode: '4000',
  phone: '',
  notes: 'Secondo piano',
  latitude: 50.6,
  longitude: 5.5,
  isDefault: true,
};
/**
 * Replacing a string changes only its first match, so the id starts with 6 and otherwise stays a
 * well-formed uuid.
 */
const work = { ...entry, id: key.replace('5', '6'), label: 'Lavoro' };
const otherHome = { ...entry, address: 'Rue Vieille 9', isDefault: false };

test('the profile’s address becomes "Casa", and no other address is touched', () => {
  expect(homeAddressCommand([entry], home, key)).toBeNull();
  expect(homeAddressCommand([entry], { ...home, city: ' ' }, key)).toBeNull();
  // "Casa" is found by its label although it stands second. Its notes and coordinates are carried
  // over, because the profile has none.
  expect(homeAddressCommand([work, otherHome], home, key)).toMatchObject({
    id: otherHome.id,
    address: { address: 'Rue Neuve 1', notes: 'Secondo piano', latitude: 50.6, is_default: true },
  });
  // Without a "Casa" the command has no id, so the address is added instead of overwriting
  // "Lavoro".
  const added = homeAddressCommand([work], home, key);
  expect(added).toMatchObject({ address: { label: 'Casa', notes: '', latitude: null, is_default: true } });
  expect(added).not.toHaveProperty('id');
  // One character over the limit of 250.
  expect(() => homeAddressCommand([], { ...home, address: 'x'.repeat(251) }, key)).toThrow('INVALID_ADDRESS');
});

test('the book follows the profile once', async () => {
  const circuit = createCircuit();
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const sync = () => syncHomeAddress(origin, getToken, home, crypto.randomUUID());
  await expect(sync()).resolves.toBe(true);
  // The second sync reads what the first one wrote, finds it in line and sends nothing.
  await expect(sync()).resolves.toBe(false);
  const { addresses } = await readAddresses(origin, getToken, new AbortController().signal);
  // The profile holds no notes, so these can only have come from the book and survived the change.
  expect(addresses).toMatchObject([{ address: 'Rue Neuve 1', notes: 'Secondo piano', isDefault: true }]);

  const [{ id } = entry] = addresses;
  await sendAddressCommand(origin, getToken, { requestKey: crypto.randomUUID(), action: 'delete', id });
  // A new request key makes this a second deletion, not a repeat of the first, so it meets an
  // address that is gone.
  const again = sendAddressCommand(origin, getToken, { requestKey: key, action: 'delete', id });
  await expect(again).rejects.toMatchObject({ message: 'ADDRESS_NOT_FOUND', retryable: false });
  await again.catch((error) => expect(addressMessage(error)).toMatch(/^Indirizzo non trovato/));
});

test('a book is taken whole or not at all', () => {
  const book = { accountId: key, state: 'ready', addresses: [entry, { ...work, isDefault: false }] };
  expect(validateAddressView({ ...book, other: 1 })).toEqual(book);
  // Each part spoils the book in one way: a state that allows no addresses, two defaults, no
  // default, half a position, a latitude beyond 90, and 21 entries. The last has exactly one
  // default, so that only its length is wrong.
  for (const wrong of [
    { state: 'not_migrated' },
    { addresses: [work, entry] },
    { addresses: [otherHome] },
    { addresses: [{ ...entry, longitude: null }] },
    { addresses: [{ ...entry, latitude: 90.5 }] },
    { addresses: Array(21).fill(otherHome).with(0, entry) },
  ]) {
    expect(() => validateAddressView({ ...book, ...wrong })).toThrow('INVALID_ADDRESS_RESPONSE');
  }
  expect(failuresOnMutations(book, validateAddressView)).toEqual(['Error: INVALID_ADDRESS_RESPONSE']);
});

test('an address is trimmed before it is measured', () => {
  // The typed address has 252 characters and 250 after trimming. The line end in the notes is
  // allowed, and the latitude comes out null because coordinates count only when given as the
  // second argument.
  const typed = { ...entry, label: ' ', address: ` ${'x'.repeat(250)} `, notes: 'Secondo piano\nCitofono 4' };
  expect(addressPayload(typed)).toMatchObject({ label: 'Casa', address: 'x'.repeat(250), latitude: null });
  expect(() => addressPayload({ ...typed, city: 'Liège\u0007' })).toThrow('INVALID_ADDRESS');
});
