import { folded } from '#/core/formats/folded';
import { asWritten, filled, type Translate } from '#/i18n/filled';
import type { ChatConversation, ChatMessage, ChatThread } from '#/member/sectionRecords';
import { dayLabel, isSameDay } from './chatDates';

export const chatRefreshMs = 4000;

/** The rows of a thread take a while to get their heights: after each of these it is brought to its end again. */
export const chatLandingDelaysMs = [60, 250, 700];

export const reactionKeys = ['like', 'heart', 'laugh', 'wow', 'sad', 'thanks'] as const;
type ReactionKey = (typeof reactionKeys)[number];

export const reactionEmoji: Record<ReactionKey, string> = {
  like: '👍',
  heart: '\u2764\uFE0F',
  laugh: '😂',
  wow: '😮',
  sad: '😢',
  thanks: '🙏',
};

/** A message on its way shows as the thread will have it. */
export type ThreadMessage = ChatMessage & { pending?: true };

export function outgoingMessage(requestKey: string, text: string, now: Date | number): ThreadMessage {
  return {
    id: `local-${requestKey}`,
    content: text,
    senderName: '',
    mine: true,
    at: new Date(now).toISOString(),
    mediaType: null,
    pending: true,
  };
}

export function participantsLabel(count: number | null | undefined, t: Translate = asWritten): string {
  if (count == null) return '';
  return filled(t(count === 1 ? '{count} partecipante' : '{count} partecipanti'), { count });
}

/** A message in one line. */
export function messagePreview({
  deleted,
  mediaType,
  content,
}: Pick<ChatMessage, 'deleted' | 'mediaType' | 'content'>): string {
  if (deleted) return 'Messaggio eliminato';
  if (mediaType === 'image') return '📷 Foto';
  if (mediaType === 'audio') return '🎤 Nota vocale';
  return content.trim().replace(/\s+/g, ' ').slice(0, 120) || 'Messaggio';
}

export type ChatRow =
  | { kind: 'date'; key: string; label: string }
  | { kind: 'unread'; key: 'unread'; count: number }
  | {
      kind: 'message';
      key: string;
      message: ThreadMessage;
      /** Opens a run of one sender's messages. */
      first: boolean;
    };

export function chatRows(
  messages: ThreadMessage[],
  firstUnread: string | null,
  now: Date | number,
  t?: Translate,
): ChatRow[] {
  return messages.flatMap((message, place) => {
    const before = messages[place - 1];
    const heads: ChatRow[] = [];
    if (!before || !isSameDay(before.at, message.at)) {
      heads.push({ kind: 'date', key: `d:${message.id}`, label: dayLabel(message.at, now, t) });
    }
    if (message.id === firstUnread) {
      // What the member has answered meanwhile is none of them.
      const count = messages.slice(place).filter(({ mine }) => !mine).length;
      heads.push({ kind: 'unread', key: 'unread', count });
    }
    const first = heads.length > 0 || !before || !isOfSameRun(before, message);
    return [...heads, { kind: 'message', key: message.id, message, first }];
  });
}

const isOfSameRun = (before: ChatMessage, { mine, senderName }: ChatMessage) =>
  before.mine === mine && before.senderName === senderName && before.mediaType !== 'system';

const isUnread = ({ unread, mine }: ChatMessage) => unread === true && !mine;

export function firstUnreadId(messages: ChatMessage[]): string | null {
  return messages.find(isUnread)?.id ?? null;
}

/** What a read receipt names: the last hundred that came in unread. */
export function unreadIds(messages: ChatMessage[]): string[] {
  return messages
    .filter(isUnread)
    .slice(-100)
    .map(({ id }) => id)
    .sort();
}

const mostShown = 500;

/**
 * The thread to show once another page of it was read: the newest one, or the one before what is shown. Messages
 * that say the same stay the very same objects, and so does a thread in which nothing changed: the list draws
 * nothing then.
 */
export function mergeThread(
  shown: ChatThread | null | undefined,
  fresh: ChatThread,
  isOlderPage: boolean,
): ChatThread {
  if (shown?.state !== 'ready' || fresh.state !== 'ready') return fresh;
  const known = new Map(shown.items.map((message) => [message.id, message]));
  const page = fresh.items.map((message) => {
    const former = known.get(message.id);
    return former && JSON.stringify(former) === JSON.stringify(message) ? former : message;
  });
  const older = isOlderPage ? page.filter(({ id }) => !known.has(id)) : olderPart(shown, fresh);
  const items = [...older, ...(isOlderPage ? shown.items : page)].slice(-mostShown);
  const keepsOlder = !isOlderPage && older.length > 0;
  const merged = { ...fresh, items, nextCursor: keepsOlder ? shown.nextCursor : fresh.nextCursor };
  return isUnchanged(shown, merged) ? shown : merged;
}

/**
 * What stays above the newest page. Where that doesn't reach back to the messages shown, some in between would be
 * missing; where nothing comes before it, they are gone.
 */
function olderPart(shown: ChatThread, fresh: ChatThread): ChatMessage[] {
  if (fresh.nextCursor === null) return [];
  const ids = new Set(fresh.items.map(({ id }) => id));
  return shown.items.slice(
    0,
    Math.max(
      0,
      shown.items.findIndex(({ id }) => ids.has(id)),
    ),
  );
}

function isUnchanged(shown: ChatThread, merged: ChatThread): boolean {
  const isSameList =
    shown.items.length === merged.items.length &&
    shown.items.every((message, place) => message === merged.items[place]);
  return isSameList && aboutThread(shown) === aboutThread(merged);
}

/** All but the messages, in a fixed order: the service may name its fields in another one. */
const aboutThread = ({ items: _, ...about }: ChatThread) =>
  JSON.stringify(Object.entries(about).sort(([one], [other]) => (one < other ? -1 : 1)));

/** The photos that the viewer leafs through. */
export function chatPhotos(messages: ThreadMessage[]): ThreadMessage[] {
  return messages.filter(
    ({ mediaType, deleted, attachmentId, mediaUrl }) =>
      mediaType === 'image' && !deleted && Boolean(attachmentId || mediaUrl),
  );
}

/** The conversations whose title or last message holds the words, whatever their case and accents. */
export function filterChats(chats: ChatConversation[], query: string): ChatConversation[] {
  const wanted = folded(query.trim());
  return chats.filter(
    ({ title, lastMessage }) => folded(title).includes(wanted) || folded(lastMessage).includes(wanted),
  );
}

/** Remembers a value as the newest, and forgets the oldest ones beyond the largest size. */
export function rememberRecent<K, V>(memory: Map<K, V>, key: K, value: V, most = 30): void {
  memory.delete(key);
  memory.set(key, value);
  for (const oldest of memory.keys()) {
    if (memory.size <= most) return;
    memory.delete(oldest);
  }
}
