/*
 * Checks how pages of a thread are merged, how messages become rows, and the smaller rules for
 * receipts, search and recent things. Messages and pages are made from numbers, so that an id
 * tells a message's place and two pages with the same range say the same in different objects. The
 * merge cases compare by identity where the list relies on it to draw nothing.
 */
import type { ChatMessage, ChatThread } from '#/member/sectionRecords';
import { chatRows, filterChats, firstUnreadId, mergeThread, rememberRecent, unreadIds } from './threadRules';

const message = (id: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  id: `m${id}`,
  content: `Ciao ${id}`,
  senderName: 'Luca',
  mine: false,
  at: new Date(2026, 4, 12, 9, id % 60).toISOString(),
  mediaType: null,
  ...more,
});

/**
 * Holds the messages from `from` up to, but without, `to`: page(30, 60) is m30 to m59.
 */
const page = (from: number, to: number, nextCursor: string | null = 'older'): ChatThread => ({
  state: 'ready',
  title: 'Luca',
  nextCursor,
  items: Array.from({ length: to - from }, (_, place) => message(from + place)),
});

const idsOf = (thread: ChatThread) => thread.items.map(({ id }) => Number(id.slice(1)));

describe('a thread of which another page was read', () => {
  // The older page goes in front and brings its cursor: m0 to m59 are shown, and null says that
  // nothing comes before them.
  const shown = mergeThread(page(30, 60, 'm30'), page(0, 30, null), true);

  test('keeps the very objects of what says the same', () => {
    // The page read again has new objects with equal content, yet the whole former thread must
    // come back, with m0 to m29 and its own cursor.
    expect(mergeThread(shown, page(30, 60, 'm30'), false)).toBe(shown);
    const reacted = page(30, 60, 'm30');
    reacted.items[29] = message(59, { readByOther: true });
    const merged = mergeThread(shown, reacted, false);
    expect(merged.items.filter((item, place) => item !== shown.items[place])).toEqual([reacted.items[29]]);
  });

  // After the page come the first number expected, the one after the last, and the cursor. Page 50
  // to 79 meets the shown messages at m50, so m0 to m49 stay, 80 in all, with the old cursor. Page
  // 70 to 99 shares no id, and keeping m0 to m59 would hide a hole. A fresh page without a cursor
  // is the whole thread, so m0 to m39 go.
  test.each([
    ['overlaps', page(50, 80, 'm50'), 0, 80, null],
    ['leaves a gap', page(70, 100, 'm70'), 70, 100, 'm70'],
    ['reaches the beginning', page(40, 60, null), 40, 60, null],
  ])('keeps older messages only where the newest page %s', (_, fresh, first, last, cursor) => {
    const merged = mergeThread(shown, fresh, false);
    expect([idsOf(merged).at(0), idsOf(merged).length, merged.nextCursor]).toEqual([
      first,
      last - first,
      cursor,
    ]);
  });

  test('holds the newest 500', () => {
    const full = { ...page(100, 600, 'm100') };
    // 30 older and 500 shown make 530, and the cut takes the 30 in front.
    const merged = mergeThread(full, page(70, 100, 'm70'), true);
    expect(merged.items.every((item, place) => item === full.items[place])).toBe(true);
    expect(merged.nextCursor).toBe('m70');
  });
});

test('the rows of a conversation', () => {
  const messages = [
    message(1, { at: new Date(2026, 4, 11, 23, 59).toISOString() }),
    message(2),
    message(3, { unread: true }),
    message(4, { unread: true }),
    message(5, { mine: true }),
  ];
  // Two minutes after the first message it is already yesterday's: the calendar day counts, not
  // the hours.
  const rows = chatRows(messages, firstUnreadId(messages), new Date(2026, 4, 12, 0, 1));
  // The last field of a date row is its label, of the unread row its count, so this depends on the
  // order in which chatRows writes them. The answer m5 is not counted, which leaves 2, and it
  // opens a run because it is mine.
  expect(rows.map((row) => (row.kind === 'message' ? row.first : Object.values(row).at(-1)))).toEqual([
    'Ieri',
    true,
    'Oggi',
    true,
    2,
    true,
    false,
    true,
  ]);
});

test('a receipt names the last hundred unread messages, sorted', () => {
  const messages = Array.from({ length: 150 }, (_, id) => message(id, { unread: true }));
  const ids = unreadIds([...messages, message(999, { unread: true, mine: true })]);
  expect(ids).toHaveLength(100);
  // Sorted as text: of m50 to m149, those from m100 on come before m50, and m99 is last. The
  // member's own m999 would stand after it.
  expect(ids.slice(0, 2)).toEqual(['m100', 'm101']);
  expect(ids.at(-1)).toBe('m99');
});

test('a search finds words whatever their case and accents', () => {
  const chat = { kind: 'group', imageUrl: null, otherMemberId: null, at: null, unread: 0 };
  const chats = [
    { ...chat, id: 'a', title: 'Caffè del Ponte', lastMessage: '' },
    { ...chat, id: 'b', title: 'Luca', lastMessage: 'Ci vediamo al CAFFE' },
    { ...chat, id: 'c', title: 'Emma', lastMessage: 'Ciao' },
  ];
  expect(filterChats(chats, ' caffe ').map(({ id }) => id)).toEqual(['a', 'b']);
  expect(filterChats(chats, '  ')).toHaveLength(3);
});

test('the memory of recent things drops the one that was used least recently', () => {
  const memory = new Map([1, 2, 3].map((key) => [key, key]));
  // Setting 1 again moves it behind 3, so 2 is the oldest when 4 exceeds the limit of three.
  rememberRecent(memory, 1, 10, 3);
  rememberRecent(memory, 4, 4, 3);
  expect([...memory.keys()]).toEqual([3, 1, 4]);
});
