import { useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { Leaderboard } from '#/member/progress';
import { readNetworkSection } from '#/member/sections';
import { firstOfEach } from '#/wallet/firstOfEach';
import { useFreshStart } from '../useFreshStart';

/** A search waits for the next letter as long as this. */
const typingMs = 300;

/** The promoters by rank or by name, page by page. */
export function useLeaderboard(origin: string, getToken: GetToken) {
  const [start, readAnew] = useFreshStart();
  const [query, search] = useState('');
  const { value, failure, loading, read } = useReading<Leaderboard>({
    about: [origin, getToken, start, query],
    read: (signal, held) => readFurther(origin, getToken, signal, query, held),
  });
  const [last, setLast] = useState(value);
  if (value && value !== last) setLast(value);
  const hasChanged = codeOf(failure) === changed;
  let problem = '';
  if (hasChanged) problem = 'La classifica è cambiata. Aggiorna per ricaricarla.';
  else if (failure) problem = apiMessage(failure);
  return {
    page: value,
    /** What was read last, while the next answer is awaited. */
    last: value ?? last,
    loading,
    problem,
    query,
    search,
    readAnew,
    /** Of another ranking there is no next page. */
    readMore: hasChanged ? readAnew : read,
  };
}

const changed = 'SNAPSHOT_CHANGED';

/** The first page, or the next one together with those held: all of one ranking. */
async function readFurther(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  query: string,
  held?: Leaderboard,
): Promise<Leaderboard> {
  if (!held && query.trim()) await new Promise((resolve) => setTimeout(resolve, typingMs));
  const search = { query, afterRank: held?.nextRank ?? undefined };
  const account = [origin, getToken, 'leaderboard', signal] as const;
  const page = await readNetworkSection(...account, null, null, undefined, search);
  if (!held) return page;
  if (page.exportedAt !== held.exportedAt) throw new Error(changed);
  return { ...page, items: firstOfEach([...held.items, ...page.items]) };
}
