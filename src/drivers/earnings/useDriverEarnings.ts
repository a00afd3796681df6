/*
 * Holds the chosen period and a restart counter, and builds up the earnings from the pages read
 * for them.
 */
import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import {
  type DriverEarnings,
  type EarningsPeriod,
  type EarningsScope,
  isBarred,
  readDriverEarnings,
  withNextPage,
} from './driverEarnings';

/** Earnings page by page: each reading brings the next page, and one that begins anew shows nothing of the old. */
export function useDriverEarnings(scope: EarningsScope) {
  const { origin, getToken, actorId, merchantId, driverUserId } = scope;
  const [period, setPeriod] = useState<EarningsPeriod>('week');
  const [round, setRound] = useState(0);
  const reading = useReading<DriverEarnings>({
    about: [origin, getToken, actorId, merchantId, driverUserId, period, round],
    async read(_, known) {
      // Without a cursor the first page is asked for; should it come again, `withNextPage` drops
      // the runs already known.
      const page = await readDriverEarnings(scope, { period, cursor: known?.nextCursor });
      return known ? withNextPage(known, page) : page;
    },
  });
  const { value, failure, loading } = reading;
  const barred = isBarred(failure);
  // The counter means nothing in itself: a new number only makes `about` differ.
  const restart = () => setRound((now) => now + 1);
  // After a barred failure the value is withheld, and `more` starts over instead of going on.
  return {
    earnings: barred ? undefined : value,
    failure,
    loading,
    period,
    choose: setPeriod,
    more: barred ? restart : reading.read,
    restart,
  };
}
