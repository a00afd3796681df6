import { asWritten, filled, type Translate } from '#/i18n/filled';
import type { ChatConversation, ChatMessage } from '#/member/sectionRecords';

/** How often the screen asks who writes and who is there. */
export const typingPollMs = 2500;

/** Who is writing, by the last word of their names. */
export function typingLabel(names: string[], t: Translate = asWritten): string {
  const words = names.map((name) => name.trim().split(/\s+/).at(-1)).filter(Boolean);
  const [one, other] = words;
  if (!one) return '';
  if (!other) return filled(t('{name} sta scrivendo…'), { name: one });
  if (words.length === 2) return filled(t('{one} e {other} stanno scrivendo…'), { one, other });
  return t('Più persone stanno scrivendo…');
}

export function messageIds(messages: Pick<ChatMessage, 'id'>[]): Set<string> {
  return new Set(messages.map(({ id }) => id));
}

/** Somebody else's message that was not there before; none is new where nothing was known. */
export function hasIncomingMessage(
  known: ReadonlySet<string> | null | undefined,
  messages: Pick<ChatMessage, 'id' | 'mine'>[],
): boolean {
  return known != null && messages.some(({ id, mine }) => !mine && !known.has(id));
}

/** A page's messages from the first known one on: when one of them is deleted, an older one moves up into the page. */
export function sinceKnown<M extends Pick<ChatMessage, 'id'>>(
  known: ReadonlySet<string> | null | undefined,
  page: M[],
): M[] {
  return page.slice(
    Math.max(
      0,
      page.findIndex(({ id }) => known?.has(id)),
    ),
  );
}

type Unread = Pick<ChatConversation, 'id' | 'unread'>;

export function unreadByChat(conversations: Unread[]): Map<string, number> {
  return new Map(conversations.map(({ id, unread }) => [id, unread]));
}

export function unreadIncreased(
  previous: ReadonlyMap<string, number> | null | undefined,
  conversations: Unread[],
): boolean {
  return previous != null && conversations.some(({ id, unread }) => unread > (previous.get(id) ?? 0));
}
