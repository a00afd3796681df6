import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { ChatMessage } from '#/member/sectionRecords';
import { drawnSize, type Size } from '#/platform/drawnSize';
import { Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Audio } from './Audio';
import { PhotoGallery } from './PhotoGallery';
import { useMediaUri } from './useMediaUri';
import { VoiceText } from './VoiceText';

type Props = {
  message: ChatMessage;
  origin: string;
  getToken: GetToken;
  /** Fills a cell of a grid. */
  thumb?: boolean;
  onLongPress?(): void;
  /** The photos to leaf through from this one. */
  gallery?(): ChatMessage[];
};

export const LONG_PRESS_MS = 280;

/** The photo or the voice note of a message. */
export function NetworkChatMedia(props: Props) {
  return props.message.mediaType === 'audio' ? <VoiceNote {...props} /> : <Photo {...props} />;
}

function VoiceNote({ message, origin, getToken, onLongPress }: Props) {
  const { uri, error, reload } = useMediaUri(message, origin, getToken);
  const { audioDurationSeconds: seconds } = message;
  if (uri && !error) {
    return <Audio delayLongPress={LONG_PRESS_MS} duration={seconds} onLongPress={onLongPress} uri={uri} />;
  }
  return (
    <View>
      <VoiceText accessibilityMessage={error || 'Nota vocale in arrivo'} seconds={seconds} sign="▶" />
      {error ? <Reload onPress={() => void reload()} /> : null}
    </View>
  );
}

/** Width to height, by message: a photo that was seen takes its own room at once the next time. */
const shapes = new Map<string, number>();
const narrowest = 0.8;
const widest = 1.6;

function Photo({ message, origin, getToken, thumb = false, onLongPress, gallery }: Props) {
  const { id } = message;
  const { uri, error, attempt, failToDraw, reload } = useMediaUri(message, origin, getToken);
  const [shape, setShape] = useState(shapes.get(id) ?? narrowest);
  const [open, setOpen] = useState(false);
  const box = thumb ? styles.cell : [styles.photo, { aspectRatio: shape }];
  function keepShape({ width, height }: Size) {
    if (!width || !height) return;
    const drawn = Math.min(widest, Math.max(narrowest, width / height));
    shapes.set(id, drawn);
    setShape(drawn);
  }
  const failure = error ? (
    <View style={styles.failure}>
      <Text accessibilityRole="alert" message={error} style={styles.error} />
      <Reload onPress={() => void reload()} />
    </View>
  ) : null;

  if (!uri) {
    return (
      <View
        accessibilityMessage={error || 'Foto in arrivo'}
        accessibilityRole="image"
        style={[box, styles.waiting]}
      >
        <ShellIcon color={colours.muted} name="Image" size={thumb ? 24 : 40} />
        {failure}
      </View>
    );
  }
  return (
    <>
      <Pressable
        accessibilityMessage="Apri foto"
        accessibilityRole="button"
        delayLongPress={LONG_PRESS_MS}
        onLongPress={onLongPress}
        onPress={() => setOpen(true)}
        style={box}
      >
        <Image
          fadeDuration={0}
          key={attempt}
          onError={failToDraw}
          onLoad={(event) => void drawnSize(uri, event).then(keepShape, () => {})}
          resizeMode="cover"
          source={{ uri }}
          style={styles.picture}
        />
      </Pressable>
      {failure}
      {open ? (
        <PhotoGallery
          getToken={getToken}
          onClose={() => setOpen(false)}
          origin={origin}
          photos={photosWith(message, gallery?.())}
          startId={id}
        />
      ) : null}
    </>
  );
}

const photosWith = (message: ChatMessage, photos: ChatMessage[] = []) =>
  photos.some(({ id }) => id === message.id) ? photos : [message];

function Reload({ onPress }: { onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage="Riprova a caricare l’allegato"
      accessibilityRole="button"
      onPress={onPress}
      style={styles.reload}
    >
      <ShellIcon color={colours.text} name="Refresh" size={16} />
      <Text message="Riprova" style={styles.reloadText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  photo: { backgroundColor: colours.ground, borderRadius: radius.medium, overflow: 'hidden', width: 240 },
  cell: {
    aspectRatio: 1,
    backgroundColor: colours.ground,
    borderRadius: radius.small,
    overflow: 'hidden',
    width: '100%',
  },
  picture: { height: '100%', width: '100%' },
  waiting: { alignItems: 'center', gap: space.s, justifyContent: 'center' },
  failure: { alignItems: 'center', padding: space.xs },
  error: { color: colours.text, fontSize: font.small, textAlign: 'center' },
  reload: { alignItems: 'center', flexDirection: 'row', gap: 6, height: 44, paddingHorizontal: space.s },
  reloadText: { color: colours.text, fontSize: font.small, fontWeight: '700' },
});
