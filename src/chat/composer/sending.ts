import type { CommandRules } from '#/core/kept/commandRun';
import { type Kept, keptAt } from '#/core/kept/kept';
import type { CommandStore } from '#/core/kept/keptCommand';
import { ApiError } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { asWritten, type Translate } from '#/i18n/filled';
import type { EnabledContext } from '#/member/chatClient';
import {
  type ChatCommand,
  type ChatReceipt,
  pendingChatCommand,
  sendChatCommand,
} from '#/member/chatCommands';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import {
  chatStorageKey,
  clearChatPending,
  dropChatPending,
  readChatPending,
  saveChatPending,
} from '../outbox';
import { chatSendDiscards, chatSendNotice, notInGroup, reopenNotice } from './notices';

export type Sender = { origin: string; getToken: GetToken };

export const storage = { getItem, setItem, deleteItem };

/** The text that was written in a conversation and not sent, as it was typed. */
export function chatDraft(conversationKey: string): Kept<string> {
  const key = `${conversationKey}-draft`;
  return keptAt<string>(key, {
    read: () => getItem(key),
    write: (text) => setItem(key, text),
    remove: () => deleteItem(key),
    check: (text) => text,
  });
}

export const unreadable = 'Una richiesta salvata sul telefono non è più leggibile. Scartala per scrivere.';

const phoneTexts: Record<string, string> = {
  PHONE_SILENT: 'Invio non disponibile. Riapri la conversazione per riprovare.',
  PENDING_UNREADABLE: unreadable,
  PENDING_UNCLEARED: 'Impossibile scartare la richiesta. Riprova.',
};

const failingAs = (code: string) => (): never => {
  throw new Error(code);
};

/** Where a conversation's command is kept until the circuit has it, or has refused it for good. */
function chatStore(origin: string, context: EnabledContext): CommandStore<ChatCommand> {
  const { actorId, memberId, conversationId } = context;
  const key = chatStorageKey(origin, actorId, memberId, conversationId);
  return {
    key,
    async restore() {
      // What the phone does not give now may well be there the next time.
      if ((await getItem(key).catch(failingAs('PHONE_SILENT'))) === null) return null;
      try {
        const entry = await readChatPending(storage, key);
        return entry === null ? null : pendingChatCommand(JSON.parse(entry), context);
      } catch {
        throw new Error('PENDING_UNREADABLE');
      }
    },
    async persist(command) {
      const entry = { actorId, command };
      pendingChatCommand(entry, context);
      await saveChatPending(storage, key, entry);
      return true;
    },
    async clear({ requestKey }) {
      await clearChatPending(storage, key, requestKey).catch(failingAs('PENDING_UNCLEARED'));
      return true;
    },
    discard: () => dropChatPending(storage, key),
  };
}

const statusOf = (failure: unknown) => (failure instanceof ApiError ? failure.status : undefined);
const isFinal = (failure: unknown) => chatSendDiscards(statusOf(failure));

/**
 * How the commands of a conversation are sent: kept first, and until the circuit has them. They go on when the
 * conversation is closed.
 */
export function chatRules({ origin, getToken }: Sender, context: EnabledContext, t: Translate = asWritten) {
  const store = chatStore(origin, context);
  const draft = chatDraft(store.key);

  /** A sent text is no draft any more, and a refused one is again: before the phone lets the command go. */
  async function redraft(command: ChatCommand, isSent: boolean) {
    if (command.action !== 'send') return;
    const { text } = command;
    const next = (held: string | null) => (held && !text.startsWith(held.trim()) ? held : null);
    await (isSent ? draft.change(next) : draft.write(text)).catch(() => {});
  }

  return {
    store,
    record: (command) => command,
    async send(command) {
      const { signal } = new AbortController();
      try {
        const receipt = await sendChatCommand(origin, getToken, context, command, signal);
        await redraft(command, true);
        return receipt;
      } catch (failure) {
        if (isFinal(failure)) await redraft(command, false);
        throw failure;
      }
    },
    isFinal,
    refused: 'goes',
    closing: 'any time',
    message(failure) {
      const text = errorText(failure, phoneTexts, '');
      if (text) return t(text);
      if (context.group && statusOf(failure) === 403) return t(notInGroup);
      const { causeCode } = failure instanceof ApiError ? failure : {};
      return chatSendNotice(statusOf(failure), false, causeCode, t);
    },
    texts: {
      done: '',
      closed: '',
      unread: t(reopenNotice),
      uncleared: t(reopenNotice),
      unsaved: t('Impossibile conservare la richiesta. Nessun invio eseguito.'),
    },
  } satisfies Partial<CommandRules<ChatCommand, ChatCommand, ChatReceipt>>;
}
