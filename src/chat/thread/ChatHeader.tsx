import type { GetToken } from '#/core/requests/exchange';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { IconButton } from '#/ui/IconButton';
import { Image, Pressable, StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { GroupAvatar } from '../groups/GroupAvatar';
import { participantsLabel } from '../threadRules';

export type ChatHeaderProps = {
  title: string;
  /** Who writes now, as a text; "" for nobody. */
  typing: string;
  /** Whether the other one is there, or when they last were. */
  presence: string;
  isOnline: boolean;
  participants?: number;
  muted: boolean;
  avatarUrl?: string | null;
  /** The other one of a conversation between two. */
  peerMemberId: string | null;
  /** The conversation, when it is a group's. */
  groupId?: string;
  origin: string;
  getToken: GetToken;
  onBack(): void;
  onMenu?(): void;
  /** Opens the group's card. */
  onTitle?(): void;
};

export function ChatHeader(props: ChatHeaderProps) {
  const { title, muted, onBack, onMenu, onTitle } = props;
  const { t } = useAppPreferences();
  const about = (
    <>
      <Written numberOfLines={1} style={styles.title}>
        {title}
      </Written>
      <Status {...props} />
    </>
  );
  return (
    <View style={styles.head}>
      <IconButton icon="ArrowLeft" message="Indietro" onPress={onBack} size={22} />
      <Picture {...props} />
      {onTitle ? (
        <Pressable
          accessibilityLabel={filled(t('Apri la scheda del gruppo {title}'), { title })}
          accessibilityRole="button"
          onPress={onTitle}
          style={styles.about}
        >
          {about}
        </Pressable>
      ) : (
        <View style={styles.about}>{about}</View>
      )}
      {muted ? (
        <View accessibilityMessage="Chat silenziata" accessible style={styles.muted}>
          <ShellIcon color={colours.muted} name="BellOff" size={15} />
        </View>
      ) : null}
      {onMenu ? (
        <IconButton icon="MoreVertical" message="Menu della chat" onPress={onMenu} size={22} />
      ) : null}
    </View>
  );
}

const size = 40;

function Picture({ title, avatarUrl, peerMemberId, groupId, origin, getToken }: ChatHeaderProps) {
  if (peerMemberId) {
    return (
      <MemberAvatar
        color="#4f46e5"
        getToken={getToken}
        id={peerMemberId}
        legacyUrl={avatarUrl}
        name={title}
        origin={origin}
        size={size}
      />
    );
  }
  if (groupId) return <GroupAvatar conversationId={groupId} size={size} />;
  if (avatarUrl) return <Image source={{ uri: avatarUrl }} style={styles.disc} />;
  return (
    <View style={styles.disc}>
      <ShellIcon color="#fff" name="Users" size={20} />
    </View>
  );
}

/** One line, about what matters most now. */
function Status({ typing, presence, isOnline, participants, onTitle }: ChatHeaderProps) {
  const { t } = useAppPreferences();
  if (typing) {
    return (
      <View accessibilityLiveRegion="polite">
        <Written numberOfLines={1} style={[styles.status, styles.here]}>
          {typing}
        </Written>
      </View>
    );
  }
  const people = participantsLabel(participants, t);
  const text = presence || (people && onTitle ? `${people}${t(' · tocca per i dettagli')}` : people);
  if (!text) return null;
  return (
    <Written numberOfLines={1} style={[styles.status, isOnline && [styles.here, styles.online]]}>
      {text}
    </Written>
  );
}

const styles = StyleSheet.create({
  head: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderBottomColor: colours.line,
    borderBottomWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 60,
    paddingHorizontal: space.xs,
  },
  disc: {
    alignItems: 'center',
    backgroundColor: '#4f46e5',
    borderRadius: size / 2,
    height: size,
    justifyContent: 'center',
    width: size,
  },
  about: { flex: 1, justifyContent: 'center', minHeight: 44 },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  status: { color: colours.muted, fontSize: font.small },
  here: { color: colours.good },
  online: { fontWeight: '700' },
  muted: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    height: 28,
    justifyContent: 'center',
    width: 28,
  },
});
