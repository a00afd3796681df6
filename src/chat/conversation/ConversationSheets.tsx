/*
 * Chooses the one sheet that lies over the conversation and turns what is picked in it into an
 * action, a jump, a reply or another sheet. The open sheet is held by the parent: onSheet replaces
 * it, and null closes it. Most choices close the sheet first and then call act or jumpTo, which
 * belong to the parent and so outlive the sheet. Deleting for everyone and blocking ask for a
 * confirmation before anything is done.
 */
import { useNow } from '#/core/screen/useNow';
import type { Translate } from '#/i18n/filled';
import { filled } from '#/i18n/filled';
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Alert, Share } from '#/ui/kit';
import type { ComposerState } from '../composer/useComposerState';
import { GroupInfoSheet } from '../groups/GroupInfoSheet';
import type { ChatMember } from '../recent';
import { ChatForwardSheet } from '../sheets/ChatForwardSheet';
import { ChatMediaSheet } from '../sheets/ChatMediaSheet';
import { ChatMenuSheet } from '../sheets/ChatMenuSheet';
import { ChatSearchSheet } from '../sheets/ChatSearchSheet';
import { ChatMessageMenu } from '../thread/ChatMessageMenu';
import type { Act } from './useChatActions';
import type { Thread } from './useThread';

/** What is open over the conversation: one sheet at a time. */
export type OpenSheet =
  'menu' | 'group' | 'search' | 'media' | { about: ChatMessage } | { forwarding: ChatMessage };

type Props = {
  member: ChatMember;
  conversationId: string;
  title: string;
  sheet: OpenSheet;
  onSheet(sheet: OpenSheet | null): void;
  thread: Thread;
  /**
   * Null until the composer has reported; the menu and the message sheet render nothing without
   * it.
   */
  composer: ComposerState | null;
  /** Something is being done already. */
  busy: boolean;
  /**
   * Takes the action, the words for its success and, if it isn't meant for this conversation, the
   * id of another one.
   */
  act: Act;
  jumpTo(messageId: string): void;
  onReply(message: ChatMessage): void;
  onGroupChanged(): void;
  onLeft(): void;
};

export function ConversationSheets(props: Props) {
  const { member, conversationId, sheet, onSheet, thread, composer, act, jumpTo } = props;
  const { t } = useAppPreferences();
  const now = useNow();
  const { origin, getToken } = member;
  const account = { origin, getToken };
  const close = () => onSheet(null);

  // The sheets that concern a message are objects carrying it, the others plain strings, so this
  // check also narrows the type for the switch below.
  if (typeof sheet === 'object') {
    if ('about' in sheet) return composer ? <MessageSheet {...props} about={sheet.about} /> : null;
    const messageId = sheet.forwarding.id;
    return (
      <ChatForwardSheet
        {...account}
        exclude={conversationId}
        onClose={close}
        onPick={({ id, title }) => {
          close();
          // The picked id is the target, so the forward is sent to that conversation and not to
          // this one. The sentence is translated before the title goes in, because the translation
          // is looked up by the text with its placeholder.
          void act({ action: 'forward', messageId }, filled(t('Inoltrato a {title}.'), { title }), id);
        }}
      />
    );
  }
  switch (sheet) {
    case 'menu':
      return composer ? <Menu {...props} composer={composer} now={now} /> : null;
    case 'group':
      return (
        <GroupInfoSheet
          {...account}
          conversationId={conversationId}
          onChanged={props.onGroupChanged}
          onClose={close}
          onLeft={props.onLeft}
        />
      );
    case 'search':
      return (
        <ChatSearchSheet
          {...account}
          conversationId={conversationId}
          now={now}
          onClose={close}
          onPick={({ id }) => {
            // The sheet goes first: the jump may have to load several pages, and the messages
            // should be in view when it arrives.
            close();
            jumpTo(id);
          }}
        />
      );
    case 'media':
      // Shows media from the pages loaded so far. A null nextCursor means there are no older ones,
      // and onMore loads into the same thread the messages use.
      return thread.thread ? (
        <ChatMediaSheet
          {...account}
          busy={thread.busy}
          hasMore={thread.thread.nextCursor !== null}
          items={thread.thread.items}
          onClose={close}
          onMore={thread.more}
        />
      ) : null;
  }
}

/**
 * Forwarding doesn't close anything: it puts the forward sheet in this one's place, with the same
 * message.
 */
function MessageSheet({ about, composer, act, onSheet, onReply }: Props & { about: ChatMessage }) {
  const { t } = useAppPreferences();
  const { id: messageId, content } = about;
  const close = () => onSheet(null);
  // The scope decides both what is deleted and which words confirm it.
  const remove = (scope: 'me' | 'all') =>
    void act(
      { action: 'delete', messageId, scope },
      scope === 'me' ? 'Messaggio eliminato per te.' : 'Messaggio eliminato per tutti.',
    );
  return (
    <ChatMessageMenu
      blocked={composer?.blocked ?? false}
      message={about}
      onClose={close}
      onDelete={(scope) => {
        close();
        // Deleting for oneself touches nobody else and runs at once; for everyone it waits for the
        // confirmation.
        if (scope === 'me') remove(scope);
        else askToDelete(t, () => remove(scope));
      }}
      onForward={() => onSheet({ forwarding: about })}
      onReact={(reaction) => {
        close();
        void act({ action: 'react', messageId, reaction }, reactionWord(reaction));
      }}
      onReply={() => {
        close();
        onReply(about);
      }}
      onShare={() => {
        close();
        // Sharing happens outside the chat, so a failure is swallowed and no word is said about
        // it.
        void Share.share({ message: content }).catch(() => {});
      }}
    />
  );
}

/**
 * A null reaction is the removal of the one that was there.
 */
export const reactionWord = (reaction: string | null) =>
  reaction === null ? 'Reazione tolta.' : 'Reazione inviata.';

/**
 * Only the destructive button carries a handler, so cancelling leaves the message as it is.
 */
function askToDelete(t: Translate, remove: () => void) {
  Alert.alert(t('Eliminare per tutti?'), t('Nessuno potrà più leggere questo messaggio.'), [
    { text: t('Annulla'), style: 'cancel' },
    { text: t('Elimina'), style: 'destructive', onPress: remove },
  ]);
}

type MenuProps = Props & { composer: ComposerState; now: number };

function Menu({ title, composer, busy, now, act, onSheet }: MenuProps) {
  const { t } = useAppPreferences();
  const close = () => onSheet(null);
  // The sheet counts as busy while either the composer or an action of the conversation is at
  // work.
  return (
    <ChatMenuSheet
      now={now}
      onBlock={() => {
        close();
        // Lifting one's own block needs no question; setting one does, since neither side can
        // write afterwards.
        if (composer.blockedByMe) composer.toggleBlock();
        else askToBlock(t, composer.toggleBlock);
      }}
      onClose={close}
      onGroup={composer.group ? () => onSheet('group') : undefined}
      onMedia={() => onSheet('media')}
      onMute={(until) => {
        close();
        // The value 'off' switches notifications on again; any other value silences the chat.
        void act({ action: 'mute', until }, until === 'off' ? 'Notifiche riattivate.' : 'Chat silenziata.');
      }}
      onPrivacy={(hidden) => {
        close();
        void act(
          { action: 'privacy', hidden },
          hidden ? 'Ultimo accesso nascosto.' : 'Ultimo accesso visibile.',
        );
      }}
      onSearch={() => onSheet('search')}
      state={{ ...composer, busy: composer.busy || busy }}
      title={title}
    />
  );
}

function askToBlock(t: Translate, block: () => void) {
  Alert.alert(
    t('Bloccare questo contatto?'),
    t('Non potrete più scrivervi finché non lo riattivi dal menu della chat.'),
    [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Blocca'), style: 'destructive', onPress: block },
    ],
  );
}
