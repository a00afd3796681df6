import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { partlySaved, personalCommandStore, personalRules } from '#/core/kept/personalCommands';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { addressHere } from '../profile/addressHere';
import {
  type AddressCommand,
  type AddressDraft,
  type AddressPayload,
  addressCommand,
  addressMessage,
  addressPayload,
  draftFromAddress,
  emptyAddressDraft,
  type PersonalAddress,
  readAddresses,
  sendAddressCommand,
} from './addresses';

/** A sound address may take more than its letters: line ends and quotes count twice. */
const addressCommandStore = personalCommandStore('personal-address', addressCommand, 4000);

export type AddressAccount = {
  origin: string;
  getToken: GetToken;
  /** The member's account. */
  actorId: string;
};

export type OpenForm = {
  /** The address being changed; a new one has none yet. */
  entry?: PersonalAddress;
  values: AddressDraft;
  /** Where the phone was found to be, for this form. */
  position?: { latitude: number; longitude: number };
};

type Note = { text: string; kind: 'error' | 'info' };
const silence: Note = { text: '', kind: 'info' };

/** The member's address book, the form over it, and the changes on their way to the service. */
export function useAddresses({ origin, getToken, actorId }: AddressAccount) {
  const { t } = useAppPreferences();
  const [form, setForm] = useState<OpenForm>();
  /** Takes the place of what was last said of a command. */
  const [note, setNote] = useState<Note>();
  const { busy: isLocating, run } = useOneAction();
  const reading = useReading({
    about: [origin, getToken, actorId],
    read: (signal) => readAddresses(origin, getToken, signal),
    on: onEndedElsewhere,
    whenSilent: 'tell',
  });
  const command = useKeptCommand<AddressCommand, AddressCommand, unknown>({
    ...personalRules,
    store: addressCommandStore(origin, actorId),
    async send(next) {
      await sendAddressCommand(origin, getToken, next);
      if (next.action === 'save') return;
      // It leaves the list also where that can't be read again.
      reading.change((view) => ({ ...view, addresses: view.addresses.filter(({ id }) => id !== next.id) }));
    },
    message: addressMessage,
    refresh: () => reading.refresh(),
    tell: ({ message }) => tellElsewhere(getToken, t, 'I miei indirizzi', message),
  });

  /** Sends the kept change if there is one, or else this one. */
  async function deliver(next?: AddressCommand) {
    setNote(undefined);
    const done = await command.send(next);
    if (!done) return;
    const { pending } = done;
    setForm((open) => (open && isDoneWith(open, pending) ? undefined : open));
    if (form && pending !== next && !isDoneWith(form, pending)) setNote(partlySaved);
  }

  async function save() {
    if (!form) return;
    if (command.pending) return deliver();
    let address: AddressPayload;
    try {
      address = payloadOf(form);
    } catch (error) {
      return setNote({ text: addressMessage(error), kind: 'error' });
    }
    const { entry } = form;
    await deliver({ requestKey: newChatKey(), action: 'save', ...(entry && { id: entry.id }), address });
  }

  async function remove({ id }: PersonalAddress) {
    // A change without an answer gives way: the person has seen the book since, and wants this now.
    await command.dismiss();
    await deliver({ requestKey: newChatKey(), action: 'delete', id });
  }

  const locate = () =>
    run(async () => {
      setNote(silence);
      const { position, found, text } = await addressHere();
      setNote({ text, kind: position ? 'info' : 'error' });
      if (!position) return;
      setForm((open) => open && { ...open, position, values: { ...open.values, ...known(found) } });
    });

  /** Another address comes up, or none: what was said of the last one holds no more. */
  function show(next?: OpenForm) {
    setForm(next);
    setNote(silence);
  }

  const isDoneButUnread = command.outcome === 'unread' && note === undefined;
  // The list's “Aggiorna” is not there while an address is being written.
  const message: Note = note ?? { text: form && isDoneButUnread ? '' : command.message, kind: 'error' };
  return {
    view: reading.value,
    form,
    busy: reading.loading || command.busy || isLocating,
    isLocating,
    /** A change whose outcome nobody knows yet. */
    isOpenEnded: command.pending !== null && !command.fresh,
    /** The phone keeps just what the form says. */
    isFormKept: form !== undefined && command.pending !== null && isDoneWith(form, command.pending),
    message,
    isDoneButUnread,
    /** It says nothing of an address being written. */
    unread: reading.failure ? apiMessage(reading.failure) : '',
    readAgain() {
      setNote(silence);
      return reading.read();
    },
    add: () => show({ values: emptyAddressDraft(reading.value?.addresses.length === 0) }),
    change: (entry: PersonalAddress) => show({ entry, values: draftFromAddress(entry) }),
    type: (values: Partial<AddressDraft>) =>
      setForm((open) => open && { ...open, values: { ...open.values, ...values } }),
    close: () => show(),
    save,
    sendAgain: () => deliver(),
    remove,
    locate,
  };
}

export type Addresses = ReturnType<typeof useAddresses>;

/** Unless the phone was just found somewhere else, a changed address keeps its place on the map. */
function payloadOf({ entry, values, position }: OpenForm): AddressPayload {
  return { ...addressPayload(values, entry), ...position };
}

/** Whether what the form says is what was sent: something typed since is still to be saved. */
function isDoneWith(form: OpenForm, command: AddressCommand): boolean {
  if (command.id !== form.entry?.id) return false;
  if (command.action === 'delete') return true;
  try {
    return isSame(payloadOf(form), command.address);
  } catch {
    return false;
  }
}

/** What the phone's maps know of an address; the rest stays as it was typed. */
function known(found: Awaited<ReturnType<typeof addressHere>>['found']): Partial<AddressDraft> {
  if (!found) return {};
  const { address, city, postalCode } = found;
  return { address, ...(city && { city }), ...(postalCode && { postalCode }) };
}
