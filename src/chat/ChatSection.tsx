/*
 * Shows the conversation list and, once one is chosen, the open conversation rendered after it.
 * `opened` drives both: it tells the list hook whether the list is in front, selects the row, and
 * from that row come the peer and the offer handed to the conversation. Opening happens from the
 * list, the live card or a new group; closing either goes back to the caller or clears `opened`
 * and refreshes the list.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { sectionAbsence } from '#/member/sectionAbsence';
import { useChatOffer } from '#/social/chat/useChatOffer';
import { ChatLiveCard } from '#/social/live/ChatLiveCard';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { Conversation } from './conversation/Conversation';
import { NewGroupSheet } from './groups/NewGroupSheet';
import { NetworkChatListPanel } from './list/NetworkChatListPanel';
import { useChatList } from './list/useChatList';
import { type ChatMember, forgetList } from './recent';
import { useChatLive } from './useChatLive';

type Props = ChatMember & { openConversation?: string; onBack?(): void };

/** The member's conversations, and the one that is open. */
export function ChatSection({ origin, getToken, memberId, openConversation, onBack }: Props) {
  const member = { origin, getToken, memberId };
  // `openConversation` counts only at the first render; a later change of the prop does not switch
  // the conversation.
  const [opened, setOpened] = useState(openConversation ?? null);
  const [isGrouping, setIsGrouping] = useState(false);
  const live = useChatLive(origin, getToken);
  const list = useChatList(member, opened === null);
  const { value, failure, loading, read, refresh, change } = list;
  const row = value?.items.find(({ id }) => id === opened);
  // Set only for a direct conversation with somebody else. It is null for groups, for a
  // conversation with oneself, and as long as the row is not in the list.
  const peerId = row?.kind === 'direct' && row.otherMemberId !== memberId ? row.otherMemberId : null;
  const offer = useChatOffer(origin, getToken, peerId);
  function close() {
    // With `onBack` the caller decides what comes next, so `opened` stays as it is and no refresh
    // is started here.
    if (onBack) return onBack();
    setOpened(null);
    // What was read there is unread no more.
    void refresh();
  }

  // A conversation that has just begun: who it is with stands in the next list.
  const isUnlisted = opened !== null && value?.state === 'ready' && !row;
  // An effect event calls the current `refresh` without making it a dependency, so a new function
  // identity does not set off another reading.
  const look = useEffectEvent(() => void refresh());
  // Runs when `isUnlisted` turns true, not after each list. If the refreshed list still lacks the
  // conversation, the flag stays true and no loop of requests arises.
  useEffect(() => {
    if (isUnlisted) look();
  }, [isUnlisted]);

  return (
    <View style={styles.section}>
      {value?.state === 'ready' ? null : <SectionHead busy={loading} onRead={read} title="Messaggi" />}
      {loading && !value ? <Spinner accessibilityMessage="Caricamento sezione rete" /> : null}
      {failure ? <Notice message="Dati non disponibili. Riprova." /> : null}
      {value && value.state !== 'ready' ? <Text message={sectionAbsence[value.state]} style={prose} /> : null}
      {value?.state === 'ready' ? (
        <NetworkChatListPanel
          data={value}
          onNewGroup={live.groups ? () => setIsGrouping(true) : undefined}
          onOpen={setOpened}
          onRead={loading ? undefined : read}
          top={
            memberId ? <ChatLiveCard {...member} isCovered={opened !== null} onOpenChat={setOpened} /> : null
          }
          typing={live.typing}
        />
      ) : null}
      {isGrouping ? (
        <NewGroupSheet
          getToken={getToken}
          listed={value?.items ?? []}
          onClose={() => setIsGrouping(false)}
          onOpen={(id) => {
            setIsGrouping(false);
            // The remembered list was made before this group existed, so it is dropped before the
            // group opens.
            forgetList(member);
            // Whoever is in another conversation by now stays there.
            setOpened((now) => now ?? id);
          }}
          origin={origin}
        />
      ) : null}
      {opened === null ? null : (
        <Conversation
          conversationId={opened}
          key={opened}
          live={live}
          member={member}
          offer={offer}
          onClose={close}
          onLeft={() =>
            change((section) => ({ ...section, items: section.items.filter(({ id }) => id !== opened) }))
          }
          peerId={peerId}
          row={row}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: space.m } });
