import { useAppPreferences } from '#/ui/AppPreferences';
import { Image, StyleSheet } from '#/ui/kit';
import { radius } from '#/ui/theme';

/** A story's picture, whole. */
export function StoryImage({ uri, height = 180 }: { uri: string; height?: number }) {
  const { t } = useAppPreferences();
  return (
    <Image
      accessibilityLabel={t('Anteprima storia')}
      accessible
      resizeMode="contain"
      source={{ uri }}
      style={[styles.image, { height }]}
    />
  );
}

const styles = StyleSheet.create({
  image: { backgroundColor: '#000000', borderRadius: radius.medium, width: '100%' },
});
