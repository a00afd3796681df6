import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, View } from '#/ui/kit';
import type { NetworkTreeNode } from '#/wallet/networkTree';

type Props = { node: NetworkTreeNode; accent: string };

/** Somebody's photo in a ring of their qualification's colour. */
export function NetworkAvatar({ node: { id, name, avatarUrl }, accent }: Props) {
  return (
    <View style={[styles.ring, { borderColor: accent }]}>
      <MemberAvatar
        color="#222630"
        id={id}
        legacyUrl={avatarUrl}
        name={name || 'U'}
        size={26}
        textStyle={{ color: accent }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { borderRadius: 14, borderWidth: 1, height: 28, width: 28 },
});
