import { jpegUri } from '#/core/pictures/jpeg';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Image, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius } from '#/ui/theme';
import { chatPhoto } from './driverChat';
import type { DriverTalk } from './useDriverChat';

/** The photo of a message, asked for once. */
export function PhotoBubble({ scope, merchantId, side, driverUserId, id }: DriverTalk & { id: string }) {
  const { t } = useAppPreferences();
  const { value, failure } = useReading({
    about: [id],
    read: () => chatPhoto(scope, merchantId, side, id, driverUserId),
  });
  if (value) {
    return <Image accessibilityLabel={t('Foto')} source={{ uri: jpegUri(value) }} style={styles.photo} />;
  }
  return (
    <View style={[styles.photo, styles.place]}>
      {failure ? (
        <Text message="Foto non disponibile" style={styles.text} />
      ) : (
        <ActivityIndicator accessibilityMessage="Caricamento" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { borderRadius: radius.small, height: 220, width: 220 },
  place: { alignItems: 'center', backgroundColor: colours.raised, justifyContent: 'center' },
  text: { color: colours.muted, fontSize: font.small },
});
