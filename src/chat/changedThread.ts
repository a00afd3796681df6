import type { ChatAction } from '#/member/chatClient';
import type { ChatMessage, ChatThread } from '#/member/sectionRecords';

/**
 * The thread as a confirmed reaction or deletion leaves it. Only the newest page is read again after one, and what
 * was changed may stand further up.
 */
export function changedThread(thread: ChatThread, action: ChatAction): ChatThread {
  if (action.action !== 'react' && action.action !== 'delete') return thread;
  const items = thread.items.flatMap((message) => {
    if (message.id !== action.messageId) return [message];
    if (action.action === 'react') return [reacted(message, action.reaction)];
    return action.scope === 'me' ? [] : [deleted(message)];
  });
  return { ...thread, items };
}

/** Nothing of it stays, neither on screen nor in what the phone keeps. */
function deleted(message: ChatMessage): ChatMessage {
  return { ...message, deleted: true, content: '', mediaUrl: null, attachmentId: null, reactions: [] };
}

/** Everybody has one reaction at most: another one takes its place, and null takes it away. */
function reacted(message: ChatMessage, chosen: string | null): ChatMessage {
  const others = (message.reactions ?? []).flatMap((reaction) => {
    const count = reaction.count - (reaction.mine ? 1 : 0);
    return count > 0 ? [{ ...reaction, count, mine: false }] : [];
  });
  if (chosen === null) return { ...message, reactions: others };
  const isThere = others.some(({ key }) => key === chosen);
  const all = isThere ? others : [...others, { key: chosen, count: 0, mine: false }];
  return {
    ...message,
    reactions: all.map((reaction) =>
      reaction.key === chosen ? { ...reaction, count: reaction.count + 1, mine: true } : reaction,
    ),
  };
}
