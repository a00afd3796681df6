import { memo, type RefObject } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { ChatMessage } from '#/member/sectionRecords';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { ThreadMessage } from '../threadRules';
import { Bubble } from './Bubble';
import { MessageMeta } from './MessageMeta';
import { Reactions } from './Reactions';
import { type Watch, watched } from './watch';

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
  watch: RefObject<Watch>;
};

/** One message. It is drawn again only when something that it shows is another. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  const { m, first, canMenu, canReact, act, watch } = props;
  const hasMenu = canMenu && !m.deleted && !m.pending;
  const isOthersFirst = first && !m.mine;
  return (
    <View {...watched(watch, m.id)} style={[m.mine ? styles.mine : styles.others, first && styles.first]}>
      {isOthersFirst ? <Sender {...props} /> : null}
      <Bubble {...props} onLongPress={hasMenu ? () => act.current.onMenu?.(m) : undefined} />
      <Reactions
        message={m}
        onReact={canReact ? (reaction) => act.current.onReact?.(m, reaction) : undefined}
      />
      <MessageMeta message={m} />
    </View>
  );
});

const avatarSize = 30;

function Sender({ m, headerAvatar, peerMemberId, origin, getToken }: MessageRowProps) {
  return (
    <>
      <View style={styles.avatar}>
        <MemberAvatar
          color="#4f46e5"
          getToken={getToken}
          id={m.senderMemberId ?? peerMemberId}
          legacyUrl={m.senderAvatar ?? headerAvatar}
          name={m.senderName}
          origin={origin}
          size={avatarSize}
        />
      </View>
      <Written numberOfLines={1} style={styles.name}>
        {m.senderName}
      </Written>
    </>
  );
}

const beside = 56;

const styles = StyleSheet.create({
  mine: { alignItems: 'flex-end', paddingLeft: beside, paddingRight: space.m, paddingTop: 3 },
  others: {
    alignItems: 'flex-start',
    // The avatar stands in it.
    paddingLeft: space.m + avatarSize + space.s,
    paddingRight: beside,
    paddingTop: 3,
  },
  first: { paddingTop: space.s },
  avatar: { left: space.m, position: 'absolute', top: space.s },
  name: { color: colours.violet, fontSize: font.small, fontWeight: '700', marginBottom: 2 },
});
