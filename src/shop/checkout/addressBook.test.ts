/*
 * Checks the address book first as plain functions on values, then as text in a test keystore. The
 * value tests spoil a sound entry or book and expect one of the error codes, or follow the default
 * through changes. The stored tests go through `changeAddressBook`, where simultaneous changes,
 * unreadable text and the length limit matter.
 */
import { keystore } from '#dev/testing/keystore';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import {
  type AddressBook,
  type AddressBookEntry,
  addressBookKey,
  addressFields,
  atAddress,
  changeAddressBook,
  deliveryAddress,
  emptyAddressBook,
  localAddress,
  mostCharacters,
  putAddress,
  readAddressBook,
  removeAddress,
  validateAddressBook,
} from './addressBook';

/**
 * `notes` has a line end on purpose: it is the one character below a space that an address may
 * hold.
 */
const home: AddressBookEntry = {
  id: 'home_1',
  label: 'Casa',
  name: 'Giulia Ferrari',
  street: 'Rue Saint-Gilles 112',
  postalCode: '4000',
  city: 'Liège',
  phone: '+32 470 41 28 16',
  notes: 'Secondo piano\ncitofono blu',
};
const work = { ...home, id: 'work_1', label: 'Lavoro' };
const book: AddressBook = { version: 1, items: [home, work], defaultId: home.id };

// A street may have 200 characters, so 201 is the first length refused. Tab and carriage return
// sort below a space and are not "\n".
test.each([
  ['a tab', { notes: 'piano\t2' }],
  ['a carriage return', { notes: 'piano 2\r\n' }],
  ['a street too long', { street: 'x'.repeat(201) }],
  ['a missing field', { phone: undefined }],
  ['an id with a blank', { id: 'home 1' }],
])('refuses an address with %s', (_, fields) => {
  expect(() => localAddress(changed(home, fields))).toThrow('INVALID_LOCAL_ADDRESS');
});

test('keeps of an address only what belongs to it', () => {
  // An unknown field is no reason to refuse the entry; `onlyFields` leaves it out of the copy.
  expect(localAddress({ ...home, secret: 1 })).toStrictEqual(home);
  expect(deliveryAddress(home)).toStrictEqual({
    name: home.name,
    phone: home.phone,
    street: home.street,
    postalCode: home.postalCode,
    city: home.city,
    notes: home.notes,
  });
});

// 51 is one more than a book may hold, and `items.1.id` gives the second entry the id of the
// first.
test.each([
  ['another version', { version: 2 }],
  ['51 addresses', { items: Array.from({ length: 51 }, (_, i) => ({ ...home, id: `home_${i}` })) }],
  ['one id twice', { 'items.1.id': home.id }],
  ['a default that is not in it', { defaultId: 'gone' }],
])('refuses a book with %s', (_, fields) => {
  expect(() => validateAddressBook(changed(book, fields))).toThrow('INVALID_LOCAL_ADDRESS_BOOK');
});

test('a broken book fails with one of the two codes', () => {
  expect(failuresOnMutations(book, validateAddressBook).sort()).toEqual([
    'Error: INVALID_LOCAL_ADDRESS',
    'Error: INVALID_LOCAL_ADDRESS_BOOK',
  ]);
});

test('an address changes in its place, and the default follows what was ticked', () => {
  // `home` is the default and is saved unticked, so no default remains. Saving `work` unticked
  // leaves `home` in that role.
  const moved = putAddress(book, { ...home, street: 'Rue Neuve 1' }, false);
  expect(moved.items.map(({ street }) => street)).toEqual(['Rue Neuve 1', work.street]);
  expect(moved.defaultId).toBeNull();
  expect(putAddress(book, work, false).defaultId).toBe(home.id);
  expect(putAddress(book, work, true).defaultId).toBe(work.id);
  expect(removeAddress(book, home.id)).toEqual({ ...book, items: [work], defaultId: null });
  expect(removeAddress(book, 'gone')).toEqual(book);
  // This label passes the character check but is empty once trimmed, so `putAddress` itself
  // refuses it.
  expect(() => putAddress(book, { ...home, label: ' \n' }, false)).toThrow('ADDRESS_REQUIRED_FIELDS');
});

test('takes from the phone’s maps what they know', () => {
  const nothing = {
    street: null,
    houseNumber: null,
    place: null,
    postalCode: null,
    city: null,
    district: null,
    country: null,
  };
  expect(atAddress(home, nothing)).toEqual(home);
  // The place stands in for the missing street, and the district for the missing city. "Liège"
  // forty times is 200 characters, cut to the 80 of a city, which is sixteen times.
  const found = { ...nothing, place: 'Parc d’Avroy', houseNumber: '3', district: 'Liège'.repeat(40) };
  expect(atAddress(home, found)).toEqual({
    ...home,
    street: 'Parc d’Avroy 3',
    city: 'Liège'.repeat(16),
  });
});

test('each account has a book of its own on each server', () => {
  // Characters become four hexadecimal digits, "a" being 0061 and "|" 007c, so neither part can
  // contain the dot that separates them.
  expect(addressBookKey('abc', 'é|😀')).toBe('zefo.address-book.v1.006100620063.00e9007cd83d');
});

describe('the stored book', () => {
  const key = 'book';

  test('two screens that change it at once lose nothing of each other', async () => {
    expect(await readAddressBook(key)).toEqual(emptyAddressBook);
    // Both changes start before either has ended. The second must be given the book that already
    // holds the first entry, or one address would vanish.
    await Promise.all(
      [home, work].map((entry) => changeAddressBook(key, (now) => putAddress(now, entry, false))),
    );
    expect(await readAddressBook(key)).toEqual({ ...book, defaultId: null });
  });

  test('is never written over when it can’t be read', async () => {
    const add = () => changeAddressBook(key, (now) => putAddress(now, home, false));
    // Broken JSON, a wrong version, and a text one character over the 100,000 that are read. A
    // change has to fail before it writes, so that the stored text stays the same.
    for (const unreadable of ['{', JSON.stringify({ version: 2 }), ' '.repeat(100_001)]) {
      keystore.set(key, unreadable);
      await expect(readAddressBook(key)).rejects.toThrow();
      await expect(add()).rejects.toThrow();
      expect(keystore.get(key)).toBe(unreadable);
    }
  });

  test('never grows so long that it could not be read again', async () => {
    // A quotation mark takes two characters in JSON. The fields hold 1,016 at most, so fifty such
    // entries need over 101,600 and can't all fit.
    const texts = addressFields.map(([field]) => [field, '"'.repeat(mostCharacters[field])]);
    const longest = { ...home, ...Object.fromEntries(texts) };
    const outcomes = await Promise.allSettled(
      Array.from({ length: 50 }, (_, i) =>
        changeAddressBook(key, (now) => putAddress(now, { ...longest, id: `home_${i}` }, false)),
      ),
    );
    const saved = outcomes.filter(({ status }) => status === 'fulfilled');
    expect(saved.length).toBeLessThan(50);
    // A refused change must leave the earlier entries readable, so the book holds exactly as many
    // as were saved.
    expect((await readAddressBook(key)).items).toHaveLength(saved.length);
  });
});
