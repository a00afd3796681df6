/*
 * Tests the chat archive on the phone: saving, reading back, clearing at the sign-out, the checks
 * on a stored text, and the choice of files to delete. The first tests go through the mocked file
 * module with `save` and `read`, which share one origin, member and conversation. The later ones
 * call the pure functions with a time or file names of their own. Archives are cleared after each
 * test because they would otherwise leak into the next.
 */
import type { ChatThread } from '#/member/sectionRecords';
import * as files from '#/platform/files';
import {
  chatArchiveStale,
  clearChatArchive,
  packChatArchive,
  readChatArchive,
  saveChatArchive,
  unpackChatArchive,
} from './archive';

jest.mock('#/platform/files');

const origin = 'https://circuit.example';
const thread: ChatThread = {
  state: 'ready',
  title: 'Luca',
  nextCursor: null,
  items: [
    {
      id: 'm1',
      content: 'Ciao',
      senderName: 'Luca',
      mine: false,
      at: '2026-05-12T09:00:00Z',
      mediaType: null,
    },
  ],
};
const save = (changes: Partial<ChatThread> = {}) =>
  saveChatArchive(origin, 'giulia', 'chat-luca', { ...thread, ...changes });
const read = (memberId = 'giulia') => readChatArchive(origin, memberId, 'chat-luca');

afterEach(clearChatArchive);

test('writes a page once, whatever the other one does meanwhile, and forgets it at the sign-out', async () => {
  await save();
  // Only `peer` differs from the first save. It is not part of what is kept, so nothing is written
  // again and the page reads back without it.
  await save({ peer: { online: true, lastSeenAt: null } });
  expect(files.writeText).toHaveBeenCalledTimes(1);
  await expect(read()).resolves.toEqual(thread);
  await expect(read('marco')).resolves.toBeNull();
  await clearChatArchive();
  await expect(read()).resolves.toBeNull();
  // The same page has to be written anew here: the clearing must also forget that it was already
  // saved, or this save would be skipped.
  await save();
  await expect(read()).resolves.toEqual(thread);
});

test('a save that is under way at the sign-out leaves nothing behind', async () => {
  // Neither save is awaited before the clearing, so both are still running when it starts.
  const saving = [save(), save({ title: 'Luca Moretti' })];
  await clearChatArchive();
  await Promise.all(saving);
  await expect(files.listFiles('cache/zefo-chat-archive')).resolves.toEqual([]);
});

test('tries again to write what the phone had no room for', async () => {
  // The failed write does not reject `save`, and it must not count as done, or the second save of
  // the same page would be skipped.
  jest.mocked(files.writeText).mockRejectedValueOnce(new Error('full'));
  await save();
  await expect(read()).resolves.toBeNull();
  await save();
  await expect(read()).resolves.toEqual(thread);
});

const day = 86_400_000;

// Each row gives a name, the age in milliseconds, the fields replaced in the packed text, and
// whether it can still be read. A clock 59 seconds ahead is tolerated, 61 seconds is not.
test.each([
  ['fresh', 0, {}, true],
  ['a month old', 31 * day, {}, false],
  ['from a clock a little ahead', -59_000, {}, true],
  ['from the future', -61_000, {}, false],
  ['of another circuit', 0, { origin: 'https://other.example' }, false],
  ['damaged', 0, { thread: { ...thread, items: [{}] } }, false],
])('an archive %s', (_, age, changes, isRead) => {
  const packed = packChatArchive(origin, 'giulia', 'chat-luca', thread, 1_000_000 * day);
  const text = JSON.stringify({ ...JSON.parse(packed as string), ...changes });
  // Stands in for the real validation and throws on an item without an id, as in the "damaged"
  // row; `unpackChatArchive` has to turn that into null.
  const validate = (value: unknown) => {
    if (!(value as ChatThread).items.every(({ id }) => id)) throw new Error();
    return value as ChatThread;
  };
  const found = unpackChatArchive(text, origin, 'giulia', 'chat-luca', 1_000_000 * day + age, validate);
  expect(found).toEqual(isRead ? thread : null);
});

test('of too many archives the oldest go, and first those of conversations that are gone', () => {
  const own = Array.from({ length: 45 }, (_, i) => `giulia.c${i}.json`);
  const listed = new Set(Array.from({ length: 45 }, (_, i) => `c${i}`).filter((id) => id !== 'c0'));
  const stale = chatArchiveStale([...own, 'marco.c0.json', 'notes.txt'], 'giulia', listed);
  // c0 goes because it is no longer listed. Of the 44 left, c1 to c40 stay, which makes 40, and
  // c41 to c44 go, so the names are expected newest first. Another member's archive and a foreign
  // file are left alone.
  expect(stale).toEqual(['giulia.c0.json', ...own.slice(41)]);
});
