import { useState } from 'react';
import { apiMessage, doneButUnread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useComplaint } from '#/core/screen/useComplaint';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { WalletContact } from '../walletRecords';
import { changeWalletContact, readWalletView } from '../walletService';

type Person = { origin: string; getToken: GetToken };

const unconfirmed = 'Aggiornamento non confermato. Ricarica la rubrica prima di riprovare.';

/** The people whom a member has sent points to. */
export function useContacts({ origin, getToken }: Person) {
  const list = useReading({
    about: [origin, getToken],
    read: (signal) => readWalletView(origin, getToken, 'contacts', signal),
    on: onEndedElsewhere,
  });
  const { busy, run } = useOneAction();
  const { t } = useAppPreferences();
  const [complaint, complain] = useComplaint(list.loading);
  /** Whom the last change was about: beside them stands what went wrong. */
  const [changedId, setChangedId] = useState<string>();

  function read() {
    setChangedId(undefined);
    return list.read();
  }

  /** Without a mark, takes the contact off the list. */
  function change({ id }: WalletContact, isFavorite?: boolean) {
    const memberId = list.value?.memberId;
    if (!memberId) return;
    void run(async (leaving) => {
      complain('');
      setChangedId(id);
      try {
        await doneOrFound(
          changeWalletContact(origin, getToken, memberId, id, isFavorite),
          () => readWalletView(origin, getToken, 'contacts', new AbortController().signal),
          ({ items }) => items.find((contact) => contact.id === id)?.isFavorite === isFavorite,
        );
      } catch {
        if (leaving.aborted) tellElsewhere(getToken, t, 'Contatti', unconfirmed);
        return complain(unconfirmed);
      }
      if ((await list.read()).failure !== undefined) complain(doneButUnread);
    });
  }

  const problem = complaint || (list.failure && !busy ? apiMessage(list.failure) : '');
  return { list: list.value, loading: list.loading, changing: busy, problem, changedId, read, change };
}

/** A search waits for the next letter as long as this. */
const typingMs = 350;

/** What is too short or too long to ask the circuit for is not searched. */
export function isSearchable(query: string): boolean {
  const { length } = query.trim();
  return length >= 2 && length <= 100;
}

/** Members of the circuit by name, e-mail or username. Each letter begins a new search; null is none. */
export function useMemberSearch({ origin, getToken }: Person, query: string | null) {
  async function search(signal: AbortSignal) {
    await new Promise((resolve) => setTimeout(resolve, typingMs));
    const { items } = await readWalletView(origin, getToken, 'search', signal, query?.trim());
    return items;
  }
  const isAsked = query !== null && isSearchable(query);
  return useReading({ about: [origin, getToken, query], read: isAsked ? search : undefined });
}

/** Those whose name, e-mail or username holds the text. */
export function matchingContacts(contacts: WalletContact[], query: string): WalletContact[] {
  const wanted = query.trim().toLocaleLowerCase('it');
  return contacts.filter(({ name, email, username }) =>
    [name, email, username].filter(Boolean).join(' ').toLocaleLowerCase('it').includes(wanted),
  );
}
