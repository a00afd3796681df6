import { Film } from '#/platform/film';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Image, StyleSheet, Text } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import type { HomeStory } from '../homeContent';
import type { KeptPhoto } from './useStoryPlayer';

type Props = {
  /** The store's. */
  name: string;
  story: HomeStory;
  photo: KeptPhoto;
  onScreen: boolean;
  onEnd(): void;
};

/** The photo or film of a story, whole. */
export function StoryMedia({ name, story, photo, onScreen, onEnd }: Props) {
  const { t } = useAppPreferences();
  if (photo.failure) return <Text message="Foto della storia non disponibile." style={styles.failure} />;
  if (!photo.isReady) return <Spinner accessibilityMessage="Caricamento storia" />;
  const address = photo.address ?? story.contentUrl;
  if (!address) return null;
  if (story.contentType === 'video' && !photo.isKept) {
    return <Film address={address} onEnd={onEnd} playing={onScreen} style={styles.whole} />;
  }
  return (
    <Image
      accessibilityLabel={`${t('Storia')} ${name}`}
      accessible
      fadeDuration={0}
      resizeMode="contain"
      source={{ uri: address }}
      style={styles.whole}
    />
  );
}

const styles = StyleSheet.create({
  whole: { height: '100%', width: '100%' },
  failure: { color: '#fff', fontSize: 15, padding: 24, textAlign: 'center' },
});
