/*
 * Checks the outbox against a keystore and files of the test's own: one entry per conversation
 * key, stored directly for a text and through a file for a photo. Both kinds must behave the same
 * from outside; the later tests cover a lost file and pointers that aren't well formed.
 */
import type { ChatCommand } from '#/member/chatCommands';
import * as files from '#/platform/files';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import {
  chatStorageKey,
  clearChatPending,
  dropChatPending,
  readChatPending,
  saveChatPending,
} from './outbox';

jest.mock('#/platform/files');

/**
 * Gives ids in the form of a UUID: 1 is the account, 2 the member, 3 and 4 are request keys.
 */
const id = (digit: number) => `${String(digit).repeat(8)}-0000-4000-8000-000000000000`;
const key = chatStorageKey('https://circuit.example', id(1), id(2), 'chat-luca');
const names = { conversationId: 'chat-luca', expectedMemberId: id(2) };
const commands: Record<string, (requestKey: string) => ChatCommand> = {
  text: (requestKey) => ({ action: 'send', ...names, requestKey, text: 'Ciao' }),
  photo: (requestKey) => ({
    action: 'media',
    ...names,
    requestKey,
    mediaType: 'image',
    base64: 'AAAA',
    durationSeconds: null,
  }),
};
const outboxFiles = () => files.listFiles('documents/zefo-chat-outbox');

describe.each(['text', 'photo'])('a %s in the outbox', (kind) => {
  const entry = (digit: number) => ({ actorId: id(1), command: commands[kind]?.(id(digit)) as ChatCommand });

  test('is kept once, stands against any other one, and goes by its own key', async () => {
    await saveChatPending(storage, key, entry(3));
    await saveChatPending(storage, key, entry(3));
    await expect(saveChatPending(storage, key, entry(4))).rejects.toThrow('PENDING_CONFLICT');
    // Another command's key clears nothing and raises no error, so entry 3 is still there
    // afterwards.
    await clearChatPending(storage, key, id(4));
    await expect(readChatPending(storage, key)).resolves.toBe(JSON.stringify(entry(3)));
    await clearChatPending(storage, key, id(3));
    // The photo's file has to go along with its pointer.
    expect([await readChatPending(storage, key), await outboxFiles(), keystore.size]).toEqual([null, [], 0]);
  });
});

test('a photo whose file is gone can only be dropped', async () => {
  await saveChatPending(storage, key, { actorId: id(1), command: commands.photo?.(id(3)) as ChatCommand });
  expect(JSON.parse(keystore.get(key) as string)).toEqual({ version: 2, file: id(3) });
  await files.remove(`documents/zefo-chat-outbox/${id(3)}.json`);
  // Clearing has to read the entry to compare its request key, which fails without the file.
  // Dropping needs the pointer alone.
  await expect(clearChatPending(storage, key, id(3))).rejects.toThrow();
  await dropChatPending(storage, key);
  await expect(readChatPending(storage, key)).resolves.toBeNull();
});

test('a pointer leads to no file but one of its own', async () => {
  keystore.set(key, JSON.stringify({ version: 2, file: '../../secret' }));
  // The name isn't a UUID, so it is refused before a path is made of it.
  await expect(readChatPending(storage, key)).rejects.toThrow('PENDING_INVALID');
  const odd = JSON.stringify({ version: 2, file: id(3), more: true });
  keystore.set(key, odd);
  // One key too many and it is no pointer: the value comes back as stored, and file 3 isn't looked
  // for.
  await expect(readChatPending(storage, key)).resolves.toBe(odd);
});
