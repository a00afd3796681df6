import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { notificationsActor } from '#/member/contexts';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  type NotificationItem,
  type NotificationPreferences,
  noticesOf,
  preferencesOf,
  type QuietHours,
} from './notices';
import { emitNoticesChanged, onNoticesChanged } from './noticesChanged';

type Contents = { notices: NotificationItem[]; preferences: NotificationPreferences | null };

const nothing: Contents = { notices: [], preferences: null };
const usualQuietHours = { quietHoursStart: '22:00', quietHoursEnd: '08:00', timezone: 'Europe/Brussels' };

function quietHoursOf({ quietHoursStart, quietHoursEnd, timezone }: QuietHours): QuietHours {
  return { quietHoursStart, quietHoursEnd, timezone };
}

/** The signed-in person's notifications and what they want to be told, as the server keeps both. */
export function useInbox(origin: string, getToken: GetToken) {
  const actor = useReading({
    about: [origin, getToken],
    read: () => notificationsActor(origin, getToken),
  });
  const send = (command: ApiCommand) => cashRequest(origin, getToken, command, actor.value, 'notifications');
  const contents = useReading<Contents>({
    about: [origin, getToken, actor.value],
    read:
      actor.value === undefined
        ? undefined
        : async () => {
            const reply = await send({ action: 'list', limit: 100 });
            return { notices: noticesOf(reply), preferences: preferencesOf(reply) };
          },
    // A pressed push may lead here while the inbox is open: it must hold what that told.
    on: (again) => onNoticesChanged((from) => from === 'inbox' || again()),
    onReturn: 0,
  });
  const { notices, preferences } = contents.value ?? nothing;

  // What isn't typed follows the service.
  const [typedHours, setTypedHours] = useState<Partial<QuietHours>>();
  const quietHours = { ...quietHoursOf(preferences ?? usualQuietHours), ...typedHours };

  const { t } = useAppPreferences();
  const [problem, setProblem] = useState('');
  const [deleting, setDeleting] = useState<string | null>(null);
  // One at a time: the next press builds on what this one brings, and would undo it otherwise.
  const updates = useOneAction();
  const deletions = useOneAction();

  async function load() {
    setProblem('');
    await (actor.value === undefined ? actor : contents).read();
  }

  /**
   * Sends one change and shows it once it is made; a refused one changes nothing on screen. Where only the answer got
   * lost, the list tells that it was made.
   */
  async function change(
    command: ApiCommand,
    show: (reply: unknown) => void,
    isMade: (now: Contents) => boolean,
    leaving?: AbortSignal,
  ): Promise<boolean> {
    if (actor.value === undefined) return false;
    setProblem('');
    try {
      show(await send(command));
      return true;
    } catch (failure) {
      const { value } = await contents.refresh();
      if (value && isMade(value)) return true;
      const text = mayBeDone(failure)
        ? 'Esito non ricevuto. Controlla l’elenco prima di riprovare.'
        : 'Aggiornamento non completato. Riprova.';
      if (leaving?.aborted) tellElsewhere(getToken, t, 'Notifiche', text);
      else setProblem(text);
      return false;
    }
  }

  async function changeNotices(
    command: ApiCommand,
    changed: (notices: NotificationItem[]) => NotificationItem[],
  ) {
    const show = () => contents.change((now) => ({ ...now, notices: changed(now.notices) }));
    await change(command, show, ({ notices }) => isSame(changed(notices), notices));
    emitNoticesChanged('inbox');
  }

  const update = (changes: Partial<NotificationPreferences>, made?: () => void) =>
    updates.run(async (leaving) => {
      const command = { action: 'updatePreferences', ...changes };
      const show = (reply: unknown) => {
        const saved = preferencesOf(reply);
        if (!saved) throw new Error('INVALID_NOTIFICATIONS_RESPONSE');
        contents.change((now) => ({ ...now, preferences: saved }));
      };
      const isMade = ({ preferences }: Contents) => isSame({ ...preferences, ...changes }, preferences);
      if (await change(command, show, isMade, leaving)) made?.();
    });

  const isUnread = actor.failure || contents.failure;
  const error = problem || (isUnread ? 'Notifiche non disponibili. Riprova.' : '');

  return {
    notices,
    /** What there is has been read. */
    isKnown: contents.value !== undefined,
    preferences,
    quietHours,
    typeQuietHours: (typed: Partial<QuietHours>) => setTypedHours((now) => ({ ...now, ...typed })),
    loading: actor.loading || contents.loading,
    error,
    updating: updates.busy,
    deleting,
    load,
    updatePreferences: (changes: Partial<NotificationPreferences>) => update(changes),
    saveQuietHours() {
      const { quietHoursStart, quietHoursEnd, timezone } = quietHours;
      const typed = {
        quietHoursStart: quietHoursStart.trim(),
        quietHoursEnd: quietHoursEnd.trim(),
        timezone: timezone.trim(),
      };
      // What was typed on meanwhile stays.
      return update(typed, () => setTypedHours((now) => (now === typedHours ? undefined : now)));
    },
    readAll: () =>
      changeNotices({ action: 'readAll' }, (shown) => shown.map((notice) => ({ ...notice, isRead: true }))),
    read: (id: string) =>
      changeNotices({ action: 'read', notificationId: id }, (shown) =>
        shown.map((notice) => (notice.id === id ? { ...notice, isRead: true } : notice)),
      ),
    remove: (id: string) =>
      deletions.run(async () => {
        setDeleting(id);
        await changeNotices({ action: 'delete', notificationId: id }, (shown) =>
          shown.filter((notice) => notice.id !== id),
        );
        setDeleting(null);
      }),
  };
}

export type Inbox = ReturnType<typeof useInbox>;
