/*
 * Keeps a store's staff roster and changes one assignment at a time. A successful change replaces
 * the roster with the one in the reply. When a failure leaves the outcome open, the roster is read
 * again to find out whether the change was made after all.
 */
import { useState } from 'react';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { readStaffQuickTools, type StaffTool, setStaffQuickTool } from './staffTools';

export type StoreStaff = { origin: string; getToken: GetToken; actorId: string; merchantId: string };

const refusals: Record<string, string> = {
  STAFF_QUICK_TOOL_NOT_READY: 'Questa funzione non è ancora attiva sul servizio.',
  STAFF_PROFILE_NOT_LINKED: 'Il collaboratore non ha più un account staff attivo.',
};

const unread = 'Elenco staff non disponibile. Riprova.';

/** A store's staff with the quick tools that its owner gave them. */
export function useStaffTools({ origin, getToken, actorId, merchantId }: StoreStaff) {
  const {
    value: roster,
    failure,
    loading,
    change: show,
    refresh,
  } = useReading({
    about: [origin, getToken, actorId, merchantId],
    read: (signal) => readStaffQuickTools(origin, getToken, actorId, merchantId, signal),
    on: onEndedElsewhere,
  });
  const { t } = useAppPreferences();
  const [refusal, setRefusal] = useState('');
  // Null while no change is under way; the section disables its switches otherwise.
  const [changing, setChanging] = useState<{ profileId: string; tool: StaffTool } | null>(null);
  const { run } = useOneAction();

  const change = (profileId: string, tool: StaffTool, enabled: boolean) =>
    run(async (leaving) => {
      setChanging({ profileId, tool });
      setRefusal('');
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
        show(() => changed);
      } catch (failed) {
        const isOpen = mayBeDone(failed);
        const other = isOpen
          ? 'Esito non ricevuto. Controlla l’elenco prima di riprovare.'
          : 'Modifica non salvata. Riprova.';
        // Only an open outcome is worth a new reading. A definite failure leaves both names
        // undefined, and the change counts as not made.
        const { value, failure } = isOpen ? await refresh() : {};
        const person = value?.staff.find((one) => one.profileId === profileId);
        // If the person isn't found, the left side is undefined and equals neither true nor false,
        // so a removal isn't taken as done merely because the member is missing.
        const isMade = person?.tools.includes(tool) === enabled;
        const text = isMade ? '' : errorText(failed, refusals, other);
        // The person has left the screen by now, so the outcome is passed on outside it; the text
        // is empty if the change was made.
        if (leaving.aborted) tellElsewhere(getToken, t, 'Tasti per il tuo staff', text);
        // When the new reading failed as well, the message says so, since asking to check the list
        // would be no help.
        setRefusal(text && failure ? unread : text);
      }
      setChanging(null);
    });

  // The outcome of the last change comes before a failure of the reading.
  const error = refusal || (failure ? unread : '');
  return { roster, loading, error, changing, change };
}
