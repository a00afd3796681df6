import {
  anything,
  type Check,
  type Checked,
  distinct,
  list,
  matching,
  nullable,
  object,
  oneOf,
  onlyFields,
  text,
} from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { keptValue } from '#/core/kept/keptValue';
import { changeEvent } from '#/core/screen/changeEvent';
import type { NearbyAddress } from '#/platform/location';
import type { DeliveryAddress } from '../service/shopOrder';

/** The fields of an address as its forms show them. */
export const addressFields = [
  ['label', 'Etichetta'],
  ['name', 'Nome destinatario'],
  ['street', 'Via e numero civico'],
  ['postalCode', 'CAP'],
  ['city', 'Città'],
  ['phone', 'Telefono'],
  ['notes', 'Indicazioni consegna'],
] as const;

export type AddressField = (typeof addressFields)[number][0];

/** The text that shows a label: "Altro" by itself is the tab, and reads "More" in English. */
export const labelText = (label: string) => (label === 'Altro' ? 'Altro (scelta)' : label);

export const mostCharacters: Record<AddressField, number> = {
  label: 80,
  name: 100,
  street: 200,
  postalCode: 16,
  city: 80,
  phone: 40,
  notes: 500,
};

/** A text that may have line ends, and no other control character. */
function writable(most: number): Check<string> {
  return (value): value is string =>
    typeof value === 'string' &&
    value.length <= most &&
    [...value].every((character) => character >= ' ' || character === '\n');
}

const entryFields = {
  id: matching(/^[\w-]{1,100}$/),
  label: writable(mostCharacters.label),
  name: writable(mostCharacters.name),
  street: writable(mostCharacters.street),
  postalCode: writable(mostCharacters.postalCode),
  city: writable(mostCharacters.city),
  phone: writable(mostCharacters.phone),
  notes: writable(mostCharacters.notes),
};
const savedEntry = object(entryFields);

export type AddressBookEntry = Checked<typeof savedEntry>;

/** The addresses that one account keeps on this phone. */
export type AddressBook = { version: 1; items: AddressBookEntry[]; defaultId: string | null };

export const emptyAddressBook: AddressBook = { version: 1, items: [], defaultId: null };

const mostEntries = 50;
const bookFrame = object({
  version: oneOf(1),
  items: list(anything, mostEntries),
  defaultId: nullable(text()),
});

export function localAddress(value: unknown): AddressBookEntry {
  if (!savedEntry(value)) throw new Error('INVALID_LOCAL_ADDRESS');
  return onlyFields(entryFields, value);
}

export function validateAddressBook(value: unknown): AddressBook {
  const invalid = () => new Error('INVALID_LOCAL_ADDRESS_BOOK');
  if (!bookFrame(value)) throw invalid();
  const items = value.items.map(localAddress);
  const ids = items.map(({ id }) => id);
  const { defaultId } = value;
  if (!distinct(ids) || (defaultId !== null && !ids.includes(defaultId))) throw invalid();
  return { version: 1, items, defaultId };
}

/** Adds an entry, or puts it in the place of the one with its id. */
export function putAddress(book: AddressBook, entry: AddressBookEntry, makeDefault: boolean): AddressBook {
  const saved = localAddress(entry);
  const { id, label, street, city } = saved;
  if (![label, street, city].every((field) => field.trim())) throw new Error('ADDRESS_REQUIRED_FIELDS');
  const isKnown = book.items.some((item) => item.id === id);
  const items = isKnown ? book.items.map((item) => (item.id === id ? saved : item)) : [...book.items, saved];
  const others = book.defaultId === id ? null : book.defaultId;
  return validateAddressBook({ version: 1, items, defaultId: makeDefault ? id : others });
}

export function removeAddress(book: AddressBook, id: string): AddressBook {
  const items = book.items.filter((item) => item.id !== id);
  return validateAddressBook({
    version: 1,
    items,
    defaultId: book.defaultId === id ? null : book.defaultId,
  });
}

export function deliveryAddress(entry: AddressBookEntry): DeliveryAddress {
  const { name, phone, street, postalCode, city, notes } = entry;
  return { name, phone, street, postalCode, city, notes };
}

export function newAddress(): AddressBookEntry {
  const id = `${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 12)}`;
  return { id, label: 'Casa', name: '', street: '', postalCode: '', city: '', phone: '', notes: '' };
}

/** The entry with as much of its address as the phone's maps could tell. */
export function atAddress(entry: AddressBookEntry, found: NearbyAddress): AddressBookEntry {
  const street = [found.street || found.place, found.houseNumber].filter(Boolean).join(' ');
  const known = {
    street: street || entry.street,
    postalCode: found.postalCode || entry.postalCode,
    city: found.city || found.district || entry.city,
  };
  return {
    ...entry,
    street: known.street.slice(0, mostCharacters.street),
    postalCode: known.postalCode.slice(0, mostCharacters.postalCode),
    city: known.city.slice(0, mostCharacters.city),
  };
}

/** Each account has a book of its own on each server. */
export function addressBookKey(origin: string, identity: string): string {
  return `zefo.address-book.v1.${hexadecimal(origin, 4)}.${hexadecimal(identity, 4)}`;
}

const kept = (key: string) =>
  keptValue(key, {
    parse: (text) => validateAddressBook(JSON.parse(text)),
    most: 100_000,
    unreadable: 'stays',
  });

const changes = changeEvent<[key: string, book: AddressBook]>();

/** Tells whoever shows this book what another screen made of it. */
export function onAddressBookChange(key: string, listener: (book: AddressBook) => void): () => void {
  return changes.on((changed, book) => {
    if (changed === key) listener(book);
  });
}

/** Fails for a book that can't be read, which stays as it is. */
export async function readAddressBook(key: string): Promise<AddressBook> {
  return (await kept(key).read()) ?? emptyAddressBook;
}

/** Changes the book as it is stored by then: the page and the cart may both have it open. */
export async function changeAddressBook(
  key: string,
  change: (book: AddressBook) => AddressBook,
): Promise<void> {
  const book = await kept(key).change((stored) => change(stored ?? emptyAddressBook));
  if (book) changes.emit(key, book);
}
