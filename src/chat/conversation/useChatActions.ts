import { mayBeDone } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import { type ChatAction, sendChatAction } from '#/member/chatClient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Alert } from '#/ui/kit';
import type { ChatMember } from '../recent';

type Options = {
  member: ChatMember;
  conversationId: string;
  title: string;
  say(text: string): void;
  onDone(action: ChatAction): void;
  /** It may have been done: the conversation tells, once it is read again. */
  onUnknown(): void;
};

const failed = 'Azione non riuscita. Riprova.';
const unknown = 'Esito non ricevuto. Controlla la conversazione prima di ripetere.';

/** What is done at once about a message or the conversation, one thing at a time. */
export function useChatActions({ member, conversationId, title, say, onDone, onUnknown }: Options) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();

  const act = (action: ChatAction, done: string, target = conversationId) =>
    run(async (leaving) => {
      const { origin, getToken, memberId } = member;
      if (!memberId) return;
      try {
        // It goes on when the conversation is closed.
        await sendChatAction(origin, getToken, memberId, target, action, new AbortController().signal);
      } catch (failure) {
        const text = mayBeDone(failure) ? unknown : failed;
        if (!leaving.aborted) {
          say(text);
          if (mayBeDone(failure)) onUnknown();
        } else if (!getToken.hasLeft?.()) Alert.alert(title, t(text));
        return;
      }
      onDone(action);
      say(done);
    });

  return { busy, act };
}

export type Act = ReturnType<typeof useChatActions>['act'];
