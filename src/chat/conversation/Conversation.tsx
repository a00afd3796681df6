/*
 * Shows one open chat: its messages, the composer or what stands in for it, and the sheets over
 * them. A held copy is looked for first, the recent one at once or the archived one after a read,
 * and Opened mounts only when that search has ended, even if it found nothing. Opened hands the
 * copy to useThread, whose result feeds the messages, the jump and the sheets. The composer
 * reports its own state back, and the menu, the group title and the reactions wait for it. Actions
 * on messages and from the sheets go through one act, whose outcome updates the thread.
 */
import { useEffect, useState } from 'react';
import { setOpenChat } from '#/core/pushes/foregroundPushes';
import { useIsOpen } from '#/core/screen/useIsOpen';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import { type ChatLive, liveOf } from '#/member/chatClient';
import type { ChatConversation, ChatMessage } from '#/member/sectionRecords';
import { ChatMeetupCard } from '#/social/chat/ChatMeetupCard';
import type { ChatOffer } from '#/social/chat/useChatOffer';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { dropChatArchive } from '../archive';
import { typingLabel } from '../arrivals';
import { muteLabel, presenceLabel } from '../chatDates';
import { NetworkChatComposer } from '../composer/NetworkChatComposer';
import type { ComposerState } from '../composer/useComposerState';
import { readGroup } from '../groups/groupClient';
import { archivedThread, type ChatMember, forgetConversation, recentThread } from '../recent';
import { NetworkChatMessages } from '../thread/NetworkChatMessages';
import { NetworkChatScreen } from '../thread/NetworkChatScreen';
import { ConversationSheets, type OpenSheet, reactionWord } from './ConversationSheets';
import { ThreadFoot } from './ThreadFoot';
import { useChatActions } from './useChatActions';
import { useJump } from './useJump';
import { usePassingWord } from './usePassingWord';
import { type Copy, useThread } from './useThread';

type Props = {
  /**
   * Its memberId may be missing: a ready thread then gets ThreadFoot instead of the composer, and
   * leaving the group drops no archive.
   */
  member: ChatMember;
  conversationId: string;
  /** The conversation in the list, once that is read. */
  row?: ChatConversation;
  /** The other one, where two talk. */
  peerId: string | null;
  /** The ways to offer them a meet-up. */
  offer: ChatOffer;
  /**
   * Presence found here goes before the one the thread brought, and typing is read from here
   * alone.
   */
  live: ChatLive;
  onClose(): void;
  /** The member is in the group no more. */
  onLeft(): void;
};

/** An open conversation. It shows at once what the phone holds of it. */
export function Conversation(props: Props) {
  const { member, conversationId } = props;
  // Undefined means the archive has still to be asked. A copy whose thread is undefined means it
  // was asked and held nothing, or could not be read.
  const [copy, setCopy] = useState<Copy | undefined>(() => {
    const thread = recentThread(member, conversationId);
    return thread && { thread, isRecent: true };
  });
  useEffect(() => {
    let isWanted = true;
    // Setting the copy runs this effect again, and this check keeps the archive from being read a
    // second time.
    if (!copy) {
      archivedThread(member, conversationId)
        .catch(() => undefined)
        .then((thread) => isWanted && setCopy({ thread, isRecent: false }));
    }
    // An archive that answers after the conversation has closed or changed must not set the copy
    // any more.
    return () => {
      isWanted = false;
    };
  }, [copy, member, conversationId]);

  useEffect(() => {
    // React runs the cleanup of the old id before this line runs for a new one, so the reset can't
    // wipe out the conversation just opened.
    setOpenChat(conversationId);
    return () => setOpenChat('');
  }, [conversationId]);
  // Opened waits for the copy, so useThread has it from its first render on.
  return copy ? <Opened {...props} copy={copy} /> : null;
}

function Opened({ member, conversationId, row, peerId, offer, live, ...props }: Props & { copy: Copy }) {
  const { onClose, onLeft, copy } = props;
  const { t } = useAppPreferences();
  const now = useNow();
  const { origin, getToken, memberId } = member;
  const account = { origin, getToken };
  const { word, say } = usePassingWord();
  const thread = useThread(member, conversationId, copy, say);
  const { focus, jumpTo } = useJump(thread, say);
  // Null until the composer has reported, and the composer is mounted only for a ready thread and
  // a known member.
  const [composer, setComposer] = useState<ComposerState | null>(null);
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const [replyTo, setReplyTo] = useState<ChatMessage | null>(null);
  const isOpen = useIsOpen();

  const shown = thread.thread;
  // A thread can be there without being ready. Its title, avatar and participants are shown all
  // the same, but messages, composer and meet-up card need this one.
  const ready = shown?.state === 'ready' ? shown : undefined;
  // An empty title counts as none here, hence || and not ??.
  const title = shown?.title || row?.title || t('Conversazione');
  // The composer's answer wins even when it is false. Before it has reported, a row of kind
  // 'group' gives true, and no row gives false.
  const isGroup = composer?.group ?? row?.kind === 'group';
  const { mentionable, readPeople } = useGroupPeople(
    member,
    conversationId,
    composer?.group === true,
    shown?.participants,
  );

  const { busy, act } = useChatActions({
    member,
    conversationId,
    title,
    say,
    onDone(action) {
      thread.apply(action);
      // Muting and privacy also change what the composer reports, such as mutedUntil, so it is
      // read again. Other actions need only the thread.
      if (action.action === 'mute' || action.action === 'privacy') void composer?.refresh();
    },
    // The action may have taken effect, so nothing is applied by guess: both the thread and the
    // composer are read again.
    onUnknown() {
      void thread.refresh();
      void composer?.refresh();
    },
  });

  // After a failed read the peer in the held thread may be out of date, so only live presence
  // counts then.
  const presence = liveOf(live.online, conversationId) ?? (thread.failure ? null : shown?.peer);
  return (
    <NetworkChatScreen
      {...account}
      avatarUrl={shown?.avatarUrl ?? row?.imageUrl}
      footer={
        ready && memberId ? (
          <NetworkChatComposer
            {...account}
            conversationId={conversationId}
            isGroup={isGroup}
            leading={offer.button}
            memberId={memberId}
            mentionable={mentionable}
            messages={ready.items}
            onReplyClear={() => setReplyTo(null)}
            onSaved={thread.refresh}
            onSendEnded={thread.sent}
            onSending={thread.sending}
            onState={setComposer}
            replyTo={replyTo}
            tray={offer.tray}
          />
        ) : (
          <ThreadFoot
            busy={thread.busy}
            hasFailed={thread.failure !== undefined}
            onRetry={thread.read}
            state={shown?.state}
          />
        )
      }
      groupId={isGroup ? conversationId : undefined}
      isOnline={presence?.online === true}
      muted={muteLabel(composer?.mutedUntil, now) !== ''}
      onBack={onClose}
      onMenu={ready && composer ? () => setSheet('menu') : undefined}
      onTitle={ready && composer?.group ? () => setSheet('group') : undefined}
      participants={shown?.participants}
      peerMemberId={peerId}
      presence={presenceLabel(presence, now, t)}
      title={title}
      typing={typingLabel(liveOf(live.typing, conversationId) ?? [], t)}
    >
      {ready && peerId ? (
        <ChatMeetupCard
          {...account}
          key={peerId}
          myMemberId={memberId ?? null}
          onChanged={offer.hush}
          otherMemberId={peerId}
          title={ready.title ?? ''}
        />
      ) : null}
      {ready ? (
        <NetworkChatMessages
          {...account}
          busy={thread.busy}
          focusId={focus}
          hasMore={ready.nextCursor !== null}
          headerAvatar={ready.avatarUrl}
          items={thread.messages}
          onFocus={jumpTo}
          onMenu={composer?.foundations ? (about) => setSheet({ about }) : undefined}
          onMore={thread.more}
          onReact={
            composer?.foundations && !composer.blocked
              ? ({ id: messageId }, reaction) =>
                  void act({ action: 'react', messageId, reaction }, reactionWord(reaction))
              : undefined
          }
          peerMemberId={peerId}
          unreadFrom={thread.unreadFrom}
        />
      ) : null}
      {word ? <Word message={word} /> : null}
      {sheet ? (
        <ConversationSheets
          act={act}
          busy={busy}
          composer={composer}
          conversationId={conversationId}
          jumpTo={jumpTo}
          member={member}
          onGroupChanged={() => {
            // When one member goes and another comes, the number of participants stays the same,
            // so the names are asked for directly and not left to a changed count.
            readPeople();
            void thread.refresh();
          }}
          onLeft={() => {
            // Both held copies go before onLeft is told, or opening this conversation again could
            // show the thread of a group the member has left.
            forgetConversation(member, conversationId);
            if (memberId) void dropChatArchive(memberId, conversationId);
            onLeft();
            // Whoever has closed it meanwhile may be in another one.
            if (isOpen.current) onClose();
          }}
          onReply={setReplyTo}
          onSheet={setSheet}
          sheet={sheet}
          thread={thread}
          title={title}
        />
      ) : null}
    </NetworkChatScreen>
  );
}

/** The others of a group, who can be mentioned. */
function useGroupPeople(
  { origin, getToken }: ChatMember,
  conversationId: string,
  isGroup: boolean,
  count?: number,
) {
  // Only a group is read, and only once the composer has said that it is one. The number of
  // participants is passed along so that the names follow when it changes.
  const { value, refresh } = useReading({
    about: [origin, getToken, conversationId],
    again: [count],
    enabled: isGroup,
    read: (signal) => readGroup(origin, getToken, conversationId, signal),
  });
  // Stays undefined until the group has been read. Of three participants, one of them the member,
  // two can be mentioned.
  const others = value?.participants.filter(({ me }) => !me);
  return { mentionable: others?.map(({ memberId, name }) => ({ memberId, name })), readPeople: refresh };
}

/** Lies over the messages, so that none of them moves for it. */
function Word({ message }: { message: string }) {
  // Touches pass through to the messages underneath, and the alert role lets screen readers
  // announce the word.
  return (
    <View pointerEvents="none" style={styles.word}>
      <Text accessibilityRole="alert" message={message} style={styles.text} />
    </View>
  );
}

const styles = StyleSheet.create({
  word: {
    alignSelf: 'center',
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: 18,
    borderWidth: 1,
    maxWidth: '88%',
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    position: 'absolute',
    top: space.s,
  },
  text: { color: colours.text, fontSize: font.body, textAlign: 'center' },
});
