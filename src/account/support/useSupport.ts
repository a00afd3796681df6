import { useState } from 'react';
import { personalCommandStore, personalRules } from '#/core/kept/personalCommands';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { apiMessage } from '#/core/requests/apiError';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  readSupportList,
  readSupportThread,
  type SupportChatList,
  type SupportCommand,
  type SupportKind,
  type SupportThread,
  sendSupportCommand,
  supportCommand,
  supportMessage,
} from './support';

const supportCommandStore = personalCommandStore('personal-support', supportCommand, 6000);

export type SupportAccount = {
  origin: string;
  getToken: GetToken;
  /** The member's account. */
  actorId: string;
};

type Read = { list: SupportChatList; thread?: SupportThread };

/** What a new request is about; it is kept while the member looks elsewhere. */
type RequestDraft = { kind: SupportKind; merchantId?: string; subject: string };
const emptyDraft: RequestDraft = { kind: 'general', subject: '' };

type Step = SupportCommand extends infer C ? (C extends unknown ? Omit<C, 'requestKey'> : never) : never;

/** The member's requests to the service's staff, the one that is open, and what is on its way there. */
export function useSupport({ origin, getToken, actorId }: SupportAccount) {
  const { t } = useAppPreferences();
  const [conversationId, open] = useState<string>();
  const [isWriting, setIsWriting] = useState(false);
  const [draft, setDraft] = useState(emptyDraft);
  /** By conversation: what is being written there. */
  const [texts, setTexts] = useState<Record<string, string>>({});
  const [isOutcomeDismissed, setIsOutcomeDismissed] = useState(false);

  const reading = useReading<Read>({
    about: [origin, getToken, actorId],
    again: [conversationId],
    async read(signal) {
      // In this order nothing counts as read that came after the thread.
      const list = await readSupportList(origin, getToken, signal);
      if (!conversationId || list.state !== 'ready') return { list };
      const thread = await readSupportThread(origin, getToken, signal, conversationId);
      const listed = list.items.find(({ id }) => id === conversationId);
      if (thread.state === 'ready' && listed && listed.unreadCustomer > 0) markRead(conversationId);
      return { list, thread };
    },
    every: conversationId ? 30_000 : undefined,
    whenSilent: 'tell',
  });

  const command = useKeptCommand<SupportCommand, SupportCommand, { conversationId: string }>({
    ...personalRules,
    store: supportCommandStore(origin, actorId),
    send: (next) => sentOnceMore(() => sendSupportCommand(origin, getToken, next)),
    // A service without support says that the phone keeps the command: so it does, until it is discarded.
    isFinal: (failure, again) =>
      codeOf(failure) !== 'PERSONAL_SUPPORT_UNAVAILABLE' && personalRules.isFinal(failure, again),
    message: supportMessage,
    refresh: () => reading.refresh(),
    tell: ({ message }) => tellElsewhere(getToken, t, 'Supporto', message),
  });

  /** Nobody waits for it, and the next reading tries again. */
  function markRead(id: string) {
    const read = { requestKey: newChatKey(), action: 'markRead', conversationId: id } as const;
    sendSupportCommand(origin, getToken, read).then(
      () =>
        reading.change(({ list, ...rest }) => ({
          ...rest,
          list: {
            ...list,
            items: list.items.map((item) => (item.id === id ? { ...item, unreadCustomer: 0 } : item)),
          },
        })),
      () => undefined,
    );
  }

  /** Sends the kept command if there is one, or else this one. */
  async function deliver(next?: SupportCommand) {
    setIsOutcomeDismissed(false);
    const done = await command.send(next);
    if (!done) return;
    const { pending, reply } = done;
    if (pending.action === 'create') {
      setDraft(emptyDraft);
      setIsWriting(false);
      open(reply.conversationId);
      return;
    }
    // A closed conversation takes no more of what was being written in it.
    if (pending.action !== 'rate') setTexts((now) => ({ ...now, [pending.conversationId]: '' }));
    if (pending.action !== 'send') open((now) => (now === pending.conversationId ? undefined : now));
  }

  function show(id?: string) {
    setIsOutcomeDismissed(true);
    open(id);
  }

  const busy = reading.loading || command.busy;
  const isFree = !busy && command.pending === null;
  const kept: unknown[] = Object.values(command.pending ?? command.done?.pending ?? {});
  const { value, failure } = reading;
  // It holds for as long as nothing could be read since.
  const isDoneButUnread = command.outcome === 'unread';
  const said = isOutcomeDismissed ? '' : command.message;
  const thread = value?.thread?.conversationId === conversationId ? value?.thread : undefined;
  return {
    list: value?.list,
    thread,
    conversationId,
    isWriting,
    busy,
    /** A new command may be given. */
    isFree,
    command: { ...command, send: () => deliver() },
    /** What became of the last command. */
    outcome: isDoneButUnread ? '' : said,
    unread: failure ? (isDoneButUnread && said) || apiMessage(failure) : '',
    /** What would be lost with the panel. */
    unsent: [draft.subject, ...Object.values(texts)].filter(
      (text) => text.trim() && !kept.includes(text.trim()),
    ),
    draft,
    change: (changes: Partial<RequestDraft>) => setDraft((now) => ({ ...now, ...changes })),
    text: (conversationId && texts[conversationId]) ?? '',
    type(text: string) {
      if (conversationId) setTexts((now) => ({ ...now, [conversationId]: text }));
    },
    act(step: Step) {
      if (isFree) void deliver({ ...step, requestKey: newChatKey() } as SupportCommand);
    },
    open: show,
    begin() {
      setIsOutcomeDismissed(true);
      setIsWriting(true);
    },
    toList() {
      setIsWriting(false);
      show();
    },
    read() {
      setIsOutcomeDismissed(true);
      return reading.read();
    },
  };
}

export type Support = ReturnType<typeof useSupport>;
