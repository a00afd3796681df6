import { type SetStateAction, useEffect, useRef, useState } from 'react';
import { readKept } from '#/core/kept/readKept';
import { positionNow } from '#/core/position';
import { codeOf } from '#/core/requests/errorText';
import { filledLate } from '#/core/screen/answered';
import { useLatest } from '#/core/screen/useLatest';
import { addressAt, askForLocation, type NearbyAddress } from '#/platform/location';
import {
  type AddressBook,
  type AddressBookEntry,
  atAddress,
  changeAddressBook,
  onAddressBookChange,
  putAddress,
  readAddressBook,
  removeAddress,
} from './addressBook';

const texts = {
  unreadable: 'La rubrica locale non è leggibile. Non è stata sovrascritta.',
  incomplete: 'Compila etichetta, via e città.',
  unsaved: 'Salvataggio locale non riuscito. La rubrica precedente è conservata.',
  refused: 'Posizione non concessa: inserisci l’indirizzo a mano.',
  unknown: 'Posizione rilevata, ma l’indirizzo non è stato trovato. Inseriscilo a mano.',
  unavailable: 'Posizione non disponibile. Riprova all’aperto o inserisci l’indirizzo a mano.',
};

/** The address where the phone is, or what to tell the person instead. */
async function addressHere(): Promise<NearbyAddress | string> {
  const { granted } = await askForLocation();
  if (!granted) return texts.refused;
  return (await addressAt(await positionNow({ precision: 'high' }))) ?? texts.unknown;
}

/** An address being written, and whether it is to be the default. */
export type AddressDraft = { entry: AddressBookEntry; isDefault: boolean };

/** One account's book on the screen: what is in it, and the address being written. */
export function useAddressBook(key: string) {
  const [book, setBook] = useState<AddressBook>();
  const [draft, setDraft] = useState<AddressDraft>();
  const [busy, setBusy] = useState(true);
  const [locating, setLocating] = useState(false);
  const [message, setMessage] = useState('');
  const [placeMessage, setPlaceMessage] = useState('');
  const saving = useRef(false);
  const latest = useLatest(draft);

  useEffect(() => {
    let isOver = false;
    const stop = onAddressBookChange(key, setBook);
    const sayUnreadable = () => setMessage(texts.unreadable);
    readKept(
      () => readAddressBook(key),
      () => isOver,
      sayUnreadable,
    )
      .then((stored) => {
        setBook(stored);
        setMessage('');
      }, sayUnreadable)
      .finally(() => setBusy(false));
    return () => {
      isOver = true;
      stop();
    };
  }, [key]);

  function edit(changed: SetStateAction<AddressDraft | undefined>) {
    // What was missing may be there now; a book that can't be read stays so.
    if (book) setMessage('');
    setPlaceMessage('');
    setDraft(changed);
  }

  function close() {
    setDraft(undefined);
    setMessage('');
    setPlaceMessage('');
  }

  async function commit(change: (stored: AddressBook) => AddressBook) {
    if (saving.current || busy || !book) return;
    saving.current = true;
    setBusy(true);
    setMessage('');
    try {
      await changeAddressBook(key, change);
      close();
    } catch (error) {
      const isIncomplete = codeOf(error) === 'ADDRESS_REQUIRED_FIELDS';
      setMessage(isIncomplete ? texts.incomplete : texts.unsaved);
    }
    saving.current = false;
    setBusy(false);
  }

  /** Fills the address being written, or says why not, unless it has been left for another by then. */
  async function locate({ entry }: AddressDraft) {
    setLocating(true);
    setPlaceMessage('');
    const found = await addressHere().catch(() => texts.unavailable);
    setLocating(false);
    if (latest.current?.entry.id !== entry.id) return;
    if (typeof found === 'string') return setPlaceMessage(found);
    const { street, postalCode, city } = atAddress(entry, found);
    setDraft((now) => now && { ...now, entry: filledLate(now.entry, entry, { street, postalCode, city }) });
  }

  return {
    book,
    draft,
    busy,
    locating,
    message,
    /** Why the form was not filled in by the phone's position. */
    placeMessage,
    /** Nothing can be written into a book that has not been read. */
    ready: !busy && book !== undefined,
    edit,
    close,
    save: ({ entry, isDefault }: AddressDraft) => commit((stored) => putAddress(stored, entry, isDefault)),
    remove: (id: string) => commit((stored) => removeAddress(stored, id)),
    locate,
  };
}
