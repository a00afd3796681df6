/*
 * Chooses the picture for a conversation: the other member's avatar, the group's, or else the
 * image at `imageUrl` with an icon in its place when there is none or it fails to load.
 */
import { useState } from 'react';
import { filled } from '#/i18n/filled';
import type { ChatConversation } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Image, StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';
import { GroupAvatar } from '../groups/GroupAvatar';

const size = 52;

/** Whom a conversation is with. */
export function ChatAvatar({ chat }: { chat: ChatConversation }) {
  const { id, kind, title, imageUrl, otherMemberId } = chat;
  // A direct chat without `otherMemberId` goes on to `Picture`, which is why the icon there still
  // depends on `kind`.
  if (kind === 'direct' && otherMemberId) {
    return <MemberAvatar id={otherMemberId} legacyUrl={imageUrl} name={title} size={size} />;
  }
  if (kind === 'group') return <GroupAvatar conversationId={id} size={size} />;
  return <Picture {...chat} />;
}

function Picture({ kind, title, imageUrl }: ChatConversation) {
  const { t } = useAppPreferences();
  // Holds the address that failed, not a mere flag: once `imageUrl` is another one the two differ,
  // and the new image is tried without any reset.
  const [failed, setFailed] = useState<string | null>(null);
  if (!imageUrl || failed === imageUrl) {
    return (
      <View style={styles.disc}>
        <ShellIcon color={colours.muted} name={kind === 'direct' ? 'Chat' : 'Rete'} size={24} />
      </View>
    );
  }
  return (
    <Image
      accessibilityLabel={filled(t('Avatar chat {title}'), { title })}
      accessible
      onError={() => setFailed(imageUrl)}
      source={{ uri: imageUrl }}
      style={styles.disc}
    />
  );
}

const styles = StyleSheet.create({
  disc: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: size / 2,
    height: size,
    justifyContent: 'center',
    width: size,
  },
});
