import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { playChatSend } from '#/core/pushes/chatSounds';
import type { Ended } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import { type EnabledContext, newRequestKey, sendChatTyping } from '#/member/chatClient';
import type { ChatCommand } from '#/member/chatCommands';
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { GroupContact } from '../groupRules';
import { mentionedIds } from '../mentions';
import type { CapturedMedia } from '../thread/capture';
import { shouldSendTyping } from './composerRules';
import { chatDraft, givenBack, type Sender } from './sending';
import { type ComposerState, isBlocked, useComposerState } from './useComposerState';
import { useDraft } from './useDraft';
import { useNotice } from './useNotice';
import { useReadReceipts } from './useReadReceipts';
import { useSending } from './useSending';

export type ComposerProps = Sender & {
  memberId: string;
  conversationId: string;
  isGroup?: boolean;
  /** The thread on screen. */
  messages: ChatMessage[];
  /** The thread has changed at the circuit. */
  onSaved(): void;
  onState(state: ComposerState | null): void;
  /** The message to quote. */
  replyTo?: ChatMessage | null;
  onReplyClear(): void;
  /** The other people of a group. */
  mentionable?: GroupContact[];
  /** A text is on its way, and then has arrived or not: the screen shows it meanwhile. */
  onSending(requestKey: string, text: string, isAgain: boolean): void;
  onSendEnded(requestKey: string, isSent: boolean): void;
  /** Stand beside and above the input as long as nothing is written. */
  leading?: ReactNode;
  tray?: ReactNode;
};

export type ComposerOptions = ComposerProps & {
  context: EnabledContext;
  refreshContext(): Promise<Ended>;
};

/** What a command says, beside whom it is for. */
type Content =
  | Pick<Extract<ChatCommand, { action: 'send' }>, 'action' | 'text' | 'replyToId' | 'mentionMemberIds'>
  | ({ action: 'media' } & CapturedMedia)
  | { action: 'block'; blocked: boolean };

/** What is written in a conversation, and what becomes of it. */
export function useComposer(options: ComposerOptions) {
  const { origin, getToken, memberId, conversationId, context, messages, replyTo, mentionable } = options;
  const { t } = useAppPreferences();
  /** The next message: one that is on its way, or waits to be sent again, has left it. */
  const [text, setText] = useState('');
  const [recording, setRecording] = useState(false);
  /** What the phone told as the conversation opened: its draft, unless that can't be read, and what waited there. */
  const [restored, setRestored] = useState<{ hasDraft: boolean; waiting?: string }>();
  const lastTypingAt = useRef(0);
  const blocked = isBlocked(context);

  const sending = useSending({
    origin,
    getToken,
    context,
    t,
    onBegun(command) {
      if (command.action !== 'send') return;
      const isAgain = pending !== null;
      if (!isAgain) setText((now) => writtenSince(command.text, now));
      options.onSending(command.requestKey, command.text, isAgain);
    },
    onEnded(command, end) {
      if (command.action === 'send') options.onSendEnded(command.requestKey, end === 'sent');
      if (end === 'refused') giveBack(command);
    },
    refresh() {
      options.onSaved();
      return options.refreshContext();
    },
  });
  const { key, pending, busy, done, fresh, message, isConfirming } = sending;
  const ready = sending.ready && restored !== undefined && !isConfirming;
  useDraft(key, restored?.hasDraft ? text : undefined);
  const { notice, passes, say, confirm, forget } = useNotice(message);

  const restore = useEffectEvent(async (isWanted: () => boolean) => {
    const found = await chatDraft(key)
      .read()
      .catch(() => undefined);
    // The phone may fall silent and tell again, over what has been written since.
    if (!isWanted() || restored) return;
    // An app that ended just as a message went out has left its draft.
    const isSent = pending?.action === 'send' && pending.text === found?.trim();
    if (found && !isSent) setText(found);
    setRestored({ hasDraft: found !== undefined, waiting: busy ? undefined : pending?.requestKey });
  });
  useEffect(() => {
    if (!sending.ready) return;
    let isWanted = true;
    void restore(() => isWanted);
    return () => {
      isWanted = false;
    };
  }, [sending.ready]);

  const confirmSent = useEffectEvent((command: ChatCommand) => {
    if (command.action === 'block') {
      return confirm(t(command.blocked ? 'Contatto bloccato.' : 'Contatto riattivato.'));
    }
    // Another one may have been chosen for the next message.
    if (command.action === 'send' && replyTo?.id === command.replyToId) options.onReplyClear();
    const reason = playChatSend();
    const noSound = 'Messaggio inviato. Suono non disponibile ({reason}).';
    confirm(reason === null ? t('Messaggio inviato.') : filled(t(noSound), { reason }));
  });
  useEffect(() => {
    if (done) confirmSent(done.pending);
  }, [done]);

  async function give(content: Content) {
    if (busy || !ready || (recording && content.action !== 'media')) return;
    if (pending === null && blocked && content.action !== 'block') return confirm(t('Contatto bloccato.'));
    forget();
    const names = { conversationId, expectedMemberId: memberId, requestKey: newRequestKey() };
    const { action, ...said } = content;
    await sending.send({ action, ...names, ...said } as ChatCommand);
  }

  function send() {
    const wanted = text.trim();
    const mentioned = context.group && mentionable ? mentionedIds(wanted, mentionable) : [];
    return give({
      action: 'send',
      text: wanted,
      ...(replyTo && context.foundations && { replyToId: replyTo.id }),
      ...(mentioned.length > 0 && { mentionMemberIds: mentioned }),
    });
  }

  function type(next: string) {
    setText(next);
    const now = Date.now();
    if (blocked || pending || !shouldSendTyping(now, lastTypingAt.current, next)) return;
    lastTypingAt.current = now;
    sendChatTyping(origin, getToken, context, new AbortController().signal).catch(() => {});
  }

  function giveBack(command: ChatCommand) {
    if (command.action === 'send') setText((now) => givenBack(command.text, now));
  }

  async function discard() {
    if (!pending || !(await sending.dismiss())) return;
    giveBack(pending);
    confirm(t('Richiesta scartata. Puoi modificare e reinviare.'), '');
  }

  useComposerState({
    context,
    busy: busy || pending !== null || recording,
    toggleBlock: () => void give({ action: 'block', blocked: !context.blockedByMe }),
    refresh: options.refreshContext,
    onState: options.onState,
  });
  useReadReceipts({
    origin,
    getToken,
    memberId,
    conversationId,
    messages,
    enabled: pending === null && !busy,
    onRead: options.onSaved,
  });

  const isIdle = ready && !busy && pending === null && !blocked && !recording;
  const isShown = !busy && pending?.action === 'send' && pending.requestKey === restored?.waiting;
  return {
    text: isShown ? pending.text : text,
    type,
    write: setText,
    send,
    sendMedia: (media: CapturedMedia) => give({ action: 'media', ...media }),
    recording,
    setRecording,
    ready,
    busy,
    pending,
    blocked,
    isConfirming,
    isIdle,
    // While a new message is on its way the keyboard stays, and what is typed on is the next one.
    isEditable: isIdle || (busy && fresh && pending?.action !== 'media' && !recording),
    hasFailed: !sending.ready && message !== '',
    discard,
    discardUnreadable: sending.isUnreadable ? sending.discardUnreadable : undefined,
    notice,
    passes,
    say,
  };
}

/** What stays in the input when a text goes out: the next message. */
function writtenSince(sent: string, now: string): string {
  const written = now.trim();
  return written.startsWith(sent) ? written.slice(sent.length).trimStart() : now;
}
