import type { CommandRules } from '#/core/kept/commandRun';
import { type Kept, keptAt } from '#/core/kept/kept';
import type { CommandStore } from '#/core/kept/keptCommand';
import { ApiError } from '#/core/requests/apiError';
import { codeOf, errorText } from '#/core/requests/errorText';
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
import { chatSendDiscards, chatSendNotice, notInGroup, reopenNotice, statusOf } from './notices';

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

/** A text that was not sent stands before whatever was written since. */
export const givenBack = (unsent: string, since: string) =>
  since.trim() === '' || since === unsent ? unsent : `${unsent}\n${since}`;

const phoneTexts: Record<string, string> = {
  PHONE_SILENT: 'Invio non disponibile. Riapri la conversazione per riprovare.',
  PENDING_UNREADABLE: 'Una richiesta salvata sul telefono non è più leggibile. Scartala per scrivere.',
  PENDING_UNCLEARED: 'Impossibile scartare la richiesta. Riprova.',
};

const failingAs = (code: string) => (): never => {
  throw new Error(code);
};

/** Where a conversation's command is kept until the circuit has it, or has refused it for good. */
function chatStore(origin: string, context: EnabledContext): CommandStore<ChatCommand> {
  const { actorId, memberId, conversationId } = context;
  const key = chatStorageKey(origin, actorId, memberId, conversationId);
  const draft = chatDraft(key);
  return {
    key,
    async restore() {
      // What the phone does not give now may well be there the next time.
      const entry = await readChatPending(storage, key).catch((failure) => {
        throw new Error(codeOf(failure) === 'PENDING_INVALID' ? 'PENDING_UNREADABLE' : 'PHONE_SILENT');
      });
      try {
        return entry === null ? null : pendingChatCommand(JSON.parse(entry), context);
      } catch {
        throw new Error('PENDING_UNREADABLE');
      }
    },
    async persist(command) {
      const entry = { actorId, command };
      pendingChatCommand(entry, context);
      const isNew = await saveChatPending(storage, key, entry);
      // The text's own draft has left with it: what is kept from now on is the next message.
      if (isNew && command.action === 'send') void draft.clear().catch(() => {});
      return true;
    },
    async clear({ requestKey }) {
      await clearChatPending(storage, key, requestKey).catch(failingAs('PENDING_UNCLEARED'));
      return true;
    },
    discard: () => dropChatPending(storage, key),
  };
}

const isFinal = (failure: unknown) => chatSendDiscards(statusOf(failure));

/**
 * How the commands of a conversation are sent: kept first, and until the circuit has them. They go on when the
 * conversation is closed.
 */
export function chatRules({ origin, getToken }: Sender, context: EnabledContext, t: Translate = asWritten) {
  const store = chatStore(origin, context);
  const draft = chatDraft(store.key);

  /** A refused text is a draft again before the phone lets the command go. */
  async function redraft(command: ChatCommand) {
    if (command.action !== 'send') return;
    const { text } = command;
    await draft.change((since) => givenBack(text, since ?? '')).catch(() => {});
  }

  return {
    store,
    record: (command) => command,
    async send(command) {
      const { signal } = new AbortController();
      try {
        return await sendChatCommand(origin, getToken, context, command, signal);
      } catch (failure) {
        if (isFinal(failure)) await redraft(command);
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
