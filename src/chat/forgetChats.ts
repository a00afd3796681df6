import { remove } from '#/platform/files';
import { chatDraft, storage } from './composer/sending';
import { chatStorageKey, dropChatPending } from './outbox';

type Writer = { origin: string; actorId: string; memberId: string };

/** Deletes what somebody has written in these conversations and not sent, and every picture and voice note. */
export async function forgetChats(writer: Writer, conversationIds: string[]): Promise<void> {
  const { origin, actorId, memberId } = writer;
  const keys = conversationIds.map((id) => chatStorageKey(origin, actorId, memberId, id));
  await Promise.allSettled([
    ...keys.map((key) => dropChatPending(storage, key)),
    ...keys.map((key) => chatDraft(key).clear()),
    remove('cache/zefo-chat-media'),
  ]);
}
