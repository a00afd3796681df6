/*
 * Holds the state behind the administrator's list of stores: filters, chosen action, refusal,
 * notice, detail and export. A command goes through begin and then send. If it succeeds, the list
 * is patched with the outcome and read again; if it is refused, the action stays chosen and the
 * list is refreshed. The patch and the check of whether a command took effect both rest on
 * afterwards, which works out how a store looks once a command is done.
 */
import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { type AdminApi, type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useComplaint } from '#/core/screen/useComplaint';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { counted, type Translate } from '#/i18n/filled';
import { shareTable } from '#/platform/shareTable';
import { useAppPreferences } from '#/ui/AppPreferences';
import { useAdminCommand } from '../useAdminCommand';
import { useSearchText } from '../useSearchText';
import type { StoreAction } from './StoreActionSheet';
import {
  type PvAdminItem,
  type StoreStatus,
  storeActionMessage,
  storesIn,
  storesMessage,
  storesPath,
} from './storeManagement';
import { exportIn } from './storesCsv';

/**
 * Keyed by the command's action; an action without an entry leaves the notice empty.
 */
const done: Record<string, string> = {
  block: 'Punto vendita bloccato',
  unblock: 'Punto vendita riattivato',
  rename: 'Punto vendita aggiornato',
};

const createClient = (origin: string, getToken: GetToken) => createAdminApi(origin, getToken, storesPath);

/** As many letters as the service takes. */
const longestSearch = 80;

type Detail = { api: AdminApi; merchantId: string; name: string };

/** The circuit's stores as an administrator filters them, and what they do about one. */
export function useStoreManagement(origin: string, getToken: GetToken, initialSearch: string) {
  const { t } = useAppPreferences();
  const [status, setStatus] = useState<StoreStatus>('all');
  const search = useSearchText(initialSearch);
  const [notice, setNotice] = useState('');
  const [action, setAction] = useState<StoreAction>();
  const [refusal, setRefusal] = useState('');
  const [detail, setDetail] = useState<Detail>();
  const exporting = useOneAction();

  const client = useAdminClient(createClient, origin, getToken);
  const { query } = search;
  const list = useReading({
    about: [origin, getToken],
    again: [status, query],
    read: async () => storesIn(await client().call({ action: 'list', status, search: query })),
    afterFailure: 'dropOther',
    onReturn: 60_000,
  });
  const [exportFailure, setExportFailure] = useComplaint(list.loading);
  const command = useAdminCommand({
    origin,
    getToken,
    tool: 'stores',
    path: storesPath,
    message: storeActionMessage,
  });

  function begin(next: StoreAction) {
    setRefusal('');
    setAction(next);
  }

  function send(sent: AdminCommand) {
    // What was said about earlier attempts goes first, so whatever shows later belongs to this
    // command.
    setRefusal('');
    setNotice('');
    setExportFailure('');
    const ended = async (failure: string) => {
      if (failure) {
        // Another administrator may have been quicker.
        void list.refresh();
        // The action is not cleared here, so the refusal can be shown with what was tried.
        return setRefusal(failure);
      }
      setNotice(done[sent.action] ?? '');
      setAction(undefined);
      // It is so even if it can't be read again.
      list.change((now) => ({ ...now, items: now.items.map((store) => afterwards(store, sent)) }));
      await list.read();
    };
    // Taken when the command is sent, so isDone compares with the store as it stood then and not
    // with a list refreshed since.
    const store = list.value?.items.find(({ id }) => id === sent.merchantId);
    // Blocking an active store: active was true and should become false, so finding false later
    // proves the command. Had it been false already, finding it would prove nothing, and the
    // answer is false without a call.
    async function isDone() {
      // What stood there before says nothing of this command.
      if (!store || isAsAfter(store, sent)) return false;
      // Among all of them: the tab or the search that shows may hold it no more.
      const search = afterwards(store, sent).name.slice(0, longestSearch);
      // A rename is looked up by its new name, since afterwards has already put it in. Names may
      // be alike, so the id decides which row counts.
      const { items } = storesIn(await client().call({ action: 'list', status: 'all', search }));
      return items.some((now) => now.id === store.id && isAsAfter(now, sent));
    }
    void command.send(sent, ended, { isDone });
  }

  const exportCsv = () =>
    exporting.run(async () => {
      setExportFailure('');
      setNotice('');
      // Call, conversion and sharing share one try: a failure of any gives the same message, and
      // the notice comes only after shareTable has resolved.
      try {
        const stores = exportIn(await client().call({ action: 'export' }));
        await shareTable(t('ZEFO punti vendita'), stores.csv);
        setNotice(exportedText(t, stores));
      } catch {
        setExportFailure('Esportazione non completata.');
      }
    });

  return {
    status,
    setStatus,
    search,
    list: list.value,
    loading: list.loading,
    isSending: command.busy,
    busy: list.loading || command.busy || exporting.busy,
    failure: exportFailure || (list.failure ? storesMessage(list.failure) : ''),
    notice,
    read: list.read,
    action,
    refusal,
    begin,
    send,
    endAction: () => setAction(undefined),
    detail,
    // The client is fetched on the press, not while rendering, and stays in state beside the
    // store's id and name.
    openDetail: (merchantId: string, name: string) => setDetail({ api: client(), merchantId, name }),
    closeDetail: () => setDetail(undefined),
    exportCsv,
  };
}

/** A store as it is once that is done. */
function afterwards(store: PvAdminItem, { action, merchantId, name }: AdminCommand): PvAdminItem {
  // Other stores come back as the same object, so mapping the whole list changes one row at most.
  if (store.id !== merchantId) return store;
  // A name in the command marks a rename and leaves active alone. Without one, unblock gives true
  // and every other action false.
  return typeof name === 'string' ? { ...store, name } : { ...store, active: action === 'unblock' };
}

/**
 * True when the command would change nothing more, as with block on a store whose active is false.
 */
const isAsAfter = (store: PvAdminItem, sent: AdminCommand) => isSame(afterwards(store, sent), store);

function exportedText(t: Translate, { count, truncated }: ReturnType<typeof exportIn>): string {
  const text = counted(t, '{count} punti vendita esportati', count);
  return truncated ? `${text} ${t('(limite 2.000)')}` : text;
}

export type StoreManagement = ReturnType<typeof useStoreManagement>;
