import { useEffect, useRef, useState } from 'react';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { notificationsActor } from '../pushes/notificationsActor';
import {
  type NotificationItem,
  type NotificationPreferences,
  noticesOf,
  preferencesOf,
  type QuietHours,
} from './notices';

/** The signed-in person's notifications and what they want to be told, as the server keeps both. */
export function useInbox(origin: string, getToken: GetToken) {
  const [notices, setNotices] = useState<NotificationItem[]>([]);
  const [preferences, setPreferences] = useState<NotificationPreferences | null>(null);
  const [quietHours, setQuietHours] = useState<QuietHours>({
    quietHoursStart: '22:00',
    quietHoursEnd: '08:00',
    timezone: 'Europe/Brussels',
  });
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState('');
  const [updating, setUpdating] = useState(false);
  const [deleting, setDeleting] = useState<string | null>(null);
  const actor = useRef<string | undefined>(undefined);
  const generation = useRef(0);
  // One at a time: the next press builds on what this one brings, and would undo it otherwise.
  const held = useRef({ update: false, deletion: false });

  const send = (command: ApiCommand) =>
    cashRequest(origin, getToken, command, actor.current, 'notifications');

  function showPreferences(shown: NotificationPreferences) {
    setPreferences(shown);
    const { quietHoursStart, quietHoursEnd, timezone } = shown;
    setQuietHours({ quietHoursStart, quietHoursEnd, timezone });
  }

  async function list() {
    if (!actor.current) actor.current = await notificationsActor(origin, getToken);
    return send({ action: 'list', limit: 100 });
  }

  async function load() {
    const mine = ++generation.current;
    setLoading(true);
    setError('');
    try {
      const reply = await list();
      if (mine !== generation.current) return;
      setNotices(noticesOf(reply));
      const found = preferencesOf(reply);
      if (found) showPreferences(found);
      else setPreferences(null);
    } catch {
      if (mine !== generation.current) return;
      setError('Notifiche non disponibili. Riprova.');
    }
    setLoading(false);
  }

  /** Sends one change and shows it once it is made; a refused one changes nothing on screen. */
  async function change(command: ApiCommand, made: (reply: unknown) => void) {
    if (!actor.current) return;
    setError('');
    try {
      made(await send(command));
    } catch {
      setError('Aggiornamento non completato. Riprova.');
    }
  }

  async function update(changes: Partial<NotificationPreferences>, made: typeof showPreferences) {
    if (held.current.update) return;
    held.current.update = true;
    setUpdating(true);
    await change({ action: 'updatePreferences', ...changes }, (reply) => {
      const saved = preferencesOf(reply);
      if (!saved) throw new Error('INVALID_NOTIFICATIONS_RESPONSE');
      made(saved);
    });
    held.current.update = false;
    setUpdating(false);
  }

  async function remove(id: string) {
    if (held.current.deletion) return;
    held.current.deletion = true;
    setDeleting(id);
    await change({ action: 'delete', notificationId: id }, () =>
      setNotices((shown) => shown.filter((notice) => notice.id !== id)),
    );
    held.current.deletion = false;
    setDeleting(null);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: read anew for another account only
  useEffect(() => {
    actor.current = undefined;
    void load();
    return () => {
      generation.current++;
    };
  }, [origin, getToken]);

  return {
    notices,
    preferences,
    quietHours,
    setQuietHours,
    loading,
    error,
    updating,
    deleting,
    load,
    updatePreferences: (changes: Partial<NotificationPreferences>) => update(changes, setPreferences),
    saveQuietHours: () => {
      const { quietHoursStart, quietHoursEnd, timezone } = quietHours;
      const typed = {
        quietHoursStart: quietHoursStart.trim(),
        quietHoursEnd: quietHoursEnd.trim(),
        timezone: timezone.trim(),
      };
      return update(typed, showPreferences);
    },
    readAll: () =>
      change({ action: 'readAll' }, () =>
        setNotices((shown) => shown.map((notice) => ({ ...notice, isRead: true }))),
      ),
    read: (id: string) =>
      change({ action: 'read', notificationId: id }, () =>
        setNotices((shown) =>
          shown.map((notice) => (notice.id === id ? { ...notice, isRead: true } : notice)),
        ),
      ),
    remove,
  };
}

export type Inbox = ReturnType<typeof useInbox>;
