import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useSyncExternalStore } from 'react';
import { Image, StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { groupPhotoUri } from './groupClient';
import { groupPhotoStore } from './groupPhotos';

type Props = { conversationId: string; size: number };

/** A group as its photo, or as a disc. */
export function GroupAvatar({ conversationId, size }: Props) {
  const photo = useSyncExternalStore(groupPhotoStore.subscribe, () => groupPhotoStore.peek(conversationId));
  // At each drawing, for a photo that has grown old or could not be read the last time.
  useEffect(() => {
    if (!groupPhotoStore.fresh(conversationId)) void groupPhotoStore.request(conversationId);
  });

  const disc = { borderRadius: size / 2, height: size, width: size };
  const uri = groupPhotoUri(photo);
  if (uri) {
    return (
      <View accessibilityMessage="Foto del gruppo" accessibilityRole="image" accessible>
        <Image fadeDuration={0} source={{ uri }} style={disc} />
      </View>
    );
  }
  return (
    <View
      accessibilityMessage="Gruppo senza foto"
      accessibilityRole="image"
      accessible
      style={[disc, styles.plain]}
    >
      <LinearGradient colors={['#a855f7', '#4f46e5']} style={styles.sign}>
        <ShellIcon color="#fff" name="Users" size={Math.round(size / 2)} />
      </LinearGradient>
    </View>
  );
}

const styles = StyleSheet.create({
  // The colour under the gradient tells the light theme that the sign on it stays white.
  plain: { backgroundColor: '#7c3aed', overflow: 'hidden' },
  sign: { alignItems: 'center', flex: 1, justifyContent: 'center' },
});
