import { useState } from 'react';
import { type AdminApi, type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { counted, type Translate } from '#/i18n/filled';
import { shareTable } from '#/platform/shareTable';
import { useAppPreferences } from '#/ui/AppPreferences';
import { useAdminCommand } from '../useAdminCommand';
import { useSearchText } from '../useSearchText';
import type { StoreAction } from './StoreActionSheet';
import { type StoreStatus, storeActionMessage, storesIn, storesMessage, storesPath } from './storeManagement';
import { exportIn } from './storesCsv';

const done: Record<string, string> = {
  block: 'Punto vendita bloccato',
  unblock: 'Punto vendita riattivato',
  rename: 'Punto vendita aggiornato',
};

const createClient = (origin: string, getToken: GetToken) => createAdminApi(origin, getToken, storesPath);

type Detail = { api: AdminApi; merchantId: string; name: string };

/** The circuit's stores as an administrator filters them, and what they do about one. */
export function useStoreManagement(origin: string, getToken: GetToken, initialSearch: string) {
  const { t } = useAppPreferences();
  const [status, setStatus] = useState<StoreStatus>('all');
  const search = useSearchText(initialSearch);
  const [notice, setNotice] = useState('');
  const [exportFailure, setExportFailure] = useState('');
  const [action, setAction] = useState<StoreAction>();
  const newest = useLatest(action);
  const [refusal, setRefusal] = useState('');
  const [detail, setDetail] = useState<Detail>();
  const exporting = useOneAction();

  const client = useAdminClient(createClient, origin, getToken);
  const { query } = search;
  const list = useReading({
    about: [origin, getToken],
    again: [status, query],
    read: async () => storesIn(await client().call({ action: 'list', status, search: query })),
    onReturn: 60_000,
  });
  const command = useAdminCommand({
    origin,
    getToken,
    tool: 'stores',
    path: storesPath,
    message: storeActionMessage,
  });

  function read() {
    setExportFailure('');
    return list.read();
  }

  function begin(next: StoreAction) {
    setRefusal('');
    setNotice('');
    setAction(next);
  }

  function send(sent: AdminCommand) {
    setRefusal('');
    setNotice('');
    void command.send(sent, async (failure) => {
      if (failure) {
        setRefusal(failure);
        return void look(sent, action);
      }
      succeeded(sent);
      await read();
    });
  }

  function succeeded(sent: AdminCommand) {
    setNotice(done[sent.action] ?? '');
    setAction(undefined);
  }

  /** It may have been done nevertheless, or by another administrator: the list tells. */
  async function look(sent: AdminCommand, asked?: StoreAction) {
    const { value } = await list.refresh();
    const store = value?.items.find(({ id }) => id === sent.merchantId);
    const isDone = sent.name ? store?.name === sent.name : store?.active === (sent.action === 'unblock');
    if (isDone && newest.current === asked) succeeded(sent);
  }

  const exportCsv = () =>
    exporting.run(async () => {
      setExportFailure('');
      setNotice('');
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
    read,
    action,
    refusal,
    begin,
    send,
    endAction: () => setAction(undefined),
    detail,
    openDetail: (merchantId: string, name: string) => setDetail({ api: client(), merchantId, name }),
    closeDetail: () => setDetail(undefined),
    exportCsv,
  };
}

function exportedText(t: Translate, { count, truncated }: ReturnType<typeof exportIn>): string {
  const text = counted(t, '{count} punti vendita esportati', count);
  return truncated ? `${text} ${t('(limite 2.000)')}` : text;
}

export type StoreManagement = ReturnType<typeof useStoreManagement>;
