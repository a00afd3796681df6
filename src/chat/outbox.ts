import { exactObject, oneOf, text } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { inOrder } from '#/core/kept/inOrder';
import { cashUuid } from '#/core/requests/commands';
import { apiOrigin } from '#/core/requests/origin';
import { parsed } from '#/core/requests/parsed';
import { chatId } from '#/member/chatClient';
import type { ChatPending } from '#/member/chatCommands';
import type { FilePath } from '#/platform/filePath';
import { fileSize, readText, remove, writeText } from '#/platform/files';

/** The phone's keystore. */
type ChatStorage = {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  deleteItem(key: string): Promise<void>;
};

/** Where the unsent command of one account in one conversation is kept; its draft lies beside it. */
export function chatStorageKey(
  origin: string,
  actorId: string,
  memberId: string,
  conversationId: string,
): string {
  const ids = [actorId, memberId, conversationId];
  if (apiOrigin(origin) !== origin || !ids.every(chatId)) throw new Error('INVALID_STORAGE_SCOPE');
  return ['zefo-chat-v1', hexadecimal(origin, 2), ...ids].join('-');
}

/**
 * Photos and voice notes are too long for the keystore: they lie in a file, and the keystore points to it. The file
 * is there before its pointer and goes after it, so a command is whole or not there wherever the app dies.
 */
const pointer = exactObject({ version: oneOf(2), file: text() });

function fileOf(requestKey: string): FilePath {
  if (!cashUuid(requestKey)) throw new Error('PENDING_INVALID');
  return `documents/zefo-chat-outbox/${requestKey}.json`;
}

/** One operation at a time, whatever conversation it is about. */
const queue = 'chat outbox';

async function read(storage: ChatStorage, key: string) {
  const stored = await storage.getItem(key);
  if (stored === null) return null;
  const value = parsed(stored);
  const file = pointer(value) ? fileOf(value.file) : null;
  if (value === undefined || (file && (await fileSize(file)) === null)) throw new Error('PENDING_INVALID');
  return { file, entry: file ? await readText(file) : stored };
}

/** The kept entry as it was written; null when there is none. */
export function readChatPending(storage: ChatStorage, key: string): Promise<string | null> {
  return inOrder(queue, async () => (await read(storage, key))?.entry ?? null);
}

/**
 * Keeps an entry; true unless it was kept before. The same one may be kept again; another one is refused until the
 * first was cleared.
 */
export function saveChatPending(
  storage: ChatStorage,
  key: string,
  { actorId, command }: ChatPending,
): Promise<boolean> {
  return inOrder(queue, async () => {
    const entry = JSON.stringify({ actorId, command });
    const kept = await read(storage, key);
    if (kept && kept.entry !== entry) throw new Error('PENDING_CONFLICT');
    if (command.action === 'media') {
      const file = fileOf(command.requestKey);
      if ((await fileSize(file)) === null) await writeText(file, entry);
      else if ((await readText(file)) !== entry) throw new Error('PENDING_CONFLICT');
      await storage.setItem(key, JSON.stringify({ version: 2, file: command.requestKey }));
    } else await storage.setItem(key, entry);
    return kept === null;
  });
}

/** Lets the entry of this command go; any other one stays. */
export function clearChatPending(storage: ChatStorage, key: string, requestKey: string): Promise<void> {
  return inOrder(queue, async () => {
    const kept = await read(storage, key);
    const { command } = (kept ? JSON.parse(kept.entry) : {}) as Partial<ChatPending>;
    if (!kept || command?.requestKey !== requestKey) return;
    await storage.deleteItem(key);
    if (kept.file) await remove(kept.file);
  });
}

/** Lets go of whatever is kept, also what can't be read any more: it would stand in the way of every message. */
export function dropChatPending(storage: ChatStorage, key: string): Promise<void> {
  return inOrder(queue, async () => {
    const value = parsed((await storage.getItem(key)) ?? '');
    await storage.deleteItem(key);
    if (pointer(value) && cashUuid(value.file)) await remove(fileOf(value.file));
  });
}
