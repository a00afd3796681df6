/*
 * Keeps two independent readings, one for chat messages and one for notifications, and reduces
 * each to a number for its tab. Both share the same account, tab and interval, but each listens to
 * its own events, and a failure of one leaves the other's count alone.
 */
import { onMessagesRead } from '#/chat/messagesRead';
import { onChatPush } from '#/core/pushes/foregroundPushes';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readNotifications } from '#/member/contexts';
import { readNetworkSection } from '#/member/sections';
import { onNoticesChanged } from '../inbox/noticesChanged';
import type { Tab } from './navigation';

export type Badges = { Chat: number; Altro: number };

const everyMinute = 60_000;

async function unreadMessages(origin: string, getToken: GetToken, signal: AbortSignal): Promise<number> {
  const { items } = await readNetworkSection(origin, getToken, 'chat', signal);
  return items.reduce((sum, { unread }) => sum + unread, 0);
}

async function unreadNotifications(origin: string, getToken: GetToken): Promise<number> {
  const { notifications } = await readNotifications(origin, getToken);
  // A missing list counts as empty, and a notice without `isRead` counts as unread.
  return ((notifications ?? []) as { isRead?: boolean }[]).filter(({ isRead }) => !isRead).length;
}

/**
 * The unread counts on "Chat" and "Altro": read at once, on every change of tab, each minute, and whenever something
 * came or was read.
 */
export function useTabBadges(
  origin: string | undefined,
  getToken: GetToken | undefined,
  enabled: boolean,
  identity: string | undefined,
  tab: Tab,
): Badges {
  // Without an account both `read` functions are undefined, so nothing is requested while signed
  // out or before origin and token are there.
  const account = enabled && origin && getToken ? { origin, getToken } : undefined;
  // `about` names whose counts these are, so a former person's numbers do not carry over; a change
  // of `tab` merely asks again and keeps the count meanwhile.
  const when = { about: [origin, getToken, enabled, identity], again: [tab], every: everyMinute };
  const messages = useReading({
    ...when,
    on: [onChatPush, onMessagesRead],
    read: account && ((signal) => unreadMessages(account.origin, account.getToken, signal)),
  });
  const notifications = useReading({
    ...when,
    on: onNoticesChanged,
    read: account && (() => unreadNotifications(account.origin, account.getToken)),
  });
  // Shows 0 until a source has first answered.
  return { Chat: messages.value ?? 0, Altro: notifications.value ?? 0 };
}
