import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readOperations, readWorkContext, validateWorkData } from '#/staff/hub/operationsView';
import { onTeamChanged } from '#/staff/teamChanges';

/** The stores at which somebody works, and the day of one of them. */
export function useWorkStore(origin: string, getToken: GetToken) {
  const [storeId, choose] = useState<string>();
  const [turn, begin] = useState({});
  const about = [origin, getToken, turn];
  const { value: context, ...reading } = useReading({
    about,
    read: () => readWorkContext(origin, getToken),
    // A store may just have taken the person in.
    on: onTeamChanged,
  });
  const stores = context?.operationsMerchants;
  const store = stores?.find(({ id }) => id === storeId) ?? stores?.[0];
  // A store that takes the person in may come first from then on: the one that shows stays.
  if (store && store.id !== storeId) choose(store.id);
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
    /** Reads everything anew: of the store named, or else of the one that showed last. */
    load(merchantId = storeId) {
      choose(merchantId);
      begin({});
    },
  };
}

export type WorkStore = ReturnType<typeof useWorkStore>;
