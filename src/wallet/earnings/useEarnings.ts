import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readMember } from '#/member/memberViews';
import type { NetworkDashboard } from '#/member/networkFormat';
import { firstOfEach } from '../firstOfEach';

/** The member's network with its commissions, which come page by page. */
export function useEarnings(origin: string, getToken: GetToken) {
  // Each fresh start holds nothing of the pages before it.
  const [start, setStart] = useState(0);
  const { value, failure, loading, read } = useReading<NetworkDashboard>({
    about: [origin, getToken, start],
    read: (signal, held) => readFurther(origin, getToken, signal, held),
    afterFailure: 'drop',
  });
  return {
    dashboard: value,
    failure,
    loading,
    readAnew: () => setStart((starts) => starts + 1),
    readMore: read,
  };
}

/** The first page, or the next one together with those held. */
async function readFurther(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  held?: NetworkDashboard,
): Promise<NetworkDashboard> {
  const cursor = held?.commissions.nextCursor ?? undefined;
  const next = await readMember(
    origin,
    'network-dashboard',
    getToken,
    signal,
    undefined,
    undefined,
    cursor,
    true,
  );
  if (!cursor || next.state !== 'ready' || next.memberId !== held?.memberId) return next;
  const items = firstOfEach([...held.commissions.items, ...next.commissions.items]);
  return { ...next, commissions: { ...next.commissions, items } };
}
