import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { StoreAccess } from '../../storeRequest';
import {
  holdsChange,
  type NotificationChange,
  readFailure,
  readNotificationSettings,
  saveFailure,
  saveNotificationSettings,
} from './storeNotifications';

/** Times as they are being typed, until the service has them. */
type TypedTimes = { quietHoursStart?: string; quietHoursEnd?: string };

/** A store's alert settings, changed one field at a time on the version that shows. */
export function useStoreNotifications(store: StoreAccess) {
  const { origin, getToken, actorId, storeId } = store;
  const { t } = useAppPreferences();
  const {
    value: settings,
    failure,
    loading,
    read,
    change: show,
  } = useReading({
    about: [origin, getToken, actorId, storeId],
    read: (signal) => readNotificationSettings(store, signal),
    onReturn: 60_000,
  });
  const { busy, run } = useOneAction();
  /** Why the last change was refused; before there is one, what became of the last reading shows. */
  const [refusal, setRefusal] = useState<string>();
  const [typed, setTyped] = useState<TypedTimes>({});

  function load() {
    setRefusal(undefined);
    setTyped({});
    void read();
  }

  async function change(part: NotificationChange) {
    if (!settings?.canEdit || loading) return;
    await run(async (leaving) => {
      setRefusal('');
      try {
        const saved = await saveNotificationSettings(store, settings.version, part);
        show(() => saved);
        setTyped({});
      } catch (error) {
        const isOutdated = mayBeDone(error) || codeOf(error) === 'PV_NOTIFICATIONS_CHANGED';
        const now = isOutdated ? await readNotificationSettings(store).catch(() => undefined) : undefined;
        // Only an answer was lost, maybe the last one's.
        const isMade = now !== undefined && holdsChange(now, part);
        const text = isMade ? '' : saveFailure(error, now !== undefined);
        setRefusal(text);
        if (leaving.aborted) return tellElsewhere(getToken, t, 'Notifiche del PV', text);
        if (!now) return;
        show(() => now);
        // As long as the store has no other times, one stays as it was typed.
        const { quietHoursStart, quietHoursEnd } = settings.preferences;
        if (!holdsChange(now, { quietHoursStart, quietHoursEnd })) setTyped({});
      }
    });
  }

  return {
    settings,
    busy: busy || loading,
    error: refusal ?? (failure ? readFailure(failure) : ''),
    typed,
    type: (times: TypedTimes) => setTyped((now) => ({ ...now, ...times })),
    load,
    change,
  };
}

export type StoreNotifications = ReturnType<typeof useStoreNotifications>;
