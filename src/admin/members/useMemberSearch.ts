import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { searchMembers } from '../network/genealogy';
import { useMembersApi } from '../network/membersApi';
import type { Account } from '../useToolReading';

const least = 2;

/** Members whom an administrator looks for, once they say so. `message` gives the text for a failure. */
export function useMemberSearch(account: Account, message: (failure: unknown) => string) {
  const api = useMembersApi(account);
  const [text, setText] = useState('');
  const [isShort, setShort] = useState(false);
  const [{ query, round }, ask] = useState({ query: '', round: 0 });
  const reading = useReading({
    about: [account.origin, account.getToken, round],
    again: [query],
    read: query ? () => searchMembers(api(), query) : undefined,
    afterFailure: 'drop',
  });

  /** Says whether there is something to look for. */
  function search(): boolean {
    const wanted = text.trim();
    const isLongEnough = wanted.length >= least;
    setShort(!isLongEnough);
    if (!isLongEnough) return false;
    if (wanted === query) void reading.read();
    else ask({ query: wanted, round });
    return true;
  }

  function clear() {
    setText('');
    setShort(false);
    ask({ query: '', round: round + 1 });
  }

  const failure = reading.failure ? message(reading.failure) : '';
  return {
    text,
    setText,
    search,
    /** One of those who were found is picked: that the next search was too short is of no interest any more. */
    pick: () => setShort(false),
    clear,
    found: reading.value,
    busy: reading.loading,
    failure: isShort ? 'Scrivi almeno 2 caratteri.' : failure,
  };
}

export type MemberSearchState = ReturnType<typeof useMemberSearch>;
