import { memo, type RefObject } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { ChatMessage } from '#/network/sectionRecords';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import type { ThreadMessage } from '../threadRules';
import { Written } from '../Written';
import { Bubble } from './Bubble';
import { MessageMeta } from './MessageMeta';
import { Reactions } from './Reactions';

/** What the conversation does with a message, whichever functions it has by then. */
export type MessageActs = {
  onMenu?(message: ChatMessage): void;
  onReact?(message: ChatMessage, reaction: string | null): void;
  onFocus(messageId: string): void;
  photos(): ChatMessage[];
};

export type MessageRowProps = {
  m: ThreadMessage;
  /** Opens a run of one sender's messages. */
  first: boolean;
  highlighted: boolean;
  headerAvatar?: string | null;
  peerMemberId: string | null;
  origin: string;
  getToken: GetToken;
  canMenu: boolean;
  canReact: boolean;
  act: RefObject<MessageActs>;
};

/** One message. It is drawn again only when something that it shows is another. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  const { m, first, canMenu, canReact, act } = props;
  const hasMenu = canMenu && !m.deleted && !m.pending;
  return (
    <View style={[styles.row, m.mine && styles.mine, first && styles.first]}>
      {m.mine ? null : <View style={styles.sender}>{first ? <Sender {...props} /> : null}</View>}
      <View style={[styles.message, m.mine && styles.mineMessage]}>
        {first && !m.mine ? (
          <Written numberOfLines={1} style={styles.name}>
            {m.senderName}
          </Written>
        ) : null}
        <Bubble {...props} onLongPress={hasMenu ? () => act.current.onMenu?.(m) : undefined} />
        <Reactions
          message={m}
          onReact={canReact ? (reaction) => act.current.onReact?.(m, reaction) : undefined}
        />
        <MessageMeta message={m} />
      </View>
    </View>
  );
});

const avatarSize = 30;

function Sender({ m, headerAvatar, peerMemberId, origin, getToken }: MessageRowProps) {
  return (
    <MemberAvatar
      color="#4f46e5"
      getToken={getToken}
      id={m.senderMemberId ?? peerMemberId}
      legacyUrl={m.senderAvatar ?? headerAvatar}
      name={m.senderName}
      origin={origin}
      size={avatarSize}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m, paddingTop: 3 },
  mine: { justifyContent: 'flex-end' },
  first: { paddingTop: space.s },
  sender: { width: avatarSize },
  message: { alignItems: 'flex-start', flexShrink: 1, maxWidth: '82%' },
  mineMessage: { alignItems: 'flex-end' },
  name: { color: colours.violet, fontSize: font.small, fontWeight: '700', marginBottom: 2 },
});
