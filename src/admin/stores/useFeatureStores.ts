import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useReading } from '#/core/screen/useReading';
import { useAdminCommand } from '../useAdminCommand';
import { featureChangeMessage, featureStoresIn, featuresMessage, type PvFeatureStore } from './pvFeatures';

const path = '/api/mobile/v1/admin-pv-features';
const createClient = (origin: string, getToken: GetToken) => createAdminApi(origin, getToken, path);

/** How the last change of a store ended. */
export type FeatureNotice = { merchantId: string; text: string; isFailure: boolean };

type Fields = { enabledFeatures: string[] } | { storiesEnabled: boolean };
/** What the store has once the change is made, and what is said then. */
type Saved = { now: Partial<PvFeatureStore>; text: string };

/** What each store may do, and the way to change it for one of them. */
export function useFeatureStores(origin: string, getToken: GetToken) {
  const [notice, setNotice] = useState<FeatureNotice>();
  const client = useAdminClient(createClient, origin, getToken);
  const command = useAdminCommand({
    origin,
    getToken,
    tool: 'features',
    path,
    message: featureChangeMessage,
    keyed: true,
  });
  const reading = useReading({
    about: [origin, getToken],
    read: async () => {
      const stores = featureStoresIn(await client().call({ action: 'list' }));
      // What is changed from now on is another change, even if it says the same.
      command.dropKey();
      return stores;
    },
    onReturn: 60_000,
  });

  /** The list says at once what was saved, even if it can't be read again. */
  function set({ merchantId }: PvFeatureStore, fields: Fields, saved: Saved) {
    setNotice(undefined);
    const ended = async (refusal: string) => {
      setNotice({ merchantId, text: refusal || saved.text, isFailure: refusal !== '' });
      if (refusal) return void reading.refresh();
      reading.change((stores) =>
        stores.map((one) => (one.merchantId === merchantId ? { ...one, ...saved.now } : one)),
      );
      await reading.read();
    };
    async function isDone() {
      const { value } = await reading.refresh();
      const store = value?.find((one) => one.merchantId === merchantId);
      return store !== undefined && isSame({ ...store, ...saved.now }, store);
    }
    return command.send({ action: 'set', merchantId, fields }, ended, { isDone });
  }

  const forget = (isFailure: boolean) => setNotice((now) => (now?.isFailure === isFailure ? undefined : now));

  return {
    stores: reading.value,
    loading: reading.loading,
    failure: reading.failure ? featuresMessage(reading.failure) : '',
    read() {
      forget(true);
      return reading.read();
    },
    saving: command.busy,
    notice,
    set,
    /** What was saved is being changed again. */
    changed: () => forget(false),
    /** Another store was chosen: what was said and begun for the last one is over. */
    startAnew() {
      setNotice(undefined);
      command.dropKey();
    },
  };
}

export type FeatureStores = ReturnType<typeof useFeatureStores>;
