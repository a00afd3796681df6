import { dateFormatter } from '#/core/formats/formatter';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { DriverChatMessage } from './driverChat';
import { PhotoBubble } from './PhotoBubble';
import { type DriverTalk, PHOTO_ONLY } from './useDriverChat';

type Props = { message: DriverChatMessage; talk: DriverTalk; driverName?: string };

const timeOfDay = dateFormatter({ hour: '2-digit', minute: '2-digit' });

export function MessageBubble({ message, talk, driverName }: Props) {
  const { id, mine, body, hasPhoto, kind, createdAt, readAt } = message;
  const isNotice = kind === 'pv_hours';
  const quiet = mine ? styles.quietOnMine : styles.quiet;
  return (
    <View style={[styles.bubble, mine ? styles.mine : styles.theirs, isNotice && styles.notice]}>
      {mine ? null : <Sender driverName={driverName} message={message} />}
      {hasPhoto ? <PhotoBubble {...talk} id={id} /> : null}
      {hasPhoto && body === PHOTO_ONLY ? null : (
        <Written maxFontSizeMultiplier={1} style={styles.body}>
          {body}
        </Written>
      )}
      <Text style={quiet}>{`${timeOfDay(new Date(createdAt))}${mine && readAt ? ' ✓✓' : ''}`}</Text>
    </View>
  );
}

function Sender({ message: { sender, kind }, driverName }: Omit<Props, 'talk'>) {
  if (sender === 'driver' && driverName) {
    return (
      <Written maxFontSizeMultiplier={1} style={styles.sender}>
        {driverName}
      </Written>
    );
  }
  const store = kind === 'pv_hours' ? 'Avviso del punto vendita' : 'Punto Vendita';
  return <Text message={sender === 'driver' ? 'Driver' : store} style={styles.sender} />;
}

const styles = StyleSheet.create({
  bubble: { borderRadius: radius.medium, gap: space.xs, maxWidth: '84%', padding: space.m },
  mine: { alignSelf: 'flex-end', backgroundColor: colours.accent },
  theirs: { alignSelf: 'flex-start', backgroundColor: colours.raised },
  notice: { backgroundColor: colours.infoGround, borderColor: colours.info, borderWidth: 1 },
  sender: { color: colours.muted, fontSize: font.tiny, fontWeight: '800' },
  body: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  quiet: { alignSelf: 'flex-end', color: colours.muted, fontSize: font.tiny },
  quietOnMine: { alignSelf: 'flex-end', color: '#ffe4e9', fontSize: font.tiny },
});
