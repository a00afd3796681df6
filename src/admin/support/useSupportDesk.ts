import { useState } from 'react';
import { type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useLatest } from '#/core/screen/useLatest';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useAdminCommand } from '../useAdminCommand';
import { useSearchText } from '../useSearchText';
import {
  deskCommandMessage,
  deskMessage,
  deskMessagesIn,
  deskPageIn,
  deskPath,
  type SupportDeskConversation,
  threadMessage,
} from './supportDesk';

const createClient = (origin: string, getToken: GetToken) => createAdminApi(origin, getToken, deskPath);

const noTexts = { reply: '', note: '' };

/** What the staff write: to the customer, or among themselves. */
export type Writing = keyof typeof noTexts;

/** The conversations of members with the service's staff, and the one that is open. */
export function useSupportDesk(origin: string, getToken: GetToken) {
  const { t } = useAppPreferences();
  const [status, setStatus] = useState('all');
  const [priority, setPriority] = useState('all');
  const search = useSearchText();
  const [opened, setOpened] = useState<SupportDeskConversation>();
  /** By conversation: what is being written there. */
  const [texts, setTexts] = useState<Record<string, typeof noTexts>>({});
  /** What the command under way says to somebody. */
  const [sending, setSending] = useState('');
  const [written, setWritten] = useState<object>();
  const [refusal, setRefusal] = useState<{ sent: AdminCommand; text: string }>();
  const client = useAdminClient(createClient, origin, getToken);
  const command = useAdminCommand({
    origin,
    getToken,
    tool: 'support',
    path: deskPath,
    message: deskCommandMessage,
    keyed: true,
  });

  // A command under way may be one of the desk as it was open before: when it ends, both are read again.
  const polling = { every: command.busy ? undefined : 60_000, onReturn: 60_000 };
  const { query } = search;
  const list = useReading({
    about: [origin, getToken],
    again: [status, priority, query],
    read: async () => deskPageIn(await client().call({ action: 'list', status, priority, query })),
    afterFailure: 'dropOther',
    ...polling,
  });
  // The list may hold it no more, once it is filtered out.
  const open = opened && (list.value?.conversations.find(({ id }) => id === opened.id) ?? opened);

  const conversationId = opened?.id;
  const thread = useReading({
    about: [origin, getToken, conversationId],
    read: conversationId === undefined ? undefined : (signal) => readThread(conversationId, signal),
    ...polling,
  });

  async function readThread(id: string, signal: AbortSignal) {
    const messages = deskMessagesIn(await client().call({ action: 'thread', conversationId: id }));
    if (opened?.unread && !thread.value && !signal.aborted) void markRead(id, signal);
    return messages;
  }

  async function markRead(id: string, signal: AbortSignal) {
    try {
      await client().call({ action: 'markRead', conversationId: id, requestKey: newChatKey() });
    } catch (failure) {
      if (!signal.aborted) setRefusal({ sent: { action: 'markRead' }, text: deskCommandMessage(failure) });
    }
  }

  const shown = useLatest(conversationId);

  function send(sent: AdminCommand, done: () => void, isDone?: () => Promise<boolean>) {
    setRefusal(undefined);
    setSending('content' in sent ? String(sent.content) : '');
    // Once the list was read again, a state chosen again is another command: a colleague may have changed it back.
    const seen = 'content' in sent ? undefined : list.readAt;
    const ended = async (failure: string) => {
      const isShown = () => shown.current === conversationId;
      if (failure) {
        // It may have arrived nevertheless, or a colleague has closed the conversation.
        void list.refresh();
        if (!isShown()) return tellElsewhere(getToken, t, open?.subject ?? '', failure);
        void thread.read();
        return setRefusal({ sent, text: failure });
      }
      done();
      const hasThread = sent.action !== 'closeAll' && isShown();
      await Promise.all([hasThread ? thread.read() : undefined, list.read()]);
      if ('content' in sent && isShown()) setWritten({});
    };
    return command.send(sent, ended, { seen, isDone });
  }

  function show(conversation?: SupportDeskConversation) {
    setRefusal(undefined);
    setOpened(conversation);
  }

  const isDone = ({ status, priority }: AdminCommand) =>
    open !== undefined && (status === open.status || priority === open.priority);

  const textsOf = (id = '') => texts[id] ?? noTexts;

  const type = (id: string, kind: Writing, text: string) =>
    setTexts((now) => ({ ...now, [id]: { ...(now[id] ?? noTexts), [kind]: text } }));

  function write(kind: Writing) {
    const content = textsOf(open?.id)[kind].trim();
    if (!open || !content) return;
    const { id } = open;
    const before = thread.value;
    /** Whether the conversation holds it by now. */
    async function isThere() {
      if (!before) return false;
      const messages = deskMessagesIn(await client().call({ action: 'thread', conversationId: id }));
      return messages.some(
        (one) =>
          one.content === content && one.senderType === 'support' && !before.some((old) => old.id === one.id),
      );
    }
    void send({ action: kind, conversationId: id, content }, () => type(id, kind, ''), isThere);
  }

  /** The conversation says it at once, and the list as soon as it is read. */
  function set(change: { status: string } | { priority: string }) {
    if (!open) return;
    const action = 'status' in change ? 'setStatus' : 'setPriority';
    void send({ action, conversationId: open.id, ...change }, () => {
      const changed = { ...open, ...change };
      setOpened((now) => (now?.id === open.id ? changed : now));
      list.change((page) => ({
        ...page,
        conversations: page.conversations.map((one) => (one.id === open.id ? changed : one)),
      }));
    });
  }

  return {
    status,
    setStatus,
    priority,
    setPriority,
    search,
    page: list.value,
    loading: list.loading,
    failure: list.failure ? deskMessage(list.failure) : '',
    read: list.read,
    open,
    show,
    leave() {
      show();
      void list.read();
    },
    messages: thread.value,
    threadFailure: thread.failure ? threadMessage(thread.failure) : '',
    readThread() {
      setRefusal(undefined);
      return thread.read();
    },
    /** Why the last thing wasn't done, told where it was asked for, unless the conversation shows it as done. */
    refusalOf: (...actions: string[]) =>
      refusal && actions.includes(refusal.sent.action) && !isDone(refusal.sent) ? refusal.text : '',
    busy: command.busy,
    texts: textsOf(open?.id),
    type(kind: Writing, text: string) {
      if (!open) return;
      // Written anew it is another answer, even if it says the same as the one that no word came back of.
      if (kind === 'reply') command.dropKey();
      type(open.id, kind, text);
    },
    /** What would be lost with the desk. */
    unsent: Object.values(texts)
      .flatMap(({ reply, note }) => [reply, note])
      .filter((text) => text.trim() && !(command.busy && text.trim() === sending)),
    write,
    /** Another one after each message that arrived, once it stands among the others. */
    written,
    set,
    closeAll() {
      if (!open) return;
      void send({ action: 'closeAll', customerUserId: open.customerUserId }, () =>
        setOpened((now) => (now?.id === open.id ? undefined : now)),
      );
    },
  };
}

export type SupportDesk = ReturnType<typeof useSupportDesk>;
