import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readOperations, readWorkContext, validateWorkData } from '#/staff/hub/operationsView';
import { onTeamChanged } from '#/staff/teamChanges';

/** The stores at which somebody works, and the day of one of them. */
export function useWorkStore(origin: string, getToken: GetToken) {
  const [wish, setWish] = useState<{ merchantId?: string }>({});
  const about = [origin, getToken, wish];
  const { value: context, ...reading } = useReading({
    about,
    read: () => readWorkContext(origin, getToken),
    // A store may just have taken the person in.
    on: onTeamChanged,
  });
  const stores = context?.operationsMerchants;
  const store = stores?.find(({ id }) => id === wish.merchantId) ?? stores?.[0];
  const actorId = context?.actorId;

  async function readDay(actor: string, merchantId: string) {
    return validateWorkData(await readOperations(origin, getToken, actor, merchantId));
  }
  const day = useReading({
    about: [...about, actorId, store?.id],
    read: actorId && store ? () => readDay(actorId, store.id) : undefined,
    // Whoever runs the store ends shifts and gives stars while their worker looks on.
    on: onTeamChanged,
    onReturn: 30_000,
  });

  return {
    context,
    store,
    hasSeveral: stores !== undefined && stores.length > 1,
    view: day.value,
    busy: reading.loading || day.loading,
    failure: reading.failure ?? day.failure,
    /** Reads everything anew: the store named, or else the first. */
    load: (merchantId?: string) => setWish({ merchantId }),
  };
}

export type WorkStore = ReturnType<typeof useWorkStore>;
