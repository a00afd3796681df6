import type { ChatRow, ThreadMessage } from '../threadRules';

/** What stands above a message when a day or the unread ones begin with it. */
export type Head = Exclude<ChatRow, { kind: 'message' }>;

export type Entry = {
  key: string;
  message: ThreadMessage;
  /** Opens a run of one sender's messages. */
  first: boolean;
  /**
   * The heads of the next message. They go with this one: an older page may take a head away, and what stands
   * below it must not move then.
   */
  heads: Head[];
};

/** A thread as the list draws it: the heads of the first message, then each message. */
export function threadEntries(rows: ChatRow[]): { heads: Head[]; entries: Entry[] } {
  const heads: Head[] = [];
  const entries: Entry[] = [];
  for (const row of rows) {
    if (row.kind === 'message') entries.push({ ...row, heads: [] });
    else (entries.at(-1)?.heads ?? heads).push(row);
  }
  return { heads, entries };
}
