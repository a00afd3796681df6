import { useEffect, useEffectEvent, useState } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { codeOf } from '#/core/requests/errorText';
import { useIsOpen } from '#/core/screen/useIsOpen';
import type { Ended } from '#/core/screen/useReading';
import type { Translate } from '#/i18n/filled';
import type { EnabledContext } from '#/member/chatClient';
import type { ChatCommand, ChatReceipt } from '#/member/chatCommands';
import { chatRules, type Sender } from './sending';
import { tellUnsent } from './tellUnsent';

type Options = Sender & {
  context: EnabledContext;
  t: Translate;
  /** The phone keeps the command now, and it is on its way. */
  onBegun(command: ChatCommand): void;
  onEnded(command: ChatCommand, end: 'sent' | 'refused' | 'open'): void;
  /** Reads again what the commands change. */
  refresh(): Promise<Ended>;
};

/** The commands of one conversation. They go on when it is closed: only the screen hears no more of them. */
export function useSending({ context, t, onBegun, onEnded, refresh, ...sender }: Options) {
  const rules = chatRules(sender, context, t);
  const isOpen = useIsOpen();

  const sending = useKeptCommand<ChatCommand, ChatCommand, ChatReceipt>({
    ...rules,
    async send(command) {
      const end = (how: 'sent' | 'refused' | 'open') => isOpen.current && onEnded(command, how);
      if (isOpen.current) onBegun(command);
      try {
        const receipt = await rules.send(command);
        end('sent');
        return receipt;
      } catch (failure) {
        end(rules.isFinal(failure) ? 'refused' : 'open');
        throw failure;
      }
    },
    refresh,
    tell(state, command) {
      if (!sender.getToken.hasLeft?.()) tellUnsent(state, command, t);
    },
  });

  const { ready, outcome, pending, confirmed, busy, done } = sending;

  /** It went out before the conversation was left and opened again, and is heard of like any other. */
  const [inherited, setInherited] = useState(busy ? pending : null);
  const end = done ? 'sent' : busy ? null : pending ? 'open' : 'refused';
  const begun = useEffectEvent(() => {
    if (inherited) onBegun(inherited);
  });
  useEffect(() => begun(), []);
  const ended = useEffectEvent((how: 'sent' | 'refused' | 'open') => {
    if (inherited) onEnded(inherited, how);
    setInherited(null);
  });
  useEffect(() => {
    if (end) ended(end);
  }, [end]);

  const { key } = rules.store;
  return {
    ...sending,
    key,
    /** Confirmed, but what the member may do now is not known yet, or could not be read. */
    isConfirming: pending === null && ((confirmed && busy) || outcome === 'unread'),
    /** What the phone keeps can't be read, and stands in the way of every message. */
    isUnreadable: !ready && codeOf(outcome) === 'PENDING_UNREADABLE',
    async discardUnreadable() {
      await rules.store.discard();
      await sending.restore();
    },
  };
}
