import { Button } from './Button';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from './kit';
import { colours, font, radius, space } from './theme';
import { useToldInSight } from './useToldInSight';

type NoticeProps = {
  message: string;
  /** A hint is there from the start and answers nobody: a screen reader comes to it in its turn. */
  kind?: 'error' | 'good' | 'info' | 'hint';
  /** The text in a look of the area's own, without the frame of its kind. */
  style?: StyleProp<TextStyle>;
};

/** Something the person must read: a failure unless told otherwise. */
export function Notice({ message, kind = 'error', style }: NoticeProps) {
  const place = useToldInSight(message);
  if (!message) return null;
  return (
    <View ref={place} style={style ? undefined : [styles.notice, styles[kind]]}>
      <Text
        accessibilityRole={kind === 'hint' ? undefined : 'alert'}
        message={message}
        style={style ?? styles.text}
      />
    </View>
  );
}

type FailureProps = { message: string; retryMessage?: string; onRetry(): void };

/** What went wrong, if anything did, and the way to try again. */
export function Failure({ message, retryMessage = 'Riprova', onRetry }: FailureProps) {
  const place = useToldInSight(message);
  if (!message) return null;
  return (
    <View ref={place} style={styles.failure}>
      <Notice message={message} />
      <Button kind="quiet" message={retryMessage} onPress={onRetry} />
    </View>
  );
}

const info = { backgroundColor: colours.infoGround, borderLeftColor: colours.info };

const styles = StyleSheet.create({
  notice: { borderLeftWidth: 3, borderRadius: radius.small, padding: space.m },
  error: { backgroundColor: colours.accentGround, borderLeftColor: colours.accent },
  good: { backgroundColor: colours.goodGround, borderLeftColor: colours.good },
  info,
  hint: info,
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  failure: { gap: space.s },
});
