import { useEffect, useRef, useState } from 'react';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import {
  readStaffQuickTools,
  type StaffQuickToolRoster,
  type StaffTool,
  setStaffQuickTool,
} from './staffTools';

export type StoreStaff = { origin: string; getToken: GetToken; actorId: string; merchantId: string };

const refusals: Record<string, string> = {
  STAFF_QUICK_TOOL_NOT_READY: 'Questa funzione non è ancora attiva sul servizio.',
  STAFF_PROFILE_NOT_LINKED: 'Il collaboratore non ha più un account staff attivo.',
};

/** A store's staff with the quick tools that its owner gave them. */
export function useStaffTools({ origin, getToken, actorId, merchantId }: StoreStaff) {
  const [roster, setRoster] = useState<StaffQuickToolRoster | null>(null);
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState('');
  const [changing, setChanging] = useState<{ profileId: string; tool: StaffTool } | null>(null);
  // What belongs to another store, or comes after the section has closed, changes nothing.
  const showing = useRef(new AbortController());
  const busy = useRef(false);

  useEffect(() => {
    const mine = new AbortController();
    showing.current = mine;
    busy.current = false;
    setChanging(null);
    setRoster(null);
    setLoading(true);
    setError('');
    readStaffQuickTools(origin, getToken, actorId, merchantId, mine.signal)
      .then(
        (read) => mine.signal.aborted || setRoster(read),
        () => mine.signal.aborted || setError('Elenco staff non disponibile. Riprova.'),
      )
      .then(() => mine.signal.aborted || setLoading(false));
    return () => mine.abort();
  }, [origin, getToken, actorId, merchantId]);

  async function change(profileId: string, tool: StaffTool, enabled: boolean) {
    if (busy.current) return;
    const { signal } = showing.current;
    busy.current = true;
    setChanging({ profileId, tool });
    setError('');
    try {
      const changed = await setStaffQuickTool(
        origin,
        getToken,
        actorId,
        merchantId,
        profileId,
        tool,
        enabled,
      );
      if (!signal.aborted) setRoster(changed);
    } catch (failure) {
      if (!signal.aborted) setError(errorText(failure, refusals, 'Modifica non salvata. Riprova.'));
    }
    if (signal.aborted) return;
    busy.current = false;
    setChanging(null);
  }

  return { roster, loading, error, changing, change };
}
