import { useEffect, useState } from 'react';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { readNetworkSection } from '#/network/sections';
import type { Tab } from './navigation';

export type Badges = { Chat: number; Altro: number };

const none: Badges = { Chat: 0, Altro: 0 };
const everyMinute = 60_000;

async function unreadMessages(origin: string, getToken: GetToken, signal: AbortSignal): Promise<number> {
  const { items } = await readNetworkSection(origin, getToken, 'chat', signal);
  return items.reduce((sum, { unread }) => sum + unread, 0);
}

async function unreadNotifications(origin: string, getToken: GetToken): Promise<number> {
  const ask = (command: { action: string; limit?: number }, actor?: string) =>
    cashRequest(origin, getToken, command, actor, 'notifications');
  const { actorId } = (await ask({ action: 'context' })) as { actorId: string };
  const reply = (await ask({ action: 'list', limit: 100 }, actorId)) as {
    notifications?: { isRead?: boolean }[];
  };
  return (reply.notifications ?? []).filter(({ isRead }) => !isRead).length;
}

/** The unread counts on "Chat" and "Altro": read at once, on every change of tab, and each minute. */
export function useTabBadges(
  origin: string | undefined,
  getToken: GetToken | undefined,
  enabled: boolean,
  identity: string | undefined,
  tab: Tab,
): Badges {
  const [badges, setBadges] = useState(none);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another person or tab starts a new cycle
  useEffect(() => {
    if (!enabled || !origin || !getToken) return setBadges(none);
    const cycle = new AbortController();
    const load = async () => {
      const [chat, inbox] = await Promise.allSettled([
        unreadMessages(origin, getToken, cycle.signal),
        unreadNotifications(origin, getToken),
      ]);
      if (cycle.signal.aborted) return;
      setBadges((shown) => {
        const Chat = chat.status === 'fulfilled' ? chat.value : shown.Chat;
        const Altro = inbox.status === 'fulfilled' ? inbox.value : shown.Altro;
        return Chat === shown.Chat && Altro === shown.Altro ? shown : { Chat, Altro };
      });
    };
    void load();
    const timer = setInterval(load, everyMinute);
    return () => {
      clearInterval(timer);
      cycle.abort();
    };
  }, [origin, getToken, enabled, identity, tab]);

  return badges;
}
